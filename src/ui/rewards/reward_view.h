#pragma once

#include "foundation/game/mission_type.h"
#include "foundation/game/reward_utils.h"
#include "ui/rewards/icons_view.h"
#include "ui/rewards/numeric_reward_item_view.h"
#include "ui/rewards/skills_reward_view.h"
#include "ui/rewards/vip_subscription_reward_view.h"

#include <deque>

namespace kestrova::ui {

/// The animation of one part of a reward, which flies from its place on the screen to the player's resources.
struct RewardComponentFxVisualizationSettings {
    PlayerRewardComponent RewardComponent{};
    glm::vec3 FxStartPosition{0};
    float FxNormalizedDuration = 1;               // share of the usual time; 0.5: twice as fast
    Handle<kestrova::ui::SkillIcon> SkillIcon{};  // the card that flies
};
using RewardCollectVisualizationSettings = std::vector<RewardComponentFxVisualizationSettings>;

struct RewardShowing {
    bool IsAnimated = false;                              // true: the numbers count up, one after the other
    std::vector<MissionType> NewAvailableMissionTypes{};  // types of missions that the reward unlocks
    std::vector<SoldierClass> NewAvailableSoldierClasses{};
};

/// Shows all parts of a reward side by side, and shrinks them if they don't fit. An empty reward shows nothing.
class RewardView : public Component {
    COMPONENT(RewardView, Component)
    FIELD(Handle<Widget>, Items)
    FIELD(std::vector<Handle<NumericRewardItemView>>, NumericRewards)
    FIELD(Handle<VipSubscriptionRewardView>, VipSubscription)
    FIELD(Handle<SkillsRewardView>, Skills)
    FIELD(Handle<IconsView>, NewSoldierClasses)
    OPTIONAL(Handle<IconsView>, NewMissionTypes)
    FIELD(bool, IsAfterBattle)  // true: the reward has been won; false: it is promised in a briefing

    Event<> ShowingFinished;  // after the animation or FinishShowing

    void Created() override;
    void LateFrame() override;

    void Show(const PlayerReward& reward, RewardShowing how = {});
    void FinishShowing();  // skips the animation
    bool IsShowAnimationFinished() const { return isShowAnimationFinished_; }
    RewardCollectVisualizationSettings GetRewardCollectVisualizationSettings() const;

private:
    void SetReward(bool isAnimated);
    std::vector<Handle<Rect>> PartsWithoutNumber() const;  // such as cards; they appear after the numbers
    void AnimateNextRewardValue();
    void Finish();
    NumericRewardItemView& GetNumericRewardItemView(NumericRewardItemViewType type) const;
    int ValueOf(NumericRewardItemViewType type) const;

    std::optional<PlayerReward> reward_;
    RewardShowing how_;
    std::deque<NumericRewardItemViewType> viewsToAnimate_;
    bool isShowAnimationFinished_ = false;
};

}  // namespace kestrova::ui

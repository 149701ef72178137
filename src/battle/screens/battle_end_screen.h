#pragma once

#include "battle/after_battle.h"
#include "battle/screens/battle_end_soldier.h"
#include "engine/templates/templates.h"
#include "engine/ui/controls.h"
#include "records/battle_data.h"
#include "ui/controls/video_ads_button.h"
#include "ui/rewards/reward_view.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::battle {

class Battle;

/// Something that made a reward larger: the squad's heroes, the rank, a gold multiplier.
class BattleBonus : public Component {
    COMPONENT(BattleBonus, Component)
    FIELD(Handle<Sprite>, Icon)
    FIELD(Handle<Label>, Title)
    FIELD(Handle<Label>, Amounts)

    void Show(const Ref<PlayerRewardBonus>& bonus);
};

/// How a try at the day's boss has gone: which one it was, and the stars of a victory.
class BattleEndDailyBossResult : public Component {
    COMPONENT(BattleEndDailyBossResult, Component)
    FIELD(Handle<Label>, Attempts)
    FIELD(Handle<SceneObject>, StarsRoot)
    FIELD(std::vector<Handle<SceneObject>>, Stars)

    void Show(BattleResult result, int attempts, int stars);
};

/// Who has won and what it brings; after it, in the same picture, how each soldier has come out. A tap finishes whatever
/// counts or flies, the next one goes on.
class BattleEndScreen : public ui::MenuScreen {
    COMPONENT(BattleEndScreen, MenuScreen)
    FIELD(Handle<Button>, Ground)  // the whole screen
    FIELD(Handle<SceneObject>, Header)
    FIELD(Handle<SceneObject>, Light)
    FIELD(Handle<SceneObject>, Burst)
    FIELD(Handle<Sprite>, Banner)
    FIELD(Handle<Label>, Title)
    FIELD(Handle<Sprite>, Flash)
    FIELD(Handle<SceneObject>, RewardPart)
    FIELD(Handle<ui::RewardView>, Reward)
    FIELD(Handle<SceneObject>, Bonuses)
    FIELD(Template, Bonus, "battle_bonus")
    FIELD(Handle<BattleEndDailyBossResult>, DailyBoss)
    FIELD(Handle<SceneObject>, WornOut)  // what a lost try at the campaign was good for
    FIELD(Handle<Label>, WornOutText)
    FIELD(Handle<ui::VideoAdsButton>, VideoButton)  // for one more bonus
    FIELD(Handle<SceneObject>, SoldiersPart)
    FIELD(Handle<SceneObject>, Soldiers)
    FIELD(Template, SoldierRow)
    FIELD(Handle<Button>, ContinueButton)
    FIELD(Handle<Button>, BaseButton)
    FIELD(Handle<Button>, ReplayButton)

    Event<EndStep> Finished;  // of the part that is shown, with where the player wants to go: Base or Map

    void Created() override;
    void FirstFrame() override;
    void Show() override;
    void Hide() override;
    void Back() override;
    void ShowSoldiers();  // the second part

private:
    Routine Celebrate();
    Routine CountReward();
    Routine CountExperience();
    void DropBanner();
    void HideBonuses();
    void ShowReward(const Battle& battle);
    void ShowWayOn();
    void ShowDailyBoss(const Battle& battle);
    void OfferVideo(const Battle& battle);
    void WatchVideo();
    void ShowLevelUp(const BattleEndSoldier& card) const;
    void TapAnywhere();
    bool IsTappingOn() const;
    void Choose(const std::function<void()>& wish);
    bool IsCounting() const;
    std::vector<Handle<BattleEndSoldier>> Cards() const;
    std::size_t PlaceOf(const BattleEndSoldier& card) const;  // in the row

    BattleResult result_{};
    PlayerReward videoBonus_;  // as it was announced: the server forgets it when it is claimed
    int dailyBossStage_ = 0, dailyBossAttempts_ = 0;  // this battle's: afterwards he may stand elsewhere
    bool isHurried_ = false;                          // a tap has asked for the end of what is shown
    glm::vec2 hurriedAt_{};                           // there
    RoutineHandle showing_;
};

}  // namespace kestrova::battle

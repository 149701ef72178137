#pragma once

#include "battle/after_battle.h"
#include "battle/screens/soldier_battle_result_item.h"
#include "engine/templates/templates.h"
#include "engine/ui/controls.h"
#include "records/battle_data.h"
#include "ui/controls/video_ads_button.h"
#include "ui/rewards/reward_view.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::battle {

class Battle;

/// A row for one bonus of the reward, such as those for heroes in the squad, the rank or a gold multiplier.
class BonusRewardView : public Component {
    COMPONENT(BonusRewardView, Component)
    FIELD(Handle<Sprite>, Icon)
    FIELD(Handle<Label>, Title)
    FIELD(Handle<Label>, Amounts)

    void Show(const Ref<PlayerRewardBonus>& bonus);
};

/// The result of an attack on the daily boss: the number of the attempt and, after a victory, the stars.
class BattleEndDailyBossResultView : public Component {
    COMPONENT(BattleEndDailyBossResultView, Component)
    FIELD(Handle<Label>, Attempts)
    FIELD(Handle<SceneObject>, StarsRoot)
    FIELD(std::vector<Handle<SceneObject>>, Stars)

    void Show(BattleResult result, int attempts, int stars);
};

/// Shows the result of a battle and its reward, then a second part with the experience and wounds of each soldier. A
/// tap finishes the running animations, the next tap continues.
class BattleEndScreen : public ui::MenuScreen {
    COMPONENT(BattleEndScreen, MenuScreen)
    FIELD(Handle<Button>, Ground)  // covers the whole screen, for taps anywhere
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
    FIELD(Handle<BattleEndDailyBossResultView>, DailyBoss)
    FIELD(Handle<SceneObject>, Consolation)  // shown after a defeat
    FIELD(Handle<Label>, ConsolationText)
    FIELD(Handle<ui::VideoAdsButton>, VideoButton)  // offers one more bonus; taps right beside it do nothing
    FIELD(Handle<SceneObject>, SoldiersPart)
    FIELD(Handle<SceneObject>, Soldiers)
    FIELD(Template, SoldierRow)
    FIELD(Handle<Button>, ContinueButton)
    FIELD(Handle<Button>, BaseButton)
    FIELD(Handle<Button>, ReplayButton)

    /// The player has finished the current part; with his next destination, Base or Map.
    Event<EndStep> Finished;

    void Created() override;
    void FirstFrame() override;
    void Show() override;
    void Hide() override;
    void Back() override;
    void ShowSoldiers();  // replaces the reward by the experience and wounds of each soldier

private:
    Routine Celebrate();
    Routine CountReward();
    Routine CountExperience();
    Routine Pause(double seconds);
    void AllowToContinue();
    void DropBanner();
    void HideBonuses();
    void Console(const Battle& battle);
    void ShowReward(const Battle& battle);
    EndStep SuggestedDestination() const;
    void HighlightSuggestedButton();
    void SetupDailyBossResult(const Battle& battle);
    void OfferVideo(const Battle& battle);
    void WatchVideo();
    void ShowLevelUp(const SoldierBattleResultItem& card) const;
    void HandleTap();
    bool IsStillSkipping() const;
    void Choose(const std::function<void()>& wish);
    bool IsCounting() const;
    std::vector<Handle<SoldierBattleResultItem>> Cards() const;
    std::size_t PlaceOf(const SoldierBattleResultItem& card) const;  // index in the row

    BattleResult result_{};
    PlayerReward videoBonus_;  // stored here, because the server's offer ends when the player claims it
    /// The daily boss's stage and attempts before this battle. Stored at its start, because the result changes the
    /// boss's progress.
    int dailyBossStage_ = 0, dailyBossAttempts_ = 0;
    /// Whether to skip the animations of the current part: after a tap, or in a replay
    bool isHurried_ = false;
    glm::vec2 hurriedAt_{};  // place of the tap that skipped the animations
    double countedAt_ = 0;   // when all results of the current part were shown, in GameClock().SeenNow
    RoutineHandle showing_;
};

}  // namespace kestrova::battle

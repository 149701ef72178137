#pragma once

#include "battle/after_battle.h"
#include "battle/screens/battle_end_soldier.h"
#include "engine/templates/templates.h"
#include "engine/ui/controls.h"
#include "foundation/random.h"
#include "records/battle_data.h"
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
    FIELD(Handle<SceneObject>, SoldiersPart)
    FIELD(Handle<SceneObject>, Soldiers)
    FIELD(Template, SoldierRow)
    FIELD(Handle<Button>, ContinueButton)
    FIELD(Handle<Button>, BaseButton)
    FIELD(Handle<Button>, ReplayButton)
    kestrova::Random Random;

    Event<EndStep> Finished;  // of the part that is shown, with where the player wants to go: Base or Map

    void Created() override;
    void Show() override;
    void Back() override { Finished.Raise(EndStep::Base); }
    void ShowSoldiers();  // the second part

private:
    Routine Celebrate();
    Routine CountExperience();
    void DropBanner();
    void ShowReward(const Battle& battle);
    void ShowLevelUp(const BattleEndSoldier& card) const;
    void TapAnywhere();
    bool IsCounting() const;
    std::vector<Handle<BattleEndSoldier>> Cards() const;

    BattleResult result_{};
    bool isHurried_ = false;  // a tap has asked for the end of what is shown
    RoutineHandle showing_;
};

}  // namespace kestrova::battle

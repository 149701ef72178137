#pragma once

#include "battle/after_battle.h"
#include "battle/battle_settings.h"
#include "engine/templates/templates.h"
#include "engine/ui/controls.h"
#include "records/battle_data.h"
#include "ui/rewards/reward_view.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::battle {

/// How a soldier has come out of the battle.
class BattleEndSoldier : public Component {
    COMPONENT(BattleEndSoldier, Component)
    FIELD(Handle<Label>, Name)
    FIELD(Handle<Label>, Experience)
    FIELD(Handle<Label>, State)

    void Show(const model::SoldierBattleResultData& soldier);
};

/// Who has won, what it brings, and how the soldiers are.
class BattleEndScreen : public ui::MenuScreen {
    COMPONENT(BattleEndScreen, MenuScreen)
    FIELD(Handle<Label>, Title)
    FIELD(Handle<ui::RewardView>, Reward)
    FIELD(Handle<SceneObject>, Soldiers)
    FIELD(Template, SoldierRow)
    FIELD(Handle<Button>, ContinueButton)
    FIELD(Handle<Button>, BaseButton)
    FIELD(Handle<Button>, ReplayButton)

    Event<EndStep> Finished;  // with where the player wants to go: Base or Map

    void Created() override;
    void Show() override;
    void Back() override { Finished.Raise(EndStep::Base); }

private:
    void ShowReward(const BattleResultData& result);
};

}  // namespace kestrova::battle

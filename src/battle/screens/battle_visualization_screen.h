#pragma once

#include "battle/battle.h"
#include "engine/ui/controls.h"
#include "ui/controls/cinematic_skip_control.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::battle {

/// Between the waves of the next battle the player will prepare nothing, as he has left it.
bool IsAutoBattleChosen();

/// A squad's name and how much of its health is left.
class BattleSquadHealthBar : public Component {
    COMPONENT(BattleSquadHealthBar, Component)
    FIELD(Handle<Label>, ArmyName)
    FIELD(Handle<Sprite>, HealthBar)
    FIELD(float, LerpTime, 1)

    enum class Side { Ours, Theirs };
    void Show(const BattleSquad& squad, const std::string& name, Side side);
    void ShowHealth(const BattleSquad& squad);

private:
    float health_ = 1;
};

/// The player watches a wave. He may hurry it and, when he has seen it before, skip it.
class BattleVisualizationScreen : public ui::MenuScreen {
    COMPONENT(BattleVisualizationScreen, MenuScreen)
    FIELD(Handle<BattleSquadHealthBar>, AttackerHealthBar)
    FIELD(Handle<BattleSquadHealthBar>, DefenderHealthBar)
    FIELD(Handle<Button>, SpeedUpButton)
    FIELD(Handle<Label>, SpeedUpValue)
    FIELD(Handle<Button>, AutoBattleButton)
    FIELD(Handle<Widget>, AutoBattleMark)
    FIELD(Handle<ui::CinematicSkipControl>, SkipControl)

    Event<> Skipped;

    void Created() override;
    void ApplyChoices();  // speed and automatic battle, as the player has left them
    void Show() override;
    bool TakeBackKey() override;  // asks whether to quit the game
    void FadeOut();               // the battle is over: it looks on without words

private:
    void Follow(BattleSquad& squad, const std::string& name, BattleSquadHealthBar::Side side);
    void SetSpeed(int index);
    void SetAutoBattle(bool isAuto);

    int speedIndex_ = 0;
};

}  // namespace kestrova::battle

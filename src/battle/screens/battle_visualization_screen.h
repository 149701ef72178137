#pragma once

#include "battle/battle.h"
#include "engine/ui/controls.h"
#include "ui/controls/cinematic_skip_control.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::battle {

/// Whether the player has switched automatic battles on, which skip the preparation between waves.
bool IsAutoBattleChosen();

/// A squad's name and its remaining health.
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

/// The screen during the playback of a wave. The player can speed the playback up, and skip replays.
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
    void ApplyPreferences();  // applies the stored speed and automatic battle
    void Show() override;
    bool TakeBackKey() override;  // asks whether to quit the game
    void FadeOut();               // hides the controls at the end of the battle

private:
    void ShowHealthOf(BattleSquad& squad, const std::string& name, BattleSquadHealthBar::Side side);
    void SetSpeed(int index);
    void SetAutoBattle(bool isAuto);

    int speedIndex_ = 0;
};

}  // namespace kestrova::battle

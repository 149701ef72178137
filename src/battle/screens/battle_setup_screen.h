#pragma once

#include "battle/screens/preparation_modes.h"
#include "engine/ui/controls.h"
#include "ui/controls/timer_view.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::battle {

/// Opens a mode of the preparation and shows how often it can still be used.
class BattleSetupButton : public Component {
    COMPONENT(BattleSetupButton, Component)
    FIELD(BattlePreparationMode, Mode)
    FIELD(Handle<Label>, Value)
    FIELD(Handle<Widget>, Highlight)
    Event<BattlePreparationMode> Tapped;

    void Created() override;
    void Show(const BattleConsumable& consumable, bool isSelected);
};

/// The player gives his orders before a wave.
class BattleSetupScreen : public ui::MenuScreen {
    COMPONENT(BattleSetupScreen, MenuScreen)
    FIELD(Handle<Button>, FightButton)
    FIELD(Handle<Button>, BackButton)
    FIELD(Handle<Label>, Tip)
    FIELD(Handle<Label>, Wave)
    FIELD(Handle<ui::TimerView>, Timer)

    void Created() override;
    void Show() override;
    void Hide() override;
    void Back() override;  // asks whether to give the battle up

    void BeginPreparation();  // also anew, when the wave has not been fought
    void Fight();

private:
    void ShowState();
    void Choose(BattlePreparationMode mode);
    void OfferRefill(BattlePreparationMode mode);

    std::shared_ptr<Battle> battle_;
    Connection wave_;
};

}  // namespace kestrova::battle

#include "soldier_ui/skills/popup_arsenal.h"

#include "base/room_screen.h"
#include "base/slots/soldier_slots_navigation_controller.h"
#include "engine/templates/register_component.h"
#include "foundation/logger.h"
#include "scene/touch/tap_interactive_object.h"
#include "soldier_ui/soldier_actions.h"
#include "soldier_ui/soldier_parameters_screen.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/hints.h"
#include "ui/show/skills.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::soldier_ui {

REGISTER_COMPONENT(PopupArsenal)
REGISTER_COMPONENT(ArsenalInteraction)

/// The first soldier of the squad who is ready to fight. If there is none, the first soldier of the army.
static std::shared_ptr<model::Soldier> SoldierToEquip() {
    const auto fighters = PlayersArmy().ReadyFighters();
    return fighters.empty() ? PlayersArmy().Soldiers().front() : fighters.front();
}

void PopupArsenal::Created() {
    Popup::Created();
    Listen(EquipButton->Click, [this] {
        const int soldier = SoldierToEquip()->Id();
        Hide();
        base::SoldierSlotsNavigationController::Instance()->FocusOnSoldier(soldier);
        ui::MenuScreensController::GetScreen<SoldierParametersScreen>().ShowArsenalTab();
    });
}

void PopupArsenal::Setup() {
    Grids->Setup(PlayersArmy().Soldiers().front());
    PlayersArmy().Arsenal.ResetNewSkills();
}

void PopupArsenal::ShowExample() {
    Setup();
    Show();
}

void PopupArsenal::Hide() {
    Grids->Clear();
    Grids->ArsenalGrid->List->ResetPosition();
    Popup::Hide();
}

void ArsenalInteraction::Created() {
    // Ignored at the workbench: a tap on the cards of a chest may also hit the arsenal behind them.
    Listen(Object().Get<scene::TapInteractiveObject>()->Tap, [] {
        if (!base::IsPlayerInBase()) return;
        AudioController::PlayUISfx(AudioKeys::UISfx::ButtonClick);
        ui::ShowArsenal();
    });
}

}  // namespace kestrova::soldier_ui

namespace kestrova::ui {

void ShowArsenal() {
    const model::Army& army = soldier_ui::PlayersArmy();
    if (army.Arsenal.IsLocked()) return;
    if (army.IsEmpty()) {
        Logger::LogError("Can't open arsenal popup, because your army have no soldiers.", DebugGroup::UI);
        return ShowHint("CantSellLastTrooper", "red");
    }
    ShowPopup<soldier_ui::PopupArsenal>([](soldier_ui::PopupArsenal& popup) { popup.Setup(); });
}

}  // namespace kestrova::ui

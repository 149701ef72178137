#include "soldier_ui/skills/popup_arsenal.h"

#include "base/slots/soldier_slots_navigation_controller.h"
#include "engine/templates/register_component.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "scene/touch/tap_interactive_object.h"
#include "soldier_ui/soldier_parameters_screen.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/skills.h"
#include "ui/text/loc.h"

namespace kestrova::soldier_ui {

REGISTER_COMPONENT(PopupArsenal)
REGISTER_COMPONENT(ArsenalEntrance)

static model::Army& PlayersArmy() { return GameContext::Get<model::Player>().Army; }

/// The first of the squad, or whoever there is.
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

void PopupArsenal::Hide() {
    Grids->Clear();
    Popup::Hide();
}

void ArsenalEntrance::Created() {
    Listen(Object().Get<scene::TapInteractiveObject>()->Tap, [] { ui::ShowArsenal(); });
}

}  // namespace kestrova::soldier_ui

namespace kestrova::ui {

void ShowArsenal() {
    const model::Army& army = GameContext::Get<model::Player>().Army;
    const auto popup = PopupManager::GetPopup<soldier_ui::PopupArsenal>();
    if (!popup || army.Arsenal.IsLocked()) return;
    if (army.IsEmpty())
        return UIHintController::ShowHint(Loc::GetTranslation("Hints", "CantSellLastTrooper"),
                                          Color::Named("red"));
    popup->Setup();
    popup->Show();
}

}  // namespace kestrova::ui

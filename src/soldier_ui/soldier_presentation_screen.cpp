#include "soldier_ui/soldier_presentation_screen.h"

#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "soldier_ui/soldier_actions.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/skills.h"
#include "ui/show/soldiers.h"
#include "ui/text/names.h"

namespace kestrova::soldier_ui {

REGISTER_COMPONENT(SoldierPresentationScreen)

void SoldierPresentationScreen::Created() {
    MenuScreen::Created();
    Listen(BackButton->Click, [this] { Back(); });
    Listen(ActiveSkills->SkillSelected, [](const model::SkillPointer& skill) { ui::ShowSkillInfo(skill); });
}

void SoldierPresentationScreen::Show() {
    MenuScreen::Show();
    Identity->Show(soldier_);
    Stats->UpdateStats(soldier_);
    ActiveSkills->Initialize(soldier_.ActiveSkillSlots());
    Progress->Setup(soldier_.Class, soldier_.Level);
    ClassDescription->Text = ui::GetSoldierClassShortDescription(soldier_.Class);
    Ui::Get().Arrange();  // updates the width of Stage
    Showcase->ShowcaseCamera->Viewport.z = Stage->Width / Ui::Get().Screen().Size().x;
    Showcase->Show(soldier_);
}

void SoldierPresentationScreen::Hide() {
    Showcase->Hide();
    MenuScreen::Hide();
}

void SoldierPresentationScreen::ShowExample() {
    Setup(PlayersArmy().Soldiers().front()->Data());
    Show();
}

}  // namespace kestrova::soldier_ui

namespace kestrova::ui {

void ShowSoldierPresentation(const model::AbstractSoldierData& soldier) {
    MenuScreensController::GetScreen<soldier_ui::SoldierPresentationScreen>().Setup(soldier);
    MenuScreensController::ShowInsteadOfWindows<soldier_ui::SoldierPresentationScreen>();
}

}  // namespace kestrova::ui

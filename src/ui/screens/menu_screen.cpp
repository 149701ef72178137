#include "ui/screens/menu_screen.h"

#include "engine/templates/register_component.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/top_panel/top_panel_presenter.h"

namespace kestrova::ui {

REGISTER_COMPONENT(MenuScreen)
REGISTER_COMPONENT(EmptyScreen)

void MenuScreen::Show() {
    if (!std::exchange(isActive_, true)) Root->SetActive(true);
}

void MenuScreen::Hide() {
    whileShown_.Disconnect();
    if (std::exchange(isActive_, false)) Root->SetActive(false);
}

void MenuScreen::Back() { MenuScreensController::Back(); }

static void SetTopPanelEnabled(bool isEnabled) {
    if (const auto panel = TopPanelPresenter::Instance()) panel->SetEnableInput(isEnabled);
}

void EmptyScreen::Show() {
    MenuScreen::Show();
    SetTopPanelEnabled(false);
}

void EmptyScreen::Hide() {
    SetTopPanelEnabled(true);
    MenuScreen::Hide();
}

}  // namespace kestrova::ui

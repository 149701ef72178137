#include "base/room_screen.h"

#include "engine/templates/register_component.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/top_panel/top_panel_presenter.h"

namespace kestrova::base {

REGISTER_COMPONENT(RoomScreen)

void RoomScreen::Created() {
    MenuScreen::Created();
    Listen(HomeButton->Click, &RoomScreen::Back);
}

void RoomScreen::Back() {
    const auto cameras = scene::MilitaryBaseCameraManager::Instance();
    if (!cameras || !cameras->HasArrived()) return;
    ui::TopPanelPresenter::Hide();
    cameras->TravelTo(scene::MilitaryBaseCameraAnchorId::HeadquartersOverview);
}

bool IsPlayerInBase() {
    const scene::MilitaryBaseCameraManager& cameras = *scene::MilitaryBaseCameraManager::Instance();
    // In the overview no screen is open, except while the game presents something there.
    const bool isAbove = cameras.IsAt(scene::MilitaryBaseCameraAnchorId::HeadquartersOverview) &&
                         !ui::MenuScreensController::CurrentScreen();
    return !cameras.IsCameraInTransition() && (isAbove || ui::MenuScreensController::IsCurrent<RoomScreen>());
}

}  // namespace kestrova::base

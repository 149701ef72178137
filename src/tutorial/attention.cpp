#include "ui/show/attention.h"

#include "battle/screens/battle_end_screen.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "tutorial/tutorial_screen.h"
#include "ui/overlays/loading_screen.h"
#include "ui/overlays/progress_hud.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/rewards.h"

namespace kestrova::ui {

bool IsPlayerBusy() {
    const auto waiting = ProgressHUD::Instance();
    const auto loading = LoadingScreen::Instance();
    const auto cameras = scene::MilitaryBaseCameraManager::Instance();
    const auto* const end =
        dynamic_cast<const battle::BattleEndScreen*>(MenuScreensController::CurrentScreen().Get());
    return (waiting && waiting->IsInputBlocked()) || (loading && loading->IsVisible()) ||
           (cameras && cameras->IsCameraInTransitionByAnotherController) || (end && end->IsPresenting()) ||
           MenuScreensController::IsCurrent<EmptyScreen>() || IsRewardFlying();
}

bool IsPlayerSpokenTo() {
    const auto speaker = tutorial::TutorialScreen::Instance();
    return speaker && speaker->IsMessageVisible();
}

}  // namespace kestrova::ui

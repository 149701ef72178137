#include "ui/show/attention.h"

#include "battle/screens/battle_end_screen.h"
#include "missions/map/map_scanner.h"
#include "scene/cameras/cameras_fade_controller.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "soldier_ui/skills/skill_slot_view.h"
#include "soldier_ui/soldier_parameters_screen.h"
#include "tutorial/tutorial_screen.h"
#include "ui/overlays/loading_screen.h"
#include "ui/overlays/progress_hud.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/rewards.h"

namespace kestrova::ui {

/// He looks at the card that has just gained a level.
static bool AreCardsMerging() {
    using soldier_ui::SoldierParametersScreen;
    return MenuScreensController::IsCurrent<SoldierParametersScreen>() &&
           MenuScreensController::GetScreen<SoldierParametersScreen>()
               .Object()
               .GetBelow<soldier_ui::SkillMergeFX>();
}

bool IsPlayerBusy() {
    const auto waiting = ProgressHUD::Instance();
    const auto loading = LoadingScreen::Instance();
    const auto cameras = scene::MilitaryBaseCameraManager::Instance();
    const auto map = missions::MapScanner::Instance();  // until the server has named opponents
    const auto* const end =
        dynamic_cast<const battle::BattleEndScreen*>(MenuScreensController::CurrentScreen().Get());
    return (waiting && waiting->IsInputBlocked()) || (loading && loading->View->IsActiveSelf()) ||
           (map && map->IsScanning()) || (cameras && cameras->IsCameraInTransitionByAnotherController) ||
           (end && end->IsPresenting()) || MenuScreensController::IsCurrent<EmptyScreen>() ||
           IsRewardFlying() || AreCardsMerging() || scene::CamerasFadeController::Instance()->IsFading();
}

bool IsPlayerSpokenTo() {
    const auto speaker = tutorial::TutorialScreen::Instance();
    return speaker && speaker->IsMessageVisible();
}

}  // namespace kestrova::ui

#include "base/slots/soldier_switcher_camera_controller.h"

#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "scene/cameras/camera_anchors_navigation_controller.h"
#include "scene/cameras/military_base_camera_manager.h"

namespace kestrova::base {

REGISTER_COMPONENT(SoldierSwitcherCameraController)

void SoldierSwitcherCameraController::TweenCameraTransform(const Transform& to, Way way,
                                                           std::function<void()> arrived) {
    const float time = way == Way::Cut ? 0 : CAM_TWEEN_TRANSFORM_TIME;
    scene::SmoothFieldOfView(*Eye, FOCUSED_CAMERA_FOV, time);
    Tweens::Turn(*CameraRig, to.Rotation, {.Name = "CAM_ROTATE_TO", .Time = time});
    auto arrive = [arrived = std::move(arrived),
                   hold = scene::MilitaryBaseCameraManager::Instance()->Hold()]() mutable {
        hold.reset();
        arrived();
    };
    Tweens::Move(*CameraRig, to.Position, {.Name = "CAM_MOVE_TO", .Time = time, .Done = std::move(arrive)});
}

void SoldierSwitcherCameraController::FadeOut(std::function<void()> dark) {
    FadePanel->Object().SetActive(true);
    FadeTo(*FadePanel, 1, {.Time = CAM_DEFAULT_FADE_TIME, .Done = std::move(dark)});
}

void SoldierSwitcherCameraController::FadeIn() {
    FadeTo(*FadePanel, 0, {.Time = CAM_DEFAULT_FADE_TIME, .Done = [panel = FadePanel] {
                               panel->Object().SetActive(false);
                           }});
}

}  // namespace kestrova::base

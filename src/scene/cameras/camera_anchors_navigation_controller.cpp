#include "scene/cameras/camera_anchors_navigation_controller.h"

#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "foundation/logger.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::scene {

REGISTER_COMPONENT(CameraAnchorsNavigationController)

void CameraAnchorsNavigationController::NavigateTo(CameraAnchor& anchor) {
    if (IsInTransition()) return;
    Logger::Log("Navigate to " + EnumName(anchor.Id), DebugGroup::MILITARY_BASE_NAVIGATION);
    target_ = anchor;
    const PivotInfo to = anchor.InitialPivot();
    MoveShadowsTo(to);
    SmoothFieldOfView(*Camera, anchor.FieldOfView, CAMERA_TRANSITION_TIME);
    Tweens::Turn(Object(), to.Rotation, {.Name = "RotateCamera", .Time = CAMERA_TRANSITION_TIME});
    Tweens::Move(Object(), to.Position,
                 {.Name = "MoveCamera", .Time = CAMERA_TRANSITION_TIME, .Done = [this] {
                      AnchorCamera(*std::exchange(target_, {}));
                  }});
}

void CameraAnchorsNavigationController::AnchorCamera(CameraAnchor& anchor) {
    Logger::Log("Anchor to " + EnumName(anchor.Id), DebugGroup::MILITARY_BASE_NAVIGATION);
    const PivotInfo pivot = anchor.InitialPivot();
    MoveShadowsTo(pivot);
    pivot.ApplyTo(Object());
    Camera->FieldOfView = anchor.FieldOfView;
    CameraAnchored.Raise(anchor);
}

/// Shadows are computed only for a small part of the world. Moves it to what the camera will see from `pivot`.
void CameraAnchorsNavigationController::MoveShadowsTo(const PivotInfo& pivot) {
    constexpr float ahead = 3;
    const Handle<Surroundings> surroundings = Engine::Get().Find<Surroundings>();
    if (!surroundings) return;
    glm::vec3 focus = pivot.Position + pivot.Rotation * glm::vec3(0, 0, ahead);
    focus.y = surroundings->ShadowCentre.y;
    if (glm::distance(focus, surroundings->ShadowCentre) > surroundings->ShadowReach)
        surroundings->ShadowCentre = focus;
}

void SmoothFieldOfView(Camera& camera, float to, float seconds) {
    Tweens::Vary(camera.Object(), camera.FieldOfView, to,
                 [camera = Handle<Camera>(camera)](float degrees) { camera->FieldOfView = degrees; },
                 {.Name = "FieldOfView", .Time = seconds});
}

}  // namespace kestrova::scene

#include "scene/touch/interactive_object.h"

#include "engine/templates/register_component.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/screens/menu_screens_controller.h"

namespace kestrova::scene {

REGISTER_COMPONENT(InteractiveObject)

void InteractiveObject::SetInteractive(bool isInteractive) {
    isInteractive_ = isInteractive;
    if (const Handle<Collider> collider = Object().Get<Collider>()) collider->SetEnabled(isInteractive);
}

/// Whether the base's objects are only the background and ignore touches: while the camera shows the map, which lies on
/// a table in the base, or while a screen other than the anchor's default screen is open.
static bool IsBaseOnlyBackground(const Camera& camera) {
    const auto cameras = MilitaryBaseCameraManager::Instance();
    const auto place = cameras && &cameras->Camera() == &camera ? cameras->CurrentAnchor() : nullptr;
    const auto screen = ui::MenuScreensController::CurrentScreen();
    return place &&
           (place->Id == MilitaryBaseCameraAnchorId::Map || (screen && screen != place->DefaultScreen));
}

std::optional<RayHit> InteractiveObject::FindHit(glm::vec2 pixels) const {
    const Handle<Camera> camera = camera_ ? camera_ : Camera::Main();
    const Handle<Collider> collider = Object().Get<Collider>();
    if (!camera || !camera->IsRunning() || !collider || IsBaseOnlyBackground(*camera)) return {};
    return FindHitOn(*camera, *collider, pixels, IsEnabledOverlay ? Overlay::Behind : Overlay::Front);
}

}  // namespace kestrova::scene

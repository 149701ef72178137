#include "scene/touch/interactive_object.h"

#include "engine/templates/register_component.h"
#include "scene/cameras/military_base_camera_manager.h"

namespace kestrova::scene {

REGISTER_COMPONENT(InteractiveObject)

void InteractiveObject::SetInteractive(bool isInteractive) {
    isInteractive_ = isInteractive;
    if (const Handle<Collider> collider = Object().Get<Collider>()) collider->SetEnabled(isInteractive);
}

/// The map lies on a table amid the base: whatever looks over its edge belongs to the room behind.
static bool ShowsMap(const Camera& camera) {
    const auto cameras = MilitaryBaseCameraManager::Instance();
    return cameras && &cameras->Camera() == &camera && cameras->IsAt(MilitaryBaseCameraAnchorId::Map);
}

std::optional<RayHit> InteractiveObject::Touch(glm::vec2 pixels) const {
    const Handle<Camera> camera = camera_ ? camera_ : Camera::Main();
    const Handle<Collider> collider = Object().Get<Collider>();
    if (!camera || !camera->IsRunning() || !collider || ShowsMap(*camera)) return {};
    return InteractWith(*camera, *collider, pixels, IsEnabledOverlay ? Overlay::Behind : Overlay::Front);
}

}  // namespace kestrova::scene

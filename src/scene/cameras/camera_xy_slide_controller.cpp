#include "scene/cameras/camera_xy_slide_controller.h"

#include "engine/templates/register_component.h"

namespace kestrova::scene {

REGISTER_COMPONENT(CameraXYSlideController)

constexpr float rests = 0.001f;  // units; a smaller distance to the target is invisible

void CameraXYSlideController::Enabled() {
    const auto stop = [this] { SetTargetPosition(CameraRig->World().Position); };
    stop();
    const auto slide = [this](glm::vec2 step) {
        const glm::vec2 way = IsInverted ? glm::vec2(-step.x, step.y) : glm::vec2(step.x, -step.y);
        SetTargetPosition(target_ + glm::vec3(way * MovementFactor, 0));
    };
    drag_.emplace(slide, stop);
}

void CameraXYSlideController::Frame() {
    const glm::vec3 place = CameraRig->World().Position;
    if (glm::distance(place, target_) > rests)
        Move(glm::mix(place, target_, DampingThisFrame(SmoothnessFactor)));
}

std::optional<PivotInfo> CameraXYSlideController::GetClosestPivot(const PivotInfo& desired) const {
    const glm::vec3 place = Clamped(desired.Position);
    return PivotInfo{
        place, LookAtPoint ? LookAlong(LookAtPoint->World().Position - place) : Object().World().Rotation};
}

void CameraXYSlideController::SetXYBounds(glm::vec3 vertex1, glm::vec3 vertex2) {
    Lowest = glm::min(vertex1, vertex2);
    Highest = glm::max(vertex1, vertex2);
    SetTargetPosition(target_);
}

void CameraXYSlideController::SetPosition(glm::vec3 position) {
    SetTargetPosition(position);
    Move(target_);
}

glm::vec3 CameraXYSlideController::Clamped(glm::vec3 position) const {
    return {glm::clamp(glm::vec2(position), Lowest, Highest), Object().World().Position.z};
}

void CameraXYSlideController::Move(glm::vec3 position) {
    CameraRig->SetPosition(position);
    if (LookAtPoint) CameraRig->SetRotation(LookAlong(LookAtPoint->World().Position - position));
}

}  // namespace kestrova::scene

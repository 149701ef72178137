#include "scene/cameras/camera_rotation_controller.h"

#include "engine/render/camera.h"
#include "engine/templates/register_component.h"
#include "ui/popups/open_popups.h"

namespace kestrova::scene {

REGISTER_COMPONENT(CameraRotationController)

namespace {

float NormalizeDegrees(float degrees) { return std::remainder(degrees, 360.f); }

}  // namespace

void CameraRotationController::Enabled() {
    const auto stop = [this] { target_ = HorizontalAngle(); };
    stop();
    const auto turn = [this](glm::vec2 step) {
        const float way = step.x * HorizontalSensitivity;
        target_ = Clamped(target_) + (InvertControls ? -way : way);
    };
    drag_.emplace(turn, stop);
}

void CameraRotationController::Disabled() {
    drag_.reset();
    if (std::exchange(wasDragging_, false)) FinishedControlling.Raise();
}

void CameraRotationController::LateFrame() {
    if (ui::IsCommonPopupOpen()) return;
    if (std::exchange(wasDragging_, drag_->IsDragging()) != wasDragging_)
        (wasDragging_ ? StartedControlling : FinishedControlling).Raise();
    glm::vec3 angles = ToEuler(CameraRig->World().Rotation);
    const float now = HorizontalAngle(), share = std::min(GameClock().Delta * SmoothRotationSpeed, 1.f);
    angles.y = glm::mix(now, Clamped(target_), share);
    angles.z = glm::mix(NormalizeDegrees(angles.z), 0.f, share / 2);  // also removes the camera's roll
    CameraRig->SetRotation(FromEuler(angles));
}

float CameraRotationController::HorizontalAngle() const {
    return NormalizeDegrees(ToEuler(CameraRig->World().Rotation).y);
}

float CameraRotationController::Clamped(float degrees) const {
    if (degrees < -360) degrees += 360;
    if (degrees > 360) degrees -= 360;
    const Handle<Camera> camera = CameraRig->GetBelow<Camera>();
    const glm::vec2 size = camera ? camera->Size() : glm::vec2(1);
    const float half =
        camera ? glm::degrees(std::atan(std::tan(glm::radians(camera->FieldOfView) / 2) * size.x / size.y))
               : 0;
    const std::optional<float> left = AngleTo(LeftBlocker), right = AngleTo(RightBlocker);
    const float least = left ? *left + half : HorizontalAngleMin;
    const float most = right ? *right - half : HorizontalAngleMax;
    return least > most ? least : std::clamp(degrees, least, most);
}

std::optional<float> CameraRotationController::AngleTo(const Handle<SceneObject>& blocker) const {
    if (!blocker) return {};
    const glm::vec3 way = blocker->World().Position - CameraRig->World().Position;
    return glm::degrees(std::atan2(way.x, way.z));
}

}  // namespace kestrova::scene

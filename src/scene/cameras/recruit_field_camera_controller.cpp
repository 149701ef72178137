#include "scene/cameras/recruit_field_camera_controller.h"

#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"

namespace kestrova::scene {

REGISTER_COMPONENT(RecruitFieldCameraController)

constexpr const char* moveTween = "MoveToRecruit";

void RecruitFieldCameraController::Enabled() {
    StopMovement();
    const auto slide = [this](glm::vec2 step) {
        const float length = glm::distance(StartPivot->World().Position, EndPivot->World().Position);
        target_ = std::clamp(target_ - step.x * Speed / length, 0.f, end_);
    };
    drag_.emplace(slide, [this] { StopMovement(); });
}

void RecruitFieldCameraController::Frame() {
    const PivotInfo now = PivotInfo::Of(*CameraRig), to = PivotOn(target_);
    const float share = DampingThisFrame(SmoothnessFactor);
    PivotInfo{glm::mix(now.Position, to.Position, share), glm::slerp(now.Rotation, to.Rotation, share)}
        .ApplyTo(*CameraRig);
}

void RecruitFieldCameraController::EndTrackAt(std::optional<glm::vec3> place) {
    end_ = place ? std::max(NearestShare(*place), 0.f) : 0;
    target_ = std::min(target_, end_);
}

std::optional<PivotInfo> RecruitFieldCameraController::GetClosestPivot(const PivotInfo& desired) const {
    return PivotOn(std::clamp(NearestShare(desired.Position), 0.f, end_));
}

void RecruitFieldCameraController::MoveCameraTo(const SceneObject& pivot, float seconds) {
    Tweens::Move(*CameraRig, pivot.World().Position, {.Name = moveTween, .Time = seconds});
    Tweens::Turn(*CameraRig, pivot.World().Rotation, {.Name = moveTween, .Time = seconds});
}

void RecruitFieldCameraController::StopMovement() {
    Tweens::Stop(*CameraRig, moveTween);
    target_ = std::clamp(NearestShare(CameraRig->World().Position), 0.f, end_);
}

float RecruitFieldCameraController::NearestShare(glm::vec3 place) const {
    const glm::vec3 start = StartPivot->World().Position, way = EndPivot->World().Position - start;
    const float length = glm::dot(way, way);
    return length > 0 ? glm::dot(place - start, way) / length : 0;
}

PivotInfo RecruitFieldCameraController::PivotOn(float share) const {
    const PivotInfo start = PivotInfo::Of(*StartPivot), end = PivotInfo::Of(*EndPivot);
    return {glm::mix(start.Position, end.Position, share), glm::slerp(start.Rotation, end.Rotation, share)};
}

}  // namespace kestrova::scene

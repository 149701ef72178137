#include "scene/soldiers/minigun_rotation_controller.h"

#include "engine/templates/register_component.h"

namespace kestrova::scene {

REGISTER_COMPONENT(MinigunRotationController)

void MinigunRotationController::StartAttack() {
    isCoolingDown_ = false;
    speed_ = std::max(speed_, 0.01f);
    end_.Stop();
    end_ = CallAfter(AttackDuration, [this] {
        isCoolingDown_ = true;
        speed_ = 1;
    });
}

void MinigunRotationController::Frame() {
    // Share of the top speed per second; top speed in degrees per second.
    constexpr float accelerating = 1, greatest = 2160;
    if (speed_ <= 0) return;
    const float seconds = GameClock().Delta;
    speed_ = std::min(speed_ + (isCoolingDown_ ? -accelerating : accelerating) * seconds, 1.f);
    if (speed_ <= 0) return;
    Object().SetLocalRotation(Object().Local().Rotation *
                              glm::angleAxis(glm::radians(speed_ * greatest * seconds), glm::vec3(0, 0, 1)));
}

}  // namespace kestrova::scene

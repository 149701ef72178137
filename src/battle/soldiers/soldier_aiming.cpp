#include "battle/soldiers/soldier_aiming.h"

#include "battle/soldiers/animated_soldier.h"
#include "engine/templates/register_component.h"

#include <numeric>

namespace kestrova::battle {

REGISTER_COMPONENT(SoldierAiming)

void SoldierAiming::TakeAim(const std::vector<glm::vec3>& targets, float seconds) {
    const glm::vec3 sum = std::accumulate(targets.begin(), targets.end(), glm::vec3(0));
    std::vector<glm::vec3> points{sum / float(targets.size())};
    points.insert(points.end(), targets.begin(), targets.end());
    path_.emplace(std::move(points));
    time_ = 0;
    seconds_ = std::max(seconds, 0.01f);
}

static float YawTo(const Transform& from, glm::vec3 target) {
    const glm::vec3 ahead = from.Forward(), way = target - from.Position;
    return std::atan2(ahead.z * way.x - ahead.x * way.z, ahead.x * way.x + ahead.z * way.z);
}

void SoldierAiming::LateFrame() {
    constexpr float finishSeconds = 0.2f;  // to return to the pose of the animation
    if (!path_) return;
    time_ += GameClock().Delta;
    const float strength = std::min(1 - (time_ - seconds_) / finishSeconds, 1.f);
    if (strength <= 0) return path_.reset();
    const Handle<SceneObject> chest = Object().Get<AnimatedSoldier>()->Bone("Trooper_Spine1");
    const float yaw = YawTo(Object().World(), path_->At(std::min(time_ / seconds_, 1.f)));
    chest->SetRotation(glm::angleAxis(yaw * strength, glm::vec3(0, 1, 0)) * chest->World().Rotation);
}

}  // namespace kestrova::battle

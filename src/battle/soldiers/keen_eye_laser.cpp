#include "battle/soldiers/keen_eye_laser.h"

#include "battle/soldiers/animated_soldier.h"
#include "configuration/weapon.h"
#include "engine/physics/physics.h"
#include "engine/render/lines.h"
#include "engine/templates/register_component.h"
#include "scene/layers.h"

namespace kestrova::battle {

REGISTER_COMPONENT(KeenEyeLaser)

/// The layers that stop the laser: all but those of the soldier's own side, the dead, the loot and the default layer,
/// which has the ground.
static LayerMask LayersThatStopLaser(int camp) {
    LayerMask seen;
    for (const int each : {camp, int(Layer::WalkingDead), int(Layer::Loot), int(Layer::Default)})
        seen.Bits &= ~(1u << each);
    return seen;
}

void KeenEyeLaser::Created() {
    Beam->SetActive(false);
    soldier_ = Object().GetAbove<AnimatedSoldier>();
    if (!soldier_) return;  // no soldier in a preview
    seen_ = LayersThatStopLaser(soldier_->Object().Layer);
    Listen(soldier_->StartTakingAim,
           [this] { Beam->SetActive(Weapon::Of(soldier_->ShownWeapon()).TakesLaser); });
    Listen(soldier_->Attacking, [this] { Beam->SetActive(false); });
}

void KeenEyeLaser::LateFrame() {
    constexpr float farthest = 30, backFromSurface = 0.01f;
    constexpr float barrel = 0.4f;  // the muzzle may be inside an enemy who stands very close
    if (!soldier_ || !Beam->IsActive()) return;
    const Transform& muzzle = soldier_->Muzzle()->World();
    const glm::vec3 ahead = muzzle.Forward();
    const auto hit = Physics::Cast({muzzle.Position - ahead * barrel, ahead}, barrel + farthest, seen_);
    const float length = hit ? std::max(hit->Distance - barrel, 0.f) * (1 - backFromSurface) : farthest;
    const glm::vec3 end = muzzle.Position + ahead * length;
    Beam->Get<LineRenderer>()->Points = {muzzle.Position, end};
    Pointer->SetActive(hit.has_value());
    Pointer->SetPosition(end);
}

}  // namespace kestrova::battle

#pragma once

#include "engine/core.h"

namespace kestrova::scene {

/// Rotates the barrels of a minigun. They speed up when StartAttack is called, and slow down after AttackDuration.
class MinigunRotationController : public Component {
    COMPONENT(MinigunRotationController, Component)
    FIELD(float, AttackDuration, 1.15f)  // seconds

    void StartAttack();
    void Frame() override;

private:
    bool isCoolingDown_ = false;
    float speed_ = 0;  // share of the top speed
    RoutineHandle end_;
};

}  // namespace kestrova::scene

#pragma once

#include "engine/core.h"

namespace kestrova::scene {

/// Barrels that speed up when somebody fires, and run down afterwards.
class MinigunRotationController : public Component {
    COMPONENT(MinigunRotationController, Component)
    FIELD(float, AttackDuration, 1.15f)  // seconds

    void StartAttack();
    void Frame() override;

private:
    bool isCoolingDown_ = false;
    float speed_ = 0;  // share of the greatest one
    RoutineHandle end_;
};

}  // namespace kestrova::scene

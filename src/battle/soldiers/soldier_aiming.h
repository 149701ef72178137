#pragma once

#include "engine/core.h"
#include "engine/tween/path.h"

#include <optional>

namespace kestrova::battle {

/// Turns a soldier's chest, arms and weapon after several targets, whatever his animation does.
class SoldierAiming : public Component {
    COMPONENT(SoldierAiming, Component)
    static constexpr int Order = 5;  // after the animation, before what hangs on the weapon

    /// From their middle over each of them in turn.
    void TakeAim(const std::vector<glm::vec3>& targets, float seconds);
    void LateFrame() override;

private:
    std::optional<Path> path_;
    float time_ = 0, seconds_ = 0;
};

}  // namespace kestrova::battle

#pragma once

#include "engine/core.h"
#include "engine/tween/path.h"

#include <optional>

namespace kestrova::battle {

/// Turns a soldier's upper body and weapon to several targets, in addition to his animation.
class SoldierAiming : public Component {
    COMPONENT(SoldierAiming, Component)
    static constexpr int Order = 5;  // after the animation, before components that follow the weapon

    /// Aims at the middle of the targets first, then at each of them in turn.
    void TakeAim(const std::vector<glm::vec3>& targets, float seconds);
    void LateFrame() override;

private:
    std::optional<Path> path_;
    float time_ = 0, seconds_ = 0;
};

}  // namespace kestrova::battle

#pragma once

#include "engine/engine.h"
#include "engine/tween/ease.h"

#include <algorithm>
#include <functional>

namespace kestrova::scene {

/// Makes a step function for a tween that moves a runner along a path and turns him to it. The step function lets him
/// turn gradually at the start and at corners of his path.
inline std::function<void()> TurnGradually(SceneObject& runner, float seconds) {
    constexpr float quickness = 12, leastPerRun = 3;
    return [&runner, pace = std::max(quickness, leastPerRun / seconds),
            facing = runner.World().Rotation]() mutable {
        facing = glm::slerp(facing, runner.World().Rotation, ShareIn(GameClock().Delta, pace));
        runner.SetRotation(facing);
    };
}

}  // namespace kestrova::scene

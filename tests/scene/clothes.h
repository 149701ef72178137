#pragma once

#include "engine/render/renderers.h"

#include <algorithm>

namespace kestrova::scene {

/// Whether red outweighs the other colours of the soldier's clothes: the sign of the player's enemies.
inline bool WearsRed(const SceneObject& soldier) {
    constexpr float least = 1.5f;
    const auto cloth = soldier.GetBelow<SkinnedMeshRenderer>()->Materials.at(0);
    const Color colour = cloth->Get<Color>("_Color");
    return colour.r > least * std::max(colour.g, colour.b);
}

}  // namespace kestrova::scene

#pragma once

#include "engine/ui/rect.h"

namespace kestrova {

/// Where a template puts a rectangle: its keys "at", "offset" and "size".
struct Placing {
    glm::vec2 At{0.5f};
    glm::vec2 Offset{0};
    glm::vec2 Size{0};
    bool IsPlaced = false;  // whether the template has the key "at"
    bool IsSized = false;

    /// Sets the size and the anchors of the object's rectangle.
    void Apply(SceneObject& object) const;
    bool operator==(const Placing&) const = default;
};

}  // namespace kestrova

#pragma once

#include <glm/glm.hpp>

namespace kestrova {

/// A box along the axes. It is empty until something is added.
struct Bounds {
    glm::vec3 Min{1e30f};
    glm::vec3 Max{-1e30f};

    void Add(glm::vec3 point) {
        Min = glm::min(Min, point);
        Max = glm::max(Max, point);
    }
    glm::vec3 Centre() const { return (Min + Max) * 0.5f; }
    glm::vec3 Half() const { return (Max - Min) * 0.5f; }
    bool operator==(const Bounds&) const = default;
};

}  // namespace kestrova

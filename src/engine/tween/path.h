#pragma once

#include <glm/glm.hpp>

#include <vector>

namespace kestrova {

/// A smooth curve through points. With two points it is a straight line.
class Path {
public:
    explicit Path(std::vector<glm::vec3> points);

    float Length() const { return distances_.back(); }
    /// The point at `share`, from 0 to 1. Each segment covers an equal range of `share`, whatever its length.
    glm::vec3 At(float share) const;
    glm::vec3 Along(float share) const;  // the point after `share` of the length, for constant speed

private:
    std::vector<glm::vec3> points_;  // with an additional one beyond each end
    std::vector<float> distances_;   // length of the path up to each of the evenly spread samples
};

}  // namespace kestrova

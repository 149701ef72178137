#pragma once

#include <glm/glm.hpp>

#include <vector>

namespace kestrova {

/// A smooth line through points. Two points make it straight.
class Path {
public:
    explicit Path(std::vector<glm::vec3> points);

    float Length() const { return distances_.back(); }
    glm::vec3 At(float share) const;     // 0..1, spread evenly over the segments, however long they are
    glm::vec3 Along(float share) const;  // 0..1 of the length: steady motion

private:
    std::vector<glm::vec3> points_;  // with one more beyond each end
    std::vector<float> distances_;   // from the start, at evenly spread samples
};

}  // namespace kestrova

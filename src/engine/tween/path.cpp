#include "engine/tween/path.h"

#include "foundation/errors.h"

namespace kestrova {

Path::Path(std::vector<glm::vec3> points) : points_(std::move(points)), distances_{0} {
    if (points_.empty()) throw ArgumentError("A path needs points.", "points");
    if (points_.size() == 1) points_.push_back(points_[0]);
    // The spline needs an additional point beyond each end.
    const glm::vec3 before = 2.f * points_[0] - points_[1];
    const glm::vec3 behind = 2.f * points_.back() - points_[points_.size() - 2];
    points_.insert(points_.begin(), before);
    points_.push_back(behind);

    constexpr int samplesPerSegment = 16;
    const int count = static_cast<int>(points_.size() - 3) * samplesPerSegment;
    glm::vec3 last = At(0);
    for (int i = 1; i <= count; ++i) {
        const glm::vec3 next = At(static_cast<float>(i) / static_cast<float>(count));
        distances_.push_back(distances_.back() + glm::distance(last, next));
        last = next;
    }
}

glm::vec3 Path::At(float share) const {
    const std::size_t segments = points_.size() - 3;
    const float place = std::clamp(share, 0.f, 1.f) * static_cast<float>(segments);
    const std::size_t segment = std::min(static_cast<std::size_t>(place), segments - 1);
    const float t = place - static_cast<float>(segment);
    // A Catmull-Rom spline from b to c.
    const glm::vec3 &a = points_[segment], &b = points_[segment + 1], &c = points_[segment + 2],
                    &d = points_[segment + 3];
    const glm::vec3 leave = (c - a) * 0.5f, arrive = (d - b) * 0.5f, way = c - b;
    return b + t * (leave + t * (3.f * way - 2.f * leave - arrive + t * (leave + arrive - 2.f * way)));
}

glm::vec3 Path::Along(float share) const {
    const float wanted = std::clamp(share, 0.f, 1.f) * Length();
    const auto next = std::ranges::upper_bound(distances_, wanted);
    if (next == distances_.end()) return At(1);
    const float before = *(next - 1), part = (wanted - before) / (*next - before);
    const float sample = static_cast<float>(next - 1 - distances_.begin()) + part;
    return At(sample / static_cast<float>(distances_.size() - 1));
}

}  // namespace kestrova

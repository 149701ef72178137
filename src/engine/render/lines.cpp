#include "engine/render/lines.h"

#include "engine/render/camera.h"
#include "engine/templates/register_component.h"

namespace kestrova {

REGISTER_COMPONENT(LineRenderer)
REGISTER_COMPONENT(TrailRenderer)

/// For each point, the vector from the middle of the line to its edge. It is perpendicular to the line's direction
/// there, so that the segments of a curve meet without gaps.
static std::vector<glm::vec3> HalfWidths(const std::vector<glm::vec3>& points, glm::vec3 eye,
                                         glm::vec2 width) {
    std::vector<glm::vec3> halves;
    const std::size_t last = points.size() - 1;
    for (std::size_t i = 0; i <= last; ++i) {
        const glm::vec3 way = points[std::min(i + 1, last)] - points[i > 0 ? i - 1 : 0];
        const glm::vec3 aside = glm::cross(points[i] - eye, way);
        const float length = glm::length(aside);  // 0 if the line points at the camera
        const float half = glm::mix(width.x, width.y, float(i) / float(last)) * 0.5f;
        halves.push_back(length > 1e-6f ? aside * (half / length) : glm::vec3(0));
    }
    return halves;
}

void LineRenderer::LateFrame() {
    Clear();
    const Handle<Camera> camera = Camera::Main();
    if (!camera || Points.size() < 2) return;
    const std::vector<glm::vec3> halves = HalfWidths(Points, camera->Object().World().Position, Width);
    for (std::size_t i = 1; i < Points.size(); ++i) {
        // Skips a segment without a width, e.g. while the object rests.
        if (halves[i - 1] == halves[i] && halves[i] == glm::vec3(0)) continue;
        const float share = (float(i) - 0.5f) / float(Points.size() - 1);
        Add({}, {}, {}, glm::mix(glm::vec4(First), glm::vec4(Last), share));
        const std::array corners{Points[i - 1] + halves[i - 1], Points[i] + halves[i], Points[i] - halves[i],
                                 Points[i - 1] - halves[i - 1]};
        for (std::size_t corner = 0; corner < corners.size(); ++corner)
            Vertices[Vertices.size() - corners.size() + corner].Position = corners[corner];
    }
}

void TrailRenderer::Disabled() {
    way_.clear();
    LineRenderer::Disabled();
}

void TrailRenderer::LateFrame() {
    const double now = GameClock().Now;
    way_.emplace_front(now, Object().World().Position);
    while (way_.back().first < now - Seconds) way_.pop_back();
    Points.clear();
    for (const auto& [time, place] : way_) Points.push_back(place);
    LineRenderer::LateFrame();
}

}  // namespace kestrova

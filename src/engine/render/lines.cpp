#include "engine/render/lines.h"

#include "engine/render/camera.h"
#include "engine/templates/register_component.h"

namespace kestrova {

REGISTER_COMPONENT(LineRenderer)
REGISTER_COMPONENT(TrailRenderer)

void LineRenderer::LateFrame() {
    Clear();
    const Handle<Camera> camera = Camera::Main();
    if (!camera) return;
    const glm::vec3 eye = camera->Object().World().Position;
    for (std::size_t i = 1; i < Points.size(); ++i) {
        const glm::vec3 half = (Points[i] - Points[i - 1]) * 0.5f, middle = Points[i - 1] + half;
        const glm::vec3 aside = glm::cross(middle - eye, half);
        if (glm::dot(aside, aside) < 1e-12f) continue;  // seen from its end
        const float share = (float(i) - 0.5f) / float(Points.size() - 1);
        Add(middle, half, glm::normalize(aside) * glm::mix(Width.x, Width.y, share) * 0.5f,
            glm::mix(glm::vec4(First), glm::vec4(Last), share));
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

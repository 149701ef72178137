#pragma once

#include "engine/render/renderers.h"

#include <deque>

namespace kestrova {

/// Draws a line through points. Its full width always faces the camera. For ropes, beams and paths.
class LineRenderer : public QuadRenderer {
    COMPONENT(LineRenderer, QuadRenderer)
    FIELD(glm::vec2, Width, 0.05f, 0.05f)  // at the start and at the end
    FIELD(Color, First, 1.f, 1.f, 1.f, 1.f)
    FIELD(Color, Last, 1.f, 1.f, 1.f, 1.f)
    std::vector<glm::vec3> Points;  // world positions

    void LateFrame() override;
};

/// Draws a line along the object's path of the last Seconds, e.g. behind rockets and thrown knives.
class TrailRenderer : public LineRenderer {
    COMPONENT(TrailRenderer, LineRenderer)
    FIELD(float, Seconds, 0.4f)

    void Disabled() override;
    void LateFrame() override;

private:
    std::deque<std::pair<double, glm::vec3>> way_;  // the latest first
};

}  // namespace kestrova

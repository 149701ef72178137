#include "engine/ui/painter.h"

namespace kestrova {

std::uint32_t Painter::PackColor(glm::vec4 color, bool isLight) const {
    const float alpha = color.a * Alpha;
    const glm::vec4 premultiplied{glm::vec3(color) * alpha, isLight ? 0.f : alpha};
    const glm::uvec4 bytes{glm::clamp(premultiplied, 0.f, 1.f) * 255.f + 0.5f};
    return bytes.r | bytes.g << 8 | bytes.b << 16 | bytes.a << 24;
}

void Painter::Quad(const Box& box, glm::vec4 uv, std::uint32_t color, float source) {
    const glm::vec2 corner = ToPixels({box.Min.x, box.Max.y});
    const glm::vec2 right = ToPixels.X * box.Size().x, down = -ToPixels.Y * box.Size().y;
    UiVertex* const corners = List.AddQuad();
    corners[0] = {corner, {uv.x, uv.y}, color, source};
    corners[1] = {corner + right, {uv.z, uv.y}, color, source};
    corners[2] = {corner + right + down, {uv.z, uv.w}, color, source};
    corners[3] = {corner + down, {uv.x, uv.w}, color, source};
}

}  // namespace kestrova

#pragma once

#include <glm/glm.hpp>

#include <cstdint>
#include <vector>

namespace kestrova {

class Texture;

/// A corner of a quad. Each has four: top left, top right, bottom right, bottom left.
struct UiVertex {
    glm::vec2 Position;  // pixels from the top left
    glm::vec2 Uv;
    std::uint32_t Color;  // red, green, blue, alpha; premultiplied
    /// The sprite page, GlyphSource or PictureSource; GreyFlag may be added. A float, because some drivers pass small
    /// integers to the fragment shader as 0.
    float Source;
};
constexpr float GlyphSource = 254;
constexpr float PictureSource = 255;
constexpr float GreyFlag = 256;

/// Quads that are drawn with the same settings.
struct UiCommand {
    const Texture* Picture = nullptr;  // a texture that is not in the atlas; null: sprites and text
    glm::vec4 Clip{0};                 // left, top, right, bottom in pixels
    glm::vec2 Softness{0};             // pixels over which the picture fades at the edges, inside Clip
    std::uint32_t FirstQuad = 0;
    std::uint32_t QuadCount = 0;
    int Layer = 0;  // of the UiRoot; cameras that show models in the interface draw between two commands
    int PanelDepth = 0;
};

/// Everything that the interface draws in a frame.
struct UiDrawList {
    std::vector<UiVertex> Vertices;  // only the first QuadCount * 4 are valid: the vector never shrinks
    std::uint32_t QuadCount = 0;
    std::vector<UiCommand> Commands;
    std::uint64_t Revision = 0;  // changes whenever the list differs from the previous frame's list

    void Clear() {
        QuadCount = 0;
        Commands.clear();
    }
    UiVertex* AddQuad() {
        if (Vertices.size() < 4 * (std::size_t(QuadCount) + 1)) Vertices.resize(2 * Vertices.size() + 4096);
        return &Vertices[4 * std::size_t(QuadCount++)];
    }
};

}  // namespace kestrova

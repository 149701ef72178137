#pragma once

#include <glm/glm.hpp>

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace kestrova {

/// A letter's place in the glyph texture. Lengths in pixels.
struct Glyph {
    glm::vec4 Uv{0};
    glm::vec2 Offset{0};  // from the pen to the top left, y down
    glm::vec2 Size{0};    // zero: there is nothing to draw
};

/// All letters of the interface in one texture of 8 bits, each drawn for the exact pixel size in which it is shown.
class FontAtlas {
public:
    static constexpr int Side = 2048;
    static constexpr int SubPixels = 4;

    FontAtlas();
    FontAtlas(const FontAtlas&) = delete;
    FontAtlas& operator=(const FontAtlas&) = delete;
    ~FontAtlas();

    /// A file that cannot be read is logged; the first font then takes its place.
    void AddFont(const std::string& name, const std::string& file);
    int Font(std::string_view name) const;  // as the theme calls it; ArgumentError

    // For size 1 and without hinting, so that the layout does not depend on the screen.
    float Advance(int font, char32_t c);
    float Kerning(int font, char32_t left, char32_t right);  // mostly below 0: they move together
    float CapHeight(int font) const;

    /// `outline`: the radius of a stroke in quarter pixels, 0 for the letter itself. `subPixel`: 0 to SubPixels - 1.
    const Glyph& Find(int font, int pixelSize, char32_t c, int subPixel, int outline);

    std::vector<std::uint8_t> Pixels = std::vector<std::uint8_t>(std::size_t(Side) * Side);
    int DirtyTop = 0;  // rows that have changed since the renderer looked
    int DirtyBottom = Side;
    std::uint32_t Generation = 1;  // another one when the texture was full and began afresh

private:
    struct Face;
    struct Bitmap;
    glm::ivec2 Reserve(glm::ivec2 size);
    void StartAfresh();

    struct Library;
    std::unique_ptr<Library> library_;
    std::vector<std::unique_ptr<Face>> faces_;
    std::map<std::string, int, std::less<>> names_;
    std::unordered_map<std::uint64_t, Glyph> glyphs_;
    glm::ivec2 pen_{1, 1};
    int rowHeight_ = 0;
};

}  // namespace kestrova

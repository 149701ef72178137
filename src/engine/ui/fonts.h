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

/// A texture with all letters that the interface shows, 8 bits per pixel. Each letter is drawn for the exact pixel size
/// in which it is shown.
class FontAtlas {
public:
    static constexpr int Side = 2048;
    static constexpr int SubPixels = 4;

    FontAtlas();
    FontAtlas(const FontAtlas&) = delete;
    FontAtlas& operator=(const FontAtlas&) = delete;
    ~FontAtlas();

    /// If the file cannot be read, this is logged and the first font is used instead.
    void AddFont(const std::string& name, const std::string& file);
    /// Index of a font of the theme; throws ArgumentError for an unknown name.
    int Font(std::string_view name) const;

    // Lengths at font size 1 and without hinting, so that the layout does not depend on the screen.
    float Advance(int font, char32_t c);
    /// Change of the distance between two letters, mostly negative.
    float Kerning(int font, char32_t left, char32_t right);
    float CapHeight(int font) const;

    /// The letter in the texture; draws it there if it is missing. `outline` is the radius of the outline in quarter
    /// pixels, 0 for the letter itself. `subPixel` is the horizontal shift, from 0 to SubPixels - 1.
    const Glyph& Find(int font, int pixelSize, char32_t c, int subPixel, int outline);

    std::vector<std::uint8_t> Pixels = std::vector<std::uint8_t>(std::size_t(Side) * Side);
    int DirtyTop = 0;  // the rows up to DirtyBottom have changed since the renderer last read Pixels
    int DirtyBottom = Side;
    std::uint32_t Generation = 1;  // increases each time the full texture is cleared

private:
    struct Face;
    struct Bitmap;
    glm::ivec2 Reserve(glm::ivec2 size);
    void Clear();

    struct Library;
    std::unique_ptr<Library> library_;
    std::vector<std::unique_ptr<Face>> faces_;
    std::map<std::string, int, std::less<>> names_;
    std::unordered_map<std::uint64_t, Glyph> glyphs_;
    glm::ivec2 pen_{1, 1};
    int rowHeight_ = 0;
};

}  // namespace kestrova

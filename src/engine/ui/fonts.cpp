#include "engine/ui/fonts.h"

#include "foundation/engine_log.h"
#include "foundation/errors.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <hb-ft.h>

#include <cstring>

namespace kestrova {

/// Whether `c` is only a part of an emoji: a joiner, a skin tone or a letter of a flag. Fonts would draw these parts as
/// separate characters after the emoji.
static bool IsHidden(char32_t c) {
    return (c >= 0x200B && c <= 0x200F) || (c >= 0x1F3FB && c <= 0x1F3FF) || (c >= 0xE0020 && c <= 0xE007F);
}

struct FontAtlas::Library {
    Library() {
        if (FT_Init_FreeType(&Handle)) throw InvalidOperationError("The font library does not start.");
    }
    ~Library() { FT_Done_FreeType(Handle); }
    FT_Library Handle = nullptr;
};

struct FontAtlas::Face {
    explicit Face(FT_Face handle) : Handle(handle), Em(float(handle->units_per_EM)) {
        hb_face_t* const face = hb_ft_face_create_referenced(handle);
        Shaper = hb_font_create(face);  // gives lengths in the font's own units
        hb_face_destroy(face);
        if (!FT_Load_Char(handle, 'H', FT_LOAD_NO_SCALE))
            CapHeight = float(handle->glyph->metrics.height) / Em;
    }
    Face(const Face&) = delete;
    Face& operator=(const Face&) = delete;
    ~Face() {
        hb_font_destroy(Shaper);
        FT_Done_Face(Handle);
    }

    /// The width of a text at font size 1, including kerning.
    float Shape(std::u32string_view text) const {
        hb_buffer_t* const buffer = hb_buffer_create();
        hb_buffer_add_utf32(buffer, reinterpret_cast<const std::uint32_t*>(text.data()), int(text.size()), 0,
                            -1);
        hb_buffer_guess_segment_properties(buffer);
        const hb_feature_t noLigatures{HB_TAG('l', 'i', 'g', 'a'), 0, 0, unsigned(-1)};
        hb_shape(Shaper, buffer, &noLigatures, 1);
        unsigned count = 0;
        const hb_glyph_position_t* const places = hb_buffer_get_glyph_positions(buffer, &count);
        int width = 0;
        for (unsigned i = 0; i < count; ++i) width += places[i].x_advance;
        hb_buffer_destroy(buffer);
        return float(width) / Em;
    }

    FT_Face Handle;
    float Em;
    float CapHeight = 0.71f;
    hb_font_t* Shaper = nullptr;
    int PixelSize = 0;  // the size last set in FreeType
    std::unordered_map<char32_t, float> Advances;
    std::unordered_map<std::uint64_t, float> Kernings;
};

/// The greyscale picture of a letter or of its outline.
struct FontAtlas::Bitmap {
    Bitmap(FT_Library library, FT_GlyphSlot slot, int outline) {
        if (FT_Get_Glyph(slot, &Image)) return;
        if (outline) {
            FT_Stroker stroker = nullptr;
            FT_Stroker_New(library, &stroker);
            FT_Stroker_Set(stroker, outline * 16, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
            FT_Glyph_StrokeBorder(&Image, stroker, false, true);
            FT_Stroker_Done(stroker);
        }
        if (!FT_Glyph_To_Bitmap(&Image, FT_RENDER_MODE_NORMAL, nullptr, true))
            Levels = reinterpret_cast<FT_BitmapGlyph>(Image);
    }
    Bitmap(const Bitmap&) = delete;
    Bitmap& operator=(const Bitmap&) = delete;
    ~Bitmap() {
        if (Image) FT_Done_Glyph(Image);
    }
    glm::ivec2 Size() const {
        return Levels ? glm::ivec2(Levels->bitmap.width, Levels->bitmap.rows) : glm::ivec2(0);
    }

    FT_Glyph Image = nullptr;
    FT_BitmapGlyph Levels = nullptr;
};

FontAtlas::FontAtlas() : library_(std::make_unique<Library>()) {}
FontAtlas::~FontAtlas() = default;

void FontAtlas::AddFont(const std::string& name, const std::string& file) {
    FT_Face face = nullptr;
    if (FT_New_Face(library_->Handle, file.c_str(), 0, &face)) {
        EngineLog::Write(LogKind::Error, "The font " + file + " cannot be read.");
        if (faces_.empty()) throw FileNotFoundError("There is no font file " + file + ".");
        names_[name] = 0;
        return;
    }
    names_[name] = int(faces_.size());
    faces_.push_back(std::make_unique<Face>(face));
}

int FontAtlas::Font(std::string_view name) const {
    const auto known = names_.find(name);
    if (known == names_.end()) throw ArgumentError("The theme has no font \"" + std::string(name) + "\".");
    return known->second;
}

float FontAtlas::CapHeight(int font) const { return faces_[std::size_t(font)]->CapHeight; }

/// The given font if it has the letter, otherwise the first font that has it. If no font has the letter, it is drawn as
/// a box.
static auto& FaceWith(const auto& faces, int font, char32_t c) {
    const auto hasIt = [c](const auto& face) { return FT_Get_Char_Index(face->Handle, c) != 0; };
    const auto& own = faces[std::size_t(font)];
    const auto other = hasIt(own) ? faces.end() : std::ranges::find_if(faces, hasIt);
    return other == faces.end() ? *own : **other;
}

float FontAtlas::Advance(int font, char32_t c) {
    Face& own = *faces_[std::size_t(font)];
    const auto [entry, isNew] = own.Advances.try_emplace(c);
    if (!isNew || IsHidden(c)) return entry->second;
    const Face& face = FaceWith(faces_, font, c);
    if (!FT_Load_Char(face.Handle, c, FT_LOAD_NO_SCALE))
        entry->second = float(face.Handle->glyph->metrics.horiAdvance) / face.Em;
    return entry->second;
}

float FontAtlas::Kerning(int font, char32_t left, char32_t right) {
    if (left <= ' ' || right <= ' ') return 0;
    Face& own = *faces_[std::size_t(font)];
    const auto [entry, isNew] = own.Kernings.try_emplace(std::uint64_t(left) << 32 | right);
    if (!isNew || IsHidden(left) || IsHidden(right)) return entry->second;
    const Face& face = FaceWith(faces_, font, left);
    if (&face == &FaceWith(faces_, font, right)) {
        const char32_t pair[] = {left, right};
        entry->second = face.Shape({pair, 2}) - Advance(font, left) - Advance(font, right);
    }
    return entry->second;
}

const Glyph& FontAtlas::Find(int font, int pixelSize, char32_t c, int subPixel, int outline) {
    const std::uint64_t key = std::uint64_t(c) | std::uint64_t(pixelSize) << 21 |
                              std::uint64_t(outline) << 33 | std::uint64_t(subPixel) << 41 |
                              std::uint64_t(font) << 44;
    if (const auto known = glyphs_.find(key); known != glyphs_.end()) return known->second;

    Face& face = FaceWith(faces_, font, c);
    if (std::exchange(face.PixelSize, pixelSize) != pixelSize)
        FT_Set_Pixel_Sizes(face.Handle, 0, unsigned(pixelSize));
    if (IsHidden(c) || FT_Load_Char(face.Handle, c, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP))
        return glyphs_[key];
    if (&face != faces_[std::size_t(font)].get())
        // The replacement font isn't bold, but most texts are.
        FT_Outline_Embolden(&face.Handle->glyph->outline, pixelSize * 2);
    FT_Outline_Translate(&face.Handle->glyph->outline, subPixel * 64 / SubPixels, 0);
    const Bitmap bitmap(library_->Handle, face.Handle->glyph, outline);
    const glm::ivec2 size = bitmap.Size();
    if (size.x == 0 || size.x >= Side / 2 || size.y >= Side / 2) return glyphs_[key];

    const glm::ivec2 place = Reserve(size);
    for (int y = 0; y < size.y; ++y)
        std::memcpy(&Pixels[std::size_t(place.y + y) * Side + std::size_t(place.x)],
                    bitmap.Levels->bitmap.buffer + std::ptrdiff_t(y) * bitmap.Levels->bitmap.pitch,
                    std::size_t(size.x));
    return glyphs_[key] = {.Uv = glm::vec4(place, place + size) / float(Side),
                           .Offset = {bitmap.Levels->left, -bitmap.Levels->top},
                           .Size = size};
}

/// Reserves a free area in the texture. Areas are arranged in rows, from the top left.
glm::ivec2 FontAtlas::Reserve(glm::ivec2 size) {
    if (pen_.x + size.x + 1 > Side) {
        pen_ = {1, pen_.y + rowHeight_ + 1};
        rowHeight_ = 0;
    }
    if (pen_.y + size.y + 1 > Side) Clear();
    const glm::ivec2 place = pen_;
    pen_.x += size.x + 1;
    rowHeight_ = std::max(rowHeight_, size.y);
    DirtyTop = std::min(DirtyTop, place.y);
    DirtyBottom = std::max(DirtyBottom, place.y + size.y);
    return place;
}

/// Clears the texture when it is full. Labels notice the new Generation and request their letters again.
void FontAtlas::Clear() {
    glyphs_.clear();
    std::ranges::fill(Pixels, std::uint8_t(0));
    pen_ = {1, 1};
    rowHeight_ = 0;
    DirtyTop = 0;
    DirtyBottom = Side;
    ++Generation;
}

}  // namespace kestrova

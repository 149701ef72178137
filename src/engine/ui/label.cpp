#include "engine/templates/register_component.h"
#include "engine/ui/painter.h"
#include "engine/ui/ui.h"

namespace kestrova {

REGISTER_COMPONENT(Label)

/// Sets Text to the translation of Key when the language has changed, unless code has set another text since.
void Label::Translate() {
    if (Key.empty()) return;
    const Ui& ui = Ui::Get();
    if (language_ == ui.Language) return;
    language_ = ui.Language;
    if (Text == translated_) Text = translated_ = ui.Translate(Key);
}

void Label::Arrange() {
    Translate();
    const TextShape shape{Size, {Width, Height}, LineHeight, LetterSpacing, Align,
                          Fit,  MaxLines,        IsUpper,    HasMarkup};
    if (shape == shape_ && Text == text_ && Font == font_) return;
    text_ = Text;
    font_ = Font;
    FontAtlas& fonts = Ui::Get().Fonts;
    layout_.Arrange(Text, fonts.Font(Font), fonts.Font("bold"), shape, fonts);
    if (Fit == TextFit::Grow) Width = layout_.PrintedSize().x;
    if (Fit == TextFit::Grow || Fit == TextFit::GrowDown) Height = layout_.PrintedSize().y;
    shape_ = shape;
    shape_.Room = {Width, Height};
    quadScale_ = 0;
}

bool Label::IsStale(float pixelScale) const {
    return quadScale_ != pixelScale || quadGeneration_ != Ui::Get().Fonts.Generation ||
           quadEffect_ != Effect || quadDistance_ != EffectDistance;
}

void Label::Rasterise(float pixelScale) {
    quadScale_ = pixelScale;
    quadEffect_ = Effect;
    quadDistance_ = EffectDistance;
    do {
        quadGeneration_ = Ui::Get().Fonts.Generation;
        quads_.clear();
        if (Effect != TextEffect::None) AddLetters(pixelScale, true);
        AddLetters(pixelScale, false);
        // Starts again if the texture was full and was cleared meanwhile.
    } while (quadGeneration_ != Ui::Get().Fonts.Generation);
}

void Label::AddLetters(float pixelScale, bool isEffect) {
    FontAtlas& fonts = Ui::Get().Fonts;
    const int pixelSize = std::clamp(int(std::lround(layout_.FontSize() * pixelScale)), 6, 400);
    const bool isOutline = isEffect && Effect == TextEffect::Outline;
    const int outline = isOutline ? std::max(1, int(std::lround(EffectDistance.x * pixelScale * 4))) : 0;
    const bool isShadow = isEffect && Effect == TextEffect::Shadow;
    const glm::vec2 shift = isShadow ? glm::round(EffectDistance * pixelScale) : glm::vec2(0);
    for (const TextLayout::Letter& letter : layout_.Letters()) {
        if (letter.Code <= U' ') continue;
        const float x = letter.Pen.x * pixelScale, whole = std::floor(x);
        const int subPixel = int((x - whole) * FontAtlas::SubPixels);
        const Glyph& glyph = fonts.Find(letter.Font, pixelSize, letter.Code, subPixel, outline);
        const glm::vec2 pen{whole, std::round(letter.Pen.y * pixelScale)};
        if (glyph.Size.x > 0)
            quads_.push_back({pen + glyph.Offset + shift, glyph.Size, glyph.Uv, letter.Color, isEffect});
    }
}

void Label::Draw(Painter& painter) {
    Arrange();
    if (layout_.Letters().empty()) return;
    if (IsStale(painter.PixelScale)) Rasterise(painter.PixelScale);

    const Box box = LocalBox();
    const float scale = painter.PixelScale;
    Affine toPixels{painter.ToPixels.X / scale, -painter.ToPixels.Y / scale,
                    painter.ToPixels({box.Min.x, box.Max.y})};
    const bool isStraight = glm::distance(toPixels.X, {1, 0}) + glm::distance(toPixels.Y, {0, 1}) < 1e-3f;
    // Rounds to whole pixels, so that the text is sharp.
    if (isStraight) toPixels = {{1, 0}, {0, 1}, glm::round(toPixels.Origin)};

    const std::uint32_t own = painter.PackColor(Color);
    const std::uint32_t effect = painter.PackColor({glm::vec3(EffectColor), EffectColor.a * Color.a});
    std::uint32_t marked = 0, markedColor = 0;  // the last colour of the markup, packed
    for (const Quad& quad : quads_) {
        std::uint32_t color = quad.IsEffect ? effect : own;
        if (!quad.IsEffect && quad.Color) {
            if (marked != quad.Color) {
                marked = quad.Color;
                const glm::vec3 rgb{marked >> 16 & 0xFF, marked >> 8 & 0xFF, marked & 0xFF};
                markedColor = painter.PackColor({rgb / 255.f, Color.a});
            }
            color = markedColor;
        }
        const glm::vec2 corner = toPixels(quad.Offset), right = toPixels.X * quad.Size.x,
                        down = toPixels.Y * quad.Size.y;
        UiVertex* const corners = painter.List.AddQuad();
        corners[0] = {corner, {quad.Uv.x, quad.Uv.y}, color, GlyphSource};
        corners[1] = {corner + right, {quad.Uv.z, quad.Uv.y}, color, GlyphSource};
        corners[2] = {corner + right + down, {quad.Uv.z, quad.Uv.w}, color, GlyphSource};
        corners[3] = {corner + down, {quad.Uv.x, quad.Uv.w}, color, GlyphSource};
    }
}

glm::vec2 Label::PrintedSize() {
    Arrange();
    return layout_.PrintedSize();
}

int Label::CharacterAt(glm::vec2 local) {
    Arrange();
    const Box box = LocalBox();
    return layout_.LetterAt({local.x - box.Min.x, box.Max.y - local.y});
}

std::string Label::LinkAt(glm::vec2 local) {
    const int letter = CharacterAt(local);
    const int link = letter < 0 ? -1 : layout_.Letters()[std::size_t(letter)].Link;
    return link < 0 ? "" : layout_.Link(link);
}

}  // namespace kestrova

#pragma once

#include "engine/render/material.h"
#include "engine/ui/atlas.h"
#include "engine/ui/rect.h"
#include "engine/ui/text_layout.h"

namespace kestrova {

/// Simple fills the rectangle; of a sprite with a border only the middle is stretched. Fit keeps the proportions and is
/// never enlarged. Filled is like Simple, but shows only a part, e.g. for progress bars.
ENUM(SpriteKind, Simple, Fit, Filled)
ENUM(FillFrom, Left, Right, Bottom, Top)

/// A picture from the atlas. If it doesn't exist, a red box with its name is drawn.
class Sprite : public Widget {
    COMPONENT(Sprite, Widget)
    FIELD(std::string, Image)
    FIELD(SpriteKind, Kind, SpriteKind::Simple)
    FIELD(FillFrom, From, FillFrom::Left)
    FIELD(float, Fill, 1.f)
    FIELD(bool, IsGrey, false)
    FIELD(bool, IsGlow, false)          // additive blending
    FIELD(bool, HasNaturalSize, false)  // whether the widget takes the picture's size when Image changes

    void FitSize() override { FindImage(); }
    void Draw(Painter& painter) override;

private:
    void FindImage();
    void ReportMissing();
    void DrawFrame(Painter& painter, const Box& box, std::uint32_t color, float source) const;

    std::string known_;
    const SpriteInfo* info_ = nullptr;
};

/// Shows a texture that is not in the atlas: a portrait, a downloaded picture or the view of a camera.
class Picture : public Widget {
    COMPONENT(Picture, Widget)
    FIELD(std::shared_ptr<Texture>, Texture)
    FIELD(glm::vec4, Uv, 0.f, 0.f, 1.f, 1.f)  // left, top, right, bottom

    void Draw(Painter& painter) override;
};

ENUM(TextEffect, None, Shadow, Outline)

class Label : public Widget {
    COMPONENT(Label, Widget)
    FIELD(std::string, Key)  // "Group/Term" of the text, which is translated unless code sets Text
    FIELD(std::string, Text)
    FIELD(std::string, Font, "bold")
    FIELD(float, Size, 20.f)
    FIELD(TextFit, Fit, TextFit::Grow)
    FIELD(glm::vec2, Align, 0.5f, 0.5f)  // 0 is left or bottom, 1 right or top
    FIELD(int, MaxLines, 0)
    FIELD(float, LineHeight, 1.15f)
    FIELD(float, LetterSpacing, 0.f)
    FIELD(bool, IsUpper, false)
    FIELD(bool, HasMarkup, true)  // must be false for texts that players have written
    FIELD(TextEffect, Effect, TextEffect::None)
    FIELD(kestrova::Color, EffectColor, 0.f, 0.f, 0.f, 0.8f)
    FIELD(glm::vec2, EffectDistance, 1.f, 1.f)

    void FitSize() override { Arrange(); }
    void Draw(Painter& painter) override;

    glm::vec2 PrintedSize();
    int CharacterAt(glm::vec2 local);     // index of the letter at this point; -1: none
    std::string LinkAt(glm::vec2 local);  // the link at this point; empty: none

private:
    /// A letter ready to be drawn. Pixels from the top left of the box.
    struct Quad {
        glm::vec2 Offset, Size;
        glm::vec4 Uv;
        std::uint32_t Color;
        bool IsEffect;
    };
    void Translate();
    void Arrange();
    void Rasterise(float pixelScale);
    void AddLetters(float pixelScale, bool isEffect);
    bool IsStale(float pixelScale) const;

    // The values for which the text was last laid out. If one has changed, the layout is calculated again.
    std::string translated_, text_, font_;
    std::uint32_t language_ = 0;
    TextShape shape_{.Size = -1};
    TextLayout layout_;

    std::vector<Quad> quads_;
    float quadScale_ = 0;
    std::uint32_t quadGeneration_ = 0;
    TextEffect quadEffect_ = TextEffect::None;
    glm::vec2 quadDistance_{0};
};

}  // namespace kestrova

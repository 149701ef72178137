#pragma once

#include "engine/render/material.h"
#include "engine/ui/atlas.h"
#include "engine/ui/rect.h"
#include "engine/ui/text_layout.h"

namespace kestrova {

/// Simple fills the rectangle, and stretches only the middle of pictures with a border. Fit is as large as the rectangle
/// allows, undistorted and never enlarged. Filled shows a share of the picture.
ENUM(SpriteKind, Simple, Fit, Filled)
ENUM(FillFrom, Left, Right, Bottom, Top, Clockwise)

/// A picture of the atlas. One that does not exist is a red box with its name.
class Sprite : public Widget {
    COMPONENT(Sprite, Widget)
    FIELD(std::string, Image)
    FIELD(SpriteKind, Kind, SpriteKind::Simple)
    FIELD(FillFrom, From, FillFrom::Left)
    FIELD(float, Fill, 1.f)
    FIELD(bool, IsGrey, false)
    FIELD(bool, IsGlow, false)          // adds its light to what is below
    FIELD(bool, HasNaturalSize, false)  // takes the size of each new picture

    void FitSize() override { FindImage(); }
    void Draw(Painter& painter) override;

private:
    void FindImage();
    void ReportMissing();
    void DrawFrame(Painter& painter, const Box& box, std::uint32_t color, std::uint32_t source) const;
    void DrawClockwise(Painter& painter, const Box& box, std::uint32_t color, std::uint32_t source) const;

    std::string known_;
    const SpriteInfo* info_ = nullptr;
};

/// A texture of its own: portraits, downloads, what cameras see.
class Picture : public Widget {
    COMPONENT(Picture, Widget)
    FIELD(std::shared_ptr<Texture>, Texture)
    FIELD(glm::vec4, Uv, 0.f, 0.f, 1.f, 1.f)  // left, top, right, bottom

    void Draw(Painter& painter) override;
};

ENUM(TextEffect, None, Shadow, Outline)

class Label : public Widget {
    COMPONENT(Label, Widget)
    FIELD(std::string, Key)  // "Group/Term": translated, until code writes Text
    FIELD(std::string, Text)
    FIELD(std::string, Font, "bold")
    FIELD(float, Size, 20.f)
    FIELD(TextFit, Fit, TextFit::Grow)
    FIELD(glm::vec2, Align, 0.5f, 0.5f)  // 0 is left or bottom, 1 right or top
    FIELD(int, MaxLines, 0)
    FIELD(float, LineHeight, 1.15f)
    FIELD(float, LetterSpacing, 0.f)
    FIELD(bool, IsUpper, false)
    FIELD(bool, HasMarkup, true)  // off for everything that players wrote
    FIELD(TextEffect, Effect, TextEffect::None)
    FIELD(kestrova::Color, EffectColor, 0.f, 0.f, 0.f, 0.8f)
    FIELD(glm::vec2, EffectDistance, 1.f, 1.f)

    void FitSize() override { Arrange(); }
    void Draw(Painter& painter) override;

    glm::vec2 PrintedSize();
    int CharacterAt(glm::vec2 local);     // -1: none
    std::string LinkAt(glm::vec2 local);  // empty: none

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

    // What the arrangement was made from: compared instead of reported.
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

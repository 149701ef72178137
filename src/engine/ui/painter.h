#pragma once

#include "engine/ui/draw_list.h"
#include "engine/ui/rect.h"

namespace kestrova {

/// Widgets draw themselves with a Painter. Ui sets the Painter's members before each widget.
class Painter {
public:
    explicit Painter(UiDrawList& list) : List(list) {}

    UiDrawList& List;
    /// Converts points of the widget's plane to pixels.
    Affine ToPixels;
    float PixelScale = 1;  // pixels per unit
    /// Opacity of the widget, multiplied with those of its parents.
    float Alpha = 1;
    /// Next quads show this texture; null: sprites and text
    std::function<void(const Texture* texture)> UsePicture;

    /// Converts a colour to 4 bytes with premultiplied alpha. `isLight`: additive blending.
    std::uint32_t PackColor(glm::vec4 color, bool isLight = false) const;
    /// `uv`: left, top, right, bottom.
    void Quad(const Box& box, glm::vec4 uv, std::uint32_t color, float source);
};

}  // namespace kestrova

#pragma once

#include "engine/ui/draw_list.h"
#include "engine/ui/rect.h"

namespace kestrova {

/// What widgets draw with. Ui sets it up for each of them.
class Painter {
public:
    explicit Painter(UiDrawList& list) : List(list) {}

    UiDrawList& List;
    Affine ToPixels;                                         // from the plane of the widget
    float PixelScale = 1;                                    // pixels per unit
    float Alpha = 1;                                         // of everything above the widget
    std::function<void(const Texture* texture)> UsePicture;  // none: back to sprites and text

    /// Premultiplied. Light adds itself to what lies below.
    std::uint32_t Pack(glm::vec4 color, bool isLight = false) const;
    /// `uv`: left, top, right, bottom.
    void Quad(const Box& box, glm::vec4 uv, std::uint32_t color, std::uint32_t source);
};

}  // namespace kestrova

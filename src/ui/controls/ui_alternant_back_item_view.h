#pragma once

#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// A row of a list with striped rows. Call SetEven for each row.
class UIAlternantBackItemView : public Component {
    COMPONENT(UIAlternantBackItemView, Component)
    OPTIONAL(Handle<Sprite>, Background)  // none: the sprite of this object
    FIELD(Color, EvenColor, 1.f, 1.f, 1.f, 1.f)
    FIELD(Color, OddColor, 0.8f, 0.86f, 0.9f, 1.f)

    void SetEven(bool isEven);
    bool IsEven() const { return isEven_; }

private:
    bool isEven_ = true;
};

}  // namespace kestrova::ui

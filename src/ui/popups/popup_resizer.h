#pragma once

#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// Fits the height of a popup's window to its message. The height in the template is the minimum.
class PopupResizer : public Component {
    COMPONENT(PopupResizer, Component)
    FIELD(Handle<Label>, Message)
    FIELD(float, Around, 192.f)  // units above and below the message

    void Created() override { lowest_ = Object().Get<Widget>()->Height; }
    void LateFrame() override;

private:
    float lowest_ = 0;
};

}  // namespace kestrova::ui

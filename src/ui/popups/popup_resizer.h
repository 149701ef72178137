#pragma once

#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// Makes a popup's window as high as its message needs, which grows around its middle. The height in the template is the
/// lowest.
class PopupResizer : public Component {
    COMPONENT(PopupResizer, Component)
    FIELD(Handle<Label>, Message)
    FIELD(float, Around, 192.f)  // what lies above and below the message

    void Created() override { lowest_ = Object().Get<Widget>()->Height; }
    void LateFrame() override;

private:
    float lowest_ = 0;
};

}  // namespace kestrova::ui

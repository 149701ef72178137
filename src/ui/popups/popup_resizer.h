#pragma once

#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// Fits the height of a popup's window to its message. The height in the template is the minimum. If the window would be
/// higher than the screen, the letters become smaller.
class PopupResizer : public Component {
    COMPONENT(PopupResizer, Component)
    FIELD(Handle<Label>, Message)
    FIELD(float, Around, 192.f)  // units above and below the message

    void Created() override;
    void LateFrame() override;

private:
    void FitMessage();

    float lowest_ = 0, size_ = 0;  // the window's height and the font size in the template
    std::string text_;             // the message and its room for which the font size was last calculated
    float room_ = 0;
};

}  // namespace kestrova::ui

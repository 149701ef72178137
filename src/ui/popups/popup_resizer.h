#pragma once

#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// Fits a popup's window to its message. The size in the template is the minimum.
class PopupResizer : public Component {
    COMPONENT(PopupResizer, Component)
    FIELD(Handle<Label>, Message)
    FIELD(float, Around, 192.f)  // units above and below the message

    void Created() override;
    void LateFrame() override;

private:
    void FitMessage();

    // From the template: the window's size, the space beside the message, and the font size
    float lowest_ = 0, narrowest_ = 0, margins_ = 0, size_ = 0;
    std::string text_;  // the message and its room for which the font size was last calculated
    float room_ = 0;
};

}  // namespace kestrova::ui

#pragma once

#include "engine/ui/controls.h"

namespace kestrova::ui {

/// A toggle with a knob, which slides at a tap or follows the finger. What counts is the side where it is let go.
class Switch : public Toggle {
    COMPONENT(Switch, Toggle)
    FIELD(Handle<Widget>, Knob)
    FIELD(Handle<Widget>, Lit)  // what is seen behind the knob while on

    void Enabled() override;
    void LateFrame() override;
    void Pressed(Pointer& pointer, bool isDown) override;
    void Dragged(Pointer& pointer) override;
    void Clicked(Pointer& pointer) override;

private:
    std::optional<float> place_;  // of the knob: 0 is off, 1 on; none: it has not been seen yet
    bool isSliding_ = false;
    float pull_ = 0;  // where the finger wants the knob while that slides
};

}  // namespace kestrova::ui

#pragma once

#include "engine/ui/controls.h"

namespace kestrova::ui {

/// A toggle with a knob. A tap switches it; the player can also drag the knob to the other side.
class Switch : public Toggle {
    COMPONENT(Switch, Toggle)
    FIELD(Handle<Widget>, Knob)
    FIELD(Handle<Widget>, Lit)  // the background while the switch is on

    void Enabled() override;
    void LateFrame() override;
    void Pressed(Pointer& pointer, bool isDown) override;
    void Dragged(Pointer& pointer) override;
    void Clicked(Pointer& pointer) override;

private:
    std::optional<float> place_;  // position of the knob, from 0 (off) to 1 (on); empty until the first frame
    bool isSliding_ = false;
    float pull_ = 0;  // position of the knob while the player drags it, from 0 (off) to 1 (on)
};

}  // namespace kestrova::ui

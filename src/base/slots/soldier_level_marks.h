#pragma once

#include "base/slots/player_soldier_slots_controller.h"

namespace kestrova::base {

/// Shows the levels of the soldiers above their heads, in the room where the camera is.
class SoldierLevelMarks : public Component {
    COMPONENT(SoldierLevelMarks, Component)
    FIELD(Template, Mark, "soldier_level_mark")
    FIELD(float, Height, 0.98f)  // units above the soldier's feet
    FIELD(float, HeightInBed, 0.42f)

    void Enabled() override;

private:
    void Refresh();
};

}  // namespace kestrova::base

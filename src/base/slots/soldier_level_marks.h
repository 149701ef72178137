#pragma once

#include "base/slots/player_soldier_slots_controller.h"

namespace kestrova::base {

/// The level of each soldier, over his head, while the player looks around his base.
class SoldierLevelMarks : public Component {
    COMPONENT(SoldierLevelMarks, Component)
    FIELD(Template, Mark, "soldier_level_mark")
    FIELD(float, Height, 0.98f)  // over his feet
    FIELD(float, HeightInBed, 0.42f)

    void Enabled() override;

private:
    void Refresh();
};

}  // namespace kestrova::base

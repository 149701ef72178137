#pragma once

#include "missions/briefing/briefing.h"
#include "ui/controls/timer_view.h"

namespace kestrova::missions {

/// Shows the time until the mission disappears.
class BriefingCountdown : public BriefingPart {
    COMPONENT(BriefingCountdown, BriefingPart)
    FIELD(Handle<ui::TimerView>, Timer)

    void Show(const Briefing& briefing) override;
};

}  // namespace kestrova::missions

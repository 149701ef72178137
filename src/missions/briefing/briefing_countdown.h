#pragma once

#include "missions/briefing/briefing.h"
#include "ui/controls/timer_view.h"

namespace kestrova::missions {

/// How long the mission stays.
class BriefingCountdown : public BriefingPart {
    COMPONENT(BriefingCountdown, BriefingPart)
    FIELD(Handle<ui::TimerView>, Timer)

    void Show(const Briefing& briefing) override;
};

}  // namespace kestrova::missions

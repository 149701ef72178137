#include "missions/briefing/briefing_countdown.h"

#include "engine/templates/register_component.h"

namespace kestrova::missions {

REGISTER_COMPONENT(BriefingCountdown)

void BriefingCountdown::Show(const Briefing& briefing) {
    Object().SetActive(briefing.Timer && briefing.Timer->TimeRemaining() > TimeSpan());
    if (Object().IsActiveSelf())
        Timer->Show(briefing.Timer, ui::TimeSpanStringFormat::ShortCoupleTimeComponentTrimmed);
}

}  // namespace kestrova::missions

#include "engine/metronome.h"

#include "engine/templates/register_component.h"

namespace kestrova {

REGISTER_COMPONENT(Metronome)

void Metronome::Frame() {
    const double now = GameClock().Now;
    if (now - lastTimeStamp_ <= TICK_TIME) return;
    lastTimeStamp_ = now;
    Tick.Raise();
}

}  // namespace kestrova

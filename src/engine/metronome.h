#pragma once

#include "engine/core.h"
#include "foundation/timers/scheduler.h"

namespace kestrova {

/// Raises Tick about once a second of game time: in the first frame that is more than TICK_TIME after the last Tick.
class Metronome : public PersistentSingleton<Metronome>, public IMetronome {
    COMPONENT(Metronome, Component)
    static constexpr float TICK_TIME = 1;

    float TickIntervalSeconds() const override { return TICK_TIME; }
    void Created() override { lastTimeStamp_ = GameClock().Now; }
    void Frame() override;

private:
    double lastTimeStamp_ = 0;
};

}  // namespace kestrova

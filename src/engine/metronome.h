#pragma once

#include "engine/core.h"
#include "foundation/timers/scheduler.h"

namespace kestrova {

/// Raises Tick in the first frame that lies more than a second of the game after the last one.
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

#pragma once

#include "engine/input/gestures.h"
#include "engine/routine.h"

namespace kestrova {

/// Pauses that the player can skip, e.g. while results are shown. A tap ends the present pause and all later ones.
class SkippablePauses {
public:
    SkippablePauses() = default;
    SkippablePauses(const SkippablePauses&) = delete;
    SkippablePauses& operator=(const SkippablePauses&) = delete;

    bool IsSkipped() const { return isOver_; }
    Routine Pause(double seconds) const {
        const double end = GameClock().Now + seconds;
        co_await Until([this, end] { return isOver_ || GameClock().Now >= end; });
    }

private:
    bool isOver_ = false;
    Connection tap_ = SingleFingerGestures::Tap.Connect([this] { isOver_ = true; });
};

}  // namespace kestrova

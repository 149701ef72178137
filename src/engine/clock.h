#pragma once

#include <cstdint>
#include <limits>

namespace kestrova {

/// Time as this frame sees it: read when the frame begins, the same for everybody until the next one.
struct Clock {
    double Now = 0;      // game seconds since the start, as Scale made them pass
    float Delta = 0;     // game seconds of this frame
    double RealNow = 0;  // the same without Scale
    float RealDelta = 0;
    std::uint64_t Frame = 0;

    float Scale = 1;  // 0 stops the game, 2 doubles its pace; from the next frame on
    float LongestFrame = std::numeric_limits<float>::infinity();  // how far a hitch may move the game
};

/// The clock of the engine that runs.
Clock& GameClock();

}  // namespace kestrova

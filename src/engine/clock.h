#pragma once

#include <cstdint>
#include <limits>

namespace kestrova {

/// The time of the current frame. The engine updates it once, when the frame begins.
struct Clock {
    double Now = 0;      // game seconds since the start, influenced by Scale
    float Delta = 0;     // game seconds of this frame
    double RealNow = 0;  // real seconds since the start, without Scale
    float RealDelta = 0;
    /// Like RealNow, but counts at most LongestFrame for each frame. Guards against hasty taps use it: during a long
    /// frame, the player doesn't see what has appeared.
    double SeenNow = 0;
    std::uint64_t Frame = 0;

    float Scale = 1;  // the game's speed: 0 pauses it, 2 doubles it; a change applies from the next frame on
    /// Limits a frame's duration in seconds, so that the game doesn't jump after a hitch.
    float LongestFrame = std::numeric_limits<float>::infinity();
};

/// The clock of the engine that runs.
Clock& GameClock();

}  // namespace kestrova

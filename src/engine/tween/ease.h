#pragma once

#include <cstdint>

namespace kestrova {

/// Easing curves. "In" starts slowly, "Out" ends slowly.
enum class Ease : std::uint8_t {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InBounce,
    OutBounce,
    InOutBounce
};

/// Converts the elapsed time, from 0 to 1, to the progress, from 0 to 1. Exact at both ends; clamps times outside.
float Eased(Ease ease, float time);

/// The part of a distance that is covered in `seconds` if the rest decreases exponentially, by `rate` a second.
float ShareIn(float seconds, float rate);

}  // namespace kestrova

#pragma once

#include <cstdint>

namespace kestrova {

/// How a motion spreads over its time. In: starts gently; Out: arrives gently.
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

/// From 0..1 to 0..1, exact at both ends; times outside are clamped.
float Eased(Ease ease, float time);

}  // namespace kestrova

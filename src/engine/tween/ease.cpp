#include "engine/tween/ease.h"

#include <numbers>

namespace kestrova {

namespace {

// The "In" curves, in the order of the enumeration Ease.

float Sine(float t) { return 1 - std::cos(t * std::numbers::pi_v<float> / 2); }
float Quad(float t) { return t * t; }
float Cubic(float t) { return t * t * t; }
float Quint(float t) { return t * t * t * t * t; }
float Expo(float t) { return (std::exp2(10 * t) - 1) / 1023; }

/// A ball that bounces higher and higher. Calculated backwards, as a ball that falls and comes to rest: four parabolas,
/// whose times are in elevenths of the whole.
float Bounce(float t) {
    struct Arc {
        float End, Middle, Floor;
    };
    constexpr Arc arcs[] = {{4, 0, 0}, {8, 6, 0.75f}, {10, 9, 0.9375f}, {11, 10.5f, 0.984375f}};
    const float left = (1 - t) * 11;
    const Arc& arc = *std::ranges::find_if(arcs, [&](const Arc& each) { return left <= each.End; });
    const float fall = (left - arc.Middle) / 4;
    return 1 - arc.Floor - fall * fall;
}

constexpr float (*Curves[])(float) = {Sine, Quad, Cubic, Quint, Expo, Bounce};

}  // namespace

float Eased(Ease ease, float time) {
    if (!(time > 0)) return 0;
    if (time >= 1) return 1;
    if (ease == Ease::Linear) return time;
    const int index = static_cast<int>(ease) - 1;
    const auto in = Curves[index / 3];
    switch (index % 3) {
        case 0: return in(time);
        case 1: return 1 - in(1 - time);
        default: return time < 0.5f ? in(2 * time) / 2 : 1 - in(2 - 2 * time) / 2;
    }
}

float ShareIn(float seconds, float rate) { return 1 - std::exp(-rate * seconds); }

}  // namespace kestrova

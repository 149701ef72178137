#include "ui/motion/easing.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace kestrova::ui::EasingUtils {

constexpr float pi = glm::pi<float>();

static float Mix(float start, float end, float share) { return start + (end - start) * share; }
static float Cube(float value) { return value * value * value; }

float Linear(float start, float end, float value) { return Mix(start, end, std::clamp(value, 0.f, 1.f)); }

float Spring(float start, float end, float value) {
    const float time = std::clamp(value, 0.f, 1.f), rest = 1 - time;
    const float swing = std::sin(time * pi * (0.2f + 2.5f * Cube(time))) * std::pow(rest, 2.2f) + time;
    return Mix(start, end, swing * (1 + 1.2f * rest));
}

float EaseInQuad(float start, float end, float value) { return Mix(start, end, value * value); }
float EaseOutQuad(float start, float end, float value) { return Mix(start, end, value * (2 - value)); }
float EaseInOutQuad(float start, float end, float value) {
    const float twice = 2 * value;
    return Mix(start, end, twice < 1 ? twice * twice / 2 : (1 - (twice - 1) * (twice - 3)) / 2);
}

float EaseInCubic(float start, float end, float value) { return Mix(start, end, Cube(value)); }
float EaseOutCubic(float start, float end, float value) { return Mix(start, end, Cube(value - 1) + 1); }
float EaseInOutCubic(float start, float end, float value) {
    const float twice = 2 * value;
    return Mix(start, end, twice < 1 ? Cube(twice) / 2 : (Cube(twice - 2) + 2) / 2);
}

float EaseOutSine(float value) { return std::sin(value * pi / 2); }
float EaseInOutSine(float value) { return (1 - std::cos(pi * value)) / 2; }

EasingFunction GetEasing(Easing easing) {
    if (easing == Easing::OutSine) return EaseOutSine;
    if (easing == Easing::InOutSine) return EaseInOutSine;
    return [](float value) { return value; };
}

}  // namespace kestrova::ui::EasingUtils

#pragma once

#include "foundation/enum.h"

namespace kestrova::ui {

/// The easing function of a transition.
ENUM(Easing, Linear = 1, OutSine, InOutSine)

/// Easing functions from `start` to `end`. `value` is the progress from 0 to 1; only Linear and Spring clamp it.
namespace EasingUtils {

float Linear(float start, float end, float value);
float Spring(float start, float end, float value);  // overshoots the end before it settles there
float EaseInQuad(float start, float end, float value);
float EaseOutQuad(float start, float end, float value);
float EaseInOutQuad(float start, float end, float value);
float EaseInCubic(float start, float end, float value);
float EaseOutCubic(float start, float end, float value);
float EaseInOutCubic(float start, float end, float value);

float EaseOutSine(float value);
float EaseInOutSine(float value);

using EasingFunction = float (*)(float);
EasingFunction GetEasing(Easing easing);
inline float Evaluate(Easing easing, float value) { return GetEasing(easing)(value); }

}  // namespace EasingUtils

}  // namespace kestrova::ui

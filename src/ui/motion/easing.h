#pragma once

#include "foundation/enum.h"

namespace kestrova::ui {

/// How a transition spreads over its time.
ENUM(Easing, Linear = 1, OutSine, InOutSine)

/// Ways from a start to an end, for values from 0 to 1. Beyond them only Linear and Spring stop.
namespace EasingUtils {

float Linear(float start, float end, float value);
float Spring(float start, float end, float value);  // swings past the end before it rests there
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

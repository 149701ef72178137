#include "ui/motion/iterative_process.h"

#include <algorithm>

namespace kestrova::ui {

constexpr float shortest = 0.01f;

void IterativeProcess::Start(float duration, std::function<float(float)> easing) {
    easing_ = std::move(easing);
    pace_ = 1 / (duration > 0 ? duration : shortest);
    time_ = 0;
    isRunning_ = true;
}

void IterativeProcess::StartForward(float duration, std::function<float(float)> easing) {
    isForward_ = true;
    Start(duration, std::move(easing));
}

void IterativeProcess::StartBackward(float duration, std::function<float(float)> easing) {
    isForward_ = false;
    Start(duration, std::move(easing));
}

float IterativeProcess::EvaluateNext(float seconds) {
    if (!isRunning_) return 0;
    time_ = std::clamp(time_ + pace_ * seconds, 0.f, 1.f);
    return easing_(time_);
}

void IterativeProcess::Reverse() {
    time_ = 1 - time_;
    isForward_ = !isForward_;
}

}  // namespace kestrova::ui

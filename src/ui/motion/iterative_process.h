#pragma once

#include <functional>

namespace kestrova::ui {

/// A way from 0 to 1 that takes its time. It can turn round wherever it is.
class IterativeProcess {
public:
    void StartForward(float duration, std::function<float(float)> easing);
    void StartBackward(float duration, std::function<float(float)> easing);
    /// Goes on and tells how much of the way is done, eased. Not running: 0.
    float EvaluateNext(float seconds);
    void Reverse();
    void Stop() { isRunning_ = false; }

    bool IsRunning() const { return isRunning_; }
    bool IsForward() const { return isForward_; }
    bool IsOver() const { return time_ >= 1; }

private:
    void Start(float duration, std::function<float(float)> easing);

    std::function<float(float)> easing_;
    float pace_ = 1;  // of the whole way, in a second
    float time_ = 0;
    bool isRunning_ = false;
    bool isForward_ = true;
};

}  // namespace kestrova::ui

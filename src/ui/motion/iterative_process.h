#pragma once

#include <functional>

namespace kestrova::ui {

/// A progress from 0 to 1 over some time. It can be reversed at any moment.
class IterativeProcess {
public:
    void StartForward(float duration, std::function<float(float)> easing);
    void StartBackward(float duration, std::function<float(float)> easing);
    /// Advances by `seconds` and returns the eased progress; 0 if the process isn't running.
    float EvaluateNext(float seconds);
    void Reverse();
    void Stop() { isRunning_ = false; }

    bool IsRunning() const { return isRunning_; }
    bool IsForward() const { return isForward_; }
    bool IsOver() const { return time_ >= 1; }

private:
    void Start(float duration, std::function<float(float)> easing);

    std::function<float(float)> easing_;
    float pace_ = 1;  // progress per second
    float time_ = 0;
    bool isRunning_ = false;
    bool isForward_ = true;
};

}  // namespace kestrova::ui

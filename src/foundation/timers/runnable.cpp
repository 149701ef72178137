#include "foundation/timers/runnable.h"

#include "foundation/server_time.h"

namespace kestrova {

static float ShareDone(TimeSpan remaining, TimeSpan duration) {
    return std::min(1.f, float(1 - remaining.TotalMilliseconds() / duration.TotalMilliseconds()));
}

Runnable::Runnable(Ref<QuickTimer> timer, TimeSpan completeDeltaTime)
    : timer_(std::move(timer)), completeDeltaTime_(completeDeltaTime) {}

/// The remaining time of a timer that is not started is 0. It must not be converted to the server's clock, because the
/// result would not be 0.
TimeSpan Runnable::TimeRemaining() const {
    if (!timer_->IsStarted()) return TimeSpan{} - completeDeltaTime_;
    return ServerTime::GetServerRemainingTime(timer_->RemainingTime()) - completeDeltaTime_;
}

float Runnable::Progress() const { return ShareDone(TimeRemaining(), Duration()); }

void Runnable::CompleteProcess() {
    isCompleted_ = true;
    ProcessCompleted.Raise(*this);
}

SimpleTimer SimpleTimer::Create(TimeSpan duration) {
    SimpleTimer timer;
    timer.Start(duration);
    return timer;
}

void SimpleTimer::Start(TimeSpan duration) {
    if (IsStarted()) throw InvalidOperationError("The timer is already started.");
    Duration = duration;
    StartTime = timeProvider_();
}

DateTime SimpleTimer::CompleteTime() const {
    if (!IsStarted()) throw InvalidOperationError("The timer is not started.");
    return StartTime + Duration;
}

TimeSpan SimpleTimer::TimeRemaining() const {
    return IsStarted() ? CompleteTime() - timeProvider_() : TimeSpan{};
}

float SimpleRunnable::Progress() const { return ShareDone(timer_.TimeRemaining(), timer_.Duration); }

void SimpleRunnable::Complete() {
    isCompleted_ = true;
    OnCompleted();
}

}  // namespace kestrova

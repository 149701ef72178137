#pragma once

#include "foundation/event.h"
#include "foundation/json/record_info.h"
#include "foundation/timers/quick_timer.h"

#include <memory>

namespace kestrova {

/// A timer with a start and an end.
class ITimer {
public:
    virtual ~ITimer() = default;
    virtual TimeSpan TimeRemaining() const = 0;
};

/// A process that Scheduler completes when its time is over.
class IRunnable : public ITimer {
public:
    virtual bool ReadyToComplete() const = 0;
    virtual void Complete() = 0;
    virtual float Progress() const = 0;  // from 0 to 1
};

using Runnables = std::vector<std::shared_ptr<IRunnable>>;

/// A process with a QuickTimer from the server, measured by the server's clock.
class Runnable : public IRunnable {
public:
    /// The process completes `completeDeltaTime` before the timer ends.
    explicit Runnable(Ref<QuickTimer> timer, TimeSpan completeDeltaTime = {});

    Event<Runnable&> ProcessCompleted;

    const QuickTimer& Timer() const { return *timer_; }
    TimeSpan Duration() const { return timer_->Duration - completeDeltaTime_; }
    bool IsInProgress() const { return TimeRemaining() > TimeSpan{}; }
    bool ReadyToComplete() const override { return !isCompleted_ && !IsInProgress(); }
    void Complete() override { CompleteProcess(); }
    float Progress() const override;
    TimeSpan TimeRemaining() const override;

protected:
    virtual void CompleteProcess();

private:
    Ref<QuickTimer> timer_;
    TimeSpan completeDeltaTime_;
    bool isCompleted_ = false;
};

/// A process that only counts down. Its completion only raises ProcessCompleted.
class CountdownTimer : public Runnable {
public:
    using Runnable::Runnable;
};

/// A timer started by the game, not by the server. It can use any clock.
class SimpleTimer : public ITimer {
public:
    SimpleTimer() : timeProvider_(UtcNow) {}
    SimpleTimer(TimeProvider timeProvider, DateTime startTime, TimeSpan duration)
        : StartTime(startTime), Duration(duration), timeProvider_(std::move(timeProvider)) {}
    static SimpleTimer Create(TimeSpan duration);
    static SimpleTimer CreateZero() { return Create({}); }

    DateTime StartTime;  // set by Start; stays set after the time is over
    TimeSpan Duration;

    void Start(TimeSpan duration);  // throws InvalidOperationError if it was started before
    bool IsStarted() const { return StartTime != DateTime{}; }
    DateTime CompleteTime() const;  // throws InvalidOperationError if it was not started
    TimeSpan TimeRemaining() const override;
    bool IsCompleted() const { return IsStarted() && TimeRemaining() <= TimeSpan{}; }

private:
    TimeProvider timeProvider_;
};

/// A process with a SimpleTimer.
class SimpleRunnable : public IRunnable {
public:
    explicit SimpleRunnable(SimpleTimer timer) : timer_(std::move(timer)) {}

    Event<SimpleRunnable&> Completed;

    bool ReadyToComplete() const override { return !isCompleted_ && timer_.IsCompleted(); }
    void Complete() override;
    float Progress() const override;
    TimeSpan TimeRemaining() const override { return timer_.TimeRemaining(); }

protected:
    virtual void OnCompleted() { Completed.Raise(*this); }

private:
    SimpleTimer timer_;
    bool isCompleted_ = false;
};

}  // namespace kestrova

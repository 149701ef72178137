#pragma once

#include "foundation/device_clock.h"
#include "foundation/json/record.h"
#include "foundation/timers/limited_stack.h"

namespace kestrova {

/// A change of a timer's speed.
struct QuickTimerPoint {
    RECORD(QuickTimerPoint)
    FIELD(DateTime, Timestamp)
    FIELD(double, Speed)     // progress per millisecond, from Timestamp on
    FIELD(double, Progress)  // the timer's progress at Timestamp, from 0 to 1
};

struct TimerPoints : LimitedStack<QuickTimerPoint> {
    static constexpr std::size_t StackSize = 2;
    TimerPoints() : LimitedStack(StackSize) {}
    explicit TimerPoints(std::vector<QuickTimerPoint> items) : LimitedStack(StackSize, std::move(items)) {}
};

/// The timer of a process that the server started, such as training or healing. It can be sped up for a while and keeps
/// its progress. Times are UTC by the device's clock, unless the caller passes `now`.
struct QuickTimer {
    RECORD(QuickTimer)
    FIELD(DateTime, StartTime)  // set from Start until Stop, also after the time is over
    FIELD(TimeSpan, Duration)
    FIELD(TimerPoints, Points)

    static QuickTimer CreateCompleted(TimeSpan duration, DateTime completedOn);

    // Start throws InvalidOperationError if the timer was started and not stopped; the others if it is not started.
    void Start(TimeSpan duration, DateTime now = UtcNow());
    void ChangeDuration(TimeSpan value, DateTime now = UtcNow());  // shortens the duration by `value`
    DateTime CompleteTime() const;

    void Stop();
    /// Shortens the duration by `value`, but at most by the remaining time.
    void ChangeDurationSafe(TimeSpan value, DateTime now = UtcNow());
    void Accelerate(double multiplier, TimeSpan duration, DateTime now = UtcNow());

    bool IsStarted() const { return StartTime != DateTime{}; }
    TimeSpan RemainingTime(DateTime now = UtcNow()) const;  // negative after the end
    bool IsCompleted(DateTime now = UtcNow()) const;
    bool IsSpeedUpRunning(DateTime now = UtcNow()) const;
    TimeSpan SpeedUpRemainingTime(DateTime now = UtcNow()) const;

private:
    double InitSpeed() const { return 1 / Duration.TotalMilliseconds(); }  // the normal speed
    QuickTimerPoint TopPoint() const;
    double CalculateProgress(DateTime time) const;
    void AddBasePoint(DateTime time, double speed);
    void StartInternal(DateTime start, TimeSpan duration);
};

template <>
struct CodecFor<TimerPoints> {
    static void Read(JsonReader& reader, TimerPoints& value);
    static void Write(JsonWriter& writer, const TimerPoints& value);
};

}  // namespace kestrova

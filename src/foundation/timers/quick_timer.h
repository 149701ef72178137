#pragma once

#include "foundation/device_clock.h"
#include "foundation/json/record.h"
#include "foundation/timers/limited_stack.h"

namespace kestrova {

/// From this moment on a timer runs at this speed.
struct QuickTimerPoint {
    RECORD(QuickTimerPoint)
    FIELD(DateTime, Timestamp)
    FIELD(double, Speed)     // share of the whole timer in a millisecond
    FIELD(double, Progress)  // at the moment, from 0 to 1
};

struct TimerPoints : LimitedStack<QuickTimerPoint> {
    static constexpr std::size_t StackSize = 2;
    TimerPoints() : LimitedStack(StackSize) {}
    explicit TimerPoints(std::vector<QuickTimerPoint> items) : LimitedStack(StackSize, std::move(items)) {}
};

/// The timer of every process that the server decides. It may be sped up for a while without losing what it has done.
/// All times are UTC of the device's clock, unless somebody passes his own.
struct QuickTimer {
    RECORD(QuickTimer)
    FIELD(DateTime, StartTime)  // not set: it does not run
    FIELD(TimeSpan, Duration)
    FIELD(TimerPoints, Points)

    static QuickTimer CreateCompleted(TimeSpan duration, DateTime completedOn);

    // On a timer that runs already, or does not run, these raise InvalidOperationError.
    void Start(TimeSpan duration, DateTime now = UtcNow());
    void ChangeDuration(TimeSpan value, DateTime now = UtcNow());  // shorter by it
    DateTime CompleteTime() const;

    void Stop();
    void ChangeDurationSafe(TimeSpan value, DateTime now = UtcNow());  // by what is left at most
    void Accelerate(double multiplier, TimeSpan duration, DateTime now = UtcNow());

    bool IsStarted() const { return StartTime != DateTime{}; }
    TimeSpan RemainingTime(DateTime now = UtcNow()) const;  // below 0 once it is over
    bool IsCompleted(DateTime now = UtcNow()) const;
    bool IsSpeedUpRunning(DateTime now = UtcNow()) const;
    TimeSpan SpeedUpRemainingTime(DateTime now = UtcNow()) const;

private:
    double InitSpeed() const { return 1 / Duration.TotalMilliseconds(); }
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

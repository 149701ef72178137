#include "foundation/timers/quick_timer.h"

#include "foundation/game/record_spaces.h"
#include "foundation/json/register_record.h"

namespace kestrova {

REGISTER_RECORD_IN(CommonSpace, QuickTimerPoint)
REGISTER_RECORD_IN(CommonSpace, QuickTimer)

void CodecFor<TimerPoints>::Read(JsonReader& reader, TimerPoints& value) {
    if (reader.IsNull()) throw ArgumentNullError("Argument 'items' can't be null.", "items");
    std::vector<QuickTimerPoint> points;
    CodecFor<std::vector<QuickTimerPoint>>::Read(reader, points);
    value = TimerPoints(std::move(points));
}

void CodecFor<TimerPoints>::Write(JsonWriter& writer, const TimerPoints& value) {
    CodecFor<std::vector<QuickTimerPoint>>::Write(writer, value.Items());
}

QuickTimer QuickTimer::CreateCompleted(TimeSpan duration, DateTime completedOn) {
    QuickTimer timer;
    timer.StartInternal(completedOn - duration, duration);
    return timer;
}

void QuickTimer::StartInternal(DateTime start, TimeSpan duration) {
    StartTime = start;
    Duration = duration;
    Points.Push({.Timestamp = start, .Speed = InitSpeed(), .Progress = 0});
}

void QuickTimer::Start(TimeSpan duration, DateTime now) {
    if (IsStarted()) throw InvalidOperationError("The timer is already started.");
    StartInternal(now, duration);
}

void QuickTimer::Stop() {
    StartTime = {};
    Duration = {};
    Points.Clear();
}

/// The last change of speed. If there was none, the timer's start.
QuickTimerPoint QuickTimer::TopPoint() const {
    if (Points.Count()) return Points.Peek();
    return {.Timestamp = StartTime, .Speed = InitSpeed(), .Progress = 0};
}

DateTime QuickTimer::CompleteTime() const {
    if (!IsStarted()) throw InvalidOperationError("The timer is not started.");
    const QuickTimerPoint top = TopPoint();
    return top.Timestamp + TimeSpan::FromMilliseconds((1 - top.Progress) / top.Speed);
}

TimeSpan QuickTimer::RemainingTime(DateTime now) const {
    return IsStarted() ? CompleteTime() - now : TimeSpan{};
}

bool QuickTimer::IsCompleted(DateTime now) const { return IsStarted() && RemainingTime(now) <= TimeSpan{}; }

/// While the timer is sped up, its last point lies in the future: it is the moment when the normal speed returns.
bool QuickTimer::IsSpeedUpRunning(DateTime now) const { return IsStarted() && TopPoint().Timestamp > now; }

TimeSpan QuickTimer::SpeedUpRemainingTime(DateTime now) const {
    return IsSpeedUpRunning(now) ? TopPoint().Timestamp - now : TimeSpan{};
}

double QuickTimer::CalculateProgress(DateTime time) const {
    const QuickTimerPoint top = TopPoint();
    return top.Progress + top.Speed * (time - top.Timestamp).TotalMilliseconds();
}

void QuickTimer::AddBasePoint(DateTime time, double speed) {
    if (Points.Count() && Points.Peek().Timestamp > time) Points.Pop();
    double progress = CalculateProgress(time);
    if (!(progress <= 1)) {
        time = CompleteTime();
        progress = 1;
    }
    Points.Push({.Timestamp = time, .Speed = speed, .Progress = progress});
}

void QuickTimer::Accelerate(double multiplier, TimeSpan duration, DateTime now) {
    if (RemainingTime(now) <= TimeSpan{}) return;
    AddBasePoint(now, InitSpeed() * multiplier);
    AddBasePoint(now + duration, InitSpeed());
}

void QuickTimer::ChangeDuration(TimeSpan value, DateTime now) {
    if (!IsStarted() || RemainingTime(now) < value)
        throw InvalidOperationError(
            "The timer is not started or remaining time is less than change value for duration.");
    const DateTime start = StartTime;
    const TimeSpan shorter = Duration - value;
    Stop();
    StartInternal(start, shorter);
}

void QuickTimer::ChangeDurationSafe(TimeSpan value, DateTime now) {
    if (IsStarted()) ChangeDuration(std::min(value, RemainingTime(now)), now);
}

}  // namespace kestrova

#include "foundation/timers/schedule.h"

#include "foundation/game/record_spaces.h"
#include "foundation/json/register_record.h"

namespace kestrova {

REGISTER_RECORD_IN(CommonSpace, ScheduleData)

constexpr TimeSpan oneDay = TimeSpan::Days(1);

ScheduleTrigger::ScheduleTrigger(ScheduleData scheduleData)
    : scheduleData_(std::move(scheduleData)),
      launchMoment_(scheduleData_.LaunchDate + scheduleData_.StartTime) {}

bool ScheduleTrigger::IsScheduled(DateTime date) const {
    return std::ranges::count(scheduleData_.DaysOfWeek, DayOfWeek(date.Split().DayOfWeek)) > 0;
}

std::optional<DateTime> ScheduleTrigger::StartOn(DateTime date) const {
    if (date < scheduleData_.LaunchDate) return {};
    return date + scheduleData_.StartTime;
}

std::optional<DateTime> ScheduleTrigger::GetPreviousFireTime(DateTime now) const {
    if (now < launchMoment_) return {};
    if (scheduleData_.DaysOfWeek.empty()) return launchMoment_;
    DateTime date = now.Date();
    if (IsScheduled(date) && scheduleData_.StartTime <= now.TimeOfDay())
        return date + scheduleData_.StartTime;
    do date = date - oneDay;
    while (!IsScheduled(date));
    return StartOn(date);
}

std::optional<DateTime> ScheduleTrigger::GetNextFireTime(DateTime now) const {
    if (scheduleData_.DaysOfWeek.empty())
        return now < launchMoment_ ? std::optional(launchMoment_) : std::nullopt;
    DateTime date = now.Date();
    if (now.TimeOfDay() > scheduleData_.StartTime) date = date + oneDay;
    while (!IsScheduled(date)) date = date + oneDay;
    return StartOn(date);
}

TimeSpan ScheduleDataUtils::GetRemainingTime(const ScheduleData& scheduleData, TimeSpan duration,
                                             DateTime now) {
    const auto previous = ScheduleTrigger(scheduleData).GetPreviousFireTime(now);
    return previous ? *previous + duration - now : TimeSpan{};
}

TimeSpan ScheduleDataUtils::GetNextTimeSchedule(const ScheduleData& scheduleData, DateTime now) {
    const auto next = ScheduleTrigger(scheduleData).GetNextFireTime(now);
    return next ? *next - now : TimeSpan{};
}

}  // namespace kestrova

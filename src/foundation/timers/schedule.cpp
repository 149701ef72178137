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

std::optional<DateTime> ScheduleTrigger::FindStartNear(DateTime date, TimeSpan step) const {
    for (int daysLeft = 7; daysLeft > 0; --daysLeft, date = date + step)
        if (IsScheduled(date))
            return date < scheduleData_.LaunchDate ? std::nullopt
                                                   : std::optional(date + scheduleData_.StartTime);
    return {};  // DaysOfWeek contains no valid day
}

std::optional<DateTime> ScheduleTrigger::GetPreviousFireTime(DateTime now) const {
    if (now < launchMoment_) return {};
    if (scheduleData_.DaysOfWeek.empty()) return launchMoment_;
    const DateTime date = now.Date();
    if (IsScheduled(date) && scheduleData_.StartTime <= now.TimeOfDay())
        return date + scheduleData_.StartTime;
    return FindStartNear(date - oneDay, -oneDay);
}

std::optional<DateTime> ScheduleTrigger::GetNextFireTime(DateTime now) const {
    if (scheduleData_.DaysOfWeek.empty())
        return now < launchMoment_ ? std::optional(launchMoment_) : std::nullopt;
    const bool isOverToday = now.TimeOfDay() > scheduleData_.StartTime;
    return FindStartNear(now.Date() + (isOverToday ? oneDay : TimeSpan{}), oneDay);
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

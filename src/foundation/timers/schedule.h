#pragma once

#include "foundation/device_clock.h"
#include "foundation/enum.h"
#include "foundation/json/record.h"

#include <optional>

namespace kestrova {

ENUM(DayOfWeek, Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday)

/// The launch date, weekdays and time of day at which an event starts. Without weekdays it starts only once.
struct ScheduleData {
    RECORD(ScheduleData)
    FIELD(DateTime, LaunchDate)
    FIELD(TimeSpan, StartTime)
    FIELD(std::vector<DayOfWeek>, DaysOfWeek)
};

/// Calculates an event's last and next start.
class ScheduleTrigger {
public:
    explicit ScheduleTrigger(ScheduleData scheduleData);
    std::optional<DateTime> GetPreviousFireTime(DateTime now = UtcNow()) const;
    std::optional<DateTime> GetNextFireTime(DateTime now = UtcNow()) const;

private:
    bool IsScheduled(DateTime date) const;
    /// The event's start on the nearest scheduled day, searched from `date` in steps of `step` (one day forward or
    /// back). Empty if this day is before the launch date.
    std::optional<DateTime> FindStartNear(DateTime date, TimeSpan step) const;

    ScheduleData scheduleData_;
    DateTime launchMoment_;
};

namespace ScheduleDataUtils {
/// The time until the end of an event that lasts `duration` from its last start. Negative if it has ended, 0 if it has
/// never started.
TimeSpan GetRemainingTime(const ScheduleData& scheduleData, TimeSpan duration, DateTime now = UtcNow());
/// The time until the next start, or 0 if there is none.
TimeSpan GetNextTimeSchedule(const ScheduleData& scheduleData, DateTime now = UtcNow());
}  // namespace ScheduleDataUtils

}  // namespace kestrova

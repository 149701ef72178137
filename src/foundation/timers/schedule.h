#pragma once

#include "foundation/device_clock.h"
#include "foundation/enum.h"
#include "foundation/json/record.h"

#include <optional>

namespace kestrova {

ENUM(DayOfWeek, Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday)

/// On which days, from which one on, and when an event starts. Without days it starts once.
struct ScheduleData {
    RECORD(ScheduleData)
    FIELD(DateTime, LaunchDate)
    FIELD(TimeSpan, StartTime)
    FIELD(std::vector<DayOfWeek>, DaysOfWeek)
};

/// When an event started last, and when it will start next.
class ScheduleTrigger {
public:
    explicit ScheduleTrigger(ScheduleData scheduleData);
    std::optional<DateTime> GetPreviousFireTime(DateTime now = UtcNow()) const;
    std::optional<DateTime> GetNextFireTime(DateTime now = UtcNow()) const;

private:
    bool IsScheduled(DateTime date) const;
    /// On the first scheduled day from this one on, day by day; none before its launch.
    std::optional<DateTime> StartNear(DateTime date, TimeSpan step) const;

    ScheduleData scheduleData_;
    DateTime launchMoment_;
};

namespace ScheduleDataUtils {
/// How long the event that started last goes on; below 0 when it is over, 0 when there was none.
TimeSpan GetRemainingTime(const ScheduleData& scheduleData, TimeSpan duration, DateTime now = UtcNow());
TimeSpan GetNextTimeSchedule(const ScheduleData& scheduleData, DateTime now = UtcNow());
}  // namespace ScheduleDataUtils

}  // namespace kestrova

#pragma once

#include "foundation/date_time.h"
#include "foundation/enum.h"
#include "foundation/json/record.h"

namespace kestrova {

ENUM(TimeSpanEditorSerializationFormat, TotalMiliseconds = 1, TotalSeconds, TotalMinutes, TotalHours,
     TotalDays, Ticks)

/// A time span in a settings file, written as a number and its unit.
struct UnityTimeSpan {
    RECORD(UnityTimeSpan)
    FIELD(TimeSpanEditorSerializationFormat, SerializationFormat)
    FIELD(double, Value)

    UnityTimeSpan() = default;
    UnityTimeSpan(TimeSpan time);
    operator TimeSpan() const;
};

}  // namespace kestrova

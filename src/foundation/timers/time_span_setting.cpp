#include "foundation/timers/time_span_setting.h"

#include "foundation/game/record_spaces.h"
#include "foundation/json/register_record.h"

namespace kestrova {

REGISTER_RECORD_IN(CommonSpace, UnityTimeSpan)

UnityTimeSpan::UnityTimeSpan(TimeSpan time)
    : SerializationFormat(TimeSpanEditorSerializationFormat::Ticks), Value(double(time.Ticks)) {}

UnityTimeSpan::operator TimeSpan() const {
    constexpr double second = 1000, minute = 60 * second, hour = 60 * minute, day = 24 * hour;
    switch (SerializationFormat) {
        case TimeSpanEditorSerializationFormat::TotalMiliseconds: return TimeSpan::FromMilliseconds(Value);
        case TimeSpanEditorSerializationFormat::TotalSeconds:
            return TimeSpan::FromMilliseconds(Value * second);
        case TimeSpanEditorSerializationFormat::TotalMinutes:
            return TimeSpan::FromMilliseconds(Value * minute);
        case TimeSpanEditorSerializationFormat::TotalHours: return TimeSpan::FromMilliseconds(Value * hour);
        case TimeSpanEditorSerializationFormat::TotalDays: return TimeSpan::FromMilliseconds(Value * day);
        case TimeSpanEditorSerializationFormat::Ticks:
            return {Value < 0x1p63 ? std::int64_t(Value) : std::numeric_limits<std::int64_t>::max()};
    }
    return {};
}

}  // namespace kestrova

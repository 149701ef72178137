#include "ui/text/time_format.h"

#include "ui/text/loc.h"

namespace kestrova::ui {

namespace {

template <class... Values>
std::string Write(const char* pattern, const Values&... values) {
    return Loc::GetFormattedTranslation("Time", pattern, values...);
}

std::string WriteSingle(TimeSpan span) {
    if (span.TotalDays() >= 1) return Write("{0}d", span.DaysPart());
    if (span.TotalHours() >= 1) return Write("{0}h", span.HoursPart());
    if (span.TotalMinutes() >= 1) return Write("{0}m", span.MinutesPart());
    return Write("{0}s", span.SecondsPart());
}

std::string WriteCouple(TimeSpan span, bool isTrimmed) {
    const auto couple = [isTrimmed](const char* both, const char* one, int large, int small) {
        return isTrimmed && small == 0 ? Write(one, large) : Write(both, large, small);
    };
    if (span.TotalDays() >= 1) return couple("{0}d {1}h", "{0}d", span.DaysPart(), span.HoursPart());
    if (span.TotalHours() >= 1) return couple("{0}h {1}m", "{0}h", span.HoursPart(), span.MinutesPart());
    if (span.TotalMinutes() >= 1) return couple("{0}m {1}s", "{0}m", span.MinutesPart(), span.SecondsPart());
    return Write("{0}s", span.SecondsPart());
}

std::string WriteLong(TimeSpan span) {
    constexpr int daysInMonth = 30, daysInWeek = 7;
    const auto write = [](const char* one, const char* many, int count) {
        return count <= 1 ? Write(one) : Write(many, count);
    };
    const int days = int(span.TotalDays());
    if (days >= daysInMonth) return write("1 month", "{0} months", days / daysInMonth);
    if (days >= daysInWeek) return write("1 week", "{0} weeks", days / daysInWeek);
    if (days >= 1) return write("1 day", "{0} days", days);
    if (span.HoursPart() >= 1) return write("1 hour", "{0} hours", span.HoursPart());
    if (span.MinutesPart() >= 1) return write("1 minute", "{0} minutes", span.MinutesPart());
    return write("1 second", "{0} seconds", int(span.TotalSeconds()));
}

}  // namespace

std::string ToFormattedString(TimeSpan span, TimeSpanStringFormat format) {
    switch (format) {
        case TimeSpanStringFormat::ShortSingleTimeComponent: return WriteSingle(span);
        case TimeSpanStringFormat::ShortCoupleTimeComponent: return WriteCouple(span, false);
        case TimeSpanStringFormat::ShortCoupleTimeComponentTrimmed: return WriteCouple(span, true);
        case TimeSpanStringFormat::LongSingleTimeComponent: return WriteLong(span);
        case TimeSpanStringFormat::ShortTotalMinutesTimeComponent:
            return Write("{0}m", int(span.TotalMinutes()));
    }
    return ToText(span);
}

std::string ToDateText(DateTime utc) {
    const DateTime::Parts date = utc.ToLocal().Split();
    return Write("Date", date.Day, date.Month, std::to_string(date.Year));  // a year has no comma
}

std::string ToDateAndTimeText(DateTime utc) {
    const DateTime::Parts time = utc.ToLocal().Split();
    return Write("DateAndTime", ToDateText(utc), time.Hour, time.Minute);
}

}  // namespace kestrova::ui

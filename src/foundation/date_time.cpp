#include "foundation/date_time.h"

#include "foundation/errors.h"

#include <chrono>
#include <cmath>
#include <ctime>
#include <optional>

namespace kestrova {

namespace {

using namespace std::chrono;

constexpr std::int64_t TicksPerDay = TimeSpan::Days(1).Ticks;

/// Parses a text from left to right. After the first mismatch every further call fails, too.
class Scanner {
public:
    explicit Scanner(std::string_view text) : rest_(text) {}

    bool Skip(char c) {
        if (isWrong_ || !rest_.starts_with(c)) return false;
        rest_.remove_prefix(1);
        return true;
    }
    void Expect(char c) {
        if (!Skip(c)) isWrong_ = true;
    }
    /// Reads the next digits as a number, at most `most` of them. Fails if there are fewer than `least` digits.
    std::int64_t Number(std::size_t least, std::size_t most) {
        std::int64_t value = 0;
        std::size_t count = 0;
        for (; count < most && count < rest_.size() && IsDigit(rest_[count]); ++count)
            value = value * 10 + (rest_[count] - '0');
        if (count < least) isWrong_ = true;
        rest_.remove_prefix(count);
        return isWrong_ ? 0 : value;
    }
    int TwoDigits() { return int(Number(2, 2)); }
    TimeSpan TimeOfDay() {
        const int hours = TwoDigits();
        Expect(':');
        const int minutes = TwoDigits();
        Expect(':');
        const int seconds = TwoDigits();
        if (hours > 23 || minutes > 59 || seconds > 59) isWrong_ = true;
        return TimeSpan::Seconds(hours * 3'600 + minutes * 60 + seconds) +
               (Skip('.') ? Fraction() : TimeSpan{});
    }
    /// Whether the time span begins with days: "1.02:03:04" has a dot before its first colon.
    bool HasDays() const { return rest_.find('.') < rest_.find(':'); }
    bool IsFullyParsed() const { return !isWrong_ && rest_.empty(); }

private:
    static bool IsDigit(char c) { return c >= '0' && c <= '9'; }

    // Reads the digits after a second's decimal point, as ticks; drops digits beyond 100 ns
    TimeSpan Fraction() {
        const std::size_t before = rest_.size();
        std::int64_t ticks = Number(1, 7);
        for (std::size_t digits = before - rest_.size(); digits < 7; ++digits) ticks *= 10;
        while (!rest_.empty() && IsDigit(rest_.front())) rest_.remove_prefix(1);
        return {ticks};
    }

    std::string_view rest_;
    bool isWrong_ = false;
};

void AppendPadded(std::string& out, std::int64_t value, std::size_t width) {
    const std::string digits = std::to_string(value);
    if (digits.size() < width) out.append(width - digits.size(), '0');
    out += digits;
}

void AppendTime(std::string& out, TimeSpan time) {
    AppendPadded(out, time.HoursPart(), 2);
    AppendPadded(out += ':', time.MinutesPart(), 2);
    AppendPadded(out += ':', time.SecondsPart(), 2);
}

std::optional<DateTime> MakeDate(std::int64_t yearNumber, int monthNumber, int dayNumber) {
    const year_month_day date{year(int(yearNumber)), month(unsigned(monthNumber)), day(unsigned(dayNumber))};
    if (yearNumber < 1 || yearNumber > 9999 || monthNumber < 1 || dayNumber < 1 || !date.ok()) return {};
    return DateTime{DateTime::UnixEpoch + sys_days(date).time_since_epoch().count() * TicksPerDay};
}

}  // namespace

void ticks::ThrowOverflow() { throw OverflowError("The time lies too far away."); }

TimeSpan TimeSpan::FromMilliseconds(double n) {
    const double rounded = std::round(n);
    if (!(std::abs(rounded) < 9.2e14)) throw OverflowError("TimeSpan overflowed: too long.");
    return {std::int64_t(rounded) * TicksPerMillisecond};
}

DateTime DateTime::Of(int yearNumber, int monthNumber, int dayNumber, int hour, int minute, int second) {
    const auto date = MakeDate(yearNumber, monthNumber, dayNumber);
    if (!date || hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 59)
        throw ArgumentOutOfRangeError("There is no such date and time.");
    return *date + TimeSpan::Seconds(hour * 3'600 + minute * 60 + second);
}

DateTime::Parts DateTime::Split() const {
    const sys_days date{days((Ticks - TimeOfDay().Ticks - UnixEpoch) / TicksPerDay)};
    const year_month_day parts{date};
    const TimeSpan time = TimeOfDay();
    return {
        int(parts.year()),  int(unsigned(parts.month())), int(unsigned(parts.day())),     time.HoursPart(),
        time.MinutesPart(), time.SecondsPart(),           int(weekday(date).c_encoding())};
}

DateTime DateTime::ToLocal() const {
    const std::time_t seconds = (Ticks - UnixEpoch) / TimeSpan::TicksPerSecond;
    std::tm local{};
    localtime_r(&seconds, &local);
    return *this + TimeSpan::Seconds(local.tm_gmtoff);
}

std::string ToText(TimeSpan span) {
    std::string out = span.Ticks < 0 ? "-" : "";
    if (const int days = span.DaysPart()) out += std::to_string(std::abs(days)) + '.';
    const TimeSpan time{std::abs(span.Ticks % TicksPerDay)};
    AppendTime(out, time);
    if (const std::int64_t fraction = time.Ticks % TimeSpan::TicksPerSecond)
        AppendPadded(out += '.', fraction, 7);
    return out;
}

std::string ToText(DateTime moment) {
    const DateTime::Parts parts = moment.Split();
    std::string out;
    out.reserve(28);
    AppendPadded(out, parts.Year, 4);
    AppendPadded(out += '-', parts.Month, 2);
    AppendPadded(out += '-', parts.Day, 2);
    AppendTime(out += 'T', moment.TimeOfDay());
    AppendPadded(out += '.', moment.Ticks % TimeSpan::TicksPerSecond, 7);
    if (moment.Ticks != 0) out += 'Z';
    return out;
}

bool Parse(std::string_view text, TimeSpan& result) {
    Scanner in(text);
    const bool isNegative = in.Skip('-');
    std::int64_t days = 0;
    if (in.HasDays()) {
        days = in.Number(1, 8);
        in.Expect('.');
    }
    const TimeSpan time = in.TimeOfDay();
    if (!in.IsFullyParsed() || days > 10'675'198) return false;
    result = TimeSpan::Days(days) + time;
    if (isNegative) result = -result;
    return true;
}

bool Parse(std::string_view text, DateTime& result) {
    Scanner in(text);
    const std::int64_t yearNumber = in.Number(4, 4);
    in.Expect('-');
    const int monthNumber = in.TwoDigits();
    in.Expect('-');
    const auto date = MakeDate(yearNumber, monthNumber, in.TwoDigits());
    TimeSpan time, offset;
    if (in.Skip('T')) {
        time = in.TimeOfDay();
        const bool isEast = in.Skip('+');
        if (isEast || in.Skip('-')) {
            const int hours = in.TwoDigits();
            in.Expect(':');
            offset = TimeSpan::Minutes((hours * 60 + in.TwoDigits()) * (isEast ? 1 : -1));
        } else {
            in.Skip('Z');
        }
    }
    if (!date || !in.IsFullyParsed()) return false;
    const DateTime moment = *date + time - offset;
    if (moment.Ticks < 0) return false;
    result = moment;
    return true;
}

}  // namespace kestrova

#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace kestrova {

namespace ticks {
/// Throws OverflowError. Called if the result of time arithmetic does not fit into 64 bits.
[[noreturn]] void ThrowOverflow();
constexpr std::int64_t Add(std::int64_t a, std::int64_t b) {
    std::int64_t sum = 0;
    if (__builtin_add_overflow(a, b, &sum)) ThrowOverflow();
    return sum;
}
constexpr std::int64_t Subtract(std::int64_t a, std::int64_t b) {
    std::int64_t difference = 0;
    if (__builtin_sub_overflow(a, b, &difference)) ThrowOverflow();
    return difference;
}
constexpr std::int64_t Multiply(std::int64_t a, std::int64_t b) {
    std::int64_t product = 0;
    if (__builtin_mul_overflow(a, b, &product)) ThrowOverflow();
    return product;
}
}  // namespace ticks

/// A length of time, in ticks of 100 ns.
struct TimeSpan {
    std::int64_t Ticks = 0;

    static constexpr std::int64_t TicksPerMillisecond = 10'000;
    static constexpr std::int64_t TicksPerSecond = 1'000 * TicksPerMillisecond;
    static constexpr TimeSpan Seconds(std::int64_t n) { return {ticks::Multiply(n, TicksPerSecond)}; }
    static constexpr TimeSpan Minutes(std::int64_t n) { return {ticks::Multiply(n, 60 * TicksPerSecond)}; }
    static constexpr TimeSpan Hours(std::int64_t n) { return {ticks::Multiply(n, 3'600 * TicksPerSecond)}; }
    static constexpr TimeSpan Days(std::int64_t n) { return {ticks::Multiply(n, 86'400 * TicksPerSecond)}; }
    /// Rounded to whole milliseconds, halves away from zero.
    static TimeSpan FromMilliseconds(double n);
    static TimeSpan FromSeconds(double n) { return FromMilliseconds(n * 1'000); }

    constexpr double TotalMilliseconds() const { return double(Ticks) / TicksPerMillisecond; }
    constexpr double TotalSeconds() const { return double(Ticks) / TicksPerSecond; }
    constexpr double TotalMinutes() const { return TotalSeconds() / 60; }
    constexpr double TotalHours() const { return TotalSeconds() / 3'600; }
    constexpr double TotalDays() const { return TotalSeconds() / 86'400; }

    // The components as in "1.02:03:04": 1 day, 2 hours, 3 minutes, 4 seconds. All are negative for a negative span.
    constexpr int DaysPart() const { return int(Ticks / (86'400 * TicksPerSecond)); }
    constexpr int HoursPart() const { return int(Ticks / (3'600 * TicksPerSecond) % 24); }
    constexpr int MinutesPart() const { return int(Ticks / (60 * TicksPerSecond) % 60); }
    constexpr int SecondsPart() const { return int(Ticks / TicksPerSecond % 60); }

    constexpr auto operator<=>(const TimeSpan&) const = default;
    constexpr TimeSpan operator-() const { return {ticks::Subtract(0, Ticks)}; }
    constexpr TimeSpan operator+(TimeSpan b) const { return {ticks::Add(Ticks, b.Ticks)}; }
    constexpr TimeSpan operator-(TimeSpan b) const { return {ticks::Subtract(Ticks, b.Ticks)}; }
    constexpr TimeSpan& operator+=(TimeSpan b) { return *this = *this + b; }
    constexpr TimeSpan& operator-=(TimeSpan b) { return *this = *this - b; }
};

/// A moment in UTC, in ticks of 100 ns since the year 1; 0 means "not set".
struct DateTime {
    std::int64_t Ticks = 0;

    static constexpr std::int64_t UnixEpoch = 621'355'968'000'000'000;
    /// Throws ArgumentOutOfRangeError for a date that does not exist.
    static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    static constexpr DateTime FromUnix(std::int64_t seconds) {
        return {UnixEpoch + seconds * TimeSpan::TicksPerSecond};
    }

    struct Parts {
        int Year, Month, Day, Hour, Minute, Second;
        int DayOfWeek;  // 0 is Sunday
    };
    Parts Split() const;
    DateTime Date() const { return {Ticks - TimeOfDay().Ticks}; }
    TimeSpan TimeOfDay() const { return {Ticks % TimeSpan::Days(1).Ticks}; }
    /// Converts to the device's time zone: for display and notifications, never for requests.
    DateTime ToLocal() const;

    constexpr auto operator<=>(const DateTime&) const = default;
    constexpr DateTime operator+(TimeSpan b) const { return {ticks::Add(Ticks, b.Ticks)}; }
    constexpr DateTime operator-(TimeSpan b) const { return {ticks::Subtract(Ticks, b.Ticks)}; }
    constexpr TimeSpan operator-(DateTime b) const { return {ticks::Subtract(Ticks, b.Ticks)}; }
};

std::string ToText(TimeSpan);  // "1.09:00:00", "00:01:30.5000000"
std::string ToText(DateTime);  // "2020-01-02T03:04:05.5000000Z"; without Z if the moment is not set

// Parse what ToText writes, or return false. A time with an offset such as +03:00 is converted to UTC.
bool Parse(std::string_view text, TimeSpan& result);
bool Parse(std::string_view text, DateTime& result);

}  // namespace kestrova

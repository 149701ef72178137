#pragma once

#include "foundation/date_time.h"

#include <string>

/// Formats dates and durations in the player's language.
namespace kestrova::ui {

enum class TimeSpanStringFormat : std::uint8_t {
    ShortSingleTimeComponent = 1,     // 2h
    ShortCoupleTimeComponent,         // 2h 0m
    ShortCoupleTimeComponentTrimmed,  // 2h
    LongSingleTimeComponent,          // 2 hours
    ShortTotalMinutesTimeComponent    // 120m
};

std::string ToFormattedString(TimeSpan span, TimeSpanStringFormat format);
std::string ToDateText(DateTime utc);         // 12/25/2026, in local time
std::string ToDateAndTimeText(DateTime utc);  // 12/25/2026 at 18:30

}  // namespace kestrova::ui

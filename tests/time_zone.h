#pragma once

#include <cstdlib>
#include <ctime>

namespace kestrova {

/// Where the player lives, as long as this lives. All tests begin in Greenwich.
struct TimeZone {
    explicit TimeZone(const char* name) { Set(name); }
    TimeZone(const TimeZone&) = delete;
    TimeZone& operator=(const TimeZone&) = delete;
    ~TimeZone() { Set("UTC"); }

    static void Set(const char* name) {
        ::setenv("TZ", name, 1);
        ::tzset();
    }
};

}  // namespace kestrova

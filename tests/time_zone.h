#pragma once

#include <cstdlib>
#include <ctime>

namespace kestrova {

/// Sets the device's time zone until it is destroyed. All tests start in UTC.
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

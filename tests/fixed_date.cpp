#include "foundation/device_clock.h"
#include "tests/time_zone.h"

#include <gtest/gtest.h>

#include <chrono>

namespace kestrova {
namespace {

/// All tests start at noon UTC on Monday, 2 March 2026. From there the time runs on, also in child processes: the
/// emulated store numbers its purchases by it.
struct SameDay : testing::Environment {
    void SetUp() override {
        using namespace std::chrono;
        TimeZone::Set("UTC");
        SetDeviceClock([start = steady_clock::now()] {
            const nanoseconds passed = steady_clock::now() - start;
            return DateTime::Of(2026, 3, 2, 12) + TimeSpan{passed.count() / 100};
        });
    }
};

const auto* const sameDay = testing::AddGlobalTestEnvironment(new SameDay);

}  // namespace
}  // namespace kestrova

#include "foundation/device_clock.h"
#include "tests/time_zone.h"

#include <gtest/gtest.h>

#include <chrono>

namespace kestrova {
namespace {

/// All tests begin at noon of the same Monday in Greenwich, on whichever day and machine they run. From there time goes
/// on, also in processes that they start: purchases are numbered by it.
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

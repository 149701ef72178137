#include <gtest/gtest.h>

#include <csignal>
#include <cstdio>
#include <ctime>

namespace kestrova {
namespace {

/// CTest stops a part of the tests after a quarter of an hour. To find the test that hangs, the running test is printed
/// every minute from the tenth on.
struct Watchdog : testing::Environment {
    void SetUp() override {
        constexpr itimerspec minutes{.it_interval = {.tv_sec = 60, .tv_nsec = 0},
                                     .it_value = {.tv_sec = 600, .tv_nsec = 0}};
        sigevent call{};
        call.sigev_notify = SIGEV_THREAD;  // a signal would interrupt sleeping threads
        call.sigev_notify_function = [](sigval) {
            if (const auto* const test = testing::UnitTest::GetInstance()->current_test_info())
                std::fprintf(stderr, "%s.%s still runs.\n", test->test_suite_name(), test->name());
        };
        timer_t timer{};
        timer_create(CLOCK_MONOTONIC, &call, &timer);
        timer_settime(timer, 0, &minutes, nullptr);
    }
};

const auto* const watchdog = testing::AddGlobalTestEnvironment(new Watchdog);

}  // namespace
}  // namespace kestrova

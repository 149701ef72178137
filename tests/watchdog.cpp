#include <gtest/gtest.h>

#include <csignal>
#include <cstdio>
#include <ctime>

namespace kestrova {
namespace {

/// A part of the tests that never ends is stopped after a quarter of an hour. Its last line then names the test that hangs:
/// from the tenth minute on, whatever runs is named once a minute.
struct Watchdog : testing::Environment {
    void SetUp() override {
        constexpr itimerspec minutes{.it_interval = {.tv_sec = 60, .tv_nsec = 0},
                                     .it_value = {.tv_sec = 600, .tv_nsec = 0}};
        sigevent call{};
        call.sigev_notify = SIGEV_THREAD;  // a signal would wake whoever sleeps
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

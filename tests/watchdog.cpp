#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "foundation/errors.h"
#include "local_server/mission_design.h"
#include "local_server/other_players.h"
#include "startup/authored_tables.h"

#include <gtest/gtest.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <ctime>

namespace kestrova {
namespace {

/// Fails the run if no test matches the filter, or with only one message if a table in assets/configuration/ has a
/// mistake, because hundreds of tests would fail. Prints the running test every minute from the tenth on, because CTest
/// stops a part of the tests that hangs without naming the test.
struct Watchdog : testing::EmptyTestEventListener {
    void OnTestProgramStart(const testing::UnitTest& all) override {
        if (all.test_to_run_count() == 0) {
            std::fputs("No test matches the filter.\n", stderr);
            std::exit(EXIT_FAILURE);
        }
        try {
            configuration::ReadAuthoredDocument();
            startup::ReadAuthoredTables();
            local_server::DesignedMissions();
            local_server::ArmyName(0);
        } catch (const Error& error) {
            std::fprintf(stderr, "%s\n", error.what());
            std::exit(EXIT_FAILURE);
        }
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

const bool isWatched = (testing::UnitTest::GetInstance()->listeners().Append(new Watchdog), true);

}  // namespace
}  // namespace kestrova

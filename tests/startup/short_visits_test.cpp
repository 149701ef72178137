#include "tests/startup/startup_fixture.h"

namespace kestrova::startup {
namespace {

/// One run of the game, which continues with the data in the folder.
class Visit : public StartupTest {
public:
    explicit Visit(const std::filesystem::path& folder)
        : StartupTest(local_server::StartPreset::Late, folder) {}
    void TestBody() override {}

    void Play(ManualClock& clock, TimeSpan time) {
        const DateTime end = clock.Now + time;
        Open();
        while (!RunsUntil([&] {
            clock.Now = clock.Now + TimeSpan::FromSeconds(0.05);  // the length of a frame
            return clock.Now >= end;
        })) {}
    }
    /// Returns the counted time, and leaves the profile as older servers have stored it.
    TimeSpan End() {
        TimeSpan counted;
        EditProfile([&](const auto& player) {
            counted = player.IngameTimeProgress->OverallTime;
            player.IngameTimeProgress->TrackingInterval = TimeSpan::Minutes(1);
        });
        return counted;
    }
};

/// The phone may end the game at any time, without a last report of play time.
TEST(ShortVisitsEndToEnd, CountForTheRewardsForPlaying) {
    const TempFolder folder;
    ManualClock clock;
    TimeSpan counted;
    for (int visit = 0; visit < 10; ++visit, clock.Now = clock.Now + TimeSpan::Hours(1)) {
        Visit game(folder.Path);
        game.Play(clock, TimeSpan::Seconds(110));
        counted = game.End();
    }
    EXPECT_GE(counted, TimeSpan::Minutes(17));
    EXPECT_LE(counted, TimeSpan::Seconds(10 * 110));
}

}  // namespace
}  // namespace kestrova::startup

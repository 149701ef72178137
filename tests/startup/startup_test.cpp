#include "tests/startup/startup_fixture.h"

#include <gmock/gmock.h>

namespace kestrova::startup {
namespace {

using testing::ElementsAre;
using testing::StartsWith;

using StartupEndToEnd = StartupTest;

TEST_F(StartupEndToEnd, ANewPlayerRegistersAndStandsInHisBase) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_THAT(Http->Asked, ElementsAre(Discovery, Login, Registration));
    const auto& player = GameContext::Get<model::Player>();
    EXPECT_TRUE(player.IsLoggedIn());
    EXPECT_THAT(player.Name.Value(), StartsWith("Player"));
    EXPECT_EQ(player.Name.Value().size(), 12u);
    EXPECT_EQ(GameContext::Get<startup::Game>().SessionNumber(), 1);
}

TEST_F(StartupEndToEnd, AKnownPlayerNeedsTwoRequests) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    const std::string id = GameContext::Get<model::Player>().Id();
    Http->Asked.clear();
    Game.LoadScene("Start");
    ASSERT_TRUE(Runs([&] { return Http->Asked.size() >= 2; }));
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_THAT(Http->Asked, ElementsAre(Discovery, Login));
    EXPECT_EQ(GameContext::Get<model::Player>().Id(), id);
    EXPECT_EQ(GameContext::Get<startup::Game>().SessionNumber(), 2);
}

}  // namespace
}  // namespace kestrova::startup

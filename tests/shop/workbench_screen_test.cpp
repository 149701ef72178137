#include "shop/chests/workbench_screen.h"

#include "model/game.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "tests/startup/startup_fixture.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/chests.h"

namespace kestrova::shop {
namespace {

using Screens = ui::MenuScreensController;

struct WorkbenchScreenTest : startup::StartupTest {
    WorkbenchScreenTest() : StartupTest(local_server::StartPreset::Late) {
        Open();
        EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
    }
};

/// Gold bought from within the window, for example.
TEST_F(WorkbenchScreenTest, WhatTheServerHasCountedInMeanwhileIsNotAddedAgain) {
    auto& resources = GameContext::Get<model::Player>().Resources;
    const auto collect = [&](bool doTotalsCome) {
        const PlayerReward stars{.SkillPoints = 100};
        const auto rewards =
            model::CreateApplicableRewards(GameContext::Get<model::Player>(), {.Rewards = {stars}});
        if (doTotalsCome) resources.SetResources({.Money = resources.Money(), .SkillPoints = 1000});
        rewards.front()->Apply();
        return resources.SkillPoints();
    };
    EXPECT_EQ(collect(true), 1000);
    EXPECT_EQ(collect(false), 1100);
}

TEST_F(WorkbenchScreenTest, ALoginDuringTheDealEndsItAndCountsNothingTwice) {
    auto& player = GameContext::Get<model::Player>();
    int contents = 0;
    const Connection opened = player.Workbench.ChestOpened.Connect(
        [&](const model::ApplicableRewards& rewards) { contents = int(rewards.size()); });
    ui::ShowWorkbench(ChestQuality::Elite);
    ASSERT_TRUE(Runs([&] { return contents > 0; }));
    const auto& screen = Screens::GetScreen<WorkbenchScreen>();
    ASSERT_FALSE(screen.Controls->IsActive());

    bool isLoggedIn = false;
    const Connection login = player.Authorization.LoginSucceeded.Connect([&] { isLoggedIn = true; });
    GameContext::Get<model::IGame>().RefreshState();
    ASSERT_TRUE(Runs([&] { return isLoggedIn; }));
    const int gold = player.Resources.Money().Real, cash = player.Resources.Money().Virtual;
    Step();
    EXPECT_TRUE(screen.Controls->IsActive());
    screen.HomeButton->Click.Raise();
    EXPECT_TRUE(Runs([] { return !Screens::IsCurrent<WorkbenchScreen>(); }));
    EXPECT_EQ(player.Resources.Money().Real, gold);
    EXPECT_EQ(player.Resources.Money().Virtual, cash);
}

}  // namespace
}  // namespace kestrova::shop

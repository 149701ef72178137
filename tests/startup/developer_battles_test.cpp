#include "battle/battle_location.h"
#include "battle/field/battle_visualizer.h"
#include "battle/screens/battle_end_screen.h"
#include "battle/screens/battle_setup_screen.h"
#include "foundation/game/soldier_classes.h"
#include "startup/battle_scenes_preview.h"
#include "startup/developer_overlay.h"
#include "startup/simulation_tests_runner.h"
#include "tests/startup/startup_fixture.h"
#include "ui/screens/menu_screens_controller.h"

#include <gmock/gmock.h>

namespace kestrova::startup {
namespace {

using Screens = ui::MenuScreensController;

struct DeveloperBattles : StartupTest {
    DeveloperBattles() {
        Overlay->KeepAcrossScenes();
        Overlay->Get<DeveloperOverlay>()->Window->SetActive(true);
        Open();
        EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
    }
    Handle<SceneObject> Overlay = Template{"developer_overlay"}.Create();
};

TEST_F(DeveloperBattles, RandomBattlesFollowEachOtherAsOftenAsRequested) {
    auto& runner = *Overlay->GetBelow<SimulationTestsRunner>(Inactive::Included);
    runner.IterationsCount = 3;
    runner.Address = "http://labs";
    Tap(*runner.ManyBattles);
    const auto isTheirs = [] {
        const auto* const shown = GameContext::Find<std::shared_ptr<battle::Battle>>();
        return shown && (*shown)->OpponentSquad().AllSoldiers().size() == 3 &&
               (*shown)->OpponentSquad().AllSoldiers().front()->Class == SoldierClass::Commando;
    };
    ASSERT_TRUE(RunsUntil(isTheirs)) << "first the squads of the file";
    for (int seen = 0; seen < 3; ++seen) {
        ASSERT_TRUE(RunsUntil([&] { return RequestCount("GET /api/tests/battle/random") == seen; }));
        ASSERT_TRUE(Reaches(SceneName::Mexico));
        Step();
        GameContext::Get<battle::BattleLocation>().BattleFinished.Raise();
    }
    for (int i = 0; i < 10; ++i) Step();
    EXPECT_EQ(RequestCount("GET /api/tests/battle/random"), 2);
    EXPECT_EQ(RequestCount("POST /api/tests/battle/test"), 1);
    EXPECT_THAT(Log, testing::Contains(testing::HasSubstr("http://labs/api/tests/battle/random")));
}

TEST_F(DeveloperBattles, APreviewShowsEachPlaceWithAllItsWaves) {
    const auto& preview = *Overlay->GetBelow<BattleScenesPreview>(Inactive::Included);
    Tap(*preview.Scenes.at(std::size_t(BattleLocationName::Tokyo) - 1));
    EXPECT_TRUE(Reaches(SceneName::Tokyo));
    Tap(*preview.Scenes.at(std::size_t(BattleLocationName::MultiwaveJungle) - 1));
    ASSERT_TRUE(Reaches(SceneName::MultiwaveJungle));
    int waves = 0;
    const auto isOver = [&] {
        if (Screens::IsCurrent<battle::BattleSetupScreen>()) {
            EXPECT_EQ(battle::BattleVisualizer::Instance()->CurrentBattle()->CurrentWave(), ++waves);
            Tap(*Screens::GetScreen<battle::BattleSetupScreen>().FightButton);
        }
        return Screens::IsCurrent<battle::BattleEndScreen>();
    };
    ASSERT_TRUE(RunsUntil(isOver) || RunsUntil(isOver) || RunsUntil(isOver));
    EXPECT_EQ(waves, 3);
}

TEST_F(DeveloperBattles, APreviewFromTheDebugStartNeedsNoServer) {
    Connection link = GameContext::GameChanged.Connect([&] { link.Disconnect(); });
    Game.LoadScene("DebugStart");
    ASSERT_TRUE(RunsUntil([&] { return !link; }));
    Http->RequestLog.clear();
    Tap(*Overlay->GetBelow<BattleScenesPreview>(Inactive::Included)->Scenes.front());
    EXPECT_TRUE(Reaches(SceneName::NewYork));
    EXPECT_TRUE(Http->RequestLog.empty());
    GameContext::Get<battle::BattleLocation>().GoToCommandCenter();
    EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_TRUE(model::ThePlayer().IsLoggedIn()) << "the base needs a login";
}

}  // namespace
}  // namespace kestrova::startup

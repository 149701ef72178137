#include "battle/battle_location.h"
#include "battle/field/battle_visualizer.h"
#include "battle/screens/battle_end_screen.h"
#include "battle/screens/battle_setup_screen.h"
#include "battle/screens/battle_visualization_screen.h"
#include "tests/startup/startup_fixture.h"
#include "ui/screens/menu_screens_controller.h"

#include <gmock/gmock.h>

namespace kestrova::startup {
namespace {

using namespace battle;
using local_server::FaultKind;
using Screens = ui::MenuScreensController;

/// A player with a small army, in the campaign's first missions.
struct BattleEndToEnd : StartupTest {
    explicit BattleEndToEnd(local_server::StartPreset start = local_server::StartPreset::Army)
        : StartupTest(start) {
        Open();
        EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
    }
    static model::Player& ThePlayer() { return GameContext::Get<model::Player>(); }
    static Battle& TheBattle() { return *BattleVisualizer::Instance()->CurrentBattle(); }
    template <class T>
    bool Comes() {
        return Runs([] { return Screens::IsCurrent<T>(); });
    }
    bool IsPrepared() {
        return Runs([] {
            return Screens::IsCurrent<BattleSetupScreen>() && !ui::ProgressHUD::Instance()->IsInputBlocked();
        });
    }
    static void Fight() { Tap(*Screens::GetScreen<BattleSetupScreen>().FightButton); }
};

TEST_F(BattleEndToEnd, LeadsFromTheBaseThroughAllWavesAndBack) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    for (int wave = 1; !Screens::IsCurrent<BattleEndScreen>(); ++wave) {
        ASSERT_TRUE(IsPrepared());
        EXPECT_EQ(TheBattle().CurrentWave(), wave);
        Fight();
        ASSERT_TRUE(Comes<BattleVisualizationScreen>());
        ASSERT_TRUE(Runs([] { return !Screens::IsCurrent<BattleVisualizationScreen>(); }));
    }
    EXPECT_EQ(TheBattle().Result.PlayerBattleResult, BattleResult::Win);
    Screens::GetScreen<BattleEndScreen>().Back();
    EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
}

/// A mission that is fought twice, without a server in between.
TEST_F(BattleEndToEnd, ABattleMayFollowABattle) {
    struct Double : model::IBattleLauncher {
        void ContinueBattle(const model::AttackerVictimPairs&) override {}
        void LeaveBattle() override {}
        bool GoOn() override {
            if (std::exchange(HasGoneOn, true)) return false;
            ThePlayer().Battles.Prepare(State, *this, BattleLocationName::MultiwaveJungle);
            return true;
        }
        model::BattlePreparingState State;
        bool HasGoneOn = false;
    } mission;
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    mission.State = ThePlayer().PendingBattle();
    ThePlayer().Battles.Prepare(mission.State, mission, BattleLocationName::MultiwaveDesert);
    for (const SceneName place : {SceneName::MultiwaveDesert, SceneName::MultiwaveJungle}) {
        ASSERT_TRUE(Reaches(place));
        ASSERT_TRUE(IsPrepared());
        const auto log = std::make_shared<model::BattleData>();
        log->SimulationInfo = New(SimulationInfo{0, mission.State->BattleInfo, {}});
        mission.BattleLogReceived.Raise(
            {.BattleData = log, .Profile = std::make_shared<model::PlayerProfileData>()});
        ASSERT_TRUE(Comes<BattleEndScreen>());
        Screens::GetScreen<BattleEndScreen>().Back();
    }
    EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
}

}  // namespace
}  // namespace kestrova::startup

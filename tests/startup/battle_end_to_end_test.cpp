#include "battle/battle_location.h"
#include "battle/field/battle_visualizer.h"
#include "battle/screens/battle_end_screen.h"
#include "battle/screens/battle_setup_screen.h"
#include "battle/screens/battle_visualization_screen.h"
#include "battle/screens/preparation_modes.h"
#include "foundation/collections.h"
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

/// How a battle of this kind begins, as the server's path says it; empty: there is none for this player today.
struct MissionKind {
    const char* Name;
    std::function<std::string(model::Player&)> Path;
    friend void PrintTo(const MissionKind& kind, std::ostream* out) { *out << kind.Name; }
};

/// A player of whom everything is asked: he gives orders at random, and things go wrong on the way to the server.
class AllBattlesEndToEnd : public BattleEndToEnd, public testing::WithParamInterface<MissionKind> {
protected:
    AllBattlesEndToEnd() : BattleEndToEnd(local_server::StartPreset::Late) {
        EngineLog::SetCapture([](std::string_view, std::string_view, LogKind) {});  // faults are told there
    }

    /// The fallen have recovered, and other missions have come.
    void Rest() {
        Server.Advance(TimeSpan::Days(2));
        LogInAgain();
    }
    void LogInAgain() {
        GameContext::Get<model::IGame>().RefreshState();
        Runs([] { return !ui::ProgressHUD::Instance()->IsInputBlocked(); });
    }
    /// It has begun elsewhere: the next login leads into it.
    bool Begin() {
        const std::string path = GetParam().Path(ThePlayer());
        if (path.empty()) return false;
        const auto answer = Server.Handle(
            {.Verb = "POST", .Path = "/api/battles/" + path, .Token = Services->Server.AuthToken});
        if (answer.Status != 200) return false;  // he is gone, or was beaten
        LogInAgain();
        return true;
    }

    void GiveOrders() {
        SquadPreparation& orders = *TheBattle().Preparation();
        const auto enemies = TheBattle().OpponentSquad().AliveSoldiers();
        for (const auto& each : TheBattle().PlayerSquad().AliveSoldiers())
            if (Chance.CheckChance(0.7)) orders.SetTarget(each->Identity, enemies[0]->Identity);
        if (orders.CanHeal() && !orders.WoundedSoldiers().empty())
            orders.HealSoldier(orders.WoundedSoldiers()[0]->Identity);
        if (orders.CanStrike() && Chance.CheckChance(0.5)) orders.SetAirStrike(enemies.back()->Identity);
    }
    void Trouble() {
        static const std::vector<local_server::Fault> faults{{.Kind = FaultKind::Drop},
                                                             {.Kind = FaultKind::Reset},
                                                             {.Kind = FaultKind::Html},
                                                             {.Kind = FaultKind::Status, .Value = 401},
                                                             {.Kind = FaultKind::Status, .Value = 500},
                                                             {.Kind = FaultKind::Status, .Value = 503},
                                                             {.Kind = FaultKind::Code, .Value = 151}};
        if (!Chance.CheckChance(0.4)) return;
        local_server::Fault fault = *SelectRandom(faults, Chance);
        fault.Match = "POST /api/battles/";
        Server.Add(fault);
    }

    /// What the player sees is what the server has computed.
    static void Compare(const Battle& battle) {
        const BattleInfo& fought = *battle.LastWave()->SimulationInfo->BattleInfo;
        for (const BattleSquad* squad : {&battle.PlayerSquad(), &battle.OpponentSquad()})
            for (const auto& seen : squad->AllSoldiers()) {
                const SoldierInfo& known = *fought.GetSoldier(seen->Identity);
                const int bonus = seen->MaxHealth() - known.MaxHealth;  // ends with the wave
                const int health =
                    seen->IsAlive() ? std::clamp(seen->Health() - bonus, 1, known.MaxHealth) : 0;
                EXPECT_EQ(health, known.IsDead ? 0 : known.Health)
                    << EnumName(battle.Settings().BattlePlaybackType) << ' ' << ToText(seen->Identity);
            }
    }

    /// Until the end is shown. False: he got stuck.
    bool PlayToTheEnd() {
        int waves = 0;
        Connection shown;
        const BattleVisualizer* scene = nullptr;
        const auto isAtTheEnd = [&] {
            if (Popups().Notification->IsActive()) Tap(*Popups().Notification->AcceptButton);
            const auto visualizer = BattleVisualizer::Instance();
            if (!visualizer) return false;
            if (visualizer.Get() != std::exchange(scene, visualizer.Get()))
                shown = visualizer->BattleFinished.Connect([&] {
                    ++waves;
                    Compare(TheBattle());
                });
            if (Screens::IsCurrent<BattleSetupScreen>() && PreparationModes::Instance()->IsActive() &&
                !ui::ProgressHUD::Instance()->IsInputBlocked()) {
                GiveOrders();
                Trouble();
                Fight();
            }
            return Screens::IsCurrent<BattleEndScreen>();
        };
        bool isOver = false;
        for (int halfMinutes = 0; !isOver && halfMinutes < 10; ++halfMinutes) isOver = Runs(isAtTheEnd);
        EXPECT_GT(waves, 0);
        return isOver;
    }

    Random Chance{7};
};

TEST_P(AllBattlesEndToEnd, AreSeenAsTheyWereFought) {
    constexpr int battles = 12;
    int fought = 0;
    for (int number = 0; number < battles; ++number, Rest()) {
        SCOPED_TRACE(number);
        if (!Begin()) continue;
        ++fought;
        ASSERT_TRUE(PlayToTheEnd());
        const Button& again = *Screens::GetScreen<BattleEndScreen>().ReplayButton;
        if (again.Object().IsActive()) {
            Tap(again);
            ASSERT_TRUE(Runs([] { return !Screens::IsCurrent<BattleEndScreen>(); }));
            ASSERT_TRUE(PlayToTheEnd());
        }
        Screens::GetScreen<BattleEndScreen>().Back();
        ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    }
    EXPECT_GT(fought, 0);
}

template <class List>
std::string First(const char* start, const List& missions) {
    return missions.empty() ? "" : start + missions.front()->Id;
}
INSTANTIATE_TEST_SUITE_P(
    Kinds, AllBattlesEndToEnd,
    testing::Values(
        MissionKind{"Campaign", [](model::Player&) { return "campaign/initiate"; }},
        MissionKind{"Farm",
                    [](model::Player& player) { return First("farm/initiate/", player.Farm.GetMissions()); }},
        MissionKind{"Boss",
                    [](model::Player& player) {
                        const auto& bosses = player.Bosses.GetBosses();
                        return bosses.empty() || !bosses.front()
                                   ? ""
                                   : "boss/initiate/" + bosses.front()->Mission->Id;
                    }},
        MissionKind{
            "Ladder",
            [](model::Player& player) { return First("ladder/initiate/", player.Ladder.GetLadders()); }},
        MissionKind{"DailyBoss",
                    [](model::Player& player) {
                        const auto& bosses = player.DailyBossProgress.ScheduledDailyBosses();
                        return bosses.empty() ? "" : "dailyBoss/" + bosses.front()->Id + "/stage/0/initiate";
                    }}),
    [](const auto& test) { return test.param.Name; });

}  // namespace
}  // namespace kestrova::startup

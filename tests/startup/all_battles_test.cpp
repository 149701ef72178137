#include "battle/screens/preparation_modes.h"
#include "foundation/collections.h"
#include "tests/startup/battle_fixture.h"
#include "tests/tutorial/skip_story.h"
#include "ui/show/attention.h"

namespace kestrova::startup {
namespace {

using namespace battle;
using local_server::FaultKind;

/// A kind of battle and the end of the URL that starts it. The URL is empty if the player has no such battle today.
struct MissionKind {
    const char* Name;
    std::function<std::string(model::Player&)> Path;
    friend void PrintTo(const MissionKind& kind, std::ostream* out) { *out << kind.Name; }
};

/// A player who gives random orders while requests to the server fail in random ways.
class AllBattlesEndToEnd : public BattleEndToEnd, public testing::WithParamInterface<MissionKind> {
protected:
    AllBattlesEndToEnd() : BattleEndToEnd(local_server::StartPreset::Late) {
        // Silences the log, which would be full of the tested faults.
        EngineLog::SetCapture([](std::string_view, std::string_view, LogKind) {});
        // The player's luck depends on it. Each run has the same battles, so that a failure can be repeated.
        EditProfile(
            [](networking::PlayerDTO& player) { player.RegistrationDate = DateTime::Of(2026, 3, 2); });
    }

    /// Two days later all soldiers are healthy and there are new missions.
    void Rest() {
        Server.AdvanceClock(TimeSpan::Days(2));
        LogInAgain();
    }
    void LogInAgain() {
        GameContext::Get<model::IGame>().RefreshState();
        RunsUntil(IsInputFree);
    }
    /// Starts the battle as another device would do; the next login leads into it.
    bool Begin() {
        ThePlayer().Arena.GetBattleOpponents();
        Step();
        RunsUntil([this] { return !Services->RestClient.IsWaiting(); });
        Server.Handle({.Verb = "PUT",  // unlocks the next stage
                       .Path = "/api/battles/campaign/stagereward/collect",
                       .Token = Services->Server.AuthToken});
        const std::string path = GetParam().Path(ThePlayer());
        if (path.empty()) return false;
        const auto answer = Server.Handle(
            {.Verb = "POST", .Path = "/api/battles/" + path, .Token = Services->Server.AuthToken});
        if (answer.Status != 200) return false;  // this enemy is gone or beaten
        LogInAgain();
        return true;
    }

    void GiveOrders() {
        BattleSquadPreparation& orders = *TheBattle().Preparation();
        const auto enemies = TheBattle().OpponentSquad().AliveSoldiers();
        for (const auto& each : TheBattle().PlayerSquad().AliveSoldiers())
            if (Chance.CheckChance(0.7)) orders.SetTarget(each->Identity, enemies[0]->Identity);
        if (orders.CanHeal() && !orders.PlayerWoundedSoldiers().empty())
            orders.HealSoldier(orders.PlayerWoundedSoldiers()[0]->Identity);
        if (orders.CanStrike() && Chance.CheckChance(0.5)) orders.SetAirStrike(enemies.back()->Identity);
    }
    /// Revives a dead soldier, if the player can afford it.
    void Revive() {
        PreparationModes& modes = *PreparationModes::Instance();
        if (!TheBattle().Preparation()->CanReanimate()) return;
        modes.SwitchToMode(BattlePreparationMode::Reanimation);
        if (const auto place = Game.Find<SoldierHighlight>()) place->Tapped.Raise();
    }
    void FailRandomRequest() {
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
        Server.AddFault(fault);
    }

    /// Compares the shown health of all soldiers with the server's result.
    static void Compare(const Battle& battle) {
        const BattleInfo& fought = *battle.LastWave()->SimulationInfo->BattleInfo;
        for (const BattleSquad* squad : {&battle.PlayerSquad(), &battle.OpponentSquad()})
            for (const auto& seen : squad->AllSoldiers()) {
                const SoldierInfo& known = *fought.GetSoldier(seen->Identity);
                const int bonus = seen->MaxHealth() - known.MaxHealth;  // bonus health ends with the wave
                const int health =
                    seen->IsAlive() ? std::clamp(seen->Health() - bonus, 1, known.MaxHealth) : 0;
                EXPECT_EQ(health, known.IsDead ? 0 : known.Health)
                    << EnumName(battle.Settings().BattlePlaybackType) << ' ' << ToText(seen->Identity);
            }
    }

    /// Plays until the end screen is shown, or until a message says that the battle is over: two faults in a row can
    /// skip the last wave. Stuck: neither has happened.
    enum class End { Shown, Told, Stuck };
    End PlayToTheEnd() {
        const int wavesBefore = wavesShown_;
        bool isTold = false;
        const auto isAtTheEnd = [&] {
            if (const auto& notice = *Popups().Notification; notice.IsActive()) {
                isTold = notice.Caption->Text == "The battle is over";
                Tap(*notice.AcceptButton);
            }
            if (!BattleVisualizer::Instance()) return false;
            if (Screens::IsCurrent<BattleSetupScreen>() && PreparationModes::Instance()->IsActive() &&
                IsInputFree()) {
                GiveOrders();
                FailRandomRequest();
                Revive();
                Fight();
            }
            return isTold || Screens::IsCurrent<BattleEndScreen>();
        };
        bool isOver = false;
        for (int halfMinutes = 0; !isOver && halfMinutes < 10; ++halfMinutes) isOver = RunsUntil(isAtTheEnd);
        EXPECT_TRUE(isTold || wavesShown_ > wavesBefore);
        return isTold ? End::Told : isOver ? End::Shown : End::Stuck;
    }

    Random Chance{7};

private:
    int wavesShown_ = 0;
    Connection shown_;
    /// Connected before the scene's first frame: BattlePresenter answers BattleFinished by preparing the next wave, whose
    /// enemies have the same identities and full health. Runs may pass many frames while an answer is being read.
    Connection sceneLoaded_ = Game.SceneLoaded.Connect([this] {
        if (const auto visualizer = BattleVisualizer::Instance())
            shown_ = visualizer->BattleFinished.Connect([this] {
                ++wavesShown_;
                Compare(TheBattle());
            });
    });
};

TEST_P(AllBattlesEndToEnd, AreShownAsTheServerComputedThem) {
    constexpr int battles = 30;
    int fought = 0;
    for (int number = 0; number < battles; ++number, Rest()) {
        SCOPED_TRACE(number);
        if (!Begin()) continue;
        ++fought;
        const End end = PlayToTheEnd();
        ASSERT_NE(end, End::Stuck);
        if (end == End::Shown && SeeSoldiers()) {
            const Button& again = *Screens::GetScreen<BattleEndScreen>().ReplayButton;
            EXPECT_EQ(again.Object().IsActive(), GetParam().Name == std::string("Raid"));
            if (again.Object().IsActive()) {
                const std::vector<int> place = TheBattle().Settings().BackgroundSegments;
                ASSERT_TRUE(RunsUntil([] { return !ui::IsPlayerBusy(); })) << "earlier taps only hurry on";
                Tap(again);
                ASSERT_TRUE(RunsUntil([] { return !Screens::IsCurrent<BattleEndScreen>(); }));
                EXPECT_EQ(TheBattle().Settings().BackgroundSegments, place);
                ASSERT_EQ(PlayToTheEnd(), End::Shown);
                ASSERT_TRUE(SeeSoldiers());
            }
            Screens::GetScreen<BattleEndScreen>().Back();
        }
        ASSERT_TRUE(RunsUntil([&] {
            tutorial::SkipStory();
            return Game.SceneName() == "MilitaryBase";
        }));
        ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    }
    EXPECT_GT(fought, 0);
}

/// A different opponent and city each time. Opponents with a shield refuse the battle.
std::string FindRival(model::Player& player) {
    static std::size_t turn = 0;
    const auto& rivals = player.Arena.ActiveOpponents();
    if (rivals.empty()) return "";
    ++turn;
    return Format("battle/initiate/{0}/{1}", rivals[turn % rivals.size()].RaidOpponentData->Id, 1 + turn % 5);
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
        MissionKind{"VipCampaign",
                    [](model::Player& player) {
                        const auto* const stage = player.VipCampaignChain.CurrentStage();
                        return stage ? "vipcampaign/initiate/" + stage->Missions.front().Id : "";
                    }},
        MissionKind{"Raid", [](model::Player& player) { return FindRival(player); }},
        MissionKind{"DailyBoss",
                    [](model::Player& player) {
                        const auto& bosses = player.DailyBossProgress.ScheduledDailyBosses();
                        return bosses.empty() ? "" : "dailyBoss/" + bosses.front()->Id + "/stage/0/initiate";
                    }}),
    [](const auto& test) { return test.param.Name; });

struct WhatHappenedMeanwhile : BattleEndToEnd {
    WhatHappenedMeanwhile() : BattleEndToEnd(local_server::StartPreset::Late) {}
    int Ask(const std::string& path) {
        return Server.Handle({.Verb = "POST", .Path = path, .Token = Services->Server.AuthToken}).Status;
    }
};

TEST_F(WhatHappenedMeanwhile, ABattleReplacedOnAnotherDeviceIsContinuedAsTheNewKind) {
    ASSERT_EQ(Ask("/api/battles/campaign/initiate"), 200);
    GameContext::Get<model::IGame>().RefreshState();
    ASSERT_TRUE(IsPrepared());
    ASSERT_EQ(Ask("/api/battles/leave"), 200);
    ASSERT_EQ(Ask(First("/api/battles/farm/initiate/", ThePlayer().Farm.GetMissions())), 200);
    GameContext::Get<model::IGame>().RefreshState();
    RunsUntil(IsInputFree);
    ASSERT_TRUE(IsPrepared());
    Fight();
    EXPECT_TRUE(ReachesScreen<BattleVisualizationScreen>());
}

TEST_F(WhatHappenedMeanwhile, ABattleStartedElsewhereReplacesTheOneThatIsShown) {
    BecomeInvincible();
    ASSERT_TRUE(LogsInAgain());
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    Fight();
    ASSERT_TRUE(RunsUntil([] { return TheBattle().IsRunning; }));
    ASSERT_FALSE(TheBattle().IsLastOrSingleBattle());
    ASSERT_EQ(Ask("/api/battles/leave"), 200);
    ASSERT_EQ(Ask(First("/api/battles/farm/initiate/", ThePlayer().Farm.GetMissions())), 200);
    GameContext::Get<model::IGame>().RefreshState();
    Step(0.1);
    ASSERT_TRUE(IsPrepared());
    Fight();
    EXPECT_TRUE(ReachesScreen<BattleVisualizationScreen>());
}

TEST_F(WhatHappenedMeanwhile, ARecruitWhoHasLeftIsNotReplacedByAnotherOne) {
    const auto& field = ThePlayer().RecruitmentField;
    const auto chosen = field.GetSoldiersCreationData().back().Rookie;
    Server.AdvanceClock(field.RookiesGenerationTimer()->TimeRemaining() + TimeSpan::Seconds(1));
    const auto before = ThePlayer().Army.Soldiers().size();
    ThePlayer().RecruitmentField.RecruitForMoney(chosen.Id);
    for (int i = 0; i < 20; ++i) Step(0.05);
    EXPECT_TRUE(ConfirmsMessagesUntil());
    EXPECT_EQ(RequestCount(Format("POST /api/army/recruit/{0}", chosen.Id)), 1);
    EXPECT_EQ(ThePlayer().Army.Soldiers().size(), before);
}

}  // namespace
}  // namespace kestrova::startup

#include "base/military_base_room_presenter.h"
#include "battle/battle_location.h"
#include "missions/briefing/battle_initiation_view.h"
#include "missions/briefing/mission_briefing_screen.h"
#include "missions/reports/battle_report_view.h"
#include "missions/reports/popup_battle_reports.h"
#include "model/missions/battles_history.h"
#include "model/player/player.h"
#include "tests/startup/startup_fixture.h"
#include "ui/hints/ui_hint.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/dialogs.h"

namespace kestrova::missions {
namespace {

using startup::StartupTest;

/// The base was attacked while the player was away.
struct BattleReportsEndToEnd : StartupTest {
    BattleReportsEndToEnd() : StartupTest(local_server::StartPreset::Late) {
        Open();
        EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
    }
    static model::BattlesHistory& History() { return GameContext::Get<model::BattlesHistory>(); }
    static Handle<PopupBattleReports> Popup() { return ui::PopupManager::GetPopup<PopupBattleReports>(); }
    void OpenReports() {
        Engine::Get().Find<base::MilitaryBaseRoomPresenter>()->BattleReportsButton->Click.Raise();
        ASSERT_TRUE(RunsUntil([] { return History().IsHistoryUpToDate(); }));
        Step();
    }
    std::vector<Handle<BattleReportView>> Rows() {
        std::vector<Handle<BattleReportView>> rows;
        for (SceneObject* each : Popup()->Rows->Children())
            if (each->IsActiveSelf()) rows.push_back(each->Get<BattleReportView>());
        return rows;
    }
    /// Shows a report in the first row as if the server had sent it.
    void ShowOnly(const BattleReport& report) { Rows().front()->Show(report); }
};

TEST_F(BattleReportsEndToEnd, AnAttackIsNewUntilItsReportIsSeen) {
    GameContext::Get<model::IGame>().RefreshState();
    ASSERT_TRUE(RunsUntil([] { return History().NewAttacksCount() == 1; }));
    OpenReports();
    EXPECT_EQ(Rows().size(), 1);
    EXPECT_EQ(History().NewAttacksCount(), 0);
    Popup()->Tabs[std::size_t(BattleReportTab::Attacker)]->Clicked.Raise(int(BattleReportTab::Attacker));
    EXPECT_TRUE(Rows().empty());
    EXPECT_TRUE(Popup()->Empty->IsActive());
    Popup()->Hide();
    OpenReports();
    EXPECT_EQ(RequestCount("GET /api/notifications/battleReports"), 1);
}

TEST_F(BattleReportsEndToEnd, AnAttackCanBeReplayedFromItsReport) {
    OpenReports();
    ASSERT_FALSE(Rows().empty());
    Tap(*Rows().front()->ReplayButton);
    ASSERT_TRUE(RunsUntil([] { return GameContext::Find<battle::BattleLocation>() != nullptr; }));
    EXPECT_EQ(GameContext::Get<battle::BattleLocation>().CurrentBattle().Settings().BattlePlaybackType,
              model::BattlePlaybackType::Replay);
    EXPECT_FALSE(History().IsHistoryUpToDate());
}

TEST_F(BattleReportsEndToEnd, RefusedReportsAreRequestedOnceMoreAndThenThePopupCloses) {
    Server.AddFault({.Match = "GET /api/notifications/battleReports",
                     .Kind = local_server::FaultKind::Code,
                     .Value = 213,
                     .Times = 5});
    Engine::Get().Find<base::MilitaryBaseRoomPresenter>()->BattleReportsButton->Click.Raise();
    EXPECT_TRUE(Popup()->IsActive());
    EXPECT_TRUE(RunsUntil([] { return !Popup()->IsActive(); }));
    EXPECT_EQ(RequestCount("GET /api/notifications/battleReports"), 2);
}

TEST_F(BattleReportsEndToEnd, AReportShowsButtonsForItsRewardAndRevenge) {
    OpenReports();
    ASSERT_FALSE(Rows().empty());
    struct Case {
        bool IsAttacker, IsCollected;
        int Gold;
        bool CanCollect;
    };
    for (const Case& each : {Case{false, false, 5, true}, Case{false, false, 0, false},
                             Case{false, true, 5, false}, Case{true, false, 5, false}}) {
        BattleReport report = History().BattleReports().front();
        report.IsAttacker = each.IsAttacker;
        report.IsDefenseRewardCollected = each.IsCollected;
        report.DefenseReward = {each.Gold, 0};
        report.Reward = {.GameRating = -12, .SkillPoints = 3};
        ShowOnly(report);
        const BattleReportView& row = *Rows().front();
        EXPECT_EQ(row.CollectButton->Object().IsActive(), each.CanCollect);
        EXPECT_EQ(row.RevengeButton->Object().IsActive(), !each.IsAttacker);
        EXPECT_TRUE(row.Rewards[0]->IsActive()) << "losses are shown, too";
        EXPECT_EQ(row.Amounts[0]->Text, "[FF7155]-12");
        EXPECT_FALSE(row.Rewards[1]->IsActive());
        EXPECT_EQ(row.Amounts[2]->Text, "+3");
    }
}

TEST_F(BattleReportsEndToEnd, CollectingGoldWithAFullRequestQueueCanBeRepeatedLater) {
    local_server::EditProfile(Server, [](auto& profile) { profile.Reports.at(0).DefenseReward = {5, 0}; });
    OpenReports();
    ASSERT_FALSE(Rows().empty());
    const Button& collect = *Rows().front()->CollectButton;
    ASSERT_TRUE(collect.Object().IsActive());
    EXPECT_EQ(Rows().front()->CollectAmount->Text.substr(0, 2), "+5");
    while (!Services->RestClient.IsFull()) model::ThePlayer().Army.Synchronize();
    Tap(collect);
    ASSERT_TRUE(collect.Object().IsActive());
    ASSERT_TRUE(RunsUntil([&] { return !Services->RestClient.IsWaiting(); }));
    Tap(collect);
    EXPECT_FALSE(collect.Object().IsActive());
}

TEST_F(BattleReportsEndToEnd, AGreyRevengeButtonExplainsWhy) {
    OpenReports();
    ASSERT_FALSE(Rows().empty());
    BattleReport report = History().BattleReports().front();
    report.IsAttacker = false;
    report.RevengeStatus = RevengeStatus::Success;
    ShowOnly(report);
    Tap(*Rows().front()->RevengeButton);
    Step();
    EXPECT_EQ(Game.FindAll<ui::UIHint>().size(), 1u);
}

TEST_F(BattleReportsEndToEnd, RevengeLeadsToTheAttackersArmyAndStartsABattle) {
    local_server::EditProfile(Server, [](auto& profile) {
        profile.Reports.at(0).RevengeStatus = RevengeStatus::Open;
        local_server::Wound(*profile.Player->Army->Soldiers.front(), TimeSpan::Minutes(1));
    });
    ASSERT_TRUE(LogsInAgain());
    const std::size_t ready = model::ThePlayer().Army.ReadyFighters().size();
    OpenReports();
    ASSERT_FALSE(Rows().empty());
    Tap(*Rows().front()->RevengeButton);
    ASSERT_TRUE(RunsUntil([] { return ui::MenuScreensController::IsCurrent<MissionBriefingScreen>(); }));
    EXPECT_FALSE(Popup()->IsActive());
    EXPECT_TRUE(RunsUntil([&] { return model::ThePlayer().Army.ReadyFighters().size() == ready + 1; }))
        << "healed for free";
    auto& screen = ui::MenuScreensController::GetScreen<MissionBriefingScreen>();
    Tap(*screen.Object().GetAllBelow<BattleInitiationView>().front()->AttackButton);
    ASSERT_TRUE(RunsUntil([] { return GameContext::Find<battle::BattleLocation>() != nullptr; }));
    EXPECT_EQ(GameContext::Get<battle::BattleLocation>().CurrentBattle().Settings().BattlePlaybackType,
              model::BattlePlaybackType::FirstTime);
    EXPECT_EQ(RequestCount("POST /api/battles/revenge/continue"), 1);
}

TEST_F(BattleReportsEndToEnd, BackFromRevengeLeadsToTheReportsAtTheirOldPosition) {
    local_server::EditProfile(Server, [](auto& profile) {
        for (int i = 0; i < 10; ++i) {
            profile.Reports.push_back(profile.Reports.front());
            profile.Reports.back().BattleId += std::to_string(i);
        }
    });
    OpenReports();
    ASSERT_GT(Rows().size(), 10u);
    Popup()->List->JumpTo(0.7f);
    const float before = Popup()->List->Hidden().Before;
    ASSERT_GT(before, 100);
    for (const bool hasLoggedIn : {false, true}) {
        const BattleReport report = History().BattleReports().front();
        History().GetOpponent(report.OpponentId, report.BattleId);
        if (!hasLoggedIn) ui::ShowMessage("News", "Your payment is through.", "Letter");
        ASSERT_TRUE(RunsUntil([] { return ui::MenuScreensController::IsCurrent<MissionBriefingScreen>(); }));
        if (hasLoggedIn) ASSERT_TRUE(LogsInAgain());  // a login makes the client request the reports again
        Http->Delay = 0.3;
        Tap(*ui::MenuScreensController::GetScreen<MissionBriefingScreen>().BackButton);
        EXPECT_FALSE(ui::MenuScreensController::IsCurrent<MissionBriefingScreen>());
        EXPECT_TRUE(Popup()->IsActive());
        EXPECT_EQ(ui::PopupManager::TopVisiblePopup(), Popup()) << "news are told once";
        ASSERT_TRUE(RunsUntil([] { return History().IsHistoryUpToDate(); }));
        Http->Delay = 0;
        Step(0.5);
        EXPECT_NEAR(Popup()->List->Hidden().Before, before, 1) << "the list keeps its position";
    }
}

}  // namespace
}  // namespace kestrova::missions

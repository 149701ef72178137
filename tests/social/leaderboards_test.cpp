#include "foundation/game/skill_names.h"
#include "foundation/game/soldier_classes.h"
#include "tests/startup/startup_fixture.h"

#include "base/room_screen.h"
#include "battle/screens/battle_setup_screen.h"
#include "configuration/game_config_provider.h"
#include "foundation/constants.h"
#include "missions/briefing/another_army_soldier_preview_screen.h"
#include "missions/briefing/another_army_soldier_slots_controller.h"
#include "model/army/soldier_utils.h"
#include "model/player/player.h"
#include "model/social/leaderboards_storage.h"
#include "social/leaderboards/friend_army_preview_screen.h"
#include "social/leaderboards/popup_leaderboards.h"
#include "tests/scene/clothes.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/settings/settings_login_item_view.h"
#include "ui/show/leaderboards.h"
#include "ui/top_panel/top_panel_presenter.h"

namespace kestrova::startup {
namespace {

using model::ThePlayer, social::Board;

/// Opens the leaderboards by a tap on the player's name in the base.
class LeaderboardsEndToEnd : public StartupTest {
protected:
    LeaderboardsEndToEnd() : StartupTest(local_server::StartPreset::Late) {
        Open();
        EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
        OpenBoards();
        Popup = ui::PopupManager::GetPopup<social::PopupLeaderboards>();
        EXPECT_TRUE(RunsUntil([&] { return !Rows().empty(); }));
    }
    void OpenBoards() { Tap(*ui::TopPanelPresenter::Instance()->PlayerInfoButton); }
    void Choose(Board board) {
        Popup->Boards[std::size_t(board)]->Object().Get<ui::UIEventButton>()->Click.Raise();
        Step();
        Step();
    }
    std::vector<Handle<ui::ListRow>> Rows() {
        std::vector<Handle<ui::ListRow>> rows;
        for (SceneObject* each : Popup->Rows->Children())
            if (each->IsActiveSelf()) rows.push_back(each->Get<ui::ListRow>());
        return rows;
    }
    void MeetFriends() {
        Choose(Board::Friends);
        Step(0.5);
        const auto& network = *Popup->Networks->Child(0).Get<ui::SettingsLoginItemView>();
        Hand.Tap(ToWindowPixels(network.LoginButton->Object().World().Position));
        ASSERT_TRUE(RunsUntil([&] { return Rows().size() > 1; }));
        Step();
    }
    Handle<ui::ListRow> Friend() {
        const auto rows = Rows();
        return *std::ranges::find_if(rows,
                                     [](const auto& row) { return row->ActionButton->Object().IsActive(); });
    }
    /// Title of the highlighted row, which must be unique and visible.
    std::string OwnTitle() {
        std::string title;
        const Box window = Popup->List->Room();
        for (const auto& row : Rows()) {
            if (!row->Own->IsActiveSelf()) continue;
            EXPECT_EQ(title, "");
            title = row->Title->Text;
            EXPECT_TRUE(window.Contains(BoundsOf(row->Object(), Popup->List->Object()).Center())) << title;
        }
        return title;
    }

    std::string OwnPlace() {
        for (const auto& row : Rows())
            if (row->Own->IsActiveSelf()) return row->Number->Text;
        return "";
    }

    Handle<social::PopupLeaderboards> Popup;
    static constexpr const char* Question = "GET /api/leaderboards/get";
};

TEST_F(LeaderboardsEndToEnd, ThePlayersOwnArmyIsVisibleOnEveryBoard) {
    EXPECT_TRUE(Popup->OwnRank->Object().IsActive());
    for (const Board board : {Board::MyRank, Board::Global, Board::Local}) {
        SCOPED_TRACE(EnumName(board));
        Choose(board);
        EXPECT_EQ(OwnTitle(), ThePlayer().Name.Value());
        EXPECT_EQ(Rows().front()->Number->Text, "1.");
        Popup->Hide();
        OpenBoards();
        Step();
        EXPECT_EQ(OwnTitle(), ThePlayer().Name.Value()) << "each time";
    }
    EXPECT_FALSE(Popup->OwnRank->Object().IsActive());
    Choose(Board::Friends);  // no social network is connected
    EXPECT_TRUE(Rows().empty());
    EXPECT_GT(Popup->Networks->ChildCount(), 0);
}

/// The old table is shown until the server has answered.
TEST_F(LeaderboardsEndToEnd, AfterAVictoryTheTableShowsThePlayersNewPlace) {
    for (const Board board : {Board::MyRank, Board::Global}) {
        SCOPED_TRACE(EnumName(board));
        Choose(board);
        Popup->Hide();
        EditProfile([](networking::PlayerDTO& player) { player.GameRating += 3'000; });
        ThePlayer().Arena.BattleLogReceived.Raise({});
        const std::string before = OwnPlace();
        OpenBoards();
        ASSERT_TRUE(RunsUntil([&] { return OwnPlace() != before; }));
        Step();
        EXPECT_EQ(OwnTitle(), ThePlayer().Name.Value());
    }
    Popup->List->JumpTo(1);
    const float read = Popup->List->Hidden().Before;
    GameContext::Get<model::LeaderboardsStorage>().Updated.Raise();
    Step();
    EXPECT_NEAR(Popup->List->Hidden().Before, read, 1)
        << "an update must not move the list while the player reads it";
}

TEST_F(LeaderboardsEndToEnd, TheListOfRanksReplacesTheArmiesUntilAnotherBoardIsChosen) {
    const std::size_t armies = Rows().size();
    Tap(*Popup->OwnRank->ActionButton);
    Step();
    ASSERT_EQ(Rows().size(), EnumValues<PlayerRank>().size());
    EXPECT_EQ(OwnTitle(), Popup->OwnRank->Title->Text);
    EXPECT_EQ(
        Rows().back()->Amounts[1]->Text,
        InGroupsOfThree(GameConfigProvider().GetPlayerRankData(PlayerRank::FieldMarshal).GameRatingMin) +
            "+");
    Choose(Board::Global);
    Choose(Board::MyRank);
    EXPECT_EQ(Rows().size(), armies);
}

TEST_F(LeaderboardsEndToEnd, FriendsAppearWhenANetworkIsConnected) {
    MeetFriends();
    EXPECT_FALSE(Popup->FriendsInvitation->IsActive());
    EXPECT_EQ(OwnTitle(), ThePlayer().Name.Value());
    const auto friends = GameContext::Get<model::LeaderboardsStorage>().LeaderboardsData().FriendsLeaderboard;
    EXPECT_TRUE(std::ranges::is_sorted(friends, std::greater(), &model::PlayerStats::GameRating));
}

TEST_F(LeaderboardsEndToEnd, OnlyFriendsArmiesCanBeVisited) {
    for (const auto& row : Rows()) EXPECT_FALSE(row->ActionButton->Object().IsActive()) << row->Title->Text;
    MeetFriends();
    Popup->List->JumpTo(1);
    const float before = Popup->List->Hidden().Before;
    ASSERT_GT(before, 50);
    const auto row = Friend();
    const std::string army = row->Title->Text;
    Tap(*row->ActionButton);
    using Screens = ui::MenuScreensController;
    ASSERT_TRUE(Screens::IsCurrent<social::FriendArmyPreviewScreen>());
    auto& visit = Screens::GetScreen<social::FriendArmyPreviewScreen>();
    EXPECT_EQ(visit.ArmyName->Text, army);
    const missions::AnotherArmySoldierSlotsController& line =
        *missions::AnotherArmySoldierSlotsController::Instance();
    ASSERT_TRUE(RunsUntil([&] { return !line.GetSoldiersFromLeft().empty(); }));
    EXPECT_FALSE(scene::WearsRed(*line.Slots().front()->Avatar())) << "a friend is no enemy";
    EXPECT_EQ(visit.Levels->Object().ChildCount(), int(line.Slots().size()));
    EXPECT_EQ(visit.Levels->Object().GetBelow<Label>()->Text,
              std::to_string(line.Slots().front()->Soldier()->Level));
    line.SoldierSelected.Raise(0);
    EXPECT_TRUE(Screens::IsCurrent<missions::AnotherArmySoldierPreviewScreen>());
    Screens::Back();
    ASSERT_TRUE(RunsUntil([&] { return !line.GetSoldiersFromLeft().empty(); }));
    Tap(*visit.BackButton);
    EXPECT_TRUE(Screens::IsCurrent<base::RoomScreen>());
    EXPECT_TRUE(Popup->IsActive());
    Step(0.5);
    EXPECT_NEAR(Popup->List->Hidden().Before, before, 1) << "among the same friends";
    Popup->Hide();
    OpenBoards();
    Step(0.5);
    EXPECT_EQ(OwnTitle(), ThePlayer().Name.Value()) << "the popup opens with the player's own army";
}

/// The player can open the leaderboards when he has no more friends to invite for help in a battle.
TEST_F(LeaderboardsEndToEnd, NoArmyCanBeVisitedDuringABattle) {
    MeetFriends();
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(RunsUntil([] { return ui::MenuScreensController::IsCurrent<battle::BattleSetupScreen>(); }));
    ui::ShowLeaderboards();
    Popup = ui::PopupManager::GetPopup<social::PopupLeaderboards>();
    Choose(Board::Friends);
    ASSERT_TRUE(RunsUntil([&] { return Rows().size() > 1; }));
    for (const auto& row : Rows()) EXPECT_FALSE(row->ActionButton->Object().IsActive()) << row->Title->Text;
}

/// Cards for allies only count in battle.
TEST_F(LeaderboardsEndToEnd, AVisitedSoldierIsShownWithoutHisComradesCards) {
    const auto slot = std::make_shared<model::ActiveSkillSlot>(Constants::SoldierActiveSlotsStartIndex,
                                                               SlotState::Unlocked);
    slot->SetSkill(std::make_shared<model::Skill>(SkillData{.Name = SkillName::SheriffStar, .Value = 8}));
    model::MissionEnemySummary man{.Count = 1};
    man.Soldier.Class = SoldierClass::Trooper;
    man.Soldier.Accuracy = 10;
    model::MissionEnemySummary comrade = man;
    comrade.Soldier.SkillSlots = {slot};
    ASSERT_GT(model::SoldierUtils::GetParameterTotalIncrease(man.Soldier.Class, {}, {slot->Skill()},
                                                             BaseParameter::Accuracy),
              0);
    using Screens = ui::MenuScreensController;
    auto& preview = Screens::GetScreen<missions::AnotherArmySoldierPreviewScreen>();
    preview.Setup({man, comrade}, 0);
    Screens::ShowScreen<missions::AnotherArmySoldierPreviewScreen>();
    EXPECT_EQ(preview.Stats->Accuracy->Value->Text, "10");
}

TEST_F(LeaderboardsEndToEnd, ARefusedArmyIsRequestedOnceMoreAndThenItsScreenCloses) {
    constexpr const char* question = "GET /api/social/friends/";
    MeetFriends();
    Server.AddFault({.Match = question, .Kind = local_server::FaultKind::Code, .Value = 213, .Times = 5});
    Tap(*Friend()->ActionButton);
    using Screens = ui::MenuScreensController;
    ASSERT_TRUE(Screens::IsCurrent<social::FriendArmyPreviewScreen>());
    EXPECT_TRUE(RunsUntil([] { return !Screens::IsCurrent<social::FriendArmyPreviewScreen>(); }));
    EXPECT_TRUE(Popup->IsActive());
    const auto isAboutArmy = [&](const std::string& asked) {
        return asked.starts_with(question) && !asked.ends_with("/stats");
    };
    EXPECT_EQ(std::ranges::count_if(Http->RequestLog, isAboutArmy), 2);
}

TEST_F(LeaderboardsEndToEnd, ABoardWithoutAnAnswerIsRequestedAgainAfterTheLogin) {
    ThePlayer().Arena.BattleLogReceived.Raise({});
    Popup->Hide();
    Server.AddFault({.Match = Question, .Kind = local_server::FaultKind::Status, .Value = 500});
    const int before = RequestCount(Question);
    OpenBoards();
    ASSERT_TRUE(Shows(*Popups().Notification));
    ASSERT_TRUE(ConfirmsMessagesUntil());
    EXPECT_TRUE(Popup->IsActive());
    EXPECT_EQ(RequestCount(Question), before + 2);
}

TEST_F(LeaderboardsEndToEnd, BoardsAreRequestedAgainOnlyAfterABattleAgainstAPlayer) {
    const auto asked = [&] {
        Popup->Hide();
        OpenBoards();
        EXPECT_TRUE(RunsUntil([&] { return !Services->RestClient.IsWaiting(); }));
        return RequestCount(Question);
    };
    const int first = asked();
    EXPECT_EQ(asked(), first);
    ThePlayer().Campaign.BattleLogReceived.Raise({});
    EXPECT_EQ(asked(), first);
    ThePlayer().Arena.BattleLogReceived.Raise({});
    EXPECT_EQ(asked(), first + 1);
}

}  // namespace
}  // namespace kestrova::startup

#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "missions/boards/ladder_rows.h"
#include "missions/boards/popup_end_ladder.h"
#include "missions/boards/popup_ladder_board.h"
#include "missions/map/map_buttons.h"
#include "missions/map/mission_button.h"
#include "missions/map/open_mission.h"
#include "model/player/player.h"
#include "tests/startup/startup_fixture.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/missions.h"
#include "ui/text/loc.h"

#include <gmock/gmock.h>

namespace kestrova::missions {
namespace {

using model::ThePlayer, testing::ElementsAre;

struct LadderBoards : startup::StartupTest {
    LadderBoards() : StartupTest(local_server::StartPreset::Late) {
        Open();
        EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
    }
    static Handle<PopupLadderBoard> Board() { return ui::PopupManager::GetPopup<PopupLadderBoard>(); }

    /// Ends all leagues an hour ago. The player has fought in one of them.
    void EndLeagues() {
        const Ref<QuickTimer> ended =
            New(QuickTimer::CreateCompleted(TimeSpan::Days(3), UtcNow() - TimeSpan::Hours(1)));
        EditProfile([&](networking::PlayerDTO& player) {
            for (const auto& league : *player.LadderProgress->Missions) league->Timer = ended;
            player.LadderProgress->Missions->at(1)->BattlesCount = 3;
        });
        GameContext::Get<model::IGame>().RefreshState();
        ASSERT_TRUE(RunsUntil([] { return ThePlayer().Ladder.GetLadders().size() == 4; }))
            << "three new leagues, and the player's own";
    }
    static std::vector<std::string> Texts(const SceneObject& rows,
                                          Handle<Label> UILadderResultItem::* label) {
        std::vector<std::string> texts;
        for (SceneObject* each : rows.Children())
            if (each->IsActiveSelf()) texts.push_back((*each->Get<UILadderResultItem>().*label)->Text);
        return texts;
    }
};

TEST_F(LadderBoards, AnEndedLeagueOpensItsTableFromTheMap) {
    EndLeagues();
    const auto buttons = GetMapButtons(ThePlayer(), MissionType::Ladder, UtcNow());
    ASSERT_EQ(buttons.size(), 4);
    OpenMission(buttons.back());
    ASSERT_TRUE(RunsUntil([] { return Board()->LeaderboardPage->IsActive(); }));
    EXPECT_EQ(Board()->Description->Text, ui::Loc::GetTranslation("Ladder", "WaitingResults"));
    EXPECT_EQ(Board()->Timer->TimerLabel->Text, ui::Loc::GetTranslation("Ladder", "Expired"));
    std::vector<std::string> own;
    for (SceneObject* each : Board()->Rows->Children())
        if (each->Get<UILadderBoardItem>()->BackgroundSelected->IsActiveSelf())
            own.push_back(each->Get<UILadderBoardItem>()->ArmyName->Text);
    EXPECT_THAT(own, ElementsAre(ThePlayer().Name.Value()));

    Tap(*Board()->ShowPrizesButton);
    EXPECT_FALSE(Board()->LeaderboardPage->IsActive());
    EXPECT_THAT(Texts(*Board()->Prizes, &UILadderResultItem::RewardRangeLabel),
                ElementsAre("Place 1", "Place 2 - 4", "Place 5 - 10", "Place 11 - 20"));

    Board()->Hide();
    ui::ShowLadderBoard(buttons.back().Mission.Id);
    EXPECT_TRUE(Board()->LeaderboardPage->IsActive());
    EXPECT_EQ(RequestCount("GET /api/leaderboards/ladder/" + buttons.back().Mission.Id), 1);
}

TEST_F(LadderBoards, AnEndedLeagueHasAPlaceOnAFullMap) {
    const int bossesLimit = configuration::ReadAuthoredDocument()->BossMissionConfig->MissionsLimit;
    EditProfile([&](networking::PlayerDTO& player) {
        auto& bosses = *player.BossProgress->Missions;
        while (int(bosses.size()) < bossesLimit) bosses.push_back(bosses.front());
    });
    EndLeagues();
    ui::ShowOpponentSelection();
    const auto shown = [&] {
        return std::ranges::count_if(Game.FindAll<MissionButton>(),
                                     [](const auto& each) { return each->Object().IsActive(); });
    };
    ASSERT_TRUE(RunsUntil([&] { return shown() > 0; }));
    EXPECT_EQ(shown(), GetMapButtons(ThePlayer(), MissionType::All, UtcNow()).size());
}

TEST_F(LadderBoards, ALeagueThatEndsWhileTheMapIsOpenIsMarkedAsExpired) {
    ui::ShowOpponentSelection();
    Handle<MissionButton> league;
    ASSERT_TRUE(RunsUntil([&] {
        for (const auto& each : Game.FindAll<MissionButton>())
            if (each->Type == MissionType::Ladder) league = each;
        return bool(league);
    }));
    EXPECT_FALSE(league->NoteLabel->Object().IsActive());
    ServerTime::UpdateServerDeltaTime(UtcNow() + TimeSpan::Days(3), {});
    Step(25);  // long countdowns update rarely
    EXPECT_TRUE(league->NoteLabel->Object().IsActive());
    EXPECT_EQ(league->NoteLabel->Text, ui::Loc::GetTranslation("Ladder", "Expired"));
    EXPECT_FALSE(league->Countdown->Object().IsActive());
}

TEST_F(LadderBoards, ATableIsRequestedAgainAfterAnExpiredSession) {
    const std::string id = ThePlayer().Ladder.GetLadders().front()->Id;
    Server.AddFault(
        {.Match = "GET /api/leaderboards/ladder", .Kind = local_server::FaultKind::Status, .Value = 401});
    ui::ShowLadderBoard(id);
    EXPECT_FALSE(Board()->LeaderboardPage->IsActive());
    EXPECT_TRUE(RunsUntil([] { return Board()->LeaderboardPage->IsActive(); }));
}

TEST_F(LadderBoards, ARefusedTableIsRequestedOnceMoreAndThenThePopupCloses) {
    const std::string id = ThePlayer().Ladder.GetLadders().front()->Id;
    Server.AddFault({.Match = "GET /api/leaderboards/ladder",
                     .Kind = local_server::FaultKind::Code,
                     .Value = 213,
                     .Times = 5});
    ui::ShowLadderBoard(id);
    EXPECT_TRUE(RunsUntil([] { return !Board()->IsActive(); }));
    EXPECT_EQ(RequestCount("GET /api/leaderboards/ladder/" + id), 2);
}

TEST_F(LadderBoards, TheRewardOfALeagueIsCollectedOnce) {
    int collected = 0;
    PlayerReward reward;
    reward.Money.Real = 60;
    ui::ShowLadderResult(3, 1, reward, [&] { return ++collected > 0; });
    const auto popup = ui::PopupManager::GetPopup<PopupEndLadder>();
    ASSERT_TRUE(popup->IsActive());
    EXPECT_EQ(popup->ResultIcon->Image, "Ladder2p");
    Tap(*popup->CollectButton);
    Tap(*popup->CollectButton);
    EXPECT_FALSE(popup->IsActive());
    EXPECT_EQ(collected, 1);
}

TEST_F(LadderBoards, AResultWithoutAPrizeHasNothingToCollect) {
    ui::ShowLadderResult(27, -1, {}, [] { return true; });
    const auto popup = ui::PopupManager::GetPopup<PopupEndLadder>();
    EXPECT_FALSE(popup->Triumph->IsActive());
    EXPECT_TRUE(popup->Consolation->IsActive());
    popup->Hide();
    popup->ShowExample();
    EXPECT_TRUE(popup->Triumph->IsActive());
    EXPECT_FALSE(popup->Consolation->IsActive());
}

/// A group is one random card of those listed. It counts as legendary if all its cards are.
TEST_F(LadderBoards, APrizeRowCountsResourcesAndCards) {
    const Handle<UILadderResultItem> row =
        Template{"ladder_prize_row"}.Create<UILadderResultItem>(*Board()->Prizes);
    const SkillData epic{.Grade = SkillGrade::Epic}, legendary{.Grade = SkillGrade::Legendary};
    row->Initialize({.SkillPoints = 5, .SoldierXP = 1200, .Skills = {{legendary}, {legendary, epic}, {epic}}},
                    9, 2, 3);
    std::vector<std::string> shown;
    for (const Handle<SceneObject>& each : row->Prizes)
        if (each->IsActiveSelf()) shown.push_back(each->GetBelow<Label>(Inactive::Included)->Text);
    EXPECT_THAT(shown, ElementsAre("+5", "+1,200", "x1", "x2"));
    EXPECT_EQ(row->RewardRangeLabel->Text, "Place 3");
    EXPECT_FALSE(row->RewardIndicatorIcon->Object().IsActiveSelf()) << "there is no tenth medal";
}

}  // namespace
}  // namespace kestrova::missions

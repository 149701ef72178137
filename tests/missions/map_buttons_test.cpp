#include "missions/map/map_buttons.h"

#include "configuration/document/mission_config.h"
#include "configuration/game_config_provider.h"
#include "tests/model/player_fixture.h"

#include <gmock/gmock.h>

namespace kestrova::missions {
namespace {

using namespace networking;
using testing::ElementsAreArray;

constexpr const char* firstMission = "CampaignMission_Campaign0_Mission1_1";
constexpr const char* lastMission = "CampaignMission_Campaign2_Mission12_35";

Ref<QuickTimer> Ends(int hours) {
    const Ref<QuickTimer> timer = New<QuickTimer>();
    timer->Start(TimeSpan::Hours(hours));
    return timer;
}
Ref<MissionSummaryDTO> Mission(const char* id) { return New(MissionSummaryDTO{.Id = id, .Name = id}); }

void OpenEverything(PlayerDTO& player) {
    player.CampaignProgress->MissionId = lastMission;
    player.CampaignProgress->CurrentStage = 4;
}
/// Supply runs come in `runs` hours, opponents for raids in `raids` hours.
void Await(PlayerDTO& player, int runs, int raids) {
    OpenEverything(player);
    player.FarmProgress->Timer = Ends(runs);
    player.RaidProgress->Timer = Ends(raids);
}
void AddDailyBoss(PlayerDTO& player, const char* id, int hours) {
    player.DailyBossProgress->ScheduledBosses.push_back(New(DailyBossOpponentDTO{
        .Id = id, .ActivityTimer = Ends(hours), .VisibilityTimer = Ends(hours), .StageStates = {{}}}));
}
void AddLadder(PlayerDTO& player, const char* id, int hoursSinceEnd) {
    auto& progress = *player.LadderProgress;
    const auto timer =
        New(QuickTimer::CreateCompleted(TimeSpan::Hours(48), UtcNow() - TimeSpan::Hours(hoursSinceEnd)));
    progress.MissionsVersion = 2;
    progress.Missions.emplace().push_back(New(LadderOpponentDTO{
        .Mission = Mission(id), .LadderId = id, .VisibilityTimeout = TimeSpan::Hours(3), .Timer = timer}));
}

struct Case {
    const char* What;
    void (*Arrange)(PlayerDTO&);
    std::vector<std::string> Shown;
    MissionType Visible = MissionType::All;
};

const Case cases[] = {
    {"a new player sees what is to come",
     [](PlayerDTO& player) { player.CampaignProgress->MissionId = firstMission; },
     {"Pvp ComingSoon", "Campaign", "Farm ComingSoon", "Boss ComingSoon", "Ladder ComingSoon",
      "VipCampaign ComingSoon", "DailyBoss ComingSoon"}},
    {"what the last victory has opened does not wait for another one",
     [](PlayerDTO& player) {
         player.CampaignProgress->MissionId =
             GameConfigProvider().GetMissionTypeUnlockMissionId(MissionType::Boss);
         player.BossProgress->AttacksWonCounter = GameConfigProvider().GetBossWonAttacksCondition() - 3;
     },
     {"Campaign", "Boss Awaited 25%", "Ladder ComingSoon", "VipCampaign ComingSoon", "DailyBoss ComingSoon"}},
    {"supply runs are awaited when they come first",
     [](PlayerDTO& player) { Await(player, 1, 2); },
     {"Campaign", "Farm Awaited"}},
    {"raids are awaited when they come first",
     [](PlayerDTO& player) { Await(player, 2, 1); },
     {"Pvp Awaited", "Campaign"}},
    {"raids are not awaited while there are supply runs",
     [](PlayerDTO& player) {
         Await(player, 2, 1);
         player.FarmProgress->MissionsVersion = 2;
         player.FarmProgress->Missions = MissionSummaries{Mission("a"), nullptr, Mission("b")};
     },
     {"Campaign", "Farm a", "Farm b"}},
    {"a boss has left an empty place",
     [](PlayerDTO& player) {
         OpenEverything(player);
         player.BossProgress->MissionsVersion = 2;
         player.BossProgress->Missions.emplace() = {
             nullptr, New(BossOpponentDTO{.Mission = Mission("tin"), .Timer = Ends(1)})};
     },
     {"Campaign", "Boss tin"}},
    {"a boss is announced three victories before on a Monday",
     [](PlayerDTO& player) {
         OpenEverything(player);
         player.BossProgress->AttacksWonCounter = GameConfigProvider().GetBossWonAttacksCondition() - 3;
     },
     {"Campaign", "Boss Awaited 25%"}},
    {"two bosses of the day share a button",
     [](PlayerDTO& player) {
         OpenEverything(player);
         AddDailyBoss(player, "BossDailySmiley", 2);
         AddDailyBoss(player, "BossDailyGoody", 5);
     },
     {"Campaign", "DailyBoss "}},
    {"one by one they are shown alone",
     [](PlayerDTO& player) {
         OpenEverything(player);
         AddDailyBoss(player, "BossDailySmiley", 2);
         AddDailyBoss(player, "BossDailyGoody", 5);
     },
     {"DailyBoss BossDailySmiley 100%", "DailyBoss BossDailyGoody 100%"},
     MissionType::DailyBoss},
    {"a league stays a while after its end",
     [](PlayerDTO& player) {
         OpenEverything(player);
         AddLadder(player, "iron", 2);
     },
     {"Campaign", "Ladder iron"}},
    {"a won campaign leads nowhere new",
     [](PlayerDTO& player) {
         OpenEverything(player);
         player.CampaignProgress->IsStageCompleted = player.CampaignProgress->IsCompleted = true;
     },
     {"Campaign won"}},
    {"a league that is gone leaves nothing",
     [](PlayerDTO& player) {
         OpenEverything(player);
         AddLadder(player, "iron", 4);
     },
     {"Campaign"}},
};

std::string Describe(const MissionButtonSettings& button) {
    std::string text = EnumName(button.Type);
    if (button.State != MapButtonState::Open) text += " " + EnumName(button.State);
    else if (button.Type != MissionType::Campaign) text += " " + button.Mission.Id;
    if (button.IsWon) text += " won";
    if (button.Progress && button.Type != MissionType::Campaign)
        text += Format(" {0}%", int(*button.Progress * 100));
    return text;
}

struct MapButtonsTest : model::PlayerTest {};

TEST_F(MapButtonsTest, TheMapShowsMissionsThatAreAvailableNowOrSoon) {
    const DateTime monday = DateTime::Of(2024, 1, 1);
    for (const Case& each : cases) {
        SCOPED_TRACE(each.What);
        const auto dto = WirePlayer();
        dto->CampaignProgress->Missions.emplace();
        for (const auto& stage : GameConfigProvider().CampaignsConfig().at(0).StagesConfig)
            for (const std::string& id : stage.Missions)
                dto->CampaignProgress->Missions->push_back(Mission(id.c_str()));
        dto->FarmProgress->Missions.emplace();
        dto->BossProgress->Missions.emplace();
        dto->LadderProgress->Missions.emplace();
        each.Arrange(*dto);
        Receive(dto);
        std::vector<std::string> shown;
        for (const MissionButtonSettings& button : GetMapButtons(*Player, each.Visible, monday))
            shown.push_back(Describe(button));
        EXPECT_THAT(shown, ElementsAreArray(each.Shown));
    }
}

}  // namespace
}  // namespace kestrova::missions

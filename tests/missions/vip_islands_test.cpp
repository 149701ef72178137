#include "foundation/game/soldier_classes.h"
#include "missions/vip/vip_islands.h"

#include "configuration/game_config_provider.h"
#include "tests/model/player_fixture.h"
#include "tests/time_zone.h"

#include <gmock/gmock.h>

namespace kestrova::missions {
namespace {

using namespace networking;
using testing::ElementsAre;

/// The player's progress in a stage: 'w' is a won mission, 'o' an open one.
struct Day {
    std::string Missions;
    int DaysAgo = 0;
    bool IsChestTaken = false;
};

struct VipIslands : model::PlayerTest {
    const model::VipCampaign& Play(const std::vector<Day>& days) {
        const auto campaign = New(VipCampaignDTO{.Id = "VipCampaign1"});
        const auto dto = WirePlayer();
        dto->VipCampaignProgress =
            New(VipCampaignProgressDTO{.IsInitialized = true,
                                       .VipCampaigns = {campaign},
                                       .MissionsInfo = New<VipCampaignMissionsInfoDTO>()});
        for (std::size_t i = 0; i < days.size(); ++i) {
            const std::string name = "Stage" + std::to_string(i + 1);
            const auto stage =
                New(VipCampaignStageDTO{.Id = name,
                                        .IsRewardCollected = days[i].IsChestTaken,
                                        .CompletedAt = UtcNow() - TimeSpan::Days(days[i].DaysAgo),
                                        .MissionsCount = 2});
            for (const char state : days[i].Missions) {
                const std::string id = name + "/" + std::to_string(stage->Missions.size() + 1);
                stage->Missions.push_back(New(VipCampaignMissionDTO{.Id = id, .IsCompleted = state == 'w'}));
                if (i + 1 == days.size() || days[i + 1].Missions.empty())
                    dto->VipCampaignProgress->MissionsInfo->Missions.push_back(
                        New(MissionSummaryDTO{.Id = id, .Name = id}));
            }
            campaign->Stages.push_back(stage);
        }
        dto->VipCampaignProgress->MissionsInfo->MissionsVersion = ++version_;
        Receive(dto);
        return Player->VipCampaignChain.Campaigns().front();
    }
    std::vector<std::string> Islands(const std::vector<Day>& days) {
        std::vector<std::string> all;
        const model::VipCampaign& campaign = Play(days);
        for (const VipIsland& island : GetVipIslands(Player->VipCampaignChain, campaign)) {
            std::string shown = EnumName(island.State) + ":";
            for (const auto& pin : island.Missions)
                shown += !pin ? " -" : " " + EnumName(pin->State) + (pin->IsForVip ? "(VIP)" : "");
            all.push_back(shown + (island.Chest.empty() ? "" : island.IsChestReady ? " chest!" : " chest"));
        }
        return all;
    }

private:
    int version_ = 1;
};

TEST_F(VipIslands, ShowTheStateOfEachStageAndItsChest) {
    EXPECT_THAT(
        Islands({{"ow", 1, true}, {"oo"}, {}, {}}),
        ElementsAre("Done: - Done", "Current: Current Current chest", "Locked: chest", "Locked: chest"))
        << "a won island has no battle";
    EXPECT_THAT(Islands({{"ow", 0}, {}, {}}), ElementsAre("Current: Current(VIP) Done chest!",
                                                          "Locked: Locked Locked chest", "Locked: chest"))
        << "the next island is announced when the day's one is won";
}

TEST_F(VipIslands, OnlyASubscriberCanFightAgainOnAWonIsland) {
    Play({{"wo"}, {}});
    EXPECT_FALSE(Player->VipCampaignChain.CanInitiateMission());
    const Ref<QuickTimer> timer = New<QuickTimer>();
    timer->Start(TimeSpan::Days(1), UtcNow());
    Player->UpdateVipSubscription(model::VipSubscriptionData{.Id = "VipSubscription1", .Timer = timer});
    EXPECT_TRUE(Player->VipCampaignChain.CanInitiateMission());
}

TEST_F(VipIslands, TheLastStageBringsItsSoldierClass) {
    const auto brought = [&](const std::vector<Day>& days) {
        Play(days);
        return configuration::GameConfigProvider().GetNewAvailableSoldierClasses(
            "VipCampaignMission", Player->VipCampaignChain.CurrentPlace());
    };
    const Day won{"ww", 1, true};
    EXPECT_THAT(brought({won, won, won, won, won, won, {"oo"}}), ElementsAre(SoldierClass::Ravolt));
    EXPECT_THAT(brought({won, won, won, won, won, won, {"wo"}}), ElementsAre())
        << "the soldier class is unlocked already";
    EXPECT_THAT(brought({won, {"oo"}, {}}), ElementsAre());
    EXPECT_THAT(brought({}), ElementsAre());
}

TEST_F(VipIslands, TheBonusIsLostAfterAMissedDay) {
    using enum VipBonusState;
    struct {
        std::vector<Day> Days;
        VipBonusState State, OnceLossIsKnown;
    } const cases[] = {
        {{{"oo"}, {}}, NotStarted, NotStarted},
        {{{"wo"}, {}}, Waiting, Waiting},
        {{{"wo", 1}, {"oo"}, {}}, Expiring, Expiring},
        {{{"wo", 3}, {"oo"}, {}}, Lost, Hidden},
        {{{"wo", 5}, {"wo", 1}, {"oo"}}, Hidden, Hidden},
        {{{"wo", 1}, {"wo", 0, true}}, Hidden, Hidden},
        {{{"wo", 1}, {"wo"}}, Earned, Earned},
    };
    for (const auto& each : cases) {
        const model::VipCampaign& campaign = Play(each.Days);
        EXPECT_EQ(GetBonusState(campaign, false), each.State) << &each - cases;
        EXPECT_EQ(GetBonusState(campaign, true), each.OnceLossIsKnown) << &each - cases;
    }
}

/// The days are those of the server, whatever the device's time zone.
TEST_F(VipIslands, TheBonusEndsAtTheSameTimeInEveryTimeZone) {
    for (const char* const zone : {"EAST-14", "WEST+12"}) {
        const TimeZone home(zone);
        EXPECT_EQ(GetBonusState(Play({{"wo", 1}, {"oo"}, {}}), false), VipBonusState::Expiring) << zone;
        EXPECT_EQ(GetBonusState(Play({{"wo", 2}, {"oo"}, {}}), false), VipBonusState::Lost) << zone;
    }
}

}  // namespace
}  // namespace kestrova::missions

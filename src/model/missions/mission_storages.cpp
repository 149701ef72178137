#include "model/missions/mission_storages.h"

#include "foundation/assert_utils.h"
#include "foundation/constants.h"
#include "foundation/logger.h"
#include "model/missions/bosses.h"
#include "model/missions/ladder.h"
#include "networking/components/mission_component.h"
#include "networking/mapping/entities_dto_mapper.h"

namespace kestrova::model {
namespace {

template <class Dto>
Missions MakeMissions(const Dto& dto) {
    return dto.Missions ? networking::ToEntities(*dto.Missions) : Missions();
}

BossOpponents MakeBosses(const networking::BossProgressDTO& dto) {
    BossOpponents bosses;
    if (!dto.Missions) return bosses;
    for (const auto& boss : *dto.Missions)
        bosses.push_back(
            boss ? std::make_shared<BossOpponent>(ToEntity(networking::Need(boss->Mission)), boss->Timer)
                 : nullptr);
    return bosses;
}

LadderSummary MakeLadders(const networking::LadderProgressDTO& dto, networking::LadderComponent& component) {
    LadderSummary summary{.IsInitialized = dto.IsInitialized};
    if (!dto.Missions) return summary;
    for (const auto& ladder : *dto.Missions)
        summary.LadderOpponents.push_back(ladder ? std::make_shared<LadderOpponent>(*ladder, component)
                                                 : nullptr);
    return summary;
}

namespace Files = Constants::Common;

}  // namespace

MissionStorageContainer::MissionStorageContainer(networking::LadderComponent& ladderComponent)
    : CampaignSummaryStorage("CampaignSummaryStorage", Files::CAMPAIGN_SUMMARY_NAME,
                             MakeMissions<networking::CampaignProgressDTO>),
      FarmSummaryStorage("FarmSummaryStorage", Files::FARM_SUMMARY_NAME,
                         MakeMissions<networking::FarmProgressDTO>),
      BossesSummaryStorage("BossesSummaryStorage", Files::BOSS_SUMMARY_NAME, MakeBosses),
      LadderSummaryStorage("LadderSummaryStorage", Files::LADDER_SUMMARY_NAME,
                           [&ladderComponent](const networking::LadderProgressDTO& dto) {
                               return MakeLadders(dto, ladderComponent);
                           }),
      VipCampaignSummaryStorage("VipCampaignSummaryStorage", Files::VIP_CAMPAIGN_SUMMARY_NAME,
                                [](const networking::VipCampaignMissionsInfoDTO& dto) {
                                    return networking::ToEntities(dto.Missions);
                                }),
      DailyBossSummaryStorage("DailyBossSummaryStorage", Files::DAILY_BOSS_SUMMARY_NAME,
                              MakeMissions<networking::DailyBossProgressDTO>) {}

void MissionStorageContainer::LoadConfiguration() {
    FarmSummaryStorage.LoadConfiguration();
    BossesSummaryStorage.LoadConfiguration();
    LadderSummaryStorage.LoadConfiguration();
    CampaignSummaryStorage.LoadConfiguration();
    VipCampaignSummaryStorage.LoadConfiguration();
    DailyBossSummaryStorage.LoadConfiguration();
}

void MissionStorageContainer::Receive(const networking::PlayerDTO& player) {
    const auto receive = [](auto& storage, const auto& progress) {
        storage.Receive(progress, progress->Missions.has_value());
    };
    receive(CampaignSummaryStorage, player.CampaignProgress);
    receive(FarmSummaryStorage, player.FarmProgress);
    receive(BossesSummaryStorage, player.BossProgress);
    receive(LadderSummaryStorage, player.LadderProgress);
    const auto& vipMissions = player.VipCampaignProgress->MissionsInfo;
    VipCampaignSummaryStorage.Receive(vipMissions, bool(vipMissions));
    receive(DailyBossSummaryStorage, player.DailyBossProgress);
}

/// Replaces each mission for which `isGone` is true by null, so that the other missions keep their indices.
template <class Storage, class IsGone>
static void Delete(Storage& storage, std::string_view kind, std::int64_t missionsVersion,
                   const std::string& missionId, IsGone isGone) {
    AssertUtils::NotEmpty(missionId, "missionId");
    const std::int64_t current = storage.ConfigVersion();
    Logger::Log(
        Format("Try delete {4} mission with id {0} v {1}. Is success: {2}, current config version: {3}",
               missionId, missionsVersion, missionsVersion == current, current, kind),
        DebugGroup::CONFIGURATION);
    if (missionsVersion != current || !storage.Source()) return;
    Logger::Log(Format("Deleting {0} mission with id {1}.", kind, missionId), DebugGroup::CONFIGURATION);
    const auto changed = New(**storage.Source());
    if (changed->Missions)
        for (auto& mission : *changed->Missions)
            if (mission && isGone(*mission)) mission = {};
    // Wait until the file is written: the list keeps its version, so the next login would not load a lost change again.
    storage.TakeConfiguration(changed, configuration::DiskWrite::IsAwaited);
}
void DeleteMission(FarmSummaryStorage& storage, std::int64_t missionsVersion, const std::string& missionId) {
    Delete(storage, "farm", missionsVersion, missionId,
           [&](const networking::MissionSummaryDTO& mission) { return mission.Id == missionId; });
}
void DeleteMission(BossesSummaryStorage& storage, std::int64_t missionsVersion,
                   const std::string& missionId) {
    Delete(storage, "boss", missionsVersion, missionId, [&](const networking::BossOpponentDTO& boss) {
        return boss.Mission && boss.Mission->Id == missionId;
    });
}

std::shared_ptr<const MissionSummary> FindMissionSummary(const Missions& missions, const std::string& id) {
    for (const auto& mission : missions)
        if (mission && mission->Id == id) return mission;
    return {};
}

}  // namespace kestrova::model

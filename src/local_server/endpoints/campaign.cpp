#include "configuration/document/client_config.h"
#include "foundation/game/first_day.h"
#include "local_server/endpoint.h"
#include "local_server/progress.h"

namespace kestrova::local_server {

using namespace networking;

void EndCampaignMission(Call& call, const BattlePreparingStateDTO&, bool isWon) {
    CampaignProgressDTO& progress = *call.Player.CampaignProgress;
    DateTime& opened = call.Profile.MissionOpenedAt;
    if (!isWon) {
        // Beginners don't have to wait: a defeat weakens the enemies as 65 hours do, to a quarter of their health.
        if (call.Rules.GetMissionIndex(progress.MissionId) < FirstDayMissions)
            opened = opened - TimeSpan::Hours(65);
        return;
    }
    opened = call.Now;
    const auto& stages = call.Rules.CampaignsConfig().at(0).StagesConfig;
    const auto& missions = stages.at(std::size_t(progress.CurrentStage)).Missions;
    const auto next = std::next(std::ranges::find(missions, progress.MissionId));
    if (next == missions.end()) progress.IsStageCompleted = true;
    else progress.MissionId = *next;
}

static void BeginNextStage(Call& call) {
    CampaignProgressDTO& progress = *call.Player.CampaignProgress;
    progress.MissionId = call.Rules.GetMissionId(++progress.CurrentStage, 0);
    progress.Name = call.Rules.GetCampaignName(progress.CurrentStage);
    progress.IsStageCompleted = progress.IsCompleted = false;
    call.Profile.MissionOpenedAt = call.Now;
}

static bool IsInLastStage(const Call& call) {
    const int stages = int(call.Rules.CampaignsConfig().at(0).StagesConfig.size());
    return call.Player.CampaignProgress->CurrentStage + 1 >= stages;
}

/// Finds the player's place in a changed campaign. If his mission was replaced, he continues with the new one. If his stage
/// was removed, the campaign is over.
static void KeepPlace(const Call& call, CampaignProgressDTO& progress) {
    const auto& stages = call.Rules.CampaignsConfig().at(0).StagesConfig;
    if (progress.CurrentStage >= int(stages.size())) {
        progress.CurrentStage = int(stages.size()) - 1;
        progress.MissionId = stages.back().Missions.back();
        progress.IsStageCompleted = progress.IsCompleted = true;
    }
    const auto& missions = stages.at(std::size_t(progress.CurrentStage)).Missions;
    if (std::ranges::count(missions, progress.MissionId)) return;
    std::size_t place = 0;  // in the campaign before its change, whose stages had the same length
    for (const Ref<MissionSummaryDTO>& each : *progress.Missions) {
        if (each->Id == progress.MissionId) break;
        ++place;
    }
    progress.MissionId = missions.at(place % missions.size());
}

void RenewCampaign(Call& call) {
    CampaignProgressDTO& progress = *call.Player.CampaignProgress;
    const int version = call.Rules.CampaignsConfig().at(0).Version;
    if (std::exchange(call.Profile.CampaignVersion, version) == version) return;
    KeepPlace(call, progress);
    ++progress.MissionsVersion;
    progress.Missions = SummarizeAll(CampaignMissionIds(call.Rules), call.Rules);
    progress.Name = call.Rules.GetCampaignName(progress.CurrentStage);
    if (progress.IsCompleted && !IsInLastStage(call)) BeginNextStage(call);
    // The mission of a battle that is under way may now have fewer waves.
    if (const Ref<BattlePreparingStateDTO>& battle = call.Player.BattlePreparingState;
        battle && battle->BattleType == BattleType::CampaignMission)
        battle->WavesCount =
            std::max(battle->WaveIndex + 1,
                     std::min(battle->WavesCount, PlanMission(battle->MissionId, call.Rules).WavesCount));
}

namespace {

Ref<BattlePreparingStateDTO> Start(Call& call) {
    const CampaignProgressDTO& progress = *call.Player.CampaignProgress;
    if (progress.IsStageCompleted || progress.IsCompleted)
        throw Refusal(ApiErrorCode::CannotInitiateBattle, "The stage is finished.");
    return PrepareMission(call, progress.MissionId, BattleType::CampaignMission);
}

Ref<InventoryDTO> CollectStageReward(Call& call) {
    CampaignProgressDTO& progress = *call.Player.CampaignProgress;
    if (!progress.IsStageCompleted || progress.IsCompleted)
        throw Refusal(ApiErrorCode::CannotCollectCampaignStageReward);
    AddChest(*call.Player.Inventory, call.Rules.GetCampaignStageReward(progress.CurrentStage));
    if (IsInLastStage(call)) progress.IsCompleted = true;
    else BeginNextStage(call);
    return call.Player.Inventory;
}

const EndpointTable table = {
    Row("POST", "/api/battles/campaign/initiate", Start),
    Row("POST", "/api/battles/campaign/continue", ContinueBattle<BattleType::CampaignMission>),
    Row("PUT", "/api/battles/campaign/stagereward/collect", CollectStageReward),
};

}  // namespace

}  // namespace kestrova::local_server

#include "local_server/battles.h"
#include "local_server/endpoint.h"
#include "local_server/progress.h"

namespace kestrova::local_server {

using namespace networking;

namespace {

Ref<BattlePreparingStateDTO> StartCampaignMission(Call& call) {
    const CampaignProgressDTO& progress = *call.Player.CampaignProgress;
    if (progress.IsStageCompleted || progress.IsCompleted)
        throw Refusal(ApiErrorCode::CannotInitiateBattle, "The stage is finished.");
    return PrepareMission(call, PlanMission(progress.MissionId, call.Rules), BattleType::CampaignMission);
}

PlayerBattleDTO ContinueCampaignMission(Call& call, const ContinueBattleRequestDTO& request) {
    return FightPreparedWave(call, request, BattleType::CampaignMission);
}

Ref<InventoryDTO> CollectStageReward(Call& call) {
    CollectCampaignStage(call);
    return call.Player.Inventory;
}

const EndpointTable table = {
    Row("POST", "/api/battles/campaign/initiate", StartCampaignMission),
    Row("POST", "/api/battles/campaign/continue", ContinueCampaignMission),
    Row("PUT", "/api/battles/campaign/stagereward/collect", CollectStageReward),
};

}  // namespace

}  // namespace kestrova::local_server

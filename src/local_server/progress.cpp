#include "local_server/progress.h"

#include "configuration/document/client_config.h"

namespace kestrova::local_server {

using namespace networking;

void WinCampaignMission(Call& call) {
    CampaignProgressDTO& progress = *call.Player.CampaignProgress;
    const auto& missions =
        call.Rules.CampaignsConfig().at(0).StagesConfig.at(std::size_t(progress.CurrentStage)).Missions;
    const auto next = std::next(std::ranges::find(missions, progress.MissionId));
    if (next == missions.end()) progress.IsStageCompleted = true;
    else progress.MissionId = *next;
}

void CollectCampaignStage(Call& call) {
    CampaignProgressDTO& progress = *call.Player.CampaignProgress;
    if (!progress.IsStageCompleted || progress.IsCompleted)
        throw Refusal(ApiErrorCode::CannotCollectCampaignStageReward);
    AddChest(*call.Player.Inventory, call.Rules.GetCampaignStageReward(progress.CurrentStage));
    if (progress.CurrentStage + 1 == int(call.Rules.CampaignsConfig().at(0).StagesConfig.size())) {
        progress.IsCompleted = true;
        return;
    }
    progress.MissionId = call.Rules.GetMissionId(++progress.CurrentStage, 0);
    progress.IsStageCompleted = false;
}

}  // namespace kestrova::local_server

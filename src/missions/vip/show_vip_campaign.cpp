#include "model/game_context.h"
#include "model/player/player.h"
#include "ui/show/dialogs.h"
#include "ui/show/hints.h"
#include "ui/show/missions.h"
#include "ui/show/progress.h"
#include "ui/text/loc.h"

namespace kestrova::ui {

static model::VipCampaignChain& TheChain() { return GameContext::Get<model::Player>().VipCampaignChain; }

/// To what is open today, with arrows to the other missions of the day.
static void ShowOpenMission() {
    if (const model::VipCampaignStage* stage = TheChain().CurrentStage())
        for (const model::VipCampaignMission& mission : stage->Missions)
            if (!mission.IsCompleted && mission.MissionSummary)
                return ShowBriefing({BattleType::VipCampaignMission, mission.Id});
    ShowHint("VipCampaignUpcomingMission");
}

static void OfferReward(const std::string& campaignId, const model::VipCampaignStage& stage) {
    const auto collect = [campaignId, stageId = stage.Id](DialogResult answer) {
        if (answer == DialogResult::No) return ShowOpenMission();
        TheChain().CollectReward(campaignId, stageId);
        WaitForAnswer();
    };
    ShowActionConfirmationForRewardDialog(
        {.Title = Loc::GetTranslation("VipCampaign", "StageReward"),
         .Message = Loc::GetTranslation("OpponentSelectionScreen", campaignId),
         .ButtonText = Loc::GetTranslation("MilitaryBase", "CollectReward")},
        stage.Reward, collect);
}

void ShowVipCampaign() {
    for (const model::VipCampaign& campaign : TheChain().Campaigns())
        for (const model::VipCampaignStage& stage : campaign.Stages)
            if (stage.CanRewardBeCollected()) return OfferReward(campaign.Id, stage);
    ShowOpenMission();
}

}  // namespace kestrova::ui

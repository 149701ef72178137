#include "missions/vip/test_vip_campaign_operations.h"

#include "engine/templates/register_component.h"
#include "missions/vip/popup_vip_campaign_stage_reward.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "ui/popups/popup_manager.h"

namespace kestrova::missions {

REGISTER_COMPONENT(TestVipCampaignOperations)

/// The first uncompleted mission in the first stage of the first campaign. Null if there is none.
static const model::VipCampaignMission* FindMission() {
    const auto* const player = GameContext::Find<model::Player>();
    if (!player || !player->VipCampaignChain.IsInitialized()) return nullptr;
    const auto& campaigns = player->VipCampaignChain.Campaigns();
    if (campaigns.empty() || campaigns.front().Stages.empty()) return nullptr;
    for (const model::VipCampaignMission& each : campaigns.front().Stages.front().Missions)
        if (!each.IsCompleted) return &each;
    return nullptr;
}

void TestVipCampaignOperations::Created() {
    Listen(InitiateMission->Click, [] {
        TheVipCampaignChain().SelectMission({BattleType::VipCampaignMission, FindMission()->Id});
        TheVipCampaignChain().InitiateBattle();
    });
    Listen(ContinueMission->Click, [] { TheVipCampaignChain().ContinueBattle({}); });
    Listen(LeaveMission->Click, [] { TheVipCampaignChain().LeaveBattle(); });
    Listen(CollectReward->Click, [] {
        const model::VipCampaign& campaign = TheVipCampaignChain().Campaigns().front();
        TheVipCampaignChain().CollectReward(campaign.Id, campaign.Stages.front().Id);
    });
    Listen(SampleReward->Click,
           [] { ui::ShowPopup<PopupVipCampaignStageReward>([](auto& popup) { popup.SetupSample(); }); });
}

void TestVipCampaignOperations::Frame() { Operations->SetActive(FindMission() != nullptr); }

}  // namespace kestrova::missions

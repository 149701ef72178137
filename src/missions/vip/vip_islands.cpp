#include "missions/vip/vip_islands.h"

#include "configuration/document/mission_config.h"
#include "configuration/game_config_provider.h"
#include "foundation/server_time.h"
#include "model/player/player.h"
#include "ui/text/loc.h"

namespace kestrova::missions {

static MissionPin PinOf(const model::VipCampaignMission& mission, const model::VipCampaignStage& stage) {
    MissionPin pin{.Mission = {BattleType::VipCampaignMission, mission.Id}};
    pin.State = mission.IsUpcoming()  ? CampaignMissionState::Locked
                : mission.IsCompleted ? CampaignMissionState::Done
                                      : CampaignMissionState::Current;
    // A completed mission has no name on the map, since it would cover the next mission.
    if (mission.MissionSummary && pin.State != CampaignMissionState::Done)
        pin.Name = ui::Loc::GetTranslation("OpponentSelectionScreen", mission.MissionSummary->NameKey);
    pin.IsForVip = stage.IsCompleted() && pin.State == CampaignMissionState::Current;
    return pin;
}

model::VipCampaignChain& TheVipCampaignChain() { return model::ThePlayer().VipCampaignChain; }

const model::VipCampaignStage* FindStage(const model::VipCampaignChain& chain, const VipStageKey& key) {
    for (const model::VipCampaign& campaign : chain.Campaigns())
        if (campaign.Id == key.CampaignId)
            for (const model::VipCampaignStage& stage : campaign.Stages)
                if (stage.Id == key.StageId) return &stage;
    return nullptr;
}

std::string GetChestPicture(const VipStageKey& stage) {
    const configuration::GameConfigProvider rules;
    std::string name = EnumName(rules.GetVipCampaignRewardType(stage.CampaignId, stage.StageId));
    return name.insert(std::min(name.find_first_of("1234"), name.size()), "Chest");  // e.g. LargeChest2
}

std::vector<VipIsland> GetVipIslands(const model::VipCampaignChain& chain,
                                     const model::VipCampaign& campaign) {
    const configuration::GameConfigProvider rules;
    std::vector<VipIsland> islands;
    for (const model::VipCampaignStage& stage : campaign.Stages) {
        VipIsland island{.Stage = {campaign.Id, stage.Id}, .IsChestReady = stage.CanRewardBeCollected()};
        island.State = !stage.IsActivated()             ? CampaignMissionState::Locked
                       : &stage == chain.CurrentStage() ? CampaignMissionState::Current
                                                        : CampaignMissionState::Done;
        for (const model::VipCampaignMission& mission : stage.Missions) {
            const MissionPin pin = PinOf(mission, stage);
            // Missions of past days that the player hasn't won have no summary any more. They get no pin.
            const bool isThere = mission.MissionSummary || pin.State != CampaignMissionState::Current;
            island.Missions.push_back(isThere ? std::optional(pin) : std::nullopt);
        }
        if (!stage.IsRewardCollected) island.Chest = GetChestPicture(island.Stage);
        island.HidesRavolt = rules.IsVipCampaignUnlockRavolt(campaign.Id, stage.Id, chain.Count());
        islands.push_back(std::move(island));
    }
    return islands;
}

bool IsNextIslandDue() {
    const model::VipCampaignStage* const stage = TheVipCampaignChain().CurrentStage();
    return stage && stage->IsCompleted() && stage->CompletedAt.Date() < ServerTime::UtcNow().Date();
}

VipBonusState GetBonusState(const model::VipCampaign& campaign, bool isLossKnown) {
    const int current = campaign.CurrentStageIndex();
    if (campaign.IsBonusRewardAvailable()) {
        if (campaign.CompletedStagesCount() == 0) return VipBonusState::NotStarted;
        if (!campaign.CurrentStage()->IsCompleted()) return VipBonusState::Expiring;
        return campaign.Stages.back().IsCompleted() ? VipBonusState::Earned : VipBonusState::Waiting;
    }
    if (campaign.Stages.back().IsRewardCollected || isLossKnown) return VipBonusState::Hidden;
    for (int stage = 0; stage < current; ++stage)
        if (campaign.IsStageLateToComplete(stage)) return VipBonusState::Hidden;
    return VipBonusState::Lost;
}

}  // namespace kestrova::missions

#pragma once

#include "missions/map/mission_pin.h"

namespace kestrova::model {
class VipCampaignChain;
struct VipCampaign;
struct VipCampaignStage;
}  // namespace kestrova::model

namespace kestrova::missions {

model::VipCampaignChain& TheChain();  // the player's

/// A stage of all VIP campaigns. Each profile brings new ones, so it is asked for again.
struct VipStageKey {
    std::string CampaignId{}, StageId{};
};
const model::VipCampaignStage* FindStage(const model::VipCampaignChain& chain, const VipStageKey& key);

/// A stage as it lies in the sea.
struct VipIsland {
    VipStageKey Stage{};
    CampaignMissionState State{};
    std::vector<std::optional<MissionPin>> Missions{};  // none: nothing is to be seen in that place
    std::string Chest{};                                // its picture; empty: it has been taken
    bool IsChestReady = false;
    bool HidesRavolt = false;
};
std::vector<VipIsland> GetVipIslands(const model::VipCampaignChain& chain,
                                     const model::VipCampaign& campaign);
std::string GetChestPicture(const VipStageKey& stage);
/// It opens on the day after the last victory, and the game hears of it with the next profile.
bool IsNextIslandDue();

/// Whether the punctual still get something at the end of the campaign. One that was lost is spoken of once.
ENUM(VipBonusState, Hidden, NotStarted, Waiting, Expiring, Lost)
VipBonusState GetBonusState(const model::VipCampaign& campaign, bool isLossKnown);

}  // namespace kestrova::missions

#pragma once

#include "missions/map/mission_pin.h"

namespace kestrova::model {
class VipCampaignChain;
struct VipCampaign;
struct VipCampaignStage;
}  // namespace kestrova::model

namespace kestrova::missions {

model::VipCampaignChain& TheVipCampaignChain();  // the player's VIP campaigns

/// Identifies a stage of a VIP campaign. Each new profile replaces the VipCampaignStage objects, so keep this key and
/// look the stage up with FindStage.
struct VipStageKey {
    std::string CampaignId{}, StageId{};
};
const model::VipCampaignStage* FindStage(const model::VipCampaignChain& chain, const VipStageKey& key);

/// What the VIP campaigns' map shows for a stage.
struct VipIsland {
    VipStageKey Stage{};
    CampaignMissionState State{};
    std::vector<std::optional<MissionPin>> Missions{};  // empty: there is no pin at this place
    std::string Chest{};                                // name of its picture; empty if it has been collected
    bool IsChestReady = false;
    bool HidesRavolt = false;
};
std::vector<VipIsland> GetVipIslands(const model::VipCampaignChain& chain,
                                     const model::VipCampaign& campaign);
std::string GetChestPicture(const VipStageKey& stage);
/// True if the player completed the current stage before today. The next one is then open on the server, and comes with
/// the next profile.
bool IsNextIslandDue();

/// State of the bonus for winning a stage each day. A lost bonus is shown until the player has read its explanation.
ENUM(VipBonusState, Hidden, NotStarted, Waiting, Expiring, Earned, Lost)
VipBonusState GetBonusState(const model::VipCampaign& campaign, bool isLossKnown);

}  // namespace kestrova::missions

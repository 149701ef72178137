#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "missions/map/mission_pin.h"

namespace kestrova::model {
class Campaign;
}

namespace kestrova::missions {

ENUM(CampaignStageRewardState, NotAvailableForCollection, ReadyForCollecting, Collected)

// How a stage of the campaign stands, counted from 0.
std::vector<MissionPin> GetCampaignPins(const model::Campaign& campaign, int stage);
CampaignMissionState GetStageState(const model::Campaign& campaign, int stage);
CampaignStageRewardState GetStageRewardState(const model::Campaign& campaign, int stage);
bool CanAttackIn(const model::Campaign& campaign, int stage);
/// The hint for whoever wants a mission that is still locked.
const char* GetHintWhileLocked(const model::Campaign& campaign);

/// A place of a mission, with a sign that says how it stands.
class MissionMarker : public Component {
    COMPONENT(MissionMarker, Component)
    FIELD(Handle<SceneObject>, Locked)
    FIELD(Handle<SceneObject>, Current)
    FIELD(Handle<SceneObject>, Done)

    void Show(CampaignMissionState state);
};

/// The campaign on the table: a landscape for each stage, all with the same places.
class CampaignMap : public Component {
    COMPONENT(CampaignMap, Component)
    FIELD(std::vector<Handle<SceneObject>>, Stages)
    FIELD(std::vector<Handle<MissionMarker>>, Markers)

    void Show(int stage, const std::vector<MissionPin>& pins);
};

}  // namespace kestrova::missions

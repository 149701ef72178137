#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "missions/map/mission_pin.h"

namespace kestrova::model {
class Campaign;
}

namespace kestrova::missions {

ENUM(CampaignStageRewardState, NotAvailableForCollection, ReadyForCollecting, Collected)

// State of the campaign's stages. `stage` counts from 0.
std::vector<MissionPin> GetCampaignPins(const model::Campaign& campaign, int stage);
CampaignMissionState GetStageState(const model::Campaign& campaign, int stage);
CampaignStageRewardState GetStageRewardState(const model::Campaign& campaign, int stage);
bool CanAttackIn(const model::Campaign& campaign, int stage);
/// Key of the hint that appears when the player taps a locked mission.
const char* GetHintWhileLocked(const model::Campaign& campaign);

/// A mission's place on the 3D map, with a different sign for each state.
class MissionMarker : public Component {
    COMPONENT(MissionMarker, Component)
    FIELD(Handle<SceneObject>, Locked)
    FIELD(Handle<SceneObject>, Current)
    FIELD(Handle<SceneObject>, Done)

    void Show(CampaignMissionState state);
};

/// The campaign's 3D map on the battle table. Each stage has its own landscape, but the places of the missions stay the
/// same.
class CampaignMap : public Component {
    COMPONENT(CampaignMap, Component)
    FIELD(std::vector<Handle<SceneObject>>, Stages)
    FIELD(std::vector<Handle<MissionMarker>>, Markers)
    FIELD(std::vector<Handle<SceneObject>>, Legs)  // arrows from a won mission to the next one

    void Show(int stage, const std::vector<MissionPin>& pins);
};

}  // namespace kestrova::missions

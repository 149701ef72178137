#pragma once

#include "engine/ui/controls.h"
#include "missions/mission_state.h"
#include "records/missions_data.h"

namespace kestrova::missions {

/// A mission on the map of its campaign.
struct MissionPin {
    model::MissionKey Mission{};
    CampaignMissionState State{};
    std::string Name{};
    bool IsForVip = false;  // the day's one is won: only those with a subscription may go
};

/// Its pin over the map. A tap leads to the briefing, or says why there is none.
class MissionSummaryView : public Component {
    COMPONENT(MissionSummaryView, Component)
    FIELD(Handle<Sprite>, MissionIcon)
    FIELD(Handle<Sprite>, StateIcon)
    FIELD(Handle<SceneObject>, NamePlate)
    FIELD(Handle<Label>, MissionName)
    FIELD(Handle<SceneObject>, Glow)  // around the next one
    OPTIONAL(Handle<SceneObject>, VipMark)
    FIELD(Handle<Button>, Touch)

    void Created() override;
    void Show(const MissionPin& pin, glm::vec3 place);

private:
    void Open() const;

    MissionPin pin_;
};

}  // namespace kestrova::missions

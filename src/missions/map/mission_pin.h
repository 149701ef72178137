#pragma once

#include "engine/ui/controls.h"
#include "missions/mission_state.h"
#include "records/missions_data.h"

namespace kestrova::missions {

/// What a mission's pin on a campaign's map shows.
struct MissionPin {
    model::MissionKey Mission{};
    CampaignMissionState State{};
    std::string Name{};
    bool IsForVip = false;  // whether it needs a VIP subscription, since today's free mission is won
};

/// A mission's pin on a campaign's map. A tap opens the mission's briefing, or explains why it can't be played.
class MissionSummaryView : public Component {
    COMPONENT(MissionSummaryView, Component)
    FIELD(Handle<Sprite>, MissionIcon)
    FIELD(Handle<Sprite>, StateIcon)
    FIELD(Handle<SceneObject>, NamePlate)
    FIELD(Handle<Label>, MissionName)
    FIELD(Handle<SceneObject>, Glow)  // around the current mission
    OPTIONAL(Handle<SceneObject>, VipMark)
    FIELD(Handle<Button>, Touch)

    void Created() override;
    void Show(const MissionPin& pin, glm::vec3 place);

private:
    void Open() const;

    MissionPin pin_;
};

}  // namespace kestrova::missions

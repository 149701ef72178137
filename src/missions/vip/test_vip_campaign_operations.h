#pragma once

#include "engine/templates/fields.h"
#include "engine/ui/controls.h"

namespace kestrova::missions {

/// Buttons for developers that call the operations of the VIP campaign directly.
class TestVipCampaignOperations : public Component {
    COMPONENT(TestVipCampaignOperations, Component)
    FIELD(Handle<SceneObject>, Operations)  // visible while the first stage has an uncompleted mission
    FIELD(Handle<Button>, InitiateMission)
    FIELD(Handle<Button>, ContinueMission)
    FIELD(Handle<Button>, LeaveMission)
    FIELD(Handle<Button>, CollectReward)
    FIELD(Handle<Button>, SampleReward)  // opens PopupVipCampaignStageReward with its sample

    void Created() override;
    void Frame() override;
};

}  // namespace kestrova::missions

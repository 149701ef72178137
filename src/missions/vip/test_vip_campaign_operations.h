#pragma once

#include "engine/templates/fields.h"
#include "engine/ui/controls.h"

namespace kestrova::missions {

/// Buttons with which developers drive the VIP campaign by hand, wherever the game stands.
class TestVipCampaignOperations : public Component {
    COMPONENT(TestVipCampaignOperations, Component)
    FIELD(Handle<SceneObject>, Operations)  // while the first stage has a mission left
    FIELD(Handle<Button>, InitiateMission)
    FIELD(Handle<Button>, ContinueMission)
    FIELD(Handle<Button>, LeaveMission)
    FIELD(Handle<Button>, CollectReward)
    FIELD(Handle<Button>, SampleReward)  // a chest that the server knows nothing of

    void Created() override;
    void Frame() override;
};

}  // namespace kestrova::missions

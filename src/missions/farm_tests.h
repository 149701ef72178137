#pragma once

#include "engine/templates/fields.h"
#include "engine/ui/controls.h"

namespace kestrova::missions {

/// Buttons for developers that call the operations of supply runs directly.
class FarmTests : public Component {
    COMPONENT(FarmTests, Component)
    FIELD(Handle<Button>, InitiateMission)
    FIELD(Handle<Button>, ContinueMission)
    FIELD(Handle<Button>, LeaveBattle)
    FIELD(Handle<Button>, SynchronizeFarmStorage)

    void Created() override;
};

}  // namespace kestrova::missions

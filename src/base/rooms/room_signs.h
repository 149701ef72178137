#pragma once

#include "engine/ui/controls.h"

namespace kestrova::base {

/// Shows the rooms' names above them in the overview of the base. A tap on a name moves the camera into the room.
/// BackButton returns to the previous place.
class RoomSigns : public Component {
    COMPONENT(RoomSigns, Component)
    FIELD(Handle<SceneObject>, View)
    FIELD(std::vector<Handle<Button>>, Signs)  // one for each room
    FIELD(Handle<Button>, BackButton)
    FIELD(float, Height, 1.45f)  // height of the signs in the world, in units

    void Created() override;
};

}  // namespace kestrova::base

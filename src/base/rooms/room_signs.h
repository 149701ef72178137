#pragma once

#include "engine/ui/controls.h"

namespace kestrova::base {

/// The names of the rooms, over them while the player looks at the whole base. A tap leads into the room, another
/// button back to where he came from.
class RoomSigns : public Component {
    COMPONENT(RoomSigns, Component)
    FIELD(Handle<SceneObject>, View)
    FIELD(std::vector<Handle<Button>>, Signs)  // one for each room
    FIELD(Handle<Button>, BackButton)
    FIELD(float, Height, 1.45f)  // of the signs' places in the world

    void Created() override;
};

}  // namespace kestrova::base

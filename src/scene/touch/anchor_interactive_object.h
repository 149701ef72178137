#pragma once

#include "scene/cameras/camera_anchor.h"
#include "scene/touch/tap_interactive_object.h"

namespace kestrova::scene {

/// A part of the base that belongs to an anchor: a tap on it leads there.
class AnchorInteractiveObject : public Component {
    COMPONENT(AnchorInteractiveObject, Component)
    FIELD(Handle<CameraAnchor>, Anchor)
    OPTIONAL(Handle<CameraAnchor>, Beyond)  // where a wall leads to from there

    Event<CameraAnchor&, glm::vec3> AnchorSelected;  // and the place in the world that was tapped

    void Created() override;
};

}  // namespace kestrova::scene

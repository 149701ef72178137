#pragma once

#include "scene/cameras/camera_anchor.h"
#include "scene/touch/tap_interactive_object.h"

namespace kestrova::scene {

/// An object of the base that belongs to a camera anchor: a tap on it moves the camera there.
class AnchorInteractiveObject : public Component {
    COMPONENT(AnchorInteractiveObject, Component)
    FIELD(Handle<CameraAnchor>, Anchor)
    OPTIONAL(Handle<CameraAnchor>, Beyond)  // selected instead if the camera is already at Anchor

    /// Raised with the anchor and the tapped point in world space.
    Event<CameraAnchor&, glm::vec3> AnchorSelected;

    void Created() override;
};

}  // namespace kestrova::scene

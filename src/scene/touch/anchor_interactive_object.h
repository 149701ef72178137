#pragma once

#include "scene/cameras/camera_anchor.h"
#include "scene/touch/tap_interactive_object.h"

namespace kestrova::scene {

/// A part of the base that belongs to an anchor: a tap on it leads there.
class AnchorInteractiveObject : public Component {
    COMPONENT(AnchorInteractiveObject, Component)
    FIELD(Handle<CameraAnchor>, Anchor)

    Event<CameraAnchor&, glm::vec3> AnchorSelected;  // and the place in the world that was tapped

    void Created() override {
        Listen(Object().Get<TapInteractiveObject>()->Tap, [this](const ObjectInteractionEventArgs& tap) {
            AnchorSelected.Raise(*Anchor, tap.InteractionPoint);
        });
    }
};

}  // namespace kestrova::scene

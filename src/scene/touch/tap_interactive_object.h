#pragma once

#include "scene/touch/interactive_object.h"

namespace kestrova::scene {

class TapInteractiveObject;

struct ObjectInteractionEventArgs {
    TapInteractiveObject& InteractiveObject;
    glm::vec3 InteractionPoint;  // of the collider, in the world
};

/// Answers to taps, and to strong presses on screens that feel them. Popups keep both away.
class TapInteractiveObject : public InteractiveObject {
    COMPONENT(TapInteractiveObject, InteractiveObject)

    Event<const ObjectInteractionEventArgs&> Tap, StrongPress;

    void Enabled() override;

private:
    void Press(glm::vec2 pixels);
    void Feel();
    void FinishTap(glm::vec2 pixels);
    void RaiseAt(glm::vec2 pixels, Event<const ObjectInteractionEventArgs&>& event);

    bool isFingerDown_ = false;  // on this object
    bool hasSeenPress_ = false;  // not on a widget, and not before this object was there
    bool wasPressedStrongly_ = false;
};

/// Plays a clip and clicks when it is tapped.
class InteractiveObjectVisualReaction : public Component {
    COMPONENT(InteractiveObjectVisualReaction, Component)
    bool IsReactionEnabled = true;

    void Created() override;
};

}  // namespace kestrova::scene

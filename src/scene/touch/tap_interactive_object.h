#pragma once

#include "scene/touch/interactive_object.h"

namespace kestrova::scene {

class TapInteractiveObject;

struct ObjectInteractionEventArgs {
    TapInteractiveObject& InteractiveObject;
    glm::vec3 InteractionPoint;  // the touched point of the collider, in world space
};

/// Raises events for taps, and for strong presses by the right mouse button. Not while a popup is open.
class TapInteractiveObject : public InteractiveObject {
    COMPONENT(TapInteractiveObject, InteractiveObject)

    Event<const ObjectInteractionEventArgs&> Tap, StrongPress;

    void Enabled() override;

private:
    void Press(glm::vec2 pixels);
    void CheckPressure();
    void FinishTap(glm::vec2 pixels);
    void RaiseAt(glm::vec2 pixels, Event<const ObjectInteractionEventArgs&>& event);

    bool isFingerDown_ = false;  // whether a finger is on the screen that didn't come down on a widget
    /// Whether the finger came down while this component was enabled, and not on a widget.
    bool hasSeenPress_ = false;
    bool wasPressedStrongly_ = false;
};

/// Plays an animation clip and a click sound when the object is tapped.
class InteractiveObjectVisualReaction : public Component {
    COMPONENT(InteractiveObjectVisualReaction, Component)
    bool IsReactionEnabled = true;

    void Created() override;
};

}  // namespace kestrova::scene

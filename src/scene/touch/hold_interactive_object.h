#pragma once

#include "engine/input/gestures.h"
#include "scene/touch/interactive_object.h"

namespace kestrova::scene {

/// Raises events when the player holds a finger on the object.
class HoldInteractiveObject : public InteractiveObject {
    COMPONENT(HoldInteractiveObject, InteractiveObject)
    FIELD(float, HoldDelay, SingleFingerGestures::TapTime)  // seconds until HoldStarted
    /// Pixels per frame; a finger that moves further doesn't start a hold.
    FIELD(float, FingerErrorDistance, 0.1f)

    Event<> HoldStarted, HoldFinished;

    void Enabled() override;
    void Disabled() override;
    bool IsHeldDown() const { return isHeldDown_; }

private:
    void Press(int finger, glm::vec2 pixels);
    void StartHold();
    void FinishHold();
    bool IsStillThere() const;

    int finger_ = -1;
    bool isHeldDown_ = false;
    RoutineHandle start_, watch_;
};

}  // namespace kestrova::scene

#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"

namespace kestrova::tutorial {

/// A dark sheet over the whole screen with a hole that closes on what the player should touch.
class FocusFadingPlane : public Component {
    COMPONENT(FocusFadingPlane, Component)
    static constexpr float FOCUS_TIME = 0.5f;  // seconds
    FIELD(Handle<Widget>, Sheet)               // its middle is the hole

    void FocusOn(SceneObject& target);
    void Hide() { Sheet->Object().SetActive(false); }
    bool IsShown() const { return Sheet->Object().IsActiveSelf(); }

    void Created() override { Hide(); }
    void LateFrame() override;

private:
    Handle<SceneObject> target_;
    float time_ = 0;
};

}  // namespace kestrova::tutorial

#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"

namespace kestrova::tutorial {

/// A dark overlay on the whole screen, with a hole that closes around what the player should touch.
class FocusFadingPlane : public Component {
    COMPONENT(FocusFadingPlane, Component)
    static constexpr float FOCUS_TIME = 0.5f;  // seconds
    FIELD(Handle<Widget>, Sheet)               // the dark picture, with the hole at its center

    /// Closes the hole around all targets. `height`: for soldiers, half of their height in world units, so that the
    /// hole includes the whole soldier.
    void FocusOn(std::vector<Handle<SceneObject>> targets, float height = 0);
    void Hide() { Sheet->Object().SetActive(false); }
    bool IsShown() const { return Sheet->Object().IsActiveSelf(); }

    void Created() override { Hide(); }
    void LateFrame() override;

private:
    std::vector<Handle<SceneObject>> targets_;
    float height_ = 0;
    float time_ = 0;
};

}  // namespace kestrova::tutorial

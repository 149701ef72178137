#pragma once

#include "engine/core.h"
#include "engine/templates/templates.h"
#include "engine/ui/controls.h"

#include <chrono>

namespace kestrova::startup {

/// Limits the frame rate to show how the game looks on slow devices. The button turns this on and off.
class LowFPS : public Component {
    COMPONENT(LowFPS, Component)
    FIELD(float, TargetFPS, 20)
    FIELD(Handle<Button>, LimitFrames)

    void Created() override;
    void Frame() override;

private:
    bool isOn_ = false;
    std::chrono::steady_clock::time_point begun_;
};

/// Saves screenshots of the 3D scene without the interface, in several sizes, when a developer presses K.
class HiResScreenShots : public Component {
    COMPONENT(HiResScreenShots, Component)
    void Created() override;
};

/// The button logs the names of the bones of the first skinned mesh, in the mesh's order.
class BonesLogger : public Component {
    COMPONENT(BonesLogger, Component)
    FIELD(Handle<Button>, LogBones)
    void Created() override;
};

/// A list of buttons that disable and enable the scene's root objects.
class ObjectSwitcher : public Component {
    COMPONENT(ObjectSwitcher, Component)
    FIELD(Handle<SceneObject>, Rows)
    FIELD(Template, Row)
    void Frame() override;

private:
    std::vector<Handle<SceneObject>> objects_;
};

}  // namespace kestrova::startup

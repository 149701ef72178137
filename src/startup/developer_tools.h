#pragma once

#include "engine/core.h"
#include "engine/templates/templates.h"
#include "engine/ui/controls.h"

#include <chrono>

namespace kestrova::startup {

/// Shows the game as slow machines do. Its button switches that on and off.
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

/// Takes pictures of the place, without its widgets and in any size, when a developer presses K.
class HiResScreenShots : public Component {
    COMPONENT(HiResScreenShots, Component)
    void Created() override;
};

/// Its button writes the bones of the first figure into the log, in the order in which its skin knows them.
class BonesLogger : public Component {
    COMPONENT(BonesLogger, Component)
    FIELD(Handle<Button>, LogBones)
    void Created() override;
};

/// Switches the scene's own objects off and on, one with each button.
class ObjectSwitcher : public Component {
    COMPONENT(ObjectSwitcher, Component)
    FIELD(Handle<SceneObject>, Rows)
    FIELD(Template, Row)
    void Frame() override;

private:
    std::vector<Handle<SceneObject>> objects_;
};

}  // namespace kestrova::startup

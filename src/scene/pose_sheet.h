#pragma once

#include "engine/core.h"
#include "engine/templates/templates.h"

namespace kestrova {
class Camera;
}

namespace kestrova::scene {

/// A debug view: shows each pose of an animation file with its name.
class PoseSheet : public Component {
    COMPONENT(PoseSheet, Component)
    FIELD(std::string, File, "soldier")
    FIELD(Template, Figure)
    FIELD(Template, Caption)
    FIELD(Handle<SceneObject>, Marks)  // the captions' parent
    FIELD(Handle<Camera>, Eye)

    void FirstFrame() override;
};

}  // namespace kestrova::scene

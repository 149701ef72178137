#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "engine/templates/templates.h"

namespace kestrova::base {

/// An object of the base that can appear with an animation, e.g. when the player has bought it.
class AnimatedAppearingGameObject : public Component {
    COMPONENT(AnimatedAppearingGameObject, Component)
    FIELD(Template, UpgradeEffect, "upgrade_appears")

    void Show() { Object().SetActive(true); }
    void Hide() { Object().SetActive(false); }
    /// Shows the object with an animation, a sound and a short shake of the camera.
    void Appear();
    void Disabled() override;

private:
    Routine Fall();

    std::optional<Transform> rest_;  // the object's final pose, while the animation runs
};

}  // namespace kestrova::base

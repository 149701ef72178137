#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "engine/templates/templates.h"

namespace kestrova::base {

/// Something that the base gets while the player looks.
class AnimatedAppearingGameObject : public Component {
    COMPONENT(AnimatedAppearingGameObject, Component)
    FIELD(Template, UpgradeEffect, "upgrade_appears")

    void Show() { Object().SetActive(true); }
    void Hide() { Object().SetActive(false); }
    /// So that nobody misses what he has paid for.
    void Appear();
    void Disabled() override;

private:
    Routine Fall();

    std::optional<Transform> rest_;  // where it belongs, while it moves there
};

}  // namespace kestrova::base

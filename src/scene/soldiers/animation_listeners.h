#pragma once

#include "engine/core.h"

namespace kestrova::scene {

/// Plays the sounds that a soldier's clips ask for: [0.8, "PlaySFXWithKey1", "BodyFall"].
class AnimationSfxTrigger : public Component {
    COMPONENT(AnimationSfxTrigger, Component)
    void Created() override;
};

/// The light that a blade leaves behind. Clips call ToggleTrail with 1 and 0 on the soldier who holds it.
class AnimationEventListener : public Component {
    COMPONENT(AnimationEventListener, Component)
    void Created() override;

private:
    RoutineHandle end_;
};

/// The magazine in a soldier's left hand, from his belt into the weapon.
class ReloadingEventsListener : public Component {
    COMPONENT(ReloadingEventsListener, Component)
    FIELD(Handle<SceneObject>, ReserveAmmoClip)
    void Created() override;
};

}  // namespace kestrova::scene

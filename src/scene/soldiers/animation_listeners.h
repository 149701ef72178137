#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"

namespace kestrova::scene {

/// Plays the sounds in its object's animation clips, such as [0.8, "PlaySFXWithKey1", "BodyFall"].
class AnimationSfxTrigger : public Component {
    COMPONENT(AnimationSfxTrigger, Component)
    FIELD(std::string, Sound)  // plays each time the component is enabled
    bool IsPlaced = true;      // false: the sounds are equally loud everywhere
    void Created() override;
    void Enabled() override { Play(Sound); }

private:
    void Play(std::string_view sound) const;
};

/// Shows and hides the light trail of a blade, when an animation clip of the soldier who holds it calls ToggleTrail
/// with 1 or 0.
class AnimationEventListener : public Component {
    COMPONENT(AnimationEventListener, Component)
    void Created() override;

private:
    RoutineHandle end_;
};

/// Shows the fire at the muzzle of an actor's weapon in films. His animation clips say when; in battles, each shot does.
class WeaponFlash : public Component {
    COMPONENT(WeaponFlash, Component)
    void Created() override;
};

/// Shows a magazine in the soldier's left hand while he reloads. His animation clips say when.
class ReloadingEventsListener : public Component {
    COMPONENT(ReloadingEventsListener, Component)
    FIELD(Handle<SceneObject>, ReserveAmmoClip)
    void Created() override;
};

}  // namespace kestrova::scene

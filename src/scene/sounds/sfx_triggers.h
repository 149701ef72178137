#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "engine/ui/pointer.h"
#include "foundation/random.h"
#include "ui/sounds/audio_keys.h"

namespace kestrova::scene {

/// Plays a sound at its object: when it is enabled (PlayOnStart), when the player taps it, or when an animation clip
/// calls PlaySFXWithKey with the name of a sound.
class EnvironmentSfxTrigger : public Component {
    COMPONENT(EnvironmentSfxTrigger, Component)
    FIELD(AudioKeys::EnvironmentSfx, Sfx)
    FIELD(bool, PlayOnStart)

    void Created() override;
    void Enabled() override;
    void PlaySFX() const;
};

/// Plays its sound at random intervals.
class EnvironmentPeriodicalSfxTrigger : public Component {
    COMPONENT(EnvironmentPeriodicalSfxTrigger, Component)
    FIELD(AudioKeys::EnvironmentSfx, Sfx)
    FIELD(float, MinPeriod, 2)  // seconds
    FIELD(float, MaxPeriod, 20)
    kestrova::Random Random;

    void Enabled() override { PlayLater(); }
    void Disabled() override { next_.Stop(); }

private:
    void PlayLater();

    RoutineHandle next_;
};

/// Plays a sound when its widget is pressed, and one when it is released.
class ButtonSound : public Component, public PointerEvents {
    COMPONENT(ButtonSound, Component)
    FIELD(AudioKeys::UISfx, MouseDownSound)
    FIELD(AudioKeys::UISfx, MouseUpSound)

    void Pressed(Pointer& pointer, bool isDown) override;
};

}  // namespace kestrova::scene

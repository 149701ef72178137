#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "foundation/random.h"
#include "ui/sounds/audio_keys.h"

/// Components for the object of a SoldierSlot, which play sounds while a soldier is there.
namespace kestrova::base {

/// Plays a sound from a soldier's arrival in the slot until he rests or leaves.
class SoldierSlotSfxTrigger : public Component {
    COMPONENT(SoldierSlotSfxTrigger, Component)
    FIELD(AudioKeys::EnvironmentSfx, Sfx)

    void Created() override;
};

/// Plays the voice of the slot's soldier at random intervals.
class PereodicalSoldierSlotVoiceoverTrigger : public Component {
    COMPONENT(PereodicalSoldierSlotVoiceoverTrigger, Component)
    FIELD(AudioKeys::EnvironmentSfx, FemaleVoiceover)
    FIELD(AudioKeys::EnvironmentSfx, MaleVoiceover)
    FIELD(float, MinPeriod, 2)  // seconds
    FIELD(float, MaxPeriod, 20)
    kestrova::Random Random;

    void Created() override;

private:
    void SpeakLater();

    RoutineHandle next_;
};

}  // namespace kestrova::base

#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "foundation/random.h"
#include "ui/sounds/audio_keys.h"

/// What stands beside a soldier's place and lives while somebody uses it.
namespace kestrova::base {

/// The noise of the place.
class SoldierSlotSfxTrigger : public Component {
    COMPONENT(SoldierSlotSfxTrigger, Component)
    FIELD(AudioKeys::EnvironmentSfx, Sfx)

    void Created() override;
};

/// What the soldier says to himself now and then.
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

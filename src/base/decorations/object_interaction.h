#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "engine/templates/templates.h"
#include "ui/sounds/audio_keys.h"

namespace kestrova::base {

/// A decoration that answers to a tap: with a sound, a clip of its own, an effect, or by shaking the whole base.
class ObjectInteraction : public Component {
    COMPONENT(ObjectInteraction, Component)
    FIELD(AudioKeys::EnvironmentSfx, Sfx)
    FIELD(std::string, Clip)     // of the clip player below; a second tap starts it anew
    FIELD(Template, Effect)      // appears where it stands
    FIELD(float, ShakeDuration)  // seconds
    FIELD(bool, IsForOnce)       // what has fallen stays there

    void Created() override;

private:
    void React();
    void ShakeBase();

    Connection leaving_;
};

/// Cooks pop corn while somebody holds it, and a moment longer.
class PopCornMachineInteraction : public Component {
    COMPONENT(PopCornMachineInteraction, Component)
    static constexpr float DELAY_BEFORE_FINISH_COOCKING = 1;
    FIELD(Handle<SceneObject>, PopCorn)  // what flies around in it

    void Created() override;

private:
    void Cook();
    void Finish();

    bool isCooking_ = false;
    RoutineHandle finish_;
};

}  // namespace kestrova::base

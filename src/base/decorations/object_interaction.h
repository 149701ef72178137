#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "engine/templates/templates.h"
#include "ui/sounds/audio_keys.h"

namespace kestrova::base {

/// A decoration that reacts to a tap: with a sound, an animation clip, an effect, or by shaking the camera.
class ObjectInteraction : public Component {
    COMPONENT(ObjectInteraction, Component)
    FIELD(AudioKeys::EnvironmentSfx, Sfx)
    FIELD(std::string, Clip)  // played by the ClipPlayer on this object or a child; another tap restarts it
    FIELD(Template, Effect)   // created at the decoration's position
    FIELD(float, ShakeDuration)  // seconds
    FIELD(bool, IsForOnce)  // whether only the first tap has an effect, e.g. on an object that falls down

    void Created() override;

private:
    void React();
    void ShakeBase();

    Connection leaving_;
};

/// Cooks popcorn while the player holds a finger on the machine, and one second longer.
class PopCornMachineInteraction : public Component {
    COMPONENT(PopCornMachineInteraction, Component)
    static constexpr float DELAY_BEFORE_FINISH_COOCKING = 1;
    FIELD(Handle<SceneObject>, PopCorn)  // the popcorn that flies around in the machine

    void Created() override;

private:
    void Cook();
    void Finish();

    bool isCooking_ = false;
    RoutineHandle finish_;
};

}  // namespace kestrova::base

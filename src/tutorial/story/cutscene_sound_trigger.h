#pragma once

#include "engine/core.h"
#include "ui/sounds/audio_keys.h"

namespace kestrova::tutorial {

/// The tune below a part of a cutscene. It begins with the pictures.
class CutsceneSoundTrigger : public Component {
    COMPONENT(CutsceneSoundTrigger, Component)
    FIELD(AudioKeys::Cutscenes, SoundToTrigger, AudioKeys::Cutscenes::None)
    FIELD(float, Delay)  // seconds

    void FirstFrame() override;
};

}  // namespace kestrova::tutorial

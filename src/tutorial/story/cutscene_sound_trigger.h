#pragma once

#include "engine/core.h"
#include "ui/sounds/audio_keys.h"

namespace kestrova::tutorial {

/// Plays the background music of a cutscene's part from the part's first frame on.
class CutsceneSoundTrigger : public Component {
    COMPONENT(CutsceneSoundTrigger, Component)
    FIELD(AudioKeys::Cutscenes, SoundToTrigger, AudioKeys::Cutscenes::None)
    FIELD(float, Delay)  // seconds

    void FirstFrame() override;
};

}  // namespace kestrova::tutorial

#pragma once

#include "scene/cameras/camera_anchor.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::scene {

/// Music and noises of the base, as they are heard where the camera stands.
class MilitaryBaseSoundController {
public:
    static constexpr float INDOOR_TROOPERS_VOLUME = 0.5f;

    void PlayMusicClip(MilitaryBaseCameraAnchorId anchor);

private:
    void UpdateAudio(AudioKeys::MusicClipKey clip, AudioKeys::Bus bus);

    AudioKeys::MusicClipKey currentMusicClip_ = AudioKeys::MusicClipKey::None;
};

}  // namespace kestrova::scene

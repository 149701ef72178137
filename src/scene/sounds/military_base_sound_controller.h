#pragma once

#include "scene/cameras/camera_anchor.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::scene {

/// Chooses the music of the base and the volume of each room's sounds by the anchor of the camera.
class MilitaryBaseSoundController {
public:
    static constexpr float INDOOR_TROOPERS_VOLUME = 0.5f;

    void PlayMusicClip(MilitaryBaseCameraAnchorId anchor);

private:
    void UpdateAudio(AudioKeys::MusicClipKey clip, AudioKeys::Bus bus);

    AudioKeys::MusicClipKey currentMusicClip_ = AudioKeys::MusicClipKey::None;
};

}  // namespace kestrova::scene

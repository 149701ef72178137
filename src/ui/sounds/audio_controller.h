#pragma once

#include "engine/handle.h"
#include "ui/sounds/audio_keys.h"

namespace kestrova {
class SceneObject;
}

/// Plays sounds and music by their keys, and stores whether the player has turned them off. The key None plays no
/// sound; for music, it stops the channel.
namespace kestrova::ui::AudioController {

enum class Channels : std::uint8_t { Channel1, Channel2 };  // 1: music of the scene, 2: intro of a battle

// Stored on this device, for all accounts.
bool SoundEnabled();
bool MusicEnabled();
void SetSoundEnabled(bool isEnabled);
void SetMusicEnabled(bool isEnabled);
void ApplySavedSettings();  // call it once, when Audio exists

struct SoundChange {
    float Delay = 0;
    float Pitch = 0;  // 0: the pitch of the sound itself
    float Volume = 1;
};
void PlayUISfx(AudioKeys::UISfx key, const SoundChange& change = {});
void StopUISfx(AudioKeys::UISfx key);

void PlayBattleSfx(AudioKeys::BattleSfx key, SceneObject& source, const SoundChange& change = {});
float GetTrooperPitch();  // a random pitch for a soldier's voice

/// Without a source, the sound is equally loud everywhere.
void PlayEnvironmentSfx(AudioKeys::EnvironmentSfx key, Handle<SceneObject> source = {});
void StopEnvironmentSfx(AudioKeys::EnvironmentSfx key);
void MuteEnvironmentSfxVolume(AudioKeys::EnvironmentSfx key, bool isMuted);
void PlayCutsceneBackground(AudioKeys::Cutscenes key, float delay);

void PlayMusic(AudioKeys::MusicKey playlist, Channels channel);  // starts the next clip
void PlayMusicClip(AudioKeys::MusicClipKey clip, Channels channel);
void StopMusic();
void StopMusic(Channels channel);

/// The sound buses of the base's rooms. In the base, only the room with the camera is heard. In other scenes all these
/// buses are heard, because some objects of the rooms also stand there.
inline constexpr std::array RoomsOfTheBase{AudioKeys::Bus::CommandCenter, AudioKeys::Bus::Gym,
                                           AudioKeys::Bus::Hospital, AudioKeys::Bus::Lounge,
                                           AudioKeys::Bus::TrainingField};
void FadeBus(AudioKeys::Bus bus, bool isMuted);
void SetBusVolume(AudioKeys::Bus bus, float volume);  // without fading

bool IsBattleScene(SceneName scene);
// Call these before and after loading a scene. They stop the music when a battle begins or ends, synthesise that of the
// next scene, and start it unless it is a battle or the base.
void UpdateMusicBeforeSceneLoad(SceneName current, SceneName next);
void UpdateMusicAfterSceneLoaded(SceneName scene);

}  // namespace kestrova::ui::AudioController

namespace kestrova {
namespace AudioController = ui::AudioController;
}  // namespace kestrova

#pragma once

#include "engine/handle.h"
#include "ui/sounds/audio_keys.h"

namespace kestrova {
class SceneObject;
}

/// Sounds and music of the game by their keys, and the player's two switches for them. A key None is silent; as music it
/// stops the channel.
namespace kestrova::ui::AudioController {

enum class Channels : std::uint8_t { Channel1, Channel2 };  // music of the place; what a battle begins with

// Kept on this device, for all players.
bool SoundEnabled();
bool MusicEnabled();
void SetSoundEnabled(bool isEnabled);
void SetMusicEnabled(bool isEnabled);
void ApplySavedSettings();  // once, when there are loudspeakers

void PlayUISfx(AudioKeys::UISfx key, float delay = 0);
void StopUISfx(AudioKeys::UISfx key);

struct BattleSound {
    float Delay = 0;
    float Pitch = 0;  // 0: as the sound says
};
void PlayBattleSfx(AudioKeys::BattleSfx key, SceneObject& source, const BattleSound& how = {});
float GetTrooperPitch();  // of a soldier's cry

void PlayEnvironmentSfx(AudioKeys::EnvironmentSfx key, Handle<SceneObject> source = {});  // none: everywhere
void StopEnvironmentSfx(AudioKeys::EnvironmentSfx key);
void MuteEnvironmentSfxVolume(AudioKeys::EnvironmentSfx key, bool isMuted);
void PlayCutsceneBackground(AudioKeys::Cutscenes key, float delay);

void PlayMusic(AudioKeys::MusicKey playlist, Channels channel);       // from its next clip on
void ChangePlaylist(AudioKeys::MusicKey playlist, Channels channel);  // without starting it
void PlayMusicClip(AudioKeys::MusicClipKey clip, Channels channel);
void StopMusic();
void StopMusic(Channels channel);

/// In the base, only the one in which the camera stands is heard; elsewhere all are, as the same things stand there, too.
inline constexpr std::array RoomsOfTheBase{AudioKeys::Bus::CommandCenter, AudioKeys::Bus::Gym,
                                           AudioKeys::Bus::Hospital, AudioKeys::Bus::Lounge,
                                           AudioKeys::Bus::TrainingField};
void FadeBus(AudioKeys::Bus bus, bool isMuted);
void SetBusVolume(AudioKeys::Bus bus, float volume);  // at once

bool IsBattleScene(SceneName scene);
// Whoever loads scenes says so: battles end the music of the place before, other places bring their own.
void UpdateMusicBeforeSceneLoad(SceneName current, SceneName next);
void UpdateMusicAfterSceneLoaded(SceneName scene);

}  // namespace kestrova::ui::AudioController

namespace kestrova {
namespace AudioController = ui::AudioController;
}  // namespace kestrova

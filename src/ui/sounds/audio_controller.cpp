#include "ui/sounds/audio_controller.h"

#include "engine/audio/audio.h"
#include "foundation/constants.h"
#include "foundation/game/battle_sfx_names.h"
#include "platform/platform.h"

namespace kestrova::ui::AudioController {

using namespace AudioKeys;

namespace {

constexpr float busFadeSeconds = 0.5f;
constexpr float minTrooperPitch = 1.3f, maxTrooperPitch = 1.7f;

template <class Key>
void Play(Key key, const PlaySettings& settings = {}) {
    if (key != Key::None) Audio::Get().Play(EnumName(key), settings);
}
template <class Key>
void Stop(Key key) {
    if (key != Key::None) Audio::Get().Stop(EnumName(key));
}
void PrepareMusic(MusicKey playlist) {
    if (playlist != MusicKey::None) Audio::Get().PreparePlaylist(EnumName(playlist));
}
bool IsSaved(const char* key) { return Platform::Get().Preferences->GetInt(key, 1) == 1; }

}  // namespace

bool SoundEnabled() { return Audio::Get().SoundVolume > 0; }
bool MusicEnabled() { return Audio::Get().MusicVolume > 0; }

void SetSoundEnabled(bool isEnabled) {
    Audio::Get().SoundVolume = isEnabled ? 1 : 0;
    Platform::Get().Preferences->SetBool(Constants::PlayerPrefsKeys::SFX_ENABLED_KEY, isEnabled);
}

void SetMusicEnabled(bool isEnabled) {
    Audio::Get().MusicVolume = isEnabled ? 1 : 0;
    Platform::Get().Preferences->SetBool(Constants::PlayerPrefsKeys::MUSIC_ENABLED_KEY, isEnabled);
}

void ApplySavedSettings() {
    Audio::Get().SoundVolume = IsSaved(Constants::PlayerPrefsKeys::SFX_ENABLED_KEY) ? 1 : 0;
    Audio::Get().MusicVolume = IsSaved(Constants::PlayerPrefsKeys::MUSIC_ENABLED_KEY) ? 1 : 0;
}

void PlayUISfx(UISfx key, const SoundChange& change) {
    Play(key, {.Volume = change.Volume, .Pitch = change.Pitch, .Delay = change.Delay});
}
void StopUISfx(UISfx key) { Stop(key); }

void PlayBattleSfx(BattleSfx key, SceneObject& source, const SoundChange& change) {
    Play(key, {.At = source, .Volume = change.Volume, .Pitch = change.Pitch, .Delay = change.Delay});
}
float GetTrooperPitch() { return Audio::Get().Random.Range(minTrooperPitch, maxTrooperPitch); }

void PlayEnvironmentSfx(EnvironmentSfx key, Handle<SceneObject> source) { Play(key, {.At = source}); }
void StopEnvironmentSfx(EnvironmentSfx key) { Stop(key); }
void MuteEnvironmentSfxVolume(EnvironmentSfx key, bool isMuted) {
    if (key != EnvironmentSfx::None) Audio::Get().Mute(EnumName(key), isMuted);
}
void PlayCutsceneBackground(Cutscenes key, float delay) { Play(key, {.Delay = delay}); }

void PlayMusic(MusicKey playlist, Channels channel) {
    if (playlist == MusicKey::None) return StopMusic(channel);
    Audio::Get().PlayPlaylist(int(channel), EnumName(playlist));
}
void PlayMusicClip(MusicClipKey clip, Channels channel) {
    if (clip == MusicClipKey::None) return StopMusic(channel);
    Audio::Get().PlayClip(int(channel), EnumName(clip));
}
void StopMusic(Channels channel) { Audio::Get().StopMusic(int(channel)); }
void StopMusic() {
    StopMusic(Channels::Channel1);
    StopMusic(Channels::Channel2);
}

void FadeBus(Bus bus, bool isMuted) {
    if (bus != Bus::None) Audio::Get().FadeBus(EnumName(bus), isMuted ? 0 : 1, busFadeSeconds);
}
void SetBusVolume(Bus bus, float volume) {
    if (bus != Bus::None) Audio::Get().FadeBus(EnumName(bus), volume, 0);
}

bool IsBattleScene(SceneName scene) {
    return scene >= SceneName::NewYork && scene <= SceneName::MultiwaveHelicarrierSpringFestival;
}

/// Whether the music of the base plays, which follows the fanfare at the end of a battle. It goes on after the battle.
static bool IsInBaseMusic() {
    return Audio::Get().CurrentClip(int(Channels::Channel1)) == EnumName(GetIndoorMusic());
}

void UpdateMusicBeforeSceneLoad(SceneName current, SceneName next) {
    const bool goesOn =
        IsInBaseMusic() && (next == SceneName::MilitaryBase || next == SceneName::Registration);
    if (IsBattleScene(next) || (IsBattleScene(current) && !goesOn)) StopMusic();
    if (IsBattleScene(next)) {
        PrepareMusic(GetBattleIntroByScene(next));
        PrepareMusic(GetMusicKeyByScene(next));
    }
    if (IsBattleScene(next) || next == SceneName::MilitaryBase) PrepareMusic(GetIngamePlaylistName());
}

void UpdateMusicAfterSceneLoaded(SceneName scene) {
    using enum SceneName;
    for (const Bus room : RoomsOfTheBase) SetBusVolume(room, scene == MilitaryBase ? 0 : 1);
    if (scene == Start || scene == DebugStart || scene == Unknown || IsBattleScene(scene)) return;
    if (scene == MilitaryBase) return;  // the clip depends on the position of the camera
    if (scene != Registration || !IsInBaseMusic()) PlayMusic(GetMusicKeyByScene(scene), Channels::Channel1);
    StopMusic(Channels::Channel2);
}

}  // namespace kestrova::ui::AudioController

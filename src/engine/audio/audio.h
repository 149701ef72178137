#pragma once

#include "engine/audio/audio_library.h"
#include "engine/audio/audio_output.h"
#include "engine/engine.h"
#include "foundation/random.h"

#include <set>

namespace kestrova {

class SoundMaker;

struct PlaySettings {
    Handle<SceneObject> At{};  // heard from there, followed while the object lives
    float Volume = 1;
    float Pitch = 0;  // 0: by chance, as the sound says
    float Delay = 0;  // game seconds
};

/// All sound of the game. Unknown names are silent; each is logged once.
class Audio {
public:
    /// Without an output everything runs the same, in silence. One that comes late plays on what is still going on.
    explicit Audio(AudioLibrary library, std::future<std::unique_ptr<AudioOutput>> output = {});
    Audio(const Audio&) = delete;
    ~Audio();
    static Audio& Get();  // where none was made: one that is always silent

    void Play(std::string_view sound, const PlaySettings& settings = {});
    void Stop(std::string_view sound);
    void Mute(std::string_view sound, bool isMuted);
    bool IsPlaying(std::string_view sound) const;
    void FadeBus(std::string_view bus, float volume, float seconds);  // in real time; the last call holds

    float SoundVolume = 1;
    float MusicVolume = 1;
    Handle<SceneObject> Listener;  // none: the main camera
    Random Random;

    // Music runs on the channels 0 and 1. A playlist goes on by itself; a clip that is asked for by name stays.
    void SetPlaylist(int channel, std::string_view playlist, bool starts);
    void PlayNextClip(int channel);
    void PlayClip(int channel, std::string_view clip);
    void StopMusic(int channel);
    const std::string& CurrentClip(int channel) const { return channels_.at(channel).Clip; }

private:
    struct Playing {
        std::string Name{};     // that was asked for
        std::string Samples{};  // of the output
        std::string Bus{};
        AudioOutput::Voice How{};
        Handle<SceneObject> At{};  // a loop ends when it goes
        bool IsMusic = false;
        bool IsHeard = false;  // the output has begun
        float Volume = 1;
        float Length = 0;
        double Began = 0;
        float Level = 1, Fade = 0;  // Fade: change of the level in a second
    };
    struct Bus {
        float Volume = 1, Target = 1, Speed = 0;
    };
    struct Waiting {
        double Time;
        std::string Sound;
        PlaySettings Settings;
        bool IsPlaced;
    };
    struct Channel {
        std::string Playlist;
        std::size_t Next = 0;  // clip of the playlist
        std::string Clip;
        int Voice = -1;
    };

    Audio();
    void TakeOutput();
    bool HasOutput() const { return output_ || awaited_.valid(); }  // or may have soon
    void OrderSounds();
    void Order(const SoundGroup& group, int variant);
    void TakeChanges();
    void Step();
    void StepBuses(float seconds);
    void StepVoice(int voice, float seconds);
    void StepMusic();
    void PlayWhatWaited();
    bool MakeRoom(const std::string& sound, const SoundGroup& group);
    int FreeVoice();
    void Begin(int voice, Playing playing);
    void Cut(int voice);
    void Refresh(Playing& playing, int voice);
    bool IsReady(const Playing& playing);
    float GainOf(const Playing& playing) const;
    void StartClip(int channel, const std::string& clip, bool loops);
    void Miss(std::string_view name);
    void Engine_FocusChanged(bool hasFocus);

    std::shared_ptr<const AudioLibrary> library_;
    std::filesystem::file_time_type readAt_;  // the file's time then
    double nextLook_ = 1;                     // at the file, whether it has changed
    std::future<std::unique_ptr<AudioOutput>> awaited_;
    std::unique_ptr<AudioOutput> output_;
    std::unique_ptr<SoundMaker> maker_, composer_;  // only with an output; no sound waits for a theme
    std::set<std::string> loaded_;                  // samples that the output has
    std::set<std::string> ordered_;                 // made or in the making
    std::array<std::optional<Playing>, AudioOutput::Voices> voices_;
    std::array<double, AudioOutput::Voices> freeSince_{};
    std::array<Channel, 2> channels_;
    std::map<std::string, Bus, std::less<>> buses_;
    std::set<std::string, std::less<>> muted_, missed_;
    std::vector<Waiting> waiting_;
    Handle<SceneObject> scene_;  // loops without a place end with it
    bool isAway_ = false;        // the player looks at something else
    Connection step_, focus_;
    static inline Audio* current_ = nullptr;
};

}  // namespace kestrova

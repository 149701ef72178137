#pragma once

#include "engine/audio/audio_library.h"
#include "engine/audio/audio_output.h"
#include "engine/engine.h"
#include "foundation/random.h"

#include <set>

namespace kestrova {

class SoundMaker;

struct PlaySettings {
    Handle<SceneObject> At{};  // the object from which the sound comes, even while it moves
    float Volume = 1;
    float Pitch = 0;  // factor of the frequency; 0: random within the sound's limits
    float Delay = 0;  // game seconds
};

/// Plays the game's sounds and music. An unknown name plays nothing and is logged once.
class Audio {
public:
    /// Without an output all functions work, but nothing is heard. If the output opens late, music and loops that
    /// already play are heard from then on.
    explicit Audio(AudioLibrary library, std::future<std::unique_ptr<AudioOutput>> output = {});
    Audio(const Audio&) = delete;
    ~Audio();
    static Audio& Get();  // a silent one if none was created

    void Play(std::string_view sound, const PlaySettings& settings = {});
    void PrepareMusicOf(std::string_view sound);  // synthesises the piece that the sound repeats
    bool IsPreparing();                           // whether that piece is unfinished; false if music is off
    void Stop(std::string_view sound);
    void Mute(std::string_view sound, bool isMuted);
    bool IsPlaying(std::string_view sound) const;
    /// Changes the bus's volume gradually, within `seconds` of real time. Replaces a running fade of the bus.
    void FadeBus(std::string_view bus, float volume, float seconds);

    /// For development: reads the sound file again if it has changed.
    void Reload();

    float SoundVolume = 1;
    float MusicVolume = 1;
    Handle<SceneObject> Listener;  // default: the main camera
    Random Random;

    // Music plays on the channels 0 and 1. A playlist plays one clip after another, PlayClip repeats a single one.
    // Stopped music goes on later: a playlist with its next clip, a clip that repeats with the phrase that was cut off.
    void PreparePlaylist(std::string_view playlist);  // synthesises the clips that are needed soon
    void PlayPlaylist(int channel, std::string_view playlist);
    void PlayClip(int channel, std::string_view clip);
    void StopMusic(int channel);
    const std::string& CurrentClip(int channel) const { return channels_.at(channel).Clip; }

private:
    struct Playing {
        std::string Name{};     // of the sound or the music clip
        std::string Samples{};  // name of its samples in the output
        std::string Bus{};
        AudioOutput::Voice How{};
        /// The object from which the sound comes. A loop ends when this object is destroyed or inactive.
        Handle<SceneObject> At{};
        bool IsMusic = false;  // plays on a channel; the music of a film is a sound that loops
        bool IsHeard = false;  // whether the output has started the sound
        float Volume = 1;
        float Length = 0;
        double Began = 0;        // Clock::RealNow
        double BeganInGame = 0;  // Clock::Now
        float Level = 1;         // below 0: silent, but not stopped yet
        float Fade = 0;          // change of Level per second

        bool IsLoop() const { return How.Loops && !IsMusic; }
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
        std::string Clip;
        int Voice = -1;
    };

    Audio();
    void ReceiveOutput();
    void ReopenOutput();
    void MakeAnew(std::shared_ptr<const AudioLibrary> library);
    /// Also true while the output is still being opened.
    bool HasOutput() const { return output_ || awaited_.valid(); }
    void PrepareButtonSounds();
    void RequestSynthesis(const SoundGroup& group, int variant);
    void RequestMusic(const std::string& clip);
    void Step();
    void StepBuses(float seconds);
    void StepVoice(int voice, float seconds);
    void StepMusic();
    void PlayDelayed();
    bool MakeRoom(const std::string& sound, const SoundGroup& group);
    int FreeVoice();
    void StartVoice(int voice, Playing playing);
    void StopVoice(int voice);
    void Refresh(Playing& playing, int voice);
    bool TryLoadSamples(const std::string& samples);
    float GainOf(const Playing& playing) const;
    void PlayNextClip(int channel);
    void StartClip(int channel, const std::string& clip, bool loops);
    void LogMissing(std::string_view name);
    void Engine_FocusChanged(bool hasFocus);

    std::shared_ptr<const AudioLibrary> library_;
    std::filesystem::file_time_type readAt_;  // modification time of the sound file when it was last read
    std::future<std::unique_ptr<AudioOutput>> awaited_;
    std::unique_ptr<AudioOutput> output_;
    /// maker_ synthesises sounds and composer_ synthesises music, so that sounds don't wait for music. Both are null
    /// without an output.
    std::unique_ptr<SoundMaker> maker_, composer_;
    std::set<std::string> loaded_;   // names of samples that the output has
    std::set<std::string> ordered_;  // names of samples that are made or being made
    std::string prepared_;           // the piece of PrepareMusicOf until the output has it
    std::array<std::optional<Playing>, AudioOutput::Voices> voices_;
    std::array<double, AudioOutput::Voices> freeSince_{};
    std::array<Channel, 2> channels_;
    std::map<std::string, std::size_t> nextClips_;  // by playlist: the index of its next clip
    std::map<std::string, float> phrases_;  // by clip: the second at which the phrase begins that plays next
    std::map<std::string, Bus, std::less<>> buses_;
    std::set<std::string, std::less<>> muted_, missed_;
    std::vector<Waiting> waiting_;
    Handle<SceneObject> scene_;  // source of loops started without an object: they end with the scene
    bool isAway_ = false;        // true while the game has no focus
    Connection step_, focus_;
    static inline Audio* current_ = nullptr;
};

}  // namespace kestrova

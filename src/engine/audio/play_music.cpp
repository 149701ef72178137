#include "engine/audio/fluidsynth.h"
#include "engine/audio/synthesis.h"
#include "foundation/assets.h"
#include "foundation/engine_log.h"

#include <mutex>

namespace kestrova {

namespace {

/// Recordings of all instruments.
std::string SoundFont() { return Assets::SystemFile("/usr/share/sounds/sf3/MuseScore_General_Lite.sf3"); }

struct NoteChange {
    std::size_t At;  // sample
    int Channel;
    int Key;
    int Strength;  // from 1 to 127; 0: the note ends

    auto operator<=>(const NoteChange&) const = default;
};

void AddNotes(const MusicTrack& track, const Instrument& instrument, const MusicRecipe& music, int channel,
              std::vector<NoteChange>& changes) {
    const float step = 60 / music.Tempo / static_cast<float>(track.Step);
    const auto at = [&](int steps) {
        return static_cast<std::size_t>(static_cast<float>(steps) * step * Sound::Rate);
    };
    const int steps = music.Beats * track.Step;
    int index = 0;
    for (int start = 0; track.Notes.Steps > 0 && start < steps; start += track.Notes.Steps)
        for (const Notes::Note& note : track.Notes.All) {
            const int begin = start + note.Step, key = instrument.Drum > 0 ? instrument.Drum : note.Key;
            if (begin >= steps) break;
            // FluidSynth's strength is the root of the loudness.
            const float strength = 127 * std::sqrt(track.StrengthOf(note, index++));
            changes.push_back({at(begin), channel, key, static_cast<int>(strength)});
            changes.push_back({at(begin + note.Steps), channel, key, 0});
        }
}

/// Plays the instruments of the sound font.
class Band {
public:
    Band() {
        // Debian testing's FluidSynth would warn at each piece that it has no loudspeaker. Here it needs none.
        fluid_set_log_function(FLUID_WARN, nullptr, nullptr);
        settings_.reset(new_fluid_settings());
        fluid_settings_setint(settings_.get(), "synth.reverb.active", 0);
        fluid_settings_setint(settings_.get(), "synth.chorus.active", 0);
        fluid_settings_setint(settings_.get(), "synth.dynamic-sample-loading", 1);  // only those that play
        fluid_settings_setnum(settings_.get(), "synth.sample-rate", Sound::Rate);
        fluid_settings_setnum(settings_.get(), "synth.gain", 10);
        fluid_settings_setint(settings_.get(), "synth.midi-channels", 256);
        synth_.reset(new_fluid_synth(settings_.get()));
        fluid_synth_set_interp_method(synth_.get(), -1, FLUID_INTERP_LINEAR);  // a sixth faster
        // FluidSynth explains a missing font in several lines. One is enough.
        fluid_set_log_function(FLUID_ERR, nullptr, nullptr);
        font_ = fluid_synth_sfload(synth_.get(), SoundFont().c_str(), false);
        fluid_set_log_function(FLUID_ERR, &Log, nullptr);
    }
    /// False if the sound font is missing or damaged, which is logged once.
    bool HasInstruments() const {
        if (font_ != FLUID_FAILED) return true;
        static std::once_flag isLogged;
        std::call_once(isLogged, [] {
            EngineLog::Write(LogKind::Error,
                             fmt::format("There is no music: {} can't be read. It belongs to the package "
                                         "musescore-general-soundfont-small.",
                                         SoundFont()));
        });
        return false;
    }

    void Seat(int channel, const MusicTrack& track, const Instrument& instrument) {
        constexpr int drumKits = 128;
        fluid_synth_program_select(synth_.get(), channel, font_, instrument.Drum > 0 ? drumKits : 0,
                                   instrument.Program);
        fluid_synth_set_gen(synth_.get(), channel, GEN_ATTENUATION,
                            -200 * std::log10(track.Gain * instrument.Gain));
        fluid_synth_set_gen(synth_.get(), channel, GEN_PAN, track.Side * 500);
        fluid_synth_set_gen(synth_.get(), channel, GEN_VOLENVRELEASE, 1200 * std::log2(instrument.Ring));
    }

    void Change(const NoteChange& to) {
        if (to.Strength > 0) fluid_synth_noteon(synth_.get(), to.Channel, to.Key, to.Strength);
        else fluid_synth_noteoff(synth_.get(), to.Channel, to.Key);
    }

    /// Plays on until `end`.
    void Play(std::vector<Samples>& sides, std::size_t end) {
        for (Samples& each : sides) each.resize(end);
        const int from = static_cast<int>(played_), count = static_cast<int>(end - played_);
        if (count > 0)
            fluid_synth_write_float(synth_.get(), count, sides[0].data(), from, 1, sides[1].data(), from, 1);
        played_ = end;
    }

private:
    /// For example that the sound font lacks a program.
    static void Log(int, const char* problem, void*) { EngineLog::Write(LogKind::Error, problem); }

    template <auto Delete>
    struct Deleter {
        void operator()(auto* owned) const { Delete(owned); }
    };
    std::unique_ptr<fluid_settings_t, Deleter<delete_fluid_settings>> settings_;
    std::unique_ptr<fluid_synth_t, Deleter<delete_fluid_synth>> synth_;
    int font_ = FLUID_FAILED;
    std::size_t played_ = 0;
};

}  // namespace

Sound Synthesise(const MusicRecipe& music, const Instruments& instruments, const std::stop_token& stop) {
    Band band;
    if (!band.HasInstruments()) return {};
    std::vector<NoteChange> changes;
    int channel = 0;
    for (const MusicTrack& track : music.Tracks) {
        if (stop.stop_requested()) return {};
        const Instrument& instrument = instruments.at(track.Instrument);
        band.Seat(channel, track, instrument);
        AddNotes(track, instrument, music, channel++, changes);
    }
    std::ranges::sort(changes);
    std::vector<Samples> sides(2);
    for (const NoteChange& each : changes) {
        if (stop.stop_requested()) return {};
        band.Play(sides, each.At);
        band.Change(each);
    }
    constexpr int fading = 3 * Sound::Rate;
    band.Play(sides, sides[0].size() + fading);
    AddReverb(sides, music.Room, stop);
    if (stop.stop_requested()) return {};
    for (Samples& side : sides) CloseLoop(side, music.Length());
    return ToSound(sides);
}

}  // namespace kestrova

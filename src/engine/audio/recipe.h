#pragma once

#include "engine/audio/sound.h"
#include "foundation/enum.h"
#include "foundation/json/record.h"

#include <map>
#include <stop_token>

namespace kestrova {

class JsonReader;
class JsonWriter;
template <class T>
struct CodecFor;

/// Pluck is a string that rings out by itself.
ENUM(Wave, Sine, Triangle, Saw, Square, Noise, Pluck)

/// A value that glides: 440, or [900, 300].
struct Sweep {
    float From = 0;
    float To = 0;

    float At(float share) const;  // in even steps of pitch
};
template <>
struct CodecFor<Sweep> {
    static void Read(JsonReader& reader, Sweep& value);
    static void Write(JsonWriter& writer, const Sweep& value);
};

/// One voice of a sound: a wave or noise that swells, dies away and is filtered.
struct SoundLayer {
    RECORD(SoundLayer)
    FIELD(Wave, Wave)
    FIELD(Sweep, Tone, 440, 440)  // Hz; in instruments a factor of the note
    FIELD(float, Glide)           // seconds from one tone to the other; default: all along
    FIELD(float, Delay)
    FIELD(float, Attack, 0.002f)     // seconds to full strength
    FIELD(float, Hold)               // -1: as long as the note
    FIELD(float, Decay, 0.2f)        // seconds to silence
    FIELD(Sweep, Low, 20000, 20000)  // nothing above this, in Hz
    FIELD(float, High)               // nothing below this
    FIELD(Sweep, Wobble)             // [semitones, times a second]
    FIELD(float, Gain, 1)
    FIELD(int, Repeats, 1)
    FIELD(float, Every)  // seconds between repeats

    float Length() const;
};

struct SoundRecipe {
    RECORD(SoundRecipe)
    FIELD(std::vector<SoundLayer>, Layers)
    FIELD(float, Drive)  // warm distortion
    FIELD(float, Room)   // 0..1: the echo of a hall
    FIELD(float, Loop)   // seconds; the end flows into the beginning

    float Length() const;  // without its echo
};

/// The notes of a track, a word for each step: "D2 - . F2+A2 |". "-" goes on, "." rests, "|" helps the eye. Drums play
/// "x", or "o" for a soft beat.
struct Notes {
    struct Note {
        int Step;
        int Steps;  // how long it sounds
        float Hertz;
        float Strength;
    };
    std::vector<Note> All;
    int Steps = 0;

    /// Throws a FormatError that names the word.
    static Notes Parse(std::string_view text);
};
template <>
struct CodecFor<Notes> {
    static void Read(JsonReader& reader, Notes& value);
    static void Write(JsonWriter& writer, const Notes& value);
};

struct MusicTrack {
    RECORD(MusicTrack)
    FIELD(std::string, Instrument)
    FIELD(Notes, Notes)
    FIELD(float, Gain, 1)
    FIELD(float, Side)   // -1 left .. 1 right
    FIELD(int, Step, 4)  // steps in a beat
};

struct MusicRecipe {
    RECORD(MusicRecipe)
    FIELD(float, Volume, 0.5f)
    FIELD(float, Tempo, 100)
    FIELD(float, Room, 0.3f)
    FIELD(int, Beats, 32)  // shorter tracks repeat
    FIELD(bool, Once)      // nothing follows it: a greeting, not a theme
    FIELD(std::vector<MusicTrack>, Tracks)

    float Length() const { return static_cast<float>(Beats) * 60 / Tempo; }
};

using Instruments = std::map<std::string, SoundRecipe, std::less<>>;

/// For any thread. The same seed gives the same sound; the loudest sample always has the same strength.
Sound Make(const SoundRecipe& recipe, std::uint32_t seed = 1);
/// Nothing when it was told to stop.
Sound Make(const MusicRecipe& music, const Instruments& instruments, const std::stop_token& stop);

}  // namespace kestrova

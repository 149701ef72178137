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

/// The waveform. Pluck is a plucked string, which fades by itself.
ENUM(Wave, Sine, Triangle, Saw, Square, Noise, Pluck)

/// A value that can change over time: 440 stays, [900, 300] changes from 900 to 300, [150, 190, 110] reaches 190 in the
/// middle.
struct Sweep {
    float From = 0;
    float To = 0;
    std::vector<float> Between = {};  // reached at equal intervals

    /// The value after `share` of the time, from 0 to 1. The pitch changes evenly, so the value changes exponentially.
    float At(float share) const;
};
template <>
struct CodecFor<Sweep> {
    static void Read(JsonReader& reader, Sweep& value);
    static void Write(JsonWriter& writer, const Sweep& value);
};

/// A frequency that a throat, a mouth or the body of an instrument makes louder.
struct Resonance {
    RECORD(Resonance)
    FIELD(Sweep, Tone, 500, 500)  // Hz; changes in the whole length of the layer
    FIELD(float, Width, 80)       // Hz
    FIELD(float, Gain, 30)        // how much is added: 1 makes the frequency twice as loud, 30 a vowel
};

/// One layer of a sound: a wave or noise with an envelope and filters.
struct SoundLayer {
    RECORD(SoundLayer)
    FIELD(Wave, Wave)
    FIELD(Sweep, Tone, 440, 440)  // Hz
    FIELD(float, Glide)           // seconds in which Tone changes; default: the whole length
    FIELD(float, Delay)
    FIELD(float, Attack, 0.002f)     // seconds to full strength
    FIELD(float, Hold)               // seconds at full strength
    FIELD(float, Decay, 0.2f)        // seconds to silence
    FIELD(Sweep, Low, 20000, 20000)  // low-pass filter, in Hz
    FIELD(float, High)               // high-pass filter, in Hz
    FIELD(Sweep, Wobble)             // vibrato: [semitones, times a second]
    FIELD(float, Rough)              // how uneven the vibrations are: 0.02 for a voice, 0.1 for a hoarse one
    FIELD(float, Breath)             // amount of noise in the wave
    FIELD(std::vector<Resonance>, Resonances)  // a saw wave with two or three of them is a vowel
    FIELD(float, Gain, 1)
    FIELD(int, Repeats, 1)
    FIELD(float, Every)   // seconds between repeats
    FIELD(float, Uneven)  // how much repeats differ in time, pitch and strength, like drops of rain: 0 to 1

    float Length() const;
};

struct SoundRecipe {
    RECORD(SoundRecipe)
    FIELD(std::vector<SoundLayer>, Layers)
    FIELD(float, Drive)  // amount of distortion
    FIELD(float, Room)   // amount of reverb from 0 to 1
    FIELD(float, Loop)   // length of the loop in seconds; 0: plays once

    float Length() const;  // in seconds, without reverb
};

/// The notes of a track, with a word for each step: "D2 - . F2+A2 | %". "-" holds the last notes, "." is a rest, "|"
/// separates bars, "%" repeats the last bar. Drums have "x" for a beat and "o" for a soft one.
struct Notes {
    struct Note {
        int Step;
        int Steps;       // length in steps
        int Key;         // MIDI number: 60 is C4; 0 for drums
        float Strength;  // from 0 to 1
    };
    std::vector<Note> All;
    int Steps = 0;

    /// Throws a FormatError that contains the unknown note.
    static Notes Parse(std::string_view text);
};
template <>
struct CodecFor<Notes> {
    static void Read(JsonReader& reader, Notes& value);
    static void Write(JsonWriter& writer, const Notes& value);
};

/// One of the recorded instruments in the sound font.
struct Instrument {
    RECORD(Instrument)
    FIELD(int, Program)  // its number in General MIDI, from 0; for drums the number of the drum kit
    FIELD(int, Drum)     // the drum's key in the drum kit; 0: not a drum
    FIELD(float, Gain, 1)
    FIELD(float, Ring, 1)  // how long ended notes fade: 2 takes twice as long as usual
};

struct MusicTrack {
    RECORD(MusicTrack)
    FIELD(std::string, Instrument)
    FIELD(Notes, Notes)
    FIELD(float, Gain, 1)
    FIELD(float, Side)   // -1 left .. 1 right
    FIELD(int, Step, 4)  // steps in a beat

    /// Notes are a little uneven and softer between the beats, like those of a human player. Drums are only uneven: their
    /// notes say which are soft.
    float StrengthOf(const Notes::Note& note, int index) const;
};

struct MusicRecipe {
    RECORD(MusicRecipe)
    FIELD(float, Volume, 0.5f)
    FIELD(float, Tempo, 100)
    FIELD(float, Room, 0.3f)
    FIELD(int, Beats, 32)  // length of the music in beats; shorter tracks repeat
    FIELD(int, Phrase)     // length of a phrase in beats; 0: the music always starts from its beginning
    FIELD(bool, Once)      // plays once, and no other clip follows
    FIELD(std::vector<MusicTrack>, Tracks)

    float Length() const { return static_cast<float>(Beats) * 60 / Tempo; }
    /// When the phrase began that plays after `seconds`, in seconds from the music's beginning.
    float StartOfPhrase(float seconds) const;
};

using Instruments = std::map<std::string, Instrument, std::less<>>;

/// Synthesises a sound; can be called in any thread. The same seed gives the same sound. The peak is always equally
/// loud.
Sound Synthesise(const SoundRecipe& recipe, std::uint32_t seed = 1);
/// Plays music with the instruments of the sound font. Returns an empty Sound if `stop` is requested, or if there is no
/// sound font, which is logged.
Sound Synthesise(const MusicRecipe& music, const Instruments& instruments, const std::stop_token& stop);

}  // namespace kestrova

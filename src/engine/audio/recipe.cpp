#include "engine/audio/recipe.h"

#include "foundation/json/register_record.h"

#include <sstream>

namespace kestrova {

void CodecFor<Sweep>::Read(JsonReader& reader, Sweep& value) {
    const bool glides = reader.PeekType() == JsonReader::ValueType::List;
    std::vector<float> all;
    const auto read = [&] {
        all.push_back(static_cast<float>(reader.Double()));
        if (all.back() <= 0) reader.Fail("This value must be above 0.");
    };
    if (!glides) {
        read();
        value = {all[0], all[0]};
        return;
    }
    reader.List(read);
    if (all.size() < 2) reader.Fail("A value glides from one number to another: [900, 300].");
    value = {all.front(), all.back(), {all.begin() + 1, all.end() - 1}};
}

void CodecFor<Sweep>::Write(JsonWriter& writer, const Sweep& value) {
    writer.BeginList();
    writer.Float(value.From);
    for (const float each : value.Between) writer.Float(each);
    writer.Float(value.To);
    writer.EndList();
}

void CodecFor<Notes>::Read(JsonReader& reader, Notes& value) {
    try {
        value = Notes::Parse(reader.Text());
    } catch (const FormatError& error) { reader.Fail(error.what()); }
}

void CodecFor<Notes>::Write(JsonWriter& writer, const Notes&) { writer.Null(); }  // notes are never written

REGISTER_RECORD(Resonance)
REGISTER_RECORD(SoundLayer)
REGISTER_RECORD(SoundRecipe)
REGISTER_RECORD(Instrument)
REGISTER_RECORD(MusicTrack)
REGISTER_RECORD(MusicRecipe)

float Sweep::At(float share) const {
    const std::size_t parts = Between.size() + 1;
    if (parts == 1 && From == To) return From;
    const float place = std::clamp(share, 0.f, 1.f) * static_cast<float>(parts);
    const std::size_t part = std::min(static_cast<std::size_t>(place), parts - 1);
    const float from = part == 0 ? From : Between[part - 1], to = part + 1 == parts ? To : Between[part];
    return from * std::pow(to / from, place - static_cast<float>(part));
}

float SoundLayer::Length() const {
    return Delay + static_cast<float>(Repeats - 1) * Every + Attack + Hold + Decay;
}

float SoundRecipe::Length() const {
    if (Loop > 0) return Loop;
    float longest = 0;
    for (const SoundLayer& each : Layers) longest = std::max(longest, each.Length());
    return longest;
}

float MusicTrack::StrengthOf(const Notes::Note& note, int index) const {
    const float chance =
        static_cast<float>(static_cast<std::uint32_t>(index) * 2654435761u >> 8) / 16777216.f;
    const bool isDrum = note.Key == 0, isOnBeat = note.Step % Step == 0;
    return note.Strength * (isDrum || isOnBeat ? 1 : 0.8f) * (0.86f + 0.14f * chance);
}

float MusicRecipe::StartOfPhrase(float seconds) const {
    const float phrase = static_cast<float>(Phrase) * 60 / Tempo;
    return Phrase > 0 ? std::floor(std::fmod(seconds, Length()) / phrase) * phrase : 0;
}

namespace {

/// The MIDI number of a note like "F#3": a letter, an optional sharp and the octave.
int KeyOf(const std::string& note) {
    static const std::string scale = "C D EF G A B";  // a character for each semitone
    const std::size_t semitone = note[0] == ' ' ? scale.npos : scale.find(note[0]);
    const bool isSharp = note.size() > 2 && note[1] == '#';
    const char octave = note.back();
    if (semitone == scale.npos || note.size() != (isSharp ? 3 : 2) || octave < '0' || octave > '9')
        throw FormatError("There is no note \"" + note + "\".");
    return static_cast<int>(semitone) + isSharp + 12 * (octave - '0' + 1);
}

/// Replaces each bar "%" by the bar before it.
std::string WriteOutRepeats(std::string_view text) {
    std::string whole, bar;
    std::istringstream bars{std::string(text)};
    for (std::string next; std::getline(bars, next, '|'); whole += bar + ' ') {
        std::string word;
        std::istringstream(next) >> word;
        if (word != "%") bar = next;
    }
    return whole;
}

}  // namespace

Notes Notes::Parse(std::string_view text) {
    constexpr float soft = 0.45f;
    Notes notes;
    std::size_t last = 0;  // index of the last word's first note
    std::istringstream words{WriteOutRepeats(text)};
    for (std::string word; words >> word;) {
        const int step = notes.Steps++;
        if (word == "-") {
            for (std::size_t i = last; i < notes.All.size(); ++i) ++notes.All[i].Steps;
            continue;
        }
        last = notes.All.size();
        if (word == ".") continue;
        if (word == "x" || word == "o") {
            notes.All.push_back({step, 1, 0, word == "x" ? 1 : soft});
            continue;
        }
        std::istringstream chord(word);
        for (std::string note; std::getline(chord, note, '+');)
            notes.All.push_back({step, 1, KeyOf(note.empty() ? " " : note), 1});
    }
    return notes;
}

}  // namespace kestrova

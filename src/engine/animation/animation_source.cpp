#include "engine/animation/animation_source.h"

#include "engine/templates/register_component.h"
#include "foundation/json/describe_place.h"

#include <sstream>

namespace kestrova {

template <>
struct CodecFor<NamedKey> {
    static void Read(JsonReader& reader, NamedKey& key) {
        int count = 0;
        reader.List([&] {
            if (count++ == 0) key.At = static_cast<float>(reader.Double());
            else key.Name = reader.Text();
        });
        if (count != 2) reader.Fail("A key is [number, name].");
    }
    static void Write(JsonWriter&, const NamedKey&) {}  // these files are never written
};

template <>
struct CodecFor<ClipEvent> {
    static void Read(JsonReader& reader, ClipEvent& event) {
        int count = 0;
        reader.List([&] {
            if (count == 0) event.Time = static_cast<float>(reader.Double());
            else if (count == 1) event.Operation = reader.Text();
            else if (reader.PeekType() == JsonReader::ValueType::Text) event.Argument.Text = reader.Text();
            else event.Argument.Number = static_cast<float>(reader.Double());
            ++count;
        });
        if (count != 2 && count != 3)
            reader.Fail("An event is [seconds, name] or [seconds, name, text or number].");
    }
    static void Write(JsonWriter&, const ClipEvent&) {}
};

REGISTER_RECORD(PoseRecord)
REGISTER_RECORD(TrackRecord)
REGISTER_RECORD(ClipRecord)
REGISTER_RECORD(StateRecord)
REGISTER_RECORD(LayerRecord)
REGISTER_RECORD(LimbRecord)
REGISTER_RECORD(FigureRecord)
REGISTER_RECORD(AnimationRecord)

std::vector<std::string> Words(std::string_view text) {
    std::istringstream stream{std::string(text)};
    return {std::istream_iterator<std::string>(stream), {}};
}

namespace {

template <class T>
void Overlay(Dictionary<std::string, T>& under, const Dictionary<std::string, T>& over) {
    for (const auto& [name, value] : over) under[name] = value;
}

void Overlay(FigureRecord& under, const FigureRecord& over) {
    const auto take = [](auto& value, const auto& other) {
        if (!other.empty()) value = other;
    };
    take(under.Model, over.Model);
    take(under.Weapon, over.Weapon);
    Overlay(under.Grips, over.Grips);
    take(under.Prefix, over.Prefix);
    take(under.Moves, over.Moves);
    take(under.Limbs, over.Limbs);
}

/// Adds the entries of the extending file `by` to `whole`. They replace entries of the same name.
void Extend(AnimationSource& whole, const AnimationRecord& by) {
    AnimationRecord& under = whole.Record;
    Overlay(under.Figure, by.Figure);
    Overlay(under.Poses, by.Poses);
    Overlay(under.Clips, by.Clips);
    Overlay(under.Parameters, by.Parameters);
    for (const LayerRecord& layer : by.Layers) {
        const auto known = std::ranges::find(under.Layers, layer.Name, &LayerRecord::Name);
        if (known == under.Layers.end()) under.Layers.push_back(layer);
        else Overlay(known->States, layer.States);
    }
    for (const std::string& state : Words(by.Without)) {
        bool isKnown = false;
        for (LayerRecord& layer : under.Layers) isKnown |= layer.States.Remove(state);
        if (!isKnown) whole.Fail("There is no state \"" + state + "\".", {"Without", state});
    }
    under.Name = by.Name;
}

AnimationSource ReadFile(const std::filesystem::path& file, int depth) {
    constexpr int deepest = 8;
    AnimationSource source{.Texts = {{file, ReadTextFile(file)}}};
    AnimationRecord& record = source.Record;
    ReadJson(source.Texts[0].Json,
             [&](JsonReader& reader) { reader.Record(&record, AnimationRecord::Info()); },
             {.Source = file.filename().string(), .AllowsUnknown = false});
    if (record.Name.empty()) record.Name = file.stem().string();
    if (record.Extends.empty()) return source;

    const std::filesystem::path extended = file.parent_path() / (record.Extends + ".json");
    if (depth == deepest) source.Fail("The file extends itself.", {"Extends", record.Extends});
    if (!exists(extended)) source.Fail("There is no such file.", {"Extends", record.Extends});
    AnimationSource whole = ReadFile(extended, depth + 1);
    whole.Texts.insert(whole.Texts.begin(), source.Texts[0]);
    Extend(whole, record);
    return whole;
}

/// The position of the last name of `way` in `json`, or npos. Each name is searched behind the previous name. The last
/// name may also be a word inside a string.
std::size_t Follow(std::string_view json, std::initializer_list<std::string_view> way) {
    std::size_t place = 0;
    for (const std::string_view& name : way) {
        const bool isLast = &name == way.end() - 1;
        const std::size_t quoted = json.find(fmt::format("\"{}\"", name), place);
        place = quoted == json.npos && isLast ? json.find(name, place) : quoted;
        if (place == json.npos) break;
        const std::size_t behind = place + name.size() + 2;
        if (quoted != json.npos && json.substr(behind).starts_with(':'))
            place = behind + 1;  // the name of a member: continue at its value
    }
    return place;
}

}  // namespace

AnimationSource AnimationSource::Read(const std::filesystem::path& file) { return ReadFile(file, 0); }

void AnimationSource::Fail(const std::string& why, std::initializer_list<std::string_view> way) const {
    for (const Text& text : Texts)
        if (const std::size_t place = Follow(text.Json, way); place != std::string::npos)
            throw SerializationError(fmt::format("{}: {} At {}.", text.File.filename().string(), why,
                                                 DescribePlace(text.Json, place)));
    throw SerializationError(fmt::format("{}: {}", Texts[0].File.filename().string(), why));
}

}  // namespace kestrova

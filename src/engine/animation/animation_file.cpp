#include "engine/animation/animation_file.h"

#include "engine/animation/clip_builder.h"
#include "foundation/assets.h"
#include "foundation/parse_number.h"

namespace kestrova {

namespace {

using Condition = Machine::Condition;

class MachineBuilder {
public:
    explicit MachineBuilder(const AnimationSource& source) : source_(source), clips_(source, *machine_) {}

    std::shared_ptr<const Machine> Build() {
        const AnimationRecord& record = source_.Record;
        machine_->Name = record.Name;
        for (const auto& text : source_.Texts) machine_->Files.push_back(text.File);
        for (const auto& [name, first] : record.Parameters) AddParameter({name, NameHash(name), first});
        for (const LayerRecord& layer : record.Layers)
            for (const auto& [name, state] : layer.States)
                for (const std::string& trigger : Words(state.On)) AddTrigger(trigger);
        clips_.Build();
        for (const LayerRecord& layer : record.Layers) AddLayer(layer);
        return machine_;
    }

private:
    using Way = std::initializer_list<std::string_view>;

    void AddParameter(Machine::Parameter parameter) {
        const int known = machine_->Find(parameter.Hash);
        if (known >= 0)
            source_.Fail(fmt::format("\"{}\" and \"{}\" have the same hash.", parameter.Name,
                                     machine_->Parameters[known].Name),
                         {parameter.Name});
        machine_->Parameters.push_back(std::move(parameter));
    }
    void AddTrigger(const std::string& name) {
        const int known = machine_->Find(name);
        if (known >= 0 && machine_->Parameters[known].Name == name)
            machine_->Parameters[known].IsTrigger = true;
        else AddParameter({name, NameHash(name), 0, true});
    }

    int Parameter(const std::string& name, Way way) const {
        const int found = machine_->Find(name);
        if (found < 0) source_.Fail("There is no parameter \"" + name + "\".", way);
        return found;
    }
    const Clip* FindClip(const std::string& name, Way way) const {
        const auto found = machine_->Clips.find(name);
        if (found == machine_->Clips.end()) source_.Fail("There is no clip \"" + name + "\".", way);
        return &found->second;
    }
    int FindState(const LayerRecord& layer, const std::string& name, Way way) const {
        const auto found =
            std::ranges::find(layer.States, name, [](const auto& entry) { return entry.first; });
        if (found == layer.States.end()) source_.Fail("The layer has no state \"" + name + "\".", way);
        return static_cast<int>(found - layer.States.begin());
    }

    void AddLayer(const LayerRecord& from) {
        Machine::Layer& layer = machine_->Layers.emplace_back();
        layer.Name = from.Name;
        layer.Weight = from.Weight;
        layer.Runs = RunsOf(from);
        if (!from.Mirrors.empty()) {
            const auto mirrored = std::ranges::find(source_.Record.Layers, from.Mirrors, &LayerRecord::Name);
            if (mirrored == source_.Record.Layers.end() || !mirrored->Mirrors.empty())
                source_.Fail("There is no such layer to mirror.",
                             {"Layers", from.Name, "Mirrors", from.Mirrors});
            layer.Mirrors = static_cast<int>(mirrored - source_.Record.Layers.begin());
        } else if (from.States.empty()) source_.Fail("The layer has no states.", {"Layers", from.Name});
        for (const auto& [name, state] : from.States) AddState(layer, from, name, state);
    }

    std::vector<PoseRun> RunsOf(const LayerRecord& layer) const {
        if (layer.Bones.empty()) return machine_->AllRuns;
        const Figure& figure = clips_.TheFigure();
        const int top = figure.Find(layer.Bones);
        if (top < 0)
            source_.Fail("There is no bone \"" + layer.Bones + "\".", {"Layers", layer.Name, layer.Bones});
        return machine_->Rig.FindRuns([&](const Channel& channel) {
            if (channel.What != Channel::Kind::Rotation || !channel.Path.starts_with(figure.Prefix))
                return false;
            int bone = figure.Find(channel.Path.substr(figure.Prefix.size()));
            while (bone >= 0 && bone != top) bone = figure.Bones[bone].Parent;
            return bone == top;
        });
    }

    void AddState(Machine::Layer& layer, const LayerRecord& all, const std::string& name,
                  const StateRecord& from) {
        Machine::State& state = layer.States.emplace_back();
        state.Name = name;
        state.Path = NameHash(layer.Name + "." + name);
        state.Speed = from.Speed;
        state.Fade = from.Fade;
        state.Lasts = from.Lasts;
        state.Enter = from.Enter;
        for (const std::string& trigger : Words(from.On)) state.On.push_back(machine_->Find(trigger));
        for (const std::string& other : Words(from.From))
            state.From.push_back(FindState(all, other, {"Layers", layer.Name, name, "From", other}));
        if (!from.SpeedBy.empty())
            state.SpeedBy = Parameter(from.SpeedBy, {"Layers", layer.Name, name, "SpeedBy", from.SpeedBy});
        AddClips(state, layer.Name, from);
        AddConditions(state, layer.Name, from);
        if (from.Then.empty()) return;
        state.Then = FindState(all, from.Then, {"Layers", layer.Name, name, "Then", from.Then});
        if (state.Lasts <= 0 && !state.Clips.empty() && state.Clips[0].Shown->Loops)
            source_.Fail("The clip loops: without \"Lasts\" the state never ends.",
                         {"Layers", layer.Name, name, "Then"});
    }

    void AddClips(Machine::State& state, const std::string& layer, const StateRecord& from) {
        for (const NamedKey& part : from.Blend)
            state.Clips.push_back(
                {part.At, FindClip(part.Name, {"Layers", layer, state.Name, "Blend", part.Name})});
        if (from.Blend.empty()) {
            const std::string& clip = from.Clip.empty() ? state.Name : from.Clip;
            if (clip != "Empty") state.Clips.push_back({0, FindClip(clip, {"Layers", layer, clip})});
        }
        if (from.Blend.empty() != from.BlendBy.empty())
            source_.Fail("\"Blend\" and \"BlendBy\" belong together.", {"Layers", layer, state.Name});
        if (std::ranges::adjacent_find(from.Blend, std::ranges::greater_equal(), &NamedKey::At) !=
            from.Blend.end())
            source_.Fail("The numbers of \"Blend\" must rise.", {"Layers", layer, state.Name, "Blend"});
        if (!from.BlendBy.empty())
            state.BlendBy = Parameter(from.BlendBy, {"Layers", layer, state.Name, "BlendBy", from.BlendBy});
    }

    void AddConditions(Machine::State& state, const std::string& layer, const StateRecord& from) {
        static const std::map<std::string, Condition::Test> tests{{"==", Condition::Test::Equal},
                                                                  {"!=", Condition::Test::Unequal},
                                                                  {">", Condition::Test::Above},
                                                                  {"<", Condition::Test::Below}};
        const std::vector<std::string> words = Words(from.When);
        for (std::size_t i = 0; i < words.size(); i += 3) {
            const auto test = i + 2 < words.size() ? tests.find(words[i + 1]) : tests.end();
            float value = 0;
            if (test == tests.end() || !Parse(words[i + 2], value))
                source_.Fail("Conditions read like \"speed > 0.1\".", {"Layers", layer, state.Name, "When"});
            state.When.push_back(
                {Parameter(words[i], {"Layers", layer, state.Name, "When", words[i]}), test->second, value});
        }
    }

    const AnimationSource& source_;
    std::shared_ptr<Machine> machine_ = std::make_shared<Machine>();
    ClipBuilder clips_;
};

/// Reads an animation file. Adds its name to errors about other files, such as a missing model.
template <class Make>
auto Load(const std::filesystem::path& file, Make make) {
    try {
        const AnimationSource source = AnimationSource::Read(file);
        return make(source);
    } catch (const SerializationError&) {
        throw;  // its text already contains the file and the place
    } catch (const std::exception& error) {
        throw SerializationError(fmt::format("{}: {}", file.filename().string(), error.what()));
    }
}

std::shared_ptr<const Machine> LoadOrLog(const std::string& name) {
    auto damaged = std::make_shared<Machine>();
    damaged->Name = name;
    try {
        damaged->Files.push_back(Assets::File("animation/" + name + ".json"));
        return LoadStateMachine(damaged->Files[0]);
    } catch (const std::exception& error) {
        EngineLog::Write(LogKind::Error, error.what());
        return damaged;
    }
}

std::filesystem::file_time_type LastChange(const Machine& machine) {
    auto latest = std::filesystem::file_time_type::min();
    for (const std::filesystem::path& file : machine.Files) {
        std::error_code gone;
        latest = std::max(latest, last_write_time(file, gone));
    }
    return latest;
}

}  // namespace

std::shared_ptr<const Machine> LoadStateMachine(const std::filesystem::path& file) {
    return Load(file, [](const AnimationSource& source) { return MachineBuilder(source).Build(); });
}

std::shared_ptr<const Machine> FindStateMachine(const std::string& name) {
    struct Known {
        std::shared_ptr<const Machine> Machine;
        std::filesystem::file_time_type Time;
    };
    static std::map<std::string, Known> all;
    Known& known = all[name];
    if (!known.Machine || LastChange(*known.Machine) != known.Time) {
        known.Machine = LoadOrLog(name);
        known.Time = LastChange(*known.Machine);
    }
    return known.Machine;
}

LoadedFigure LoadFigure(const std::filesystem::path& file) {
    return Load(file, [](const AnimationSource& source) {
        Machine unused;
        const ClipBuilder builder(source, unused);
        return LoadedFigure{builder.TheFigure(), builder.Poses()};
    });
}

}  // namespace kestrova

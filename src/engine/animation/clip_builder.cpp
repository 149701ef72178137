#include "engine/animation/clip_builder.h"

#include "engine/render/mesh.h"
#include "foundation/assets.h"

namespace kestrova {

using Kind = Channel::Kind;
using Seam = KeyedValues::Seam;

namespace {

float Dot(const float* a, const float* b) { return a[0] * b[0] + a[1] * b[1] + a[2] * b[2] + a[3] * b[3]; }

/// Chooses the signs of the quaternions so that each key is reached by the shorter rotation. Each key has `width`
/// floats, and its quaternion begins at float `first`.
void TakeShortWay(std::vector<float>& values, std::size_t width, std::size_t first) {
    for (std::size_t here = width + first; here < values.size(); here += width)
        if (Dot(&values[here - width], &values[here]) < 0)
            for (std::size_t i = here; i < here + 4; ++i) values[i] = -values[i];
}

void Split(const std::vector<glm::vec2>& keys, std::vector<float>& times, std::vector<float>& values) {
    for (const glm::vec2& key : keys) {
        times.push_back(key.x);
        values.push_back(key.y);
    }
}

}  // namespace

ClipBuilder::ClipBuilder(const AnimationSource& source, Machine& machine)
    : source_(source), machine_(machine) {
    if (!source.Record.Figure.Model.empty()) ReadFigure();
    for (const auto& [name, pose] : source.Record.Poses) SolvePose(name, pose);
}

void ClipBuilder::ReadFigure() {
    const FigureRecord& from = source_.Record.Figure;
    figure_.Prefix = from.Prefix;
    for (const Mesh::Bone& bone : Assets::Load<Mesh>(from.Model)->Bones) {
        const std::size_t prefix = bone.Name.starts_with(from.Prefix) ? from.Prefix.size() : 0;
        figure_.Bones.push_back({bone.Name.substr(prefix), bone.Parent, bone.Position / UnitsPerCentimetre});
    }
    std::map<std::string, glm::vec3> grips;
    if (!from.Weapon.empty())
        for (const Mesh::Point& point : Assets::Load<Mesh>(from.Weapon)->Points)
            grips[point.Name] = point.Position / UnitsPerCentimetre;
    for (const auto& [name, place] : from.Grips) {
        grips.erase(name);
        if (place) grips[name] = *place;
    }
    figure_.MovingBone = figure_.Find(from.Moves);
    if (figure_.MovingBone < 0)
        source_.Fail("There is no bone \"" + from.Moves + "\".", {"Figure", "Moves", from.Moves});
    for (const LimbRecord& limb : from.Limbs) ReadLimb(limb, grips);
    machine_.Rig = figure_.MakeRig();
}

void ClipBuilder::ReadLimb(const LimbRecord& from, const std::map<std::string, glm::vec3>& grips) {
    std::vector<int> bones;
    for (const std::string& name : Words(from.Bones)) {
        bones.push_back(figure_.Find(name));
        if (bones.back() < 0) source_.Fail("There is no bone \"" + name + "\".", {"Limbs", name});
    }
    if (bones.size() != 3 || figure_.Bones[bones[0]].Parent < 0)
        source_.Fail("A limb has three bones below a body.", {"Limbs", from.Bones});
    Figure::Limb& limb = figure_.Limbs.emplace_back(bones[0], bones[1], bones[2]);
    limb.Bend = from.Bend;
    limb.Palm = from.Palm;
    limb.Fist = FromEuler(from.Fist);
    if (const auto grip = grips.find(from.Grip); grip != grips.end()) limb.Grip = grip->second;
}

void ClipBuilder::SolvePose(const std::string& name, const PoseRecord& pose) {
    if (figure_.Bones.empty()) source_.Fail("Poses need a \"Figure\".", {"Poses"});
    CheckNames(name, pose);
    poses_[name] = CalculatePose(figure_, WithBase(name, pose, 0));
}

void ClipBuilder::CheckNames(const std::string& pose, const PoseRecord& from) const {
    const auto check = [&](const auto& entries, bool isPlace) {
        for (const auto& [name, value] : entries) {
            const int bone = figure_.Find(name);
            if (bone < 0 && name != "Weapon")
                source_.Fail("There is no bone \"" + name + "\".", {"Poses", pose, name});
            const bool isEnd =
                bone == figure_.MovingBone || name == "Weapon" ||
                std::ranges::find(figure_.Limbs, bone, &Figure::Limb::End) != figure_.Limbs.end();
            if (isPlace && !isEnd)
                source_.Fail("Only hips, hands, feet and weapon can be placed.", {"Poses", pose, name});
        }
    };
    check(from.At, true);
    check(from.Face, false);
    check(from.Turn, false);
}

PoseRecord ClipBuilder::WithBase(const std::string& name, const PoseRecord& pose, int depth) const {
    constexpr int deepest = 16;
    if (pose.Base.empty()) return pose;
    const PoseRecord* base = source_.Record.Poses.Find(pose.Base);
    if (!base) source_.Fail("There is no pose \"" + pose.Base + "\".", {"Poses", name, pose.Base});
    if (depth == deepest) source_.Fail("The pose builds on itself.", {"Poses", name});
    PoseRecord whole = WithBase(pose.Base, *base, depth + 1);
    for (const auto part : {&PoseRecord::At, &PoseRecord::Face, &PoseRecord::Turn})
        for (const auto& [bone, value] : pose.*part) (whole.*part)[bone] = value;
    return whole;
}

void ClipBuilder::Build() {
    for (const auto& [name, record] : source_.Record.Clips) {
        Clip& clip = machine_.Clips[name];
        clip.Name = name;
        Build(clip, record);
    }
    machine_.AllRuns = machine_.Rig.FindRuns([](const Channel&) { return true; });
}

void ClipBuilder::Build(Clip& clip, const ClipRecord& from) {
    clip.Loops = from.Loops;
    if (!from.Keys.empty()) AddPoses(clip, from);
    for (const auto& [path, track] : from.Tracks) AddTrack(clip, from, path, track);
    AddCurves(clip, from);
    clip.Events = from.Events;
    std::ranges::stable_sort(clip.Events, {}, &ClipEvent::Time);
    if (!clip.Events.empty()) clip.Length = std::max(clip.Length, clip.Events.back().Time);
    for (std::size_t i = 0; i < machine_.Rig.Channels.size(); ++i) {
        const int first = machine_.Rig.Channels[i].First;
        if (std::ranges::any_of(clip.Tracks, [&](const Clip::Track& track) {
                return first >= track.First && first < track.First + track.Keys.Width();
            }))
            clip.MovedChannels.push_back(i);
    }
}

void ClipBuilder::AddPoses(Clip& clip, const ClipRecord& from) {
    Times times;
    std::vector<float> values;
    for (const NamedKey& key : from.Keys) {
        const auto pose = poses_.find(key.Name);
        if (pose == poses_.end())
            source_.Fail("There is no pose \"" + key.Name + "\".", {"Clips", clip.Name, key.Name});
        times.push_back(key.At);
        values.insert(values.end(), pose->second.begin(), pose->second.end());
    }
    if (clip.Loops && from.Keys.front().Name != from.Keys.back().Name)
        source_.Fail("A clip that loops ends in the pose in which it begins.", {"Clips", clip.Name, "Keys"});
    for (std::size_t bone = 0; bone < figure_.Bones.size(); ++bone)
        TakeShortWay(values, values.size() / times.size(), bone * 4);
    AddKeys(clip, 0, std::move(times), std::move(values), clip.Loops ? Seam::Loops : Seam::Ends,
            from.Straight);
}

void ClipBuilder::AddTrack(Clip& clip, const ClipRecord& from, const std::string& path,
                           const TrackRecord& track) {
    AddVectors(clip, from, path, Kind::Position, track.At);
    AddVectors(clip, from, path, Kind::Rotation, track.Turn);
    AddVectors(clip, from, path, Kind::Scale, track.Size);
    for (const auto& [operation, keys] : track.Calls) {
        const float nothing = 0;
        Times times;
        std::vector<float> values;
        Split(keys, times, values);
        AddKeys(clip, machine_.Rig.Add(Kind::Number, path, &nothing, operation), std::move(times),
                std::move(values), clip.Loops ? Seam::Loops : Seam::Ends, from.Straight);
    }
}

void ClipBuilder::AddVectors(Clip& clip, const ClipRecord& from, const std::string& path, Kind what,
                             const std::vector<glm::vec4>& keys) {
    if (keys.empty()) return;
    Times times;
    std::vector<float> values;
    for (const glm::vec4& key : keys) {
        times.push_back(key.x);
        values.insert(values.end(), {key.y, key.z, key.w});
        if (what != Kind::Rotation) continue;
        const glm::quat turn = FromEuler({key.y, key.z, key.w});
        values.resize(values.size() - 3);
        values.insert(values.end(), {turn.x, turn.y, turn.z, turn.w});
    }
    Seam seam = clip.Loops ? Seam::Loops : Seam::Ends;
    if (what == Kind::Rotation) {
        TakeShortWay(values, 4, 0);
        if (clip.Loops && Dot(values.data(), values.data() + values.size() - 4) < 0) seam = Seam::LoopsTurned;
    }
    const float size = what == Kind::Scale ? 1.f : 0.f, rest[4] = {size, size, size, 1};
    AddKeys(clip, machine_.Rig.Add(what, path, rest), std::move(times), std::move(values), seam,
            from.Straight);
}

void ClipBuilder::AddKeys(Clip& clip, int first, Times times, std::vector<float> values, Seam seam,
                          bool isStraight) {
    CheckTimes(clip, times);
    clip.Length = std::max(clip.Length, times.back());
    const auto pace = isStraight ? KeyedValues::Pace::Straight : KeyedValues::Pace::Eased;
    clip.Tracks.push_back({first, KeyedValues(std::move(times), std::move(values), seam, pace)});
}

void ClipBuilder::AddCurves(Clip& clip, const ClipRecord& from) {
    for (const auto& [name, keys] : from.Curves) {
        const int parameter = machine_.Find(name);
        if (parameter < 0)
            source_.Fail("There is no parameter \"" + name + "\".", {"Clips", clip.Name, "Curves", name});
        Times times;
        std::vector<float> values;
        Split(keys, times, values);
        CheckTimes(clip, times);
        clip.Curves.push_back({parameter, KeyedValues(std::move(times), std::move(values), Seam::Ends,
                                                      KeyedValues::Pace::Straight)});
        if (std::ranges::find(machine_.Driven, parameter) == machine_.Driven.end())
            machine_.Driven.push_back(parameter);
    }
}

void ClipBuilder::CheckTimes(const Clip& clip, const Times& times) const {
    if (times.empty()) source_.Fail("There are no keys.", {"Clips", clip.Name});
    if (std::ranges::adjacent_find(times, std::ranges::greater_equal()) != times.end())
        source_.Fail("The times of keys must rise.", {"Clips", clip.Name});
}

}  // namespace kestrova

#include "engine/animation/rig.h"

#include "engine/animation/animation.h"

namespace kestrova {

using Kind = Channel::Kind;

int Rig::Add(Kind what, const std::string& path, const float* rest, const std::string& operation) {
    for (const Channel& each : Channels)
        if (each.What == what && each.Path == path && each.Operation == operation) return each.First;
    const Channel& added = Channels.emplace_back(what, static_cast<int>(Rest.size()), path, operation);
    Rest.insert(Rest.end(), rest, rest + added.Width());
    return added.First;
}

std::vector<PoseRun> Rig::FindRuns(const std::function<bool(const Channel&)>& isTaken) const {
    std::vector<PoseRun> runs;
    for (const Channel& each : Channels) {
        if (!isTaken(each)) continue;
        const bool isRotation = each.What == Kind::Rotation;
        if (runs.empty() || runs.back().End != each.First || runs.back().AreRotations != isRotation)
            runs.push_back({each.First, each.First, isRotation});
        runs.back().End += each.Width();
    }
    return runs;
}

void Blend(const std::vector<PoseRun>& runs, const float* from, const float* to, float share, float* out) {
    for (const PoseRun& run : runs) {
        if (!run.AreRotations) {
            for (int i = run.First; i < run.End; ++i) out[i] = from[i] + (to[i] - from[i]) * share;
            continue;
        }
        for (int i = run.First; i < run.End; i += 4) {
            const float *a = from + i, *b = to + i;
            const float side = a[0] * b[0] + a[1] * b[1] + a[2] * b[2] + a[3] * b[3];
            const float keep = 1 - share, take = side < 0 ? -share : share;
            for (int j = 0; j < 4; ++j) out[i + j] = a[j] * keep + b[j] * take;
        }
    }
}

static Handle<SceneObject> FindBelow(const SceneObject& object, const std::string& name) {
    for (int i = 0; i < object.ChildCount(); ++i) {
        SceneObject& child = object.Child(i);
        if (child.Name == name) return child;
        if (const auto found = FindBelow(child, name)) return found;
    }
    return {};
}

void BoundRig::Bind(const Rig& rig, SceneObject& root) {
    objects_.clear();
    for (const Channel& each : rig.Channels) {
        Handle<SceneObject> target = root;
        if (!each.Path.empty()) target = root.FindChild(each.Path);
        if (!target) target = FindBelow(root, each.Path);
        objects_.push_back(target);
    }
}

void BoundRig::Apply(const Rig& rig, const float* pose) {
    for (std::size_t i = 0; i < objects_.size(); ++i) Apply(rig, pose, i);
}

void BoundRig::Apply(const Rig& rig, const float* pose, std::size_t index) {
    SceneObject* object = objects_[index].Get();
    if (!object) return;  // this model lacks the part
    const Channel& channel = rig.Channels[index];
    const float* v = pose + channel.First;
    switch (channel.What) {
        case Kind::Position: object->SetLocalPosition({v[0], v[1], v[2]}); break;
        case Kind::Rotation:
            object->SetLocalRotation(glm::normalize(glm::quat(v[3], v[0], v[1], v[2])));
            break;
        case Kind::Scale: object->SetLocalScale({v[0], v[1], v[2]}); break;
        case Kind::Number: Animation::Post(*object, channel.Operation, {.Number = *v}); break;
    }
}

void BoundRig::ReadPose(const Rig& rig, float* pose) const {
    for (std::size_t i = 0; i < objects_.size(); ++i) {
        const SceneObject* object = objects_[i].Get();
        if (!object) continue;
        const auto& [place, turn, size] = object->Local();
        float* v = pose + rig.Channels[i].First;
        switch (rig.Channels[i].What) {
            case Kind::Position: std::copy_n(&place.x, 3, v); break;
            case Kind::Rotation: v[0] = turn.x, v[1] = turn.y, v[2] = turn.z, v[3] = turn.w; break;
            case Kind::Scale: std::copy_n(&size.x, 3, v); break;
            case Kind::Number: break;
        }
    }
}

}  // namespace kestrova

#pragma once

#include "engine/scene_object.h"

namespace kestrova {

/// One thing that clips can move: the place, rotation or size of an object, or a number that it is called with.
struct Channel {
    enum class Kind : std::uint8_t { Position, Rotation, Scale, Number } What;
    int First = 0;          // of its floats in a pose
    std::string Path;       // from the animated object; "" is itself
    std::string Operation;  // of a Number

    int Width() const { return What == Kind::Rotation ? 4 : What == Kind::Number ? 1 : 3; }
};

/// Neighbouring floats of a pose that are mixed alike.
struct PoseRun {
    int First, End;
    bool AreRotations;
};

/// All that a set of clips can move. A pose is a row of floats with the values of its channels.
struct Rig {
    std::vector<Channel> Channels;
    std::vector<float> Rest;  // shows where a clip says nothing

    /// Gives the channel's first float; a known channel is used again.
    int Add(Channel::Kind what, const std::string& path, const float* rest,
            const std::string& operation = {});
    std::vector<PoseRun> Runs(const std::function<bool(const Channel&)>& isTaken) const;
};

/// from + (to - from) * share; rotations go the short way and are not normalised yet.
void Blend(const std::vector<PoseRun>& runs, const float* from, const float* to, float share, float* out);

/// The objects that a rig moves, found once by their paths or, like bones, by their names alone.
class BoundRig {
public:
    void Bind(const Rig& rig, SceneObject& root);
    void Apply(const Rig& rig, const float* pose);
    void Apply(const Rig& rig, const float* pose, std::size_t channel);
    void Read(const Rig& rig, float* pose) const;  // how things stand now

private:
    std::vector<Handle<SceneObject>> objects_;
};

}  // namespace kestrova

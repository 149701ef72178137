#pragma once

#include "engine/scene_object.h"

namespace kestrova {

/// A value that clips can animate: an object's position, rotation or scale, or a number that one of its functions gets.
struct Channel {
    enum class Kind : std::uint8_t { Position, Rotation, Scale, Number } What;
    int First = 0;          // index of its first float in a pose
    std::string Path;       // relative to the animated object; "" is that object
    std::string Operation;  // for Number: the function that gets it

    int Width() const { return What == Kind::Rotation ? 4 : What == Kind::Number ? 1 : 3; }
};

/// A range of floats in a pose. They are mixed as quaternions or as plain numbers.
struct PoseRun {
    int First, End;
    bool AreRotations;
};

/// All channels that a set of clips can animate. A pose is an array of floats with the channels' values.
struct Rig {
    std::vector<Channel> Channels;
    std::vector<float> Rest;  // the pose of channels that a clip doesn't animate

    /// Returns the index of the channel's first float. Reuses an existing channel.
    int Add(Channel::Kind what, const std::string& path, const float* rest,
            const std::string& operation = {});
    std::vector<PoseRun> FindRuns(const std::function<bool(const Channel&)>& isTaken) const;
};

/// Calculates from + (to - from) * share. Rotations take the shorter way and are not normalised.
void Blend(const std::vector<PoseRun>& runs, const float* from, const float* to, float share, float* out);

/// The objects that a rig moves. Bind finds them by their paths or, as for bones, by their names alone.
class BoundRig {
public:
    void Bind(const Rig& rig, SceneObject& root);
    void Apply(const Rig& rig, const float* pose);
    void Apply(const Rig& rig, const float* pose, std::size_t channel);
    void ReadPose(const Rig& rig, float* pose) const;  // reads the objects' present pose

private:
    std::vector<Handle<SceneObject>> objects_;
};

}  // namespace kestrova

#pragma once

#include "engine/animation/keyed_values.h"
#include "engine/animation/rig.h"

namespace kestrova {

/// Calls the animated object by name at a moment of its clip.
struct ClipEvent {
    float Time = 0;
    std::string Operation;
    CallArgument Argument;
};

/// A motion with a name. Made when its file is read, then only read.
struct Clip {
    struct Track {
        int First;  // float of the pose
        KeyedValues Keys;
    };
    struct Curve {
        int Parameter;  // of the machine that is driven
        KeyedValues Keys;
    };

    std::string Name;
    float Length = 0;
    bool Loops = false;
    std::vector<Track> Tracks;
    std::vector<std::size_t> Moves;  // the rig's channels that the tracks fill
    std::vector<Curve> Curves;
    std::vector<ClipEvent> Events;  // by time

    /// Writes what the clip moves, and nothing else.
    void Sample(float time, float* pose) const {
        for (const Track& track : Tracks) track.Keys.Sample(time, pose + track.First);
    }
    /// Gives the time after `step` seconds and posts the events on the way, each once, one at the very end included.
    float Advance(float time, float step, SceneObject& object) const;

private:
    void PostEvents(float from, float to, SceneObject& object) const;  // `to` counts only if it is the end
};

}  // namespace kestrova

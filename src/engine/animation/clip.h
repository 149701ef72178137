#pragma once

#include "engine/animation/keyed_values.h"
#include "engine/animation/rig.h"

namespace kestrova {

/// Raises the event Called(Operation) of the animated object when its clip reaches Time.
struct ClipEvent {
    float Time = 0;
    std::string Operation;
    CallArgument Argument;
};

/// A named animation clip. It never changes after its file is loaded.
struct Clip {
    struct Track {
        int First;  // index of the track's first float in a pose
        KeyedValues Keys;
    };
    struct Curve {
        int Parameter;  // index of the state machine's parameter that the curve sets
        KeyedValues Keys;
    };

    std::string Name;
    float Length = 0;
    bool Loops = false;
    std::vector<Track> Tracks;
    std::vector<std::size_t> MovedChannels;  // indices of the rig's channels that the tracks move
    std::vector<Curve> Curves;
    std::vector<ClipEvent> Events;  // sorted by time

    /// Writes the pose at `time`, but only the values that the clip moves.
    void Sample(float time, float* pose) const {
        for (const Track& track : Tracks) track.Keys.Sample(time, pose + track.First);
    }
    /// Returns the position in the clip after `step` more seconds. Posts each event in between once, even one at the
    /// clip's end.
    float Advance(float time, float step, SceneObject& object) const;

private:
    /// Posts the events between `from` and `to`. An event exactly at `to` is only posted if `to` is the clip's end.
    void PostEvents(float from, float to, SceneObject& object) const;
};

}  // namespace kestrova

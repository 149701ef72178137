#pragma once

#include "engine/animation/clip.h"
#include "engine/animation/name_hash.h"

#include <filesystem>
#include <map>

namespace kestrova {

/// An authored state machine with its clips, shared by all who run it. Made when its file is read, then only read.
struct Machine {
    struct Parameter {
        std::string Name;
        NameHash Hash;
        float First = 0;  // its value at the start, and whenever no clip drives it
        bool IsTrigger = false;
    };
    struct Condition {
        enum class Test : std::uint8_t { Equal, Unequal, Above, Below };
        int Parameter;
        Test Is;
        float Value;

        bool Holds(const std::vector<float>& values) const;
    };
    struct ClipAt {
        float Value;  // of the parameter that mixes
        const Clip* Shown;
    };
    struct State {
        std::string Name;
        NameHash Path;              // of "Layer.State"
        std::vector<ClipAt> Clips;  // none: the layer shows nothing
        int BlendBy = -1;           // parameter that mixes the clips
        int SpeedBy = -1;           // parameter that multiplies the speed
        float Speed = 1;
        float Fade = 0;   // seconds to come in
        int Then = -1;    // the state after the clip's end; none: it stays
        float Lasts = 0;  // seconds until then, for clips that loop
        std::vector<int> On;
        std::vector<Condition> When;
        std::vector<int> From;  // none: out of all states
        std::string Enter;      // called on entry

        /// Two neighbours among the clips, and how much of the second shows.
        struct Mix {
            const Clip* Low;
            const Clip* High;
            float Share;

            float Length() const { return Low->Length + (High->Length - Low->Length) * Share; }
        };
        Mix MixFor(const std::vector<float>& values) const;
        float Length() const { return Clips.empty() ? 0 : Clips[0].Shown->Length; }
    };
    struct Layer {
        std::string Name;
        std::vector<State> States;  // the first one plays at the start
        std::vector<PoseRun> Runs;  // what it moves
        int Mirrors = -1;           // shows that layer's motion on its own bones
        float Weight = 1;
    };

    std::string Name;
    std::vector<std::filesystem::path> Files;  // of which it was made
    Rig Rig;
    std::vector<PoseRun> AllRuns;
    std::vector<Parameter> Parameters;
    std::vector<int> Driven;  // parameters that clips drive
    std::vector<Layer> Layers;
    std::map<std::string, Clip, std::less<>> Clips;

    int Find(NameHash parameter) const;  // -1: none
};

}  // namespace kestrova

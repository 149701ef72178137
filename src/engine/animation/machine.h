#pragma once

#include "engine/animation/clip.h"
#include "engine/animation/name_hash.h"

#include <filesystem>
#include <map>

namespace kestrova {

/// An animation state machine with its clips. All animators of its file share it, so it never changes after loading.
struct Machine {
    struct Parameter {
        std::string Name;
        NameHash Hash;
        float First = 0;  // the initial value, also of a driven parameter while no clip sets it
        bool IsTrigger = false;
    };
    struct Condition {
        enum class Test : std::uint8_t { Equal, Unequal, Above, Below };
        int Parameter;
        Test Is;
        float Value;

        bool IsMet(const std::vector<float>& values) const;
    };
    struct ClipAt {
        float Value;  // value of the parameter BlendBy at which only this clip is visible
        const Clip* Shown;
    };
    struct State {
        std::string Name;
        NameHash Path;              // the hash of "Layer.State"
        std::vector<ClipAt> Clips;  // empty: the layer shows nothing
        int BlendBy = -1;           // parameter that mixes the clips
        int SpeedBy = -1;           // parameter that multiplies the speed
        float Speed = 1;
        float Fade = 0;   // seconds of the fade into the state
        int Then = -1;    // the next state after the clip's end; -1: this state continues
        float Lasts = 0;  // seconds until Then, for clips that loop
        std::vector<int> On;
        std::vector<Condition> When;
        std::vector<int> From;  // states from which this one can be entered; empty: all
        std::string Enter;      // function to call when the state is entered

        /// The two clips to mix, and the weight of High from 0 to 1.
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
        std::vector<State> States;  // the first state plays at the start
        std::vector<PoseRun> Runs;  // the parts of a pose that the layer moves
        int Mirrors = -1;           // layer whose motion this one copies to its own bones; -1: none
        float Weight = 1;
    };

    std::string Name;
    std::vector<std::filesystem::path> Files;  // the files from which the machine was loaded
    Rig Rig;
    std::vector<PoseRun> AllRuns;
    std::vector<Parameter> Parameters;
    std::vector<int> Driven;  // parameters that clips' curves set
    std::vector<Layer> Layers;
    std::map<std::string, Clip, std::less<>> Clips;

    int Find(NameHash parameter) const;  // -1 if there is no such parameter
};

}  // namespace kestrova

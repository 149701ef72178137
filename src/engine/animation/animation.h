#pragma once

#include "engine/engine.h"

namespace kestrova {

class Animator;
class ClipPlayer;

/// The frame's animation step: moves all running animators and clip players on, then makes the calls of their clips.
/// All poses stand by then, and handlers may do anything, destroying animated objects included.
class Animation {
public:
    Animation() : motion_(Engine::Get().Motion.Connect(&Animation::Step)) {}

    /// Calls the object by name at the end of the step.
    static void Post(SceneObject& object, const std::string& operation, const CallArgument& argument = {}) {
        calls_.push_back({object, operation, argument});
    }
    static void MakeCalls();

private:
    friend class Animator;
    friend class ClipPlayer;
    struct Call {
        Handle<SceneObject> Object;
        std::string Operation;
        CallArgument Argument;
    };
    static void Step();

    static inline std::vector<Animator*> animators_;  // the running ones
    static inline std::vector<ClipPlayer*> players_;
    static inline std::vector<Call> calls_;
    Connection motion_;
};

}  // namespace kestrova

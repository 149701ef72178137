#pragma once

#include "engine/engine.h"

namespace kestrova {

class Animator;
class ClipPlayer;

/// The frame's animation step: advances all running animators and clip players, then raises the events of their clips.
/// All poses are applied by then, so a handler may even destroy animated objects.
class Animation {
public:
    Animation() : motion_(Engine::Get().Motion.Connect(&Animation::Step)) {}

    /// Raises the object's event Called(operation) at the end of the animation step.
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

    static inline std::vector<Animator*> animators_;  // only running ones
    static inline std::vector<ClipPlayer*> players_;
    static inline std::vector<Call> calls_;
    Connection motion_;
};

}  // namespace kestrova

#include "engine/animation/animation.h"

#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"

namespace kestrova {

void Animation::Step() {
    const float seconds = GameClock().Delta;
    for (Animator* each : animators_) each->Advance(seconds);
    for (ClipPlayer* each : players_) each->Advance(seconds);
    MakeCalls();
}

void Animation::MakeCalls() {
    for (const Call& call : std::exchange(calls_, {}))
        if (call.Object)
            RunGuarded([&] { call.Object->Called(call.Operation).Raise(call.Argument); },
                       [&] {
                           return fmt::format("animation call {} of {}", call.Operation,
                                              call.Object ? call.Object->Path() : "an object that is gone");
                       });
}

}  // namespace kestrova

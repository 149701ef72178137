#pragma once

#include "engine/engine.h"

#include <functional>
#include <vector>

namespace kestrova::platform {

/// Calls functions after a delay in real seconds. A long frame counts as Clock::LongestFrame, so that nothing is overdue
/// when the player returns to a phone's game after a pause. The functions run in the input step, like answers to
/// requests.
class DelayedCalls {
public:
    DelayedCalls() {
        frame_ = Engine::Get().Input.Connect([this] { Advance(); });
    }
    void Call(double seconds, std::function<void()> action) {
        waiting_.push_back({GameClock().SeenNow + seconds, std::move(action)});
    }
    void Clear() { waiting_.clear(); }  // cancels all calls that have not run yet

private:
    struct Waiting {
        double At;
        std::function<void()> Action;
    };
    void Advance() {
        const double now = GameClock().SeenNow;
        for (std::size_t i = 0; i < waiting_.size();) {
            if (waiting_[i].At > now) {
                ++i;
                continue;
            }
            const std::function<void()> action = std::move(waiting_[i].Action);
            waiting_.erase(waiting_.begin() + std::ptrdiff_t(i));
            RunGuarded(action, [] { return "What was to come later"; });
        }
    }

    std::vector<Waiting> waiting_;
    Connection frame_;
};

}  // namespace kestrova::platform

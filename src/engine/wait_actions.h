#pragma once

#include "engine/core.h"
#include "foundation/sequence/executing_action.h"

namespace kestrova {

/// Waits as long as its component runs; when that ends, nothing goes on.
class WaitAction : public ExecutingAction {
public:
    explicit WaitAction(Component& context) : context_(&context) {}
    void TryInterrupt() override;

protected:
    void WaitFor(Wait wait);

private:
    Handle<Component> context_;
    RoutineHandle running_;
};

class WaitForSecondsAction : public WaitAction {
public:
    WaitForSecondsAction(Component& context, float time) : WaitAction(context), time_(time) {}
    void Execute() override { WaitFor(Seconds(time_)); }

private:
    float time_;  // of the game
};

class WaitFramesAction : public WaitAction {
public:
    WaitFramesAction(Component& context, int framesCount) : WaitAction(context), framesCount_(framesCount) {}
    void Execute() override;

private:
    int framesCount_;  // below 1: it goes on at once
};

namespace ExecutingActionsUtils {
/// Interrupt what it gives, and the function is not called.
ExecutingAction::Pointer ExecuteDelayed(Component& context, std::function<void()> action, float delay);
}  // namespace ExecutingActionsUtils

}  // namespace kestrova

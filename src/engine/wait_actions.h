#pragma once

#include "engine/core.h"
#include "foundation/sequence/executing_action.h"

namespace kestrova {

/// Waits in a routine of `context`. If the object of `context` is deactivated or destroyed meanwhile, the next actions
/// never run.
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
    float time_;  // game time
};

class WaitFramesAction : public WaitAction {
public:
    WaitFramesAction(Component& context, int framesCount) : WaitAction(context), framesCount_(framesCount) {}
    void Execute() override;

private:
    int framesCount_;  // 0 or less: the next actions run at once
};

namespace ExecutingActionsUtils {
/// Calls `action` after `delay` seconds of game time. Interrupt the returned action to cancel the call.
ExecutingAction::Pointer ExecuteDelayed(Component& context, std::function<void()> action, float delay);
}  // namespace ExecutingActionsUtils

}  // namespace kestrova

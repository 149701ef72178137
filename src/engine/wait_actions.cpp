#include "engine/wait_actions.h"

namespace kestrova {

void WaitAction::WaitFor(Wait wait) {
    if (!context_) return;
    const auto self = std::static_pointer_cast<WaitAction>(shared_from_this());
    running_ = context_->StartRoutine([self, wait]() -> Routine {
        co_await wait;
        self->running_ = {};
        self->InvokeNextActions();
    });
}

void WaitAction::TryInterrupt() { std::exchange(running_, {}).Stop(); }

void WaitFramesAction::Execute() {
    if (framesCount_ < 1) InvokeNextActions();
    else WaitFor(Frames(framesCount_));
}

ExecutingAction::Pointer ExecutingActionsUtils::ExecuteDelayed(Component& context,
                                                               std::function<void()> action, float delay) {
    auto sequence = std::make_shared<LinearMultyAction>(
        ExecutingAction::Actions{std::make_shared<WaitForSecondsAction>(context, delay),
                                 std::make_shared<FunctionalityAction>(std::move(action))});
    sequence->Execute();
    return sequence;
}

}  // namespace kestrova

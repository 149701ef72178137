#include "foundation/sequence/executing_action.h"

namespace kestrova {

ExecutingAction::Pointer ExecutingAction::Empty() { return std::make_shared<FunctionalityAction>(nullptr); }

void ExecutingAction::InvokeNextActions() {
    // A copy, because an action may change the list or destroy this object
    const Actions next = NextActions();
    for (const Pointer& action : next)
        if (action) action->Execute();
}

void ExecutingAction::TryInterrupt() {
    const Actions next = NextActions();
    for (const Pointer& action : next)
        if (action) action->TryInterrupt();
    nextActions_.clear();
}

void FunctionalityAction::Execute() {
    if (function_) function_();
    InvokeNextActions();
}

void CounterAction::Execute() {
    if (++executionTimes_ >= Count) InvokeNextActions();
}

LinearMultyAction::LinearMultyAction(Actions actions) {
    if (actions.empty()) actions.push_back(Empty());
    for (std::size_t i = 1; i < actions.size(); ++i) actions[i - 1]->AddNextRange({actions[i]});
    firstAction_ = actions.front();
    lastAction_ = actions.back();
}

void LinearMultyAction::ExecuteSequence(Actions actions) {
    std::make_shared<LinearMultyAction>(std::move(actions))->Execute();
}

void LinearMultyAction::AddNextRange(Actions nextActions) {
    if (!nextActions.empty()) lastAction_->AddNextRange(std::move(nextActions));
}

ParallelMultyAction::ParallelMultyAction(Actions actions) : firstActions_(std::move(actions)) {
    if (firstActions_.empty()) firstActions_.push_back(Empty());
    lastAction_ = std::make_shared<CounterAction>(int(firstActions_.size()));
    for (const Pointer& action : firstActions_) action->AddNextRange({lastAction_});
}

void ParallelMultyAction::Execute() {
    const Actions branches = firstActions_;
    for (const Pointer& action : branches) action->Execute();
}

void ParallelMultyAction::AddNextRange(Actions nextActions) {
    if (!nextActions.empty()) lastAction_->AddNextRange(std::move(nextActions));
}

}  // namespace kestrova

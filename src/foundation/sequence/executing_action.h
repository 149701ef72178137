#pragma once

#include <functional>
#include <memory>
#include <vector>

namespace kestrova {

/// A step of something that happens: it ends at once or after a while, and then starts the next ones. Steps are made for
/// one run.
class ExecutingAction : public std::enable_shared_from_this<ExecutingAction> {
public:
    using Pointer = std::shared_ptr<ExecutingAction>;
    using Actions = std::vector<Pointer>;

    ExecutingAction() = default;
    ExecutingAction(const ExecutingAction&) = delete;
    ExecutingAction& operator=(const ExecutingAction&) = delete;
    virtual ~ExecutingAction() = default;

    static Pointer Empty();  // does nothing and goes on

    virtual const Actions& NextActions() const { return nextActions_; }
    virtual void Execute() = 0;
    /// Cuts off what has not begun. A step that waits stops waiting.
    virtual void TryInterrupt();
    /// In place of the others.
    virtual void AddNextRange(Actions nextActions) { nextActions_ = std::move(nextActions); }

protected:
    void InvokeNextActions();

private:
    Actions nextActions_;
};

/// Calls a function.
class FunctionalityAction : public ExecutingAction {
public:
    explicit FunctionalityAction(std::function<void()> function) : function_(std::move(function)) {}
    void Execute() override;

private:
    std::function<void()> function_;
};

/// Goes on when it has been reached Count times.
class CounterAction : public ExecutingAction {
public:
    explicit CounterAction(int count) : Count(count) {}
    void Execute() override;
    int Count;

private:
    int executionTimes_ = 0;
};

/// One step after the other. Without any it ends at once.
class LinearMultyAction : public ExecutingAction {
public:
    explicit LinearMultyAction(Actions actions);
    static void ExecuteSequence(Actions actions);

    const Actions& NextActions() const override { return lastAction_->NextActions(); }
    void Execute() override { firstAction_->Execute(); }
    void TryInterrupt() override { firstAction_->TryInterrupt(); }
    void AddNextRange(Actions nextActions) override;

private:
    Pointer firstAction_, lastAction_;
};

/// All at once; it goes on when the last one has ended.
class ParallelMultyAction : public ExecutingAction {
public:
    explicit ParallelMultyAction(Actions actions);

    const Actions& NextActions() const override { return lastAction_->NextActions(); }
    void Execute() override;
    void AddNextRange(Actions nextActions) override;

private:
    Actions firstActions_;
    std::shared_ptr<CounterAction> lastAction_;
};

}  // namespace kestrova

#pragma once

#include <functional>
#include <memory>
#include <vector>

namespace kestrova {

/// A step of a sequence. When it completes, at once or later, it starts the next steps. Each object runs once.
class ExecutingAction : public std::enable_shared_from_this<ExecutingAction> {
public:
    using Pointer = std::shared_ptr<ExecutingAction>;
    using Actions = std::vector<Pointer>;

    ExecutingAction() = default;
    ExecutingAction(const ExecutingAction&) = delete;
    ExecutingAction& operator=(const ExecutingAction&) = delete;
    virtual ~ExecutingAction() = default;

    static Pointer Empty();  // completes at once without doing anything

    virtual const Actions& NextActions() const { return nextActions_; }
    virtual void Execute() = 0;
    /// Cancels the steps after this one. A wait cancels only itself: if it is already over, the steps after it still
    /// run.
    virtual void TryInterrupt();
    /// Sets the steps to start when this step completes. Replaces the earlier ones, despite its name.
    virtual void AddNextRange(Actions nextActions) { nextActions_ = std::move(nextActions); }

protected:
    void InvokeNextActions();

private:
    Actions nextActions_;
};

/// A step that calls a function.
class FunctionalityAction : public ExecutingAction {
public:
    explicit FunctionalityAction(std::function<void()> function) : function_(std::move(function)) {}
    void Execute() override;

private:
    std::function<void()> function_;
};

/// A step that completes when Execute has been called Count times. Used to wait for parallel steps.
class CounterAction : public ExecutingAction {
public:
    explicit CounterAction(int count) : Count(count) {}
    void Execute() override;
    int Count;

private:
    int executionTimes_ = 0;
};

/// Runs steps one after the other. Completes at once if it has none.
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

/// Runs steps side by side and completes when the last one has completed.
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

#pragma once

#include "foundation/timers/runnable.h"

namespace kestrova {

/// An owner of processes, such as the army or the arena.
class IHasRunnables {
public:
    virtual ~IHasRunnables() = default;
    /// A new list at each call, because handlers may change the original
    virtual Runnables GetRunnables() const = 0;
};

/// Raises an event once a second of game time.
class IMetronome {
public:
    virtual ~IMetronome() = default;
    virtual float TickIntervalSeconds() const = 0;
    Event<> Tick;
};

/// At each tick of the metronome, completes all processes whose time is over. Declare the scheduler after the
/// registered owners, so that it is destroyed before them.
class Scheduler {
public:
    explicit Scheduler(IMetronome& metronome);
    void Register(const IHasRunnables& entity) { entities_->push_back(&entity); }
    void Clear();

private:
    using Entities = std::vector<const IHasRunnables*>;
    static void CheckRunnables(const std::shared_ptr<Entities>& entities);

    /// Shared, because a handler may destroy the scheduler during CheckRunnables, which still needs the list.
    std::shared_ptr<Entities> entities_ = std::make_shared<Entities>();
    Connection tick_;
};

}  // namespace kestrova

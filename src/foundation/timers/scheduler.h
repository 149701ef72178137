#pragma once

#include "foundation/timers/runnable.h"

namespace kestrova {

/// An owner of processes, such as the army or the arena.
class IHasRunnables {
public:
    virtual ~IHasRunnables() = default;
    virtual Runnables GetRunnables() const = 0;  // a new list, since handlers may change the processes
};

/// Raises an event once a second of game time.
class IMetronome {
public:
    virtual ~IMetronome() = default;
    virtual float TickIntervalSeconds() const = 0;
    Event<> Tick;
};

/// Completes all processes that are ready, at each tick of the metronome. Declare it after the owners registered with it.
class Scheduler {
public:
    explicit Scheduler(IMetronome& metronome);
    void Register(const IHasRunnables& entity) { entities_->push_back(&entity); }
    void Clear();

private:
    using Entities = std::vector<const IHasRunnables*>;
    static void CheckRunnables(const std::shared_ptr<Entities>& entities);

    /// Shared: a handler may destroy the scheduler while it visits them
    std::shared_ptr<Entities> entities_ = std::make_shared<Entities>();
    Connection tick_;
};

}  // namespace kestrova

#pragma once

#include "foundation/timers/runnable.h"

namespace kestrova {

/// Somebody with processes: the army, the arena, a battle that is being prepared.
class IHasRunnables {
public:
    virtual ~IHasRunnables() = default;
    virtual Runnables GetRunnables() const = 0;  // a new list each time: handlers may change anything
};

/// Ticks once a second of the game.
class IMetronome {
public:
    virtual ~IMetronome() = default;
    virtual float TickIntervalSeconds() const = 0;
    Event<> Tick;
};

/// Completes, at every tick, all processes that are ready. Declare it after the owners that it knows.
class Scheduler {
public:
    explicit Scheduler(IMetronome& metronome);
    void Register(const IHasRunnables& entity) { entities_->push_back(&entity); }
    void Clear();

private:
    using Entities = std::vector<const IHasRunnables*>;
    static void CheckRunnables(const std::shared_ptr<Entities>& entities);

    std::shared_ptr<Entities> entities_ = std::make_shared<Entities>();  // a handler may end the scheduler
    Connection tick_;
};

}  // namespace kestrova

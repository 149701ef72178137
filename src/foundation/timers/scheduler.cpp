#include "foundation/timers/scheduler.h"

namespace kestrova {

Scheduler::Scheduler(IMetronome& metronome) {
    tick_ = metronome.Tick.Connect([entities = entities_] { CheckRunnables(entities); });
}

void Scheduler::Clear() {
    entities_->clear();
    tick_.Disconnect();
}

void Scheduler::CheckRunnables(const std::shared_ptr<Entities>& entities) {
    const std::shared_ptr<Entities> held = entities;
    // Iterate by index, because Complete may register further entities. They are visited, too.
    for (std::size_t i = 0; i < held->size(); ++i)
        for (const std::shared_ptr<IRunnable>& runnable : (*held)[i]->GetRunnables())
            if (runnable->ReadyToComplete()) runnable->Complete();
}

}  // namespace kestrova

#include "engine/routine.h"

#include "engine/engine.h"

namespace kestrova {

bool Wait::IsOver() const {
    const Engine& engine = Engine::Get();
    return Frame <= engine.Clock.Frame && Time <= engine.Clock.Now && RealTime <= engine.Clock.RealNow &&
           ScenesLoaded <= engine.ScenesLoaded() && (!Condition || Condition(Context));
}

bool Wait::await_ready() const { return !IsAfterDrawing && !Routines::Get().Current().IsStopped && IsOver(); }
void Wait::await_suspend(std::coroutine_handle<>) const { Routines::Get().Current().Next = *this; }

Wait NextFrame() { return Frames(1); }
Wait Frames(int count) { return {.Frame = GameClock().Frame + std::uint64_t(std::max(count, 0))}; }
Wait Seconds(double time) { return {.Frame = GameClock().Frame + 1, .Time = GameClock().Now + time}; }
Wait RealSeconds(double time) { return {.RealTime = GameClock().RealNow + time}; }
Wait EndOfFrame() {
    // If this frame is already drawn, waits for the end of the next frame.
    const bool isDrawn = Routines::Get().isAfterDrawing_;
    return {.Frame = GameClock().Frame + (isDrawn ? 1 : 0), .IsAfterDrawing = true};
}

void Routine::await_suspend(Frame caller) const {
    frame_.promise().Caller = caller;
    Routines::Get().Current().Innermost = frame_;
}

bool RoutineHandle::IsRunning() const {
    const Routines& all = Routines::Get();
    return all.Find(id_) < all.running_.size();
}

void RoutineHandle::Stop() const {
    Routines& all = Routines::Get();
    if (const std::size_t index = all.Find(id_); index < all.running_.size()) all.Stop(index);
}

Routines& Routines::Get() { return Engine::Get().routines_; }

RoutineHandle Routines::Start(Component& host, Routine routine) {
    Running& started = running_.emplace_back();
    started.Id = ++lastId_;
    started.Host = &host;
    started.Innermost = routine.frame_;
    started.Whole = std::move(routine);
    ++host.routines_;
    RoutineHandle handle;
    handle.id_ = lastId_;
    Resume(running_.size() - 1);
    return handle;
}

void Routines::StopAll(Component& host) {
    for (std::size_t i = 0; i < running_.size() && host.routines_ > 0; ++i)
        if (running_[i].Host == &host) Stop(i);
}

void Routines::Advance(bool isAfterDrawing) {
    std::erase_if(running_, [](const Running& each) { return !each.Host; });
    isAfterDrawing_ = isAfterDrawing;
    // Leaves out routines that are started from now on, because they have already run up to their first wait.
    const std::size_t count = running_.size();
    const auto countEnded = [this] { return std::ranges::count(running_, nullptr, &Running::Host); };
    std::ptrdiff_t ended = 0;
    do {  // repeats if a routine has ended, because a routine that was checked before may wait for its end
        ended = countEnded();
        for (std::size_t i = 0; i < count; ++i)
            if (running_[i].Host && running_[i].Next.IsAfterDrawing == isAfterDrawing && IsDue(i)) Resume(i);
    } while (countEnded() != ended);
    isAfterDrawing_ = false;
}

/// Whether the routine's wait is over. Ends the routine if its wait's condition throws or stops it.
bool Routines::IsDue(std::size_t index) {
    bool isOver = false;
    running_[index].IsBusy = true;
    const Wait wait = running_[index].Next;
    const bool isAnswered = RunGuarded([&] { isOver = wait.IsOver(); },
                                       [&] { return running_[index].Host->Describe("routine"); });
    running_[index].IsBusy = false;
    if (isAnswered && !running_[index].IsStopped) return isOver;
    End(index);
    return false;
}

/// Runs a routine, and the routines that it awaits, until one waits for a later frame. A loop instead of recursion, so
/// that a long chain of routines doesn't overflow the stack.
void Routines::Resume(std::size_t index) {
    const std::size_t outer = std::exchange(current_, index);
    Current().IsBusy = true;
    bool isWaiting = false;
    while (!isWaiting && !Current().IsStopped) {
        const Routine::Frame frame = Current().Innermost;
        frame.resume();
        if (!frame.done()) {
            // If Innermost has changed, this routine awaits another one, which the loop now starts.
            isWaiting = Current().Innermost == frame;
        } else if (const Routine::Frame caller = frame.promise().Caller) {
            Current().Innermost = caller;
        } else {
            if (const std::exception_ptr error = frame.promise().Error)
                RunGuarded([&] { std::rethrow_exception(error); },
                           [&] { return Current().Host->Describe("routine"); });
            Current().IsStopped = true;
        }
    }
    Current().IsBusy = false;
    if (Current().IsStopped) End(index);
    current_ = outer;
}

std::size_t Routines::Find(std::uint64_t id) const {
    const auto found = std::ranges::lower_bound(running_, id, {}, &Running::Id);
    const bool isThere = found != running_.end() && found->Id == id && found->Host;
    return isThere ? std::size_t(found - running_.begin()) : running_.size();
}

void Routines::Stop(std::size_t index) {
    running_[index].IsStopped = true;
    if (!running_[index].IsBusy) End(index);
}

void Routines::End(std::size_t index) {
    --std::exchange(running_[index].Host, nullptr)->routines_;
    // Destroyed at the end of this function, because destructors of the routine's locals may start and stop routines.
    const Routine ended = std::move(running_[index].Whole);
}

}  // namespace kestrova

#pragma once

#include "engine/clock.h"
#include "foundation/event.h"

#include <coroutine>
#include <cstdint>
#include <optional>
#include <tuple>
#include <vector>

namespace kestrova {

class Component;

/// What a routine waits for. It continues in the first frame in which all these conditions are met.
struct Wait {
    std::uint64_t Frame = 0;
    double Time = 0;
    double RealTime = 0;
    std::uint64_t ScenesLoaded = 0;
    bool (*Condition)(void* context) = nullptr;
    void* Context = nullptr;
    bool IsAfterDrawing = false;

    bool IsOver() const;

    bool await_ready() const;
    void await_suspend(std::coroutine_handle<>) const;
    void await_resume() const {}
};

Wait NextFrame();
Wait Frames(int count);         // 0 or less: continues at once
Wait Seconds(double time);      // game time; continues in the next frame at the earliest
Wait RealSeconds(double time);  // 0 or less: continues at once
Wait EndOfFrame();              // continues after this frame is drawn

/// Waits until `condition` returns true. The condition is checked at once and then in each frame, and again in the same
/// frame after another routine has ended.
template <std::predicate Condition>
class Until {
public:
    explicit Until(Condition condition) : condition_(std::move(condition)) {}
    Until(const Until&) = delete;
    Until& operator=(const Until&) = delete;

    bool await_ready() { return CheckFromFrame(0).await_ready(); }
    void await_suspend(std::coroutine_handle<> routine) {
        CheckFromFrame(GameClock().Frame + 1).await_suspend(routine);
    }
    void await_resume() const {}

private:
    Wait CheckFromFrame(std::uint64_t frame) {
        return {.Frame = frame,
                .Condition = [](void* self) { return bool(static_cast<Until*>(self)->condition_()); },
                .Context = this};
    }
    Condition condition_;
};

/// Waits for the next raise of an event, listening from its construction on. co_await returns copies of the arguments:
///     Raised answer(operation->Succeeded);
///     operation->Send();
///     const PlayerReward reward = co_await answer;
/// An argument that cannot be copied is replaced by an empty NotKept.
template <class... Args>
class Raised {
    struct NotKept {
        NotKept(const auto&) {}
    };
    template <class A>
    using Kept = std::conditional_t<std::copy_constructible<std::decay_t<A>>, std::decay_t<A>, NotKept>;

public:
    explicit Raised(Event<Args...>& event)
        : connection_(event.Once([this](const std::decay_t<Args>&... args) { heard_.emplace(args...); })) {}
    Raised(const Raised&) = delete;
    Raised& operator=(const Raised&) = delete;

    bool await_ready() { return until_.await_ready(); }
    void await_suspend(std::coroutine_handle<> routine) { until_.await_suspend(routine); }
    auto await_resume() {
        if constexpr (sizeof...(Args) == 1) return std::get<0>(std::move(*heard_));
        else if constexpr (sizeof...(Args) > 1) return std::move(*heard_);
    }

private:
    struct IsHeard {
        const Raised* Self;
        bool operator()() const { return Self->heard_.has_value(); }
    };
    std::optional<std::tuple<Kept<Args>...>> heard_;
    Until<IsHeard> until_{IsHeard{this}};
    Connection connection_;
};

/// A coroutine that runs over several frames. Calling the function only creates it: a component starts it with
/// StartRoutine, another routine runs it to its end with co_await.
class [[nodiscard]] Routine {
public:
    struct promise_type {
        Routine get_return_object() { return Routine(Frame::from_promise(*this)); }
        std::suspend_always initial_suspend() const noexcept { return {}; }
        std::suspend_always final_suspend() const noexcept { return {}; }
        void return_void() const {}
        void unhandled_exception() { Error = std::current_exception(); }

        std::coroutine_handle<promise_type> Caller;  // the routine that awaits this one
        std::exception_ptr Error;
    };
    using Frame = std::coroutine_handle<promise_type>;

    Routine() = default;
    Routine(Routine&& other) noexcept : frame_(std::exchange(other.frame_, {})) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(frame_, other.frame_);
        return *this;
    }
    ~Routine() {
        if (frame_) frame_.destroy();
    }

    bool await_ready() const { return false; }
    void await_suspend(Frame caller) const;
    void await_resume() const {
        if (const std::exception_ptr& error = frame_.promise().Error) std::rethrow_exception(error);
    }

private:
    friend class Routines;
    explicit Routine(Frame frame) : frame_(frame) {}

    Frame frame_;
};

/// Refers to a routine that was started. Copies refer to the same routine, a default handle to none.
class RoutineHandle {
public:
    bool IsRunning() const;
    /// Ends the routine and destroys its locals, as if it had returned. A routine that stops itself ends at its next
    /// co_await.
    void Stop() const;

private:
    friend class Routines;
    std::uint64_t id_ = 0;
};

/// All running routines, in the order in which they were started. In each frame their waits are compared with the
/// clock, and only coroutines whose wait is over are resumed.
class Routines {
public:
    RoutineHandle Start(Component& host, Routine routine);
    void StopAll(Component& host);
    void Advance(bool isAfterDrawing);

private:
    friend class Routine;
    friend class RoutineHandle;
    friend struct Wait;
    friend Wait EndOfFrame();

    struct Running {
        Wait Next;
        std::uint64_t Id = 0;
        Component* Host = nullptr;  // null once the routine has ended
        /// The routine to resume: the last in the chain of routines that await each other.
        Routine::Frame Innermost;
        bool IsBusy = false;  // true while the coroutine or the condition of its wait runs
        bool IsStopped = false;
        Routine Whole;
    };

    static Routines& Get();
    Running& Current() { return running_[current_]; }
    std::size_t Find(std::uint64_t id) const;  // running_.size() if the routine has ended
    bool IsDue(std::size_t index);
    void Resume(std::size_t index);
    void Stop(std::size_t index);
    void End(std::size_t index);

    /// Accessed by index only, because a routine may start others, which moves the elements.
    std::vector<Running> running_;
    std::size_t current_ = 0;
    std::uint64_t lastId_ = 0;
    bool isAfterDrawing_ = false;
};

}  // namespace kestrova

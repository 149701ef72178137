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

/// What a routine waits for. It goes on in the first frame in which all of this holds.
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
Wait Frames(int count);         // below 1: goes on at once
Wait Seconds(double time);      // of the game; in the next frame at the earliest
Wait RealSeconds(double time);  // 0 or less: goes on at once
Wait EndOfFrame();              // when this frame is drawn

/// Asks at once, then in each frame, there again when another routine ends, until the answer is yes.
template <std::predicate Condition>
class Until {
public:
    explicit Until(Condition condition) : condition_(std::move(condition)) {}
    Until(const Until&) = delete;
    Until& operator=(const Until&) = delete;

    bool await_ready() { return AskFrom(0).await_ready(); }
    void await_suspend(std::coroutine_handle<> routine) {
        AskFrom(GameClock().Frame + 1).await_suspend(routine);
    }
    void await_resume() const {}

private:
    Wait AskFrom(std::uint64_t frame) {
        return {.Frame = frame,
                .Condition = [](void* self) { return bool(static_cast<Until*>(self)->condition_()); },
                .Context = this};
    }
    Condition condition_;
};

/// The next raise of an event, heard from here on. Awaiting it gives copies of the arguments:
///     Raised answer(operation->Succeeded);
///     operation->Send();
///     const PlayerReward reward = co_await answer;
/// An argument that cannot be copied, such as a process that tells of itself, is not kept.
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

/// A function that runs over several frames. To call it only prepares it: a component starts it with StartRoutine,
/// another routine runs it to its end with co_await.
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

/// A routine that was started. Copies mean the same one; a default handle means none.
class RoutineHandle {
public:
    bool IsRunning() const;
    /// Ends it; its locals are released as if it had returned. One that stops itself, by whatever detour, ends at its
    /// next wait.
    void Stop() const;

private:
    friend class Routines;
    std::uint64_t id_ = 0;
};

/// All routines that run, in the order in which they were started. One array of waits is compared against the clock;
/// a coroutine is only touched when it goes on.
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
        Component* Host = nullptr;  // none once it has ended
        Routine::Frame Innermost;   // of the routines that await each other: the one to resume
        bool IsBusy = false;        // its code, or its condition, is running now
        bool IsStopped = false;
        Routine Whole;
    };

    static Routines& Get();
    Running& Current() { return running_[current_]; }
    std::size_t Find(std::uint64_t id) const;  // the end of the list: it has ended
    bool IsDue(std::size_t index);
    void Resume(std::size_t index);
    void Stop(std::size_t index);
    void End(std::size_t index);

    std::vector<Running> running_;  // by index only: code that runs may start others, which moves them
    std::size_t current_ = 0;
    std::uint64_t lastId_ = 0;
    bool isAfterDrawing_ = false;
};

}  // namespace kestrova

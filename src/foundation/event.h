#pragma once

#include "foundation/engine_log.h"

#include <concepts>
#include <exception>
#include <type_traits>
#include <utility>

namespace kestrova {

namespace event_detail {

class HandlerList;

/// A subscribed handler. It stands in two chains: its event's, in calling order, and that of the Connection
/// that ends it.
struct HandlerNode {
    virtual ~HandlerNode() = default;

    HandlerList* List = nullptr;  // none from the moment it is disconnected
    HandlerNode* Before = nullptr;
    HandlerNode* After = nullptr;
    HandlerNode** HeldFrom = nullptr;  // the pointer in the Connection's chain that leads here
    HandlerNode* NextHeld = nullptr;
    bool IsForOnce = false;
};

/// The handlers of one event. They may leave, and the event may go, while somebody calls them: whoever leaves
/// then stays linked until the last caller is through.
class HandlerList {
public:
    HandlerNode* First() const { return first_; }
    HandlerNode* Last() const { return last_; }

    void Append(HandlerNode& node);
    void Disconnect(HandlerNode& node) noexcept;
    void Abandon() noexcept;  // the event is gone: disconnects everybody, then frees the list

    /// Keeps the list and its nodes alive while they are called.
    class Visit {
    public:
        explicit Visit(HandlerList& list) : list_(list) { ++list_.visits_; }
        Visit(const Visit&) = delete;
        Visit& operator=(const Visit&) = delete;
        ~Visit() { list_.EndVisit(); }

    private:
        HandlerList& list_;
    };

private:
    void Unlink(HandlerNode& node) noexcept;
    void EndVisit() noexcept;

    HandlerNode* first_ = nullptr;
    HandlerNode* last_ = nullptr;
    int visits_ = 0;
    bool hasLeavers_ = false;
    bool isAbandoned_ = false;
};

}  // namespace event_detail

/// Ends one or many subscriptions when it is destroyed, assigned or told to disconnect.
class [[nodiscard]] Connection {
public:
    Connection() = default;
    explicit Connection(event_detail::HandlerNode& node) { Hold(node); }
    Connection(Connection&& other) noexcept { *this += std::move(other); }
    Connection& operator=(Connection&& other) noexcept;
    ~Connection() { Disconnect(); }

    void operator+=(Connection&& other) noexcept;  // takes over the other's subscriptions
    void Disconnect() noexcept;
    explicit operator bool() const { return held_ != nullptr; }  // something is still subscribed

private:
    void Hold(event_detail::HandlerNode& node) noexcept;

    event_detail::HandlerNode* held_ = nullptr;
};

/// Something that happens. Only its owner raises it; main thread only.
template <class... Args>
class Event {
    template <class A>
    using Passed = std::conditional_t<std::is_reference_v<A>, A, const A&>;

    struct Handler : event_detail::HandlerNode {
        virtual void Call(Passed<Args>... args) = 0;
    };
    template <class F>
    struct HandlerOf final : Handler {
        explicit HandlerOf(F&& function) : Function(std::move(function)) {}
        void Call(Passed<Args>... args) override {
            if constexpr (std::invocable<F&, Passed<Args>...>) Function(args...);
            else Function();  // handlers may leave the arguments out
        }
        F Function;
    };

public:
    Event() = default;
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;
    ~Event() {
        if (handlers_) handlers_->Abandon();
    }

    template <class F>
    Connection Connect(F handler) {
        return Add(std::move(handler), false);
    }
    template <class T, class Owner, class Method>
    Connection Connect(T* receiver, Method Owner::* method) {
        return Connect([receiver, method]<class... A>(A&&... args)
                           requires std::invocable<Method Owner::*, T*, A...>
                       { (receiver->*method)(std::forward<A>(args)...); });
    }
    /// The subscription ends just before its first call.
    template <class F>
    Connection Once(F handler) {
        return Add(std::move(handler), true);
    }

    /// Calls everybody who is connected now, in order of subscription. A handler that fails does not keep the
    /// others from being called; the first error then reaches the caller, further ones are logged.
    void Raise(Passed<Args>... args) const;

private:
    template <class F>
    Connection Add(F handler, bool isForOnce) {
        if (!handlers_) handlers_ = new event_detail::HandlerList;
        auto* node = new HandlerOf<F>(std::move(handler));
        node->IsForOnce = isForOnce;
        handlers_->Append(*node);
        return Connection(*node);
    }

    event_detail::HandlerList* handlers_ = nullptr;  // made for the first handler: most events have none
};

template <class... Args>
void Event<Args...>::Raise(Passed<Args>... args) const {
    if (!handlers_ || !handlers_->First()) return;
    // A handler may destroy this event, so nothing of `this` is used from here on.
    event_detail::HandlerList& handlers = *handlers_;
    std::exception_ptr firstError;
    {
        const event_detail::HandlerList::Visit visit(handlers);
        const event_detail::HandlerNode* const last = handlers.Last();  // newcomers wait for the next raise
        for (event_detail::HandlerNode* node = handlers.First(); node;
             node = node == last ? nullptr : node->After) {
            if (!node->List) continue;
            if (node->IsForOnce) handlers.Disconnect(*node);
            try {
                static_cast<Handler*>(node)->Call(args...);
            } catch (...) {
                if (firstError)
                    EngineLog::WriteCurrentError("another handler of an event that already failed");
                else firstError = std::current_exception();
            }
        }
    }
    if (firstError) std::rethrow_exception(firstError);
}

}  // namespace kestrova

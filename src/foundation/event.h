#pragma once

#include "foundation/engine_log.h"

#include <concepts>
#include <exception>
#include <type_traits>
#include <utility>

namespace kestrova {

namespace event_detail {

class HandlerList;

/// A subscribed handler. It is in two linked lists: the event's handlers in calling order, and the handlers that one
/// Connection disconnects.
struct HandlerNode {
    virtual ~HandlerNode() = default;

    HandlerList* List = nullptr;  // the event's list; null after Disconnect
    HandlerNode* Before = nullptr;
    HandlerNode* After = nullptr;
    HandlerNode** HeldFrom = nullptr;  // the pointer in the Connection's list that points to this node
    HandlerNode* NextHeld = nullptr;
    bool IsForOnce = false;
};

/// The handlers of one event. Handlers may be disconnected, and the event destroyed, while Raise runs: their nodes
/// stay linked until the last running Raise returns.
class HandlerList {
public:
    HandlerNode* First() const { return first_; }
    HandlerNode* Last() const { return last_; }

    void Append(HandlerNode& node);
    void Disconnect(HandlerNode& node) noexcept;
    void Abandon() noexcept;  // called by the event's destructor: disconnects all handlers and frees the list

    /// Keeps the list and its nodes alive while Raise calls the handlers.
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
    bool hasDisconnectedNodes_ = false;
    bool isAbandoned_ = false;
};

}  // namespace event_detail

/// Holds one or more subscriptions and ends them in Disconnect, on assignment and in its destructor.
class [[nodiscard]] Connection {
public:
    Connection() = default;
    explicit Connection(event_detail::HandlerNode& node) { Hold(node); }
    Connection(Connection&& other) noexcept { *this += std::move(other); }
    Connection& operator=(Connection&& other) noexcept;
    ~Connection() { Disconnect(); }

    void operator+=(Connection&& other) noexcept;  // takes over the other's subscriptions
    void Disconnect() noexcept;
    explicit operator bool() const { return held_ != nullptr; }  // whether any subscription is left

private:
    void Hold(event_detail::HandlerNode& node) noexcept;

    event_detail::HandlerNode* held_ = nullptr;
};

/// A list of handlers to call when something happens. Only its owner calls Raise. Use it on the main thread only.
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
            else Function();  // for handlers without parameters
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
    /// Subscribes a handler for one call only. It is disconnected just before this call.
    template <class F>
    Connection Once(F handler) {
        return Add(std::move(handler), true);
    }

    /// Calls the handlers in order of subscription. Handlers subscribed during Raise are not called yet. If a handler
    /// throws, the others are still called; then the first exception is rethrown, and all further exceptions are
    /// logged.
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

    /// Allocated when the first handler is connected, since most events never have one.
    event_detail::HandlerList* handlers_ = nullptr;
};

template <class... Args>
void Event<Args...>::Raise(Passed<Args>... args) const {
    if (!handlers_ || !handlers_->First()) return;
    // A handler may destroy this event, so don't use `this` from here on.
    event_detail::HandlerList& handlers = *handlers_;
    std::exception_ptr firstError;
    {
        const event_detail::HandlerList::Visit visit(handlers);
        // Stop at the present last handler: handlers added by this Raise are only called by the next one.
        const event_detail::HandlerNode* const last = handlers.Last();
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

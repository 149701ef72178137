#pragma once

#include "foundation/event.h"

#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

namespace kestrova::model {

/// A flag that is true until a certain event: until a request is answered, or until the player has seen a prize.
class Pending {
public:
    Pending() = default;
    /// True until `end` is raised or destroyed. Handlers that are connected to `end` after this constructor already see
    /// false.
    template <class... Args>
    explicit Pending(Event<Args...>& end) {
        const auto link = std::make_shared<Connection>();
        *link = end.Connect([link = link]() mutable { link.reset(); });
        link_ = link;
    }
    explicit operator bool() const { return !link_.expired(); }

private:
    /// Owned only by the event's handler, so it expires when the handler is disconnected
    std::weak_ptr<const Connection> link_;
};

/// Changes to a part of the player's state that the game shows before the server has answered the request. While the
/// request is pending, new data from the server may not contain its effect yet, so each change is applied to these data
/// again. If possible, a change should set a value instead of adding to it, because the data may already contain the
/// effect.
template <class State>
class PendingChanges {
public:
    using Change = std::function<void(State&)>;

    void Apply(State& shown, const Pending& order, Change change) {
        change(shown);
        ReapplyUntil(order, std::move(change));
    }
    /// Registers a change for future data until `order` is false. The present state must already contain it.
    void ReapplyUntil(const Pending& order, Change change) {
        std::erase_if(changes_, [](const auto& each) { return !each.first; });
        if (order) changes_.emplace_back(order, std::move(change));
    }
    void ApplyTo(State& told) const {
        for (const auto& [order, change] : changes_)
            if (order) change(told);
    }

private:
    std::vector<std::pair<Pending, Change>> changes_;
};

}  // namespace kestrova::model

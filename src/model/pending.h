#pragma once

#include "foundation/event.h"

#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

namespace kestrova::model {

/// A flag that is true until an event ends it: a request without an answer yet, or a prize that the player has not seen.
class Pending {
public:
    Pending() = default;
    /// True until `end` is raised or destroyed. Handlers connected to `end` afterwards are called when it is already false.
    template <class... Args>
    explicit Pending(Event<Args...>& end) {
        const auto link = std::make_shared<Connection>();
        *link = end.Connect([link = link]() mutable { link.reset(); });
        link_ = link;
    }
    explicit operator bool() const { return !link_.expired(); }

private:
    std::weak_ptr<const Connection> link_;  // owned by the handler only, so it expires with the subscription
};

/// Changes to a part of the player's state that are shown before the server's answer. Data that arrive while a request is
/// pending don't contain its effect yet, so the change is applied to them again. A change should set a value instead of
/// adding to it: after a lost answer, the data of a login may already contain the effect.
template <class State>
class PendingChanges {
public:
    using Change = std::function<void(State&)>;

    void Apply(State& shown, const Pending& order, Change change) {
        change(shown);
        ReapplyUntil(order, std::move(change));
    }
    /// Registers a change that the present state already contains.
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

#pragma once

#include "foundation/event.h"

#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

namespace kestrova::model {

/// Says yes until something is over: an order that the server has not carried out yet, a prize that nobody has seen.
class Pending {
public:
    Pending() = default;
    /// Until `end` is raised, or gone with whoever would raise it. Whoever connects to it later is called when this is over.
    template <class... Args>
    explicit Pending(Event<Args...>& end) {
        const auto link = std::make_shared<Connection>();
        *link = end.Connect([link = link]() mutable { link.reset(); });
        link_ = link;
    }
    explicit operator bool() const { return !link_.expired(); }

private:
    std::weak_ptr<const Connection> link_;  // its handler alone keeps it
};

/// What the game does with a part of the player's state before the server has told it. Whatever is told while an order
/// waits was said before it: the change is made there once more. So it says how things are then, where that is possible,
/// and not what is added: a login may tell of an order whose answer was lost.
template <class State>
class PendingChanges {
public:
    using Change = std::function<void(State&)>;

    void Do(State& shown, const Pending& order, Change change) {
        change(shown);
        Keep(order, std::move(change));
    }
    /// For what is shown like that already.
    void Keep(const Pending& order, Change change) {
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

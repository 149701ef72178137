#include "foundation/event.h"

namespace kestrova {
namespace event_detail {

void HandlerList::Append(HandlerNode& node) {
    node.List = this;
    node.Before = last_;
    if (last_) last_->After = &node;
    else first_ = &node;
    last_ = &node;
}

void HandlerList::Unlink(HandlerNode& node) noexcept {
    if (node.Before) node.Before->After = node.After;
    else first_ = node.After;
    if (node.After) node.After->Before = node.Before;
    else last_ = node.Before;
}

void HandlerList::Disconnect(HandlerNode& node) noexcept {
    node.List = nullptr;
    if (node.HeldFrom) {
        *node.HeldFrom = node.NextHeld;
        if (node.NextHeld) node.NextHeld->HeldFrom = node.HeldFrom;
    }
    if (visits_ > 0) {
        hasDisconnectedNodes_ = true;
        return;
    }
    Unlink(node);
    delete &node;
}

void HandlerList::Abandon() noexcept {
    const Visit visit(*this);
    isAbandoned_ = true;
    for (HandlerNode* node = first_; node; node = node->After)
        if (node->List) Disconnect(*node);
}

void HandlerList::EndVisit() noexcept {
    // Freeing a handler destroys its captures, which may disconnect other handlers or destroy the event. So repeat
    // until no disconnected handler is left. Until then this visit stays counted, which keeps the list alive.
    while (visits_ == 1 && hasDisconnectedNodes_) {
        hasDisconnectedNodes_ = false;
        HandlerNode* leavers = nullptr;
        for (HandlerNode* node = first_; node; node = node->After) {
            if (node->List) continue;
            Unlink(*node);
            node->NextHeld = leavers;
            leavers = node;
        }
        while (leavers) delete std::exchange(leavers, leavers->NextHeld);
    }
    if (--visits_ == 0 && isAbandoned_) delete this;
}

}  // namespace event_detail

Connection& Connection::operator=(Connection&& other) noexcept {
    if (this != &other) {
        Disconnect();
        *this += std::move(other);
    }
    return *this;
}

void Connection::operator+=(Connection&& other) noexcept {
    if (this == &other) return;
    while (event_detail::HandlerNode* node = other.held_) {
        other.held_ = node->NextHeld;
        Hold(*node);
    }
}

void Connection::Disconnect() noexcept {
    while (held_) held_->List->Disconnect(*held_);
}

void Connection::Hold(event_detail::HandlerNode& node) noexcept {
    node.NextHeld = held_;
    node.HeldFrom = &held_;
    if (held_) held_->HeldFrom = &node.NextHeld;
    held_ = &node;
}

}  // namespace kestrova

#pragma once

#include "foundation/assert_utils.h"
#include "foundation/json/codecs.h"

namespace kestrova {

/// A stack of limited size. Pushing to a full stack removes the oldest item.
template <class T>
class LimitedStack {
public:
    explicit LimitedStack(std::size_t limit = 0) : Limit(limit) {}
    LimitedStack(std::size_t limit, std::vector<T> items) : Limit(limit), items_(std::move(items)) {
        AssertUtils::IsValidArg(limit >= items_.size(), "limit >= items.Count()");
    }

    std::size_t Limit;

    const std::vector<T>& Items() const { return items_; }  // oldest first
    std::size_t Count() const { return items_.size(); }
    const T& Peek() const {
        if (items_.empty()) throw InvalidOperationError("The stack is empty.");
        return items_.back();
    }
    void Pop() {
        Peek();
        items_.pop_back();
    }
    void Push(T item) {
        if (!items_.empty() && items_.size() >= Limit) items_.erase(items_.begin());
        items_.push_back(std::move(item));
    }
    void Clear() { items_.clear(); }

private:
    std::vector<T> items_;
};

}  // namespace kestrova

#pragma once

#include "foundation/event.h"

#include <algorithm>
#include <optional>
#include <vector>

namespace kestrova::ui {

/// Steps through a list of entities. Stops at both ends instead of wrapping around.
template <class T>
class EntitySwitcher {
public:
    EntitySwitcher() = default;
    explicit EntitySwitcher(std::vector<T> entities) : entities_(std::move(entities)) {}

    const std::optional<T>& CurrentEntity() const { return current_; }
    /// An entity that is not in the list counts as the one before the first.
    void SetCurrentEntity(const T& entity) {
        const auto found = std::ranges::find(entities_, entity);
        index_ = found == entities_.end() ? -1 : int(found - entities_.begin());
        current_ = entity;
    }

    bool CanMoveForward() const { return index_ + 1 < int(entities_.size()); }
    bool CanMoveBackward() const { return index_ > 0; }
    bool MoveForward() { return CanMoveForward() && MoveTo(index_ + 1); }
    bool MoveBackward() { return CanMoveBackward() && MoveTo(index_ - 1); }

private:
    bool MoveTo(int index) {
        index_ = index;
        current_ = entities_[std::size_t(index)];
        return true;
    }

    std::vector<T> entities_;
    std::optional<T> current_;
    int index_ = 0;
};

}  // namespace kestrova::ui

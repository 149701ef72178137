#pragma once

#include "engine/core.h"
#include "engine/ui/controls.h"
#include "ui/controls/entity_switcher.h"

namespace kestrova::ui {

/// Steps through a list with two arrow buttons or by swipes. At each end of the list, one arrow is disabled.
class SwitcherArrows : public Component {
    COMPONENT(SwitcherArrows, Component)
    FIELD(Handle<Button>, LeftArrow)
    FIELD(Handle<Button>, RightArrow)
    FIELD(bool, FollowsSwipes, true)

    void Created() override;
    void Enabled() override;

protected:
    virtual void MoveBackward() = 0;
    virtual void MoveForward() = 0;

private:
    bool isTaken_ = false;  // true if the finger has touched a list or a card: its movement is then no swipe
};

/// The argument of SwitcherOf::Moved: the object behind a Handle, or the entity itself for other types.
template <class T>
const T& EventArgument(const T& entity) {
    return entity;
}
template <class T>
T& EventArgument(const Handle<T>& object) {
    return *object;
}

/// Arrow buttons that step through a list of entities of type T.
template <class T>
class SwitcherOf : public SwitcherArrows {
public:
    Event<decltype(EventArgument(std::declval<const T&>()))> Moved;  // the player has stepped to this entity

    /// Sets the list. Call SetCurrentObject afterwards.
    void Initialize(std::vector<T> entities) { row_ = EntitySwitcher<T>(std::move(entities)); }
    void SetCurrentObject(const T& entity) {
        row_.SetCurrentEntity(entity);
        ShowArrows();
    }
    T CurrentObject() const { return row_.CurrentEntity().value_or(T()); }

protected:
    void MoveBackward() override { NotifyIfMoved(row_.MoveBackward()); }
    void MoveForward() override { NotifyIfMoved(row_.MoveForward()); }

private:
    void ShowArrows() {
        LeftArrow->IsInteractable = row_.CanMoveBackward();
        RightArrow->IsInteractable = row_.CanMoveForward();
    }
    void NotifyIfMoved(bool hasMoved) {
        if (!hasMoved) return;
        ShowArrows();
        const T current = CurrentObject();
        Moved.Raise(EventArgument(current));
    }

    EntitySwitcher<T> row_;
};

class GameObjectsSwitcher : public SwitcherOf<Handle<SceneObject>> {
    COMPONENT(GameObjectsSwitcher, SwitcherArrows)
};
/// Steps through strings, e.g. ids.
class StringSwitcher : public SwitcherOf<std::string> {
    COMPONENT(StringSwitcher, SwitcherArrows)
};

}  // namespace kestrova::ui

#pragma once

#include "engine/core.h"
#include "engine/ui/controls.h"
#include "ui/controls/entity_switcher.h"

namespace kestrova::ui {

/// Two arrows and swipes that step through a row. An arrow that leads nowhere is off.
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
    bool isTaken_ = false;  // the finger scrolls a list or carries a card
};

/// What an event of a switcher hands over: objects themselves, everything else as it is in the row.
template <class T>
const T& Shown(const T& entity) {
    return entity;
}
template <class T>
T& Shown(const Handle<T>& object) {
    return *object;
}

/// The arrows together with the row of what they step through.
template <class T>
class SwitcherOf : public SwitcherArrows {
public:
    Event<decltype(Shown(std::declval<const T&>()))> Moved;  // by the player, to this one

    /// Say then which is current.
    void Initialize(std::vector<T> entities) { row_ = EntitySwitcher<T>(std::move(entities)); }
    void SetCurrentObject(const T& entity) {
        row_.SetCurrentEntity(entity);
        ShowArrows();
    }
    T CurrentObject() const { return row_.CurrentEntity().value_or(T()); }

protected:
    void MoveBackward() override { Tell(row_.MoveBackward()); }
    void MoveForward() override { Tell(row_.MoveForward()); }

private:
    void ShowArrows() {
        LeftArrow->IsInteractable = row_.CanMoveBackward();
        RightArrow->IsInteractable = row_.CanMoveForward();
    }
    void Tell(bool hasMoved) {
        if (!hasMoved) return;
        ShowArrows();
        const T current = CurrentObject();
        Moved.Raise(Shown(current));
    }

    EntitySwitcher<T> row_;
};

class GameObjectsSwitcher : public SwitcherOf<Handle<SceneObject>> {
    COMPONENT(GameObjectsSwitcher, SwitcherArrows)
};
/// For ids.
class StringSwitcher : public SwitcherOf<std::string> {
    COMPONENT(StringSwitcher, SwitcherArrows)
};

}  // namespace kestrova::ui

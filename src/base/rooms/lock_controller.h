#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "foundation/game/room.h"

namespace kestrova {
class Label;
}
namespace kestrova::ui {
class UIEventButton;
}

namespace kestrova::base {

/// A shutter before a room that the player has no use for yet. Once it is open it stays open.
class LockController : public Component {
    COMPONENT(LockController, Component)
    FIELD(RoomName, Room)
    FIELD(Handle<SceneObject>, Marker)  // seen from outside the rooms

    Event<> Unlocked;
    bool IsLocked() const { return Object().IsActive(); }

    void Created() override;
    void Enabled() override;
    void FirstFrame() override;

private:
    void Unlock();
    std::string PreferenceKey() const;

    bool isUnlocked_ = false;
};

/// Says over a locked room what it is, and to a tap how it opens.
class LockButtonBehavior : public Component {
    COMPONENT(LockButtonBehavior, Component)
    FIELD(Handle<ui::UIEventButton>, Panel)
    FIELD(Handle<Label>, Caption)

    void Created() override;
    void Enabled() override;

private:
    void ShowIfNeeded() const;

    std::vector<Handle<LockController>> locks_;  // to search the base takes long
};

}  // namespace kestrova::base

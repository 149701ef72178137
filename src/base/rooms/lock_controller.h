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

/// A shutter that locks a room until the player needs it. An unlocked room stays unlocked.
class LockController : public Component {
    COMPONENT(LockController, Component)
    FIELD(RoomName, Room)
    FIELD(Handle<SceneObject>, Marker)  // hidden while the camera is in a lockable room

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

/// Shows the name of the locked room in which the camera is. A tap explains how to unlock it.
class LockButtonBehavior : public Component {
    COMPONENT(LockButtonBehavior, Component)
    FIELD(Handle<ui::UIEventButton>, Panel)
    FIELD(Handle<Label>, Caption)

    void Created() override;
    void Enabled() override;

private:
    void ShowIfNeeded() const;

    std::vector<Handle<LockController>> locks_;  // cached, since searching the scene takes long
};

}  // namespace kestrova::base

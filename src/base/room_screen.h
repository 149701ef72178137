#pragma once

#include "engine/ui/controls.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::base {

/// What the player sees while he looks around his base.
class RoomScreen : public ui::MenuScreen {
    COMPONENT(RoomScreen, MenuScreen)
    FIELD(Handle<Button>, HomeButton)
    FIELD(Handle<SceneObject>, Marks)  // over soldiers and things of the room

    void Created() override;
    void Back() override;  // to the view of the whole base
};

/// At his rooms or above them, and not on the way: what he taps there opens.
bool IsPlayerInBase();

}  // namespace kestrova::base

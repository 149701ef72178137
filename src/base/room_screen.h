#pragma once

#include "engine/ui/controls.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::base {

/// The screen while the player looks around in the rooms of his base.
class RoomScreen : public ui::MenuScreen {
    COMPONENT(RoomScreen, MenuScreen)
    FIELD(Handle<Button>, HomeButton)
    FIELD(Handle<SceneObject>, Marks)  // the parent of widgets above soldiers and objects

    void Created() override;
    void Back() override;  // returns to the view of the whole base
};

/// Whether the player looks at a room or at the overview of the base, so that he can tap the objects there. False while
/// the camera moves or another screen is open.
bool IsPlayerInBase();

}  // namespace kestrova::base

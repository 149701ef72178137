#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"

namespace kestrova::ui {

/// A menu that fills the screen, e.g. the briefing of a mission. Its object is always active: Show and Hide only switch
/// `Root`. Overrides call the base.
class MenuScreen : public Component {
    COMPONENT(MenuScreen, Component)
    FIELD(Handle<SceneObject>, Root)
    /// Whether the player can move the camera while the screen is shown
    FIELD(bool, IsCameraControllerEnabled)
    FIELD(bool, IsGestureNavigationEnabled)  // whether the player can go to other rooms by gestures

    void Created() override { isActive_ = Root->IsActiveSelf(); }
    virtual void Show();
    virtual void Hide();
    virtual void Back();  // also called by the device's back key
    /// Called when the device's back key is pressed, before popups get it. True: the screen has handled the key.
    virtual bool TakeBackKey() { return false; }
    /// Shows the screen with sample content, for developers and tests.
    virtual void ShowExample() { Show(); }

    bool IsActive() const { return isActive_; }

protected:
    Connection whileShown_;  // Hide disconnects it

private:
    bool isActive_ = false;
};

/// A screen without a menu, while the player only watches the 3D scene. The top bar stays, but is disabled.
class EmptyScreen : public MenuScreen {
    COMPONENT(EmptyScreen, MenuScreen)

    void Show() override;
    void Hide() override;
    void Back() override {}
};

}  // namespace kestrova::ui

#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"

namespace kestrova::ui {

/// A menu that fills the screen, like that of a room or a briefing. Its own object is always active; only `Root` comes
/// and goes. Derived ones override Show and Hide and call the base.
class MenuScreen : public Component {
    COMPONENT(MenuScreen, Component)
    FIELD(Handle<SceneObject>, Root)
    FIELD(bool, IsCameraControllerEnabled)   // the player may move the view of the base while it is shown
    FIELD(bool, IsGestureNavigationEnabled)  // and travel through the base

    void Created() override { isActive_ = Root->IsActiveSelf(); }
    virtual void Show();
    virtual void Hide();
    virtual void Back();  // the device's back key, too
    /// Asked before popups hear of the back key. True: it belonged to this screen, and it is done.
    virtual bool TakeBackKey() { return false; }
    /// Shows something of the player's own, for developers and tests.
    virtual void ShowExample() { Show(); }

    bool IsActive() const { return isActive_; }

protected:
    Connection whileShown_;  // ends when it is hidden

private:
    bool isActive_ = false;
};

/// Shows the world alone: the player watches until he is brought back. The top bar stays, but cannot be tapped.
class EmptyScreen : public MenuScreen {
    COMPONENT(EmptyScreen, MenuScreen)

    void Show() override;
    void Hide() override;
    void Back() override {}
};

}  // namespace kestrova::ui

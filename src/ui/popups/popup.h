#pragma once

#include "engine/core.h"
#include "engine/ui/controls.h"

namespace kestrova::ui {

class PopupsDepthManager;

/// A window above the screen. Its object is always active: Show and Hide only switch `View`. Overrides call the base.
class Popup : public Component {
    COMPONENT(Popup, Component)
    FIELD(Handle<SceneObject>, View)
    OPTIONAL(Handle<Label>, Caption)
    OPTIONAL(Handle<Button>, CloseButton)
    FIELD(bool, CanBeHiddenByFadePanel, true)  // true: a tap outside the window closes the popup
    /// True: the player's resources are shown above the dimmed screen
    FIELD(bool, ShowHud, false)

    Event<Popup&> Closed;

    void Created() override;
    virtual void Show();
    virtual void Hide();
    /// Hides the popup because the game needs the screen. Only the player may cancel a question.
    virtual void HideWithoutCancelling() { Hide(); }
    /// Shows the popup with sample content, for developers and tests.
    virtual void ShowExample() { Show(); }
    virtual bool IsMandatory() const { return false; }  // the back key does not close it

    bool IsActive() const { return isActive_; }
    int LastDepth() const { return lastDepth_; }
    /// Sets the manager that stacks this popup with others, before the first Show.
    void Initialize(PopupsDepthManager& manager) { manager_ = &manager; }

protected:
    void SetCaption(const std::string& caption);

    Connection whileShown_;  // Hide disconnects it

private:
    void AddDepthToPanels(int depth);

    PopupsDepthManager* manager_ = nullptr;
    std::vector<Handle<Panel>> panels_;  // the popup's panels, whose depth Show has raised
    int lastDepth_ = 0;
    bool isActive_ = false;
};

}  // namespace kestrova::ui

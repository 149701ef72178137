#pragma once

#include "engine/core.h"
#include "engine/ui/controls.h"

namespace kestrova::ui {

class PopupsDepthManager;

/// A window above everything else. Its own object is always active; only `View` comes and goes. Derived ones override
/// Show and Hide and call the base.
class Popup : public Component {
    COMPONENT(Popup, Component)
    FIELD(Handle<SceneObject>, View)
    OPTIONAL(Handle<Label>, Caption)
    OPTIONAL(Handle<Button>, CloseButton)
    FIELD(bool, CanBeHiddenByFadePanel, true)  // by a tap beside the window
    FIELD(bool, ShowHud, false)                // the bar with the player's resources stays in the light

    Event<Popup&> Closed;

    void Created() override;
    virtual void Show();
    virtual void Hide();
    /// Shows something of the player's own, for developers and tests.
    virtual void ShowExample() { Show(); }
    virtual bool IsMandatory() const { return false; }  // the back key does not close it

    bool IsActive() const { return isActive_; }
    int LastDepth() const { return lastDepth_; }
    /// Whoever stacks this popup with others says so before it is shown.
    void Initialize(PopupsDepthManager& manager) { manager_ = &manager; }

protected:
    void SetCaption(const std::string& caption);

    Connection whileShown_;  // ends when it is hidden

private:
    void AddDepthToPanels(int depth);

    PopupsDepthManager* manager_ = nullptr;
    std::vector<Handle<Panel>> panels_;  // those that were lifted
    int lastDepth_ = 0;
    bool isActive_ = false;
};

}  // namespace kestrova::ui

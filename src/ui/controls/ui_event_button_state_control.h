#pragma once

#include "ui/controls/ui_event_button.h"

namespace kestrova::ui {

ENUM(UIEventButtonState, Enabled, Disabled, DisabledInteractive)

/// Colours a button as enabled or disabled. Click is raised in every state: its handler must check IsEnabled, and can
/// tell the player why the button is disabled.
class UIEventButtonStateControl : public Component {
    COMPONENT(UIEventButtonStateControl, Component)
    OPTIONAL(Handle<UIEventButton>, EventButton)  // default: the button of this object
    FIELD(Color, EnabledButtonColor, 1.f, 1.f, 1.f, 1.f)
    FIELD(Color, HoverButtonColor, 1.12f, 1.12f, 1.12f, 1.f)
    FIELD(Color, PressedButtonColor, 0.78f, 0.78f, 0.78f, 1.f)
    FIELD(Color, DisabledButtonColor, 0.45f, 0.45f, 0.45f, 1.f)

    Event<> Click;

    void Created() override;
    void Enabled() override;
    void SetState(UIEventButtonState state);
    bool IsEnabled() const { return state_ == UIEventButtonState::Enabled; }

private:
    UIEventButtonState state_ = UIEventButtonState::Enabled;
};

}  // namespace kestrova::ui

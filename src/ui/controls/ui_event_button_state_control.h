#pragma once

#include "ui/controls/ui_event_button.h"

namespace kestrova::ui {

ENUM(UIEventButtonState, Enabled, Disabled, DisabledInteractive)

/// Paints a button as one that works or not. It can be tapped in every state: whoever listens asks IsEnabled, and tells
/// the player what is missing instead of doing nothing.
class UIEventButtonStateControl : public Component {
    COMPONENT(UIEventButtonStateControl, Component)
    OPTIONAL(Handle<UIEventButton>, EventButton)  // that of the same object, unless another is named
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

#include "ui/controls/ui_event_button_state_control.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UIEventButtonStateControl)

void UIEventButtonStateControl::Created() {
    if (!EventButton) EventButton = Object().Get<UIEventButton>();
}

void UIEventButtonStateControl::Enabled() {
    ListenWhileEnabled(EventButton->Click, [this] { Click.Raise(); });
}

void UIEventButtonStateControl::SetState(UIEventButtonState state) {
    state_ = state;
    const auto paint = [this](const Color& color) { return IsEnabled() ? color : DisabledButtonColor; };
    EventButton->NormalColor = paint(EnabledButtonColor);
    EventButton->HoverColor = paint(HoverButtonColor);
    EventButton->PressedColor = paint(PressedButtonColor);
    EventButton->DisabledColor = DisabledButtonColor;
}

}  // namespace kestrova::ui

#pragma once

#include "engine/ui/controls.h"
#include "engine/ui/text_input.h"

namespace kestrova::startup {

/// The form where a new player enters the name of his army.
class AuthorizationView : public Component {
    COMPONENT(AuthorizationView, Component)
    FIELD(Handle<Label>, Warning)
    FIELD(Handle<TextInput>, NicknameInput)
    FIELD(Handle<Button>, RegisterButton)
    FIELD(Handle<SceneObject>, AnimatedElements)
    FIELD(float, ShakeAmplitude, 5.f)
    FIELD(float, ShakeDuration, 1.f)

    Event<const std::string&> RegistrationButtonTap;  // with the name, without spaces around it

    void Created() override;
    /// Shows why the name is refused, and shakes the form.
    void ShowWarning(const std::string& text);
    void HideWarning() { Warning->Object().SetActive(false); }
    void SetEnabledRegistrationButton(bool isEnabled) { RegisterButton->IsInteractable = isEnabled; }

private:
    void SubmitName();
    void SetInputBlocked(bool isBlocked);
};

}  // namespace kestrova::startup

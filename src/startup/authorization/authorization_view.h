#pragma once

#include "engine/ui/controls.h"
#include "engine/ui/text_input.h"

namespace kestrova::startup {

/// Where a new player writes how his army is called.
class AuthorizationView : public Component {
    COMPONENT(AuthorizationView, Component)
    FIELD(Handle<Label>, Warning)
    FIELD(Handle<TextInput>, NicknameInput)
    FIELD(Handle<Button>, RegisterButton)
    FIELD(Handle<SceneObject>, AnimatedElements)
    FIELD(float, ShakeAmplitude, 5.f)
    FIELD(float, ShakeDuration, 1.f)

    Event<const std::string&> RegistrationButtonTap;  // the name without blanks around it

    void Created() override;
    /// Shows why the name is refused, and shakes the head.
    void ShowWarning(const std::string& text);
    void HideWarning() { Warning->Object().SetActive(false); }
    void SetEnabledRegistrationButton(bool isEnabled) { RegisterButton->IsInteractable = isEnabled; }

private:
    void SubmitName();
    void SetInputBlocked(bool isBlocked);
};

}  // namespace kestrova::startup

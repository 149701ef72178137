#include "startup/authorization/authorization_view.h"

#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "ui/text/input_validation.h"
#include "ui/text/loc.h"

namespace kestrova::startup {

REGISTER_COMPONENT(AuthorizationView)

void AuthorizationView::Created() {
    HideWarning();
    NicknameInput->Validate = &ui::UIInputValidation::Validate;
    NicknameInput->Placeholder = ui::Loc::GetTranslation("Registration", "Army name");
    Listen(NicknameInput->Submitted, &AuthorizationView::SubmitName);
    Listen(RegisterButton->Click, &AuthorizationView::SubmitName);
}

void AuthorizationView::SubmitName() {
    const std::string& name = NicknameInput->Value;
    const std::size_t first = name.find_first_not_of(' ');
    const std::size_t end = name.find_last_not_of(' ') + 1;
    RegistrationButtonTap.Raise(first == name.npos ? "" : name.substr(first, end - first));
}

void AuthorizationView::ShowWarning(const std::string& text) {
    Warning->Text = text;
    Warning->Object().SetActive(true);
    SetInputBlocked(true);
    Tweens::Shake(*AnimatedElements, {ShakeAmplitude, 0, 0},
                  {.Name = "Warning", .Time = ShakeDuration, .Done = [this] { SetInputBlocked(false); }});
}

void AuthorizationView::SetInputBlocked(bool isBlocked) {
    NicknameInput->SetEnabled(!isBlocked);
    RegisterButton->SetEnabled(!isBlocked);
}

}  // namespace kestrova::startup

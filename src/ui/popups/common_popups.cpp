#include "ui/popups/common_popups.h"

#include "configuration/app_configuration.h"
#include "engine/templates/register_component.h"
#include "foundation/constants.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "ui/text/loc.h"

namespace kestrova::ui {

REGISTER_COMPONENT(PopupApplicationQuit)
REGISTER_COMPONENT(PopupResumeGame)
REGISTER_COMPONENT(PopupRateMe)
REGISTER_COMPONENT(PopupGDPR)

void PopupApplicationQuit::Created() {
    Popup::Created();
    Listen(YesButton->Click, [] { Platform::Get().Quit(); });
    Listen(NoButton->Click, [this] { Hide(); });
}

void PopupApplicationQuit::Show() {
    const auto* const player = GameContext::Find<model::Player>();
    const bool hasSoldiers = player && !player->Army.Soldiers().empty();
    Message->Text = Loc::GetTranslation(
        "PopupConfirm", hasSoldiers ? "ApplicationQuitMessage" : "ApplicationQuitRecruitsMessage");
    Popup::Show();
}

void PopupResumeGame::Created() {
    Popup::Created();
    Listen(AcceptButton->Click, [this] { Hide(); });
    Listen(Engine::Get().SceneLoaded, [this] {  // the player has left the paused battle
        currentTimeScale_ = 1;
        Hide();
    });
}
void PopupResumeGame::Show() {
    // If the popup is already open, the game has stopped (speed 0), unless the battle has set a new speed since.
    if (const float speed = std::exchange(GameClock().Scale, 0.f); speed > 0) currentTimeScale_ = speed;
    Popup::Show();
}
void PopupResumeGame::Hide() {
    if (IsActive() && GameClock().Scale == 0) GameClock().Scale = currentTimeScale_;
    Popup::Hide();
}

void PopupRateMe::Created() {
    Popup::Created();
    Listen(ConfirmButton->Click, [this] {
        Platform::Get().OpenLink(AppConfiguration::Get().Credentials.StoreLink);
        Hide();
    });
    Listen(DeclineButton->Click, [this] { Hide(); });
}
void PopupRateMe::Show() {
    Popup::Show();
    Platform::Get().Preferences->SetBool(Constants::PlayerPrefsKeys::PLAYER_PREFS_RATE_US_POPUP_SHOWN, true);
}

void PopupGDPR::Created() {
    Popup::Created();
    CanBeHiddenByFadePanel = false;
    Listen(AcceptButton->Click, [this] {
        Hide();
        if (const auto onAccepted = std::exchange(onAccepted_, {})) onAccepted();
    });
    Listen(TermsButton->Click,
           [] { Platform::Get().OpenLink(Loc::GetTranslation("PopupConfirm", "PrivacyPolicyURL")); });
}

}  // namespace kestrova::ui

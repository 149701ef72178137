#include "startup/registration_presenter.h"

#include "analytics/analytic_events.h"
#include "engine/templates/register_component.h"
#include "startup/game.h"
#include "startup/start_screen_controller.h"
#include "startup/unauthorized_location.h"
#include "ui/overlays/progress_hud.h"
#include "ui/popups/common_popup_manager.h"

namespace kestrova::startup {

REGISTER_COMPONENT(RegistrationPresenter)

static bool IsGooglePlayAvailable() {
    return model::SocialConnections::IsSocialNetworkAvailable(SocialNetworkName::GooglePlay);
}

void RegistrationPresenter::FirstFrame() {
    auto& authorization = GameContext::Get<AuthorizationController>();
    Listen(authorization.RegistrationSucceeded, &RegistrationPresenter::Authorization_RegistrationSucceeded);
    Listen(authorization.RegistrationFailed, &RegistrationPresenter::Authorization_RegistrationFailed);
    // If a login succeeds meanwhile, the player already has an account.
    Listen(authorization.LoginSucceeded, [] { GameContext::Get<Game>().LoadScene(SceneName::Start); });
    Listen(authorization.LoginFailed, &RegistrationPresenter::RegisterPlayer);
    isInGDPRRegion_ = IsInGDPRRegion();
    if (!isInGDPRRegion_) return RegisterPlayer();
    AnalyticLogger::LogTutorialStep("GDPR", 0);
    ui::CommonPopupManager::Instance()->ShowGDPRConsent([self = Handle(*this)] {
        if (self) self->RegisterPlayer();
    });
}

void RegistrationPresenter::RegisterPlayer() {
    // Don't register the player without his consent
    if (ui::CommonPopupManager::Instance()->GDPR->IsActive()) return;
    auto& authorization = GameContext::Get<AuthorizationController>();
    if (authorization.IsAuthorizationInProgress())
        return;  // if the running login fails, RegisterPlayer is called again
    ui::ProgressHUD::Instance()->Show();
    AnalyticLogger::LogTutorialStep("Registration", 0);
    if (IsGooglePlayAvailable()) authorization.Social(SocialNetworkName::GooglePlay).PlanConnection();
    authorization.RegisterWithDevice(DEFAULT_PLAYER_NAME +
                                     std::to_string(Random.Range(MIN_PLAYER_NUMBER, MAX_PLAYER_NUMBER)));
}

void RegistrationPresenter::EnterMilitaryBase() {
    dynamic_cast<UnauthorizedLocation&>(*GameContext::Get<Game>().CurrentLocation()).EnterMilitaryBase();
}

void RegistrationPresenter::Authorization_RegistrationSucceeded() {
    if (isInGDPRRegion_) model::ThePlayer().AcceptGDPR();
    ui::ProgressHUD::Instance()->Hide();
    AnalyticLogger::LogActivateApp();
    AnalyticLogger::LogSuccessfulRegistration();
    if (!IsGooglePlayAvailable()) return EnterMilitaryBase();
    auto& connections = model::ThePlayer().SocialConnections;
    Listen(connections.ConnectSucceeded, [] {
        ui::ProgressHUD::Instance()->Hide();
        EnterMilitaryBase();
    });
    // SocialAccounts shows the error
    Listen(connections.ConnectFailed, [] { ui::ProgressHUD::Instance()->Hide(); });
    // The player continues without Google Play. His account exists, and the start scene logs in to it.
    Listen(connections.DisconnectSucceeded, [] { GameContext::Get<Game>().LoadScene(SceneName::Start); });
    ui::ProgressHUD::Instance()->Show();
    connections.Connect(SocialNetworkName::GooglePlay);
}

void RegistrationPresenter::Authorization_RegistrationFailed(
    const model::AuthorizationResponseErrorEventArgs& failure) {
    ui::ProgressHUD::Instance()->Hide();
    if (failure.FailureReason == model::AuthorizationFailureReason::DeviceAlreadyExist)
        // The start scene logs in to this account
        return GameContext::Get<Game>().LoadScene(SceneName::Start);
    ui::CommonPopupManager::Instance()->ShowNoConnectionPopup([self = Handle(*this)] {
        if (self) self->RegisterPlayer();
    });
}

}  // namespace kestrova::startup

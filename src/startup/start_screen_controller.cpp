#include "startup/start_screen_controller.h"

#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "platform/platform.h"
#include "startup/game.h"
#include "startup/game_services.h"
#include "startup/pending_battle.h"
#include "startup/unauthorized_location.h"
#include "ui/overlays/loading_screen.h"
#include "ui/popups/common_popup_manager.h"
#include "ui/show/story.h"

namespace kestrova::startup {

REGISTER_COMPONENT(StartScreenController)

bool IsInGDPRRegion() {
    return GameConfigProvider().IsGDPRCountry(Platform::Get().Device.CountryOrDefault());
}

/// The current location, or null if the player has already left the start scene.
static UnauthorizedLocation* FindStartLocation() {
    return dynamic_cast<UnauthorizedLocation*>(GameContext::Get<Game>().CurrentLocation());
}

void StartScreenController::FirstFrame() {
    // A story chapter may still run if the game returned here during a cutscene
    ui::StopCurrentStoryChapter();
    Game& game = GameContext::Get<Game>();
    auto& authorization = GameContext::Get<AuthorizationController>();
    Listen(game.CommunicationInitialized, &StartScreenController::StartLogin);
    Listen(authorization.LoginSucceeded, &StartScreenController::Game_LoginSucceeded);
    Listen(authorization.LoginFailed, &StartScreenController::Game_LoginFailed);
    RetryButton->Object().SetActive(false);
    Listen(RetryButton->Click, [] {
        ui::LoadingScreen::Instance()->Show();
        GameContext::Get<Game>().RefreshState();
    });
    ui::LoadingScreen::Instance()->Show();
    game.InitializeCommunicationWithServer();
}

void StartScreenController::StartLogin() {
    AnalyticLogger::LogGameInitializationStep("start_authorization");
    GameContext::Get<AuthorizationController>().ReLogin();
}

void StartScreenController::Game_LoginSucceeded(const model::LoginSucceededEventArgs& login) {
    AnalyticLogger::LogGameInitializationStep("login_succeeded");
    if (login.ProfileData->IsGDPRAccepted || !IsInGDPRRegion()) return StartGame();
    ui::CommonPopupManager::Instance()->ShowGDPRConsent([] {
        model::ThePlayer().AcceptGDPR();
        StartGame();
    });
}

void StartScreenController::StartGame() {
    AnalyticLogger::LogGameInitializationStep("start_game");
    AnalyticLogger::LogEndLoading(false);
    UnauthorizedLocation* const here = FindStartLocation();
    if (!here) return;
    if (!ResumePendingBattle(model::ThePlayer())) here->EnterMilitaryBase();
}

void StartScreenController::Game_LoginFailed(const model::AuthorizationResponseErrorEventArgs& failure) {
    AnalyticLogger::LogGameInitializationStep("login_failed", EnumName(failure.FailureReason));
    if (failure.FailureReason != model::AuthorizationFailureReason::PlayerNotFound)
        return RetryButton->Object().SetActive(true);
    AnalyticLogger::LogEndLoading(true);
    const auto& showGameOpening = GameServices::Get().ShowGameOpening;
    if (showGameOpening) showGameOpening();
    else if (UnauthorizedLocation* const here = FindStartLocation()) here->EnterRegistration();
}

}  // namespace kestrova::startup

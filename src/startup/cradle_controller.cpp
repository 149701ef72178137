#include "startup/cradle_controller.h"

#include "battle/field/battle_visualizer.h"
#include "battle/playback/time_scale_controller.h"
#include "battle/screens/battle_visualization_screen.h"
#include "engine/templates/register_component.h"
#include "foundation/logger.h"
#include "foundation/server_time.h"
#include "platform/platform.h"
#include "scene/scene_loading_controller.h"
#include "startup/game.h"
#include "ui/popups/common_popup_manager.h"
#include "ui/screens/menu_screens_controller.h"

namespace kestrova::startup {

REGISTER_COMPONENT(CradleController)

/// False during a purchase: the return from the store's window doesn't need a new login.
static bool IsReloginAfterCradle() {
    const auto* const shop = GameContext::Find<shop::Shop>();
    return !shop || !shop->Purchases.IsBuying();
}

static bool IsInGooglePlay() {
    const auto* const authorization = GameContext::Find<AuthorizationController>();
    return authorization && authorization->Social(SocialNetworkName::GooglePlay).IsLoggedInSocialNetwork();
}

void CradleController::Created() {
    Listen(Engine::Get().FocusChanged, &CradleController::Engine_FocusChanged);
    Listen(Engine::Get().Input, &CradleController::Engine_Input);
}

void CradleController::Engine_FocusChanged(bool hasFocus) {
    Logger::Log(Format("Application is paused: {0}. Log in again after a long pause: {1}", !hasFocus,
                       IsReloginAfterCradle()));
    if (!hasFocus) {
        timeApplicationWentToCradle_ = ServerTime::UtcNow();
        isGooglePlayGamesAuthenticated_ = IsInGooglePlay();
        return;
    }
    ReturnToBattle();
    const bool wasAway = timeApplicationWentToCradle_ != DateTime();
    if (wasAway && ServerTime::UtcNow() - timeApplicationWentToCradle_ > LongestPause) LogInAgain();
    if (isGooglePlayGamesAuthenticated_) CheckGooglePlay();
}

/// Whether a battle's preparation ends too soon for the player to give orders.
static bool IsPreparationEnding() {
    constexpr TimeSpan enough = TimeSpan::Seconds(20);
    const Handle<battle::BattleVisualizer> field = battle::BattleVisualizer::Instance();
    const auto battle = field ? field->CurrentBattle() : nullptr;
    const auto* const preparation = battle ? battle->Preparation() : nullptr;
    const auto timer = preparation ? preparation->Timer() : nullptr;
    return timer && timer->TimeRemaining() < enough;
}

/// Laptops don't report a lost focus when they fall asleep: the game only sees a very long frame. If a battle's
/// preparation would end with it, a login gives the player the whole time again.
void CradleController::Engine_Input() {
    constexpr double longestFrame = 20;  // seconds; a longer one is a pause
    const double pause = GameClock().RealDelta;
    if (pause <= longestFrame || (pause <= LongestPause.TotalSeconds() && !IsPreparationEnding())) return;
    // Otherwise the game would log in a second time when the player unlocks the screen
    timeApplicationWentToCradle_ = ServerTime::UtcNow();
    LogInAgain();
}

/// Continues a running battle at the speed that the player has chosen. On Android, a popup first waits until he is
/// ready.
void CradleController::ReturnToBattle() {
    const Handle<battle::TimeScaleController> pace = battle::TimeScaleController::Instance();
    pace->StopSlowMotion();
    pace->ResetSpeedUpMultiplier();
    auto* const screen =
        dynamic_cast<battle::BattleVisualizationScreen*>(ui::MenuScreensController::CurrentScreen().Get());
    const Handle<battle::BattleVisualizer> field = battle::BattleVisualizer::Instance();
    if (!screen || !field || !field->CurrentBattle() || !field->CurrentBattle()->IsRunning) return;
    screen->ApplyPreferences();
    if (Platform::Get().Kind == PlatformKind::Android)
        ui::CommonPopupManager::Instance()->ShowPopupResumeGame();
}

/// Logs out of Google Play if the player has done so in the phone's settings. Waits a few frames, because the SDK
/// notices it late.
void CradleController::CheckGooglePlay() {
    StartRoutine([]() -> Routine {
        co_await Frames(3);
        if (!IsInGooglePlay())
            GameContext::Get<AuthorizationController>().Social(SocialNetworkName::GooglePlay).ForceLogout();
    });
}

void CradleController::LogInAgain() {
    if (!GameContext::Find<Game>() || !IsReloginAfterCradle()) return;
    const SceneName here = scene::SceneLoadingController::Instance()->LoadedScene();
    // The game's opening takes place before the registration. A login would fail and begin the opening anew.
    const bool isInOpening = !model::ThePlayer().IsLoggedIn() && here != SceneName::Registration;
    if (here != SceneName::Start && !isInOpening &&
        !GameContext::Get<AuthorizationController>().IsAuthorizationInProgress())
        GameContext::Get<Game>().RefreshState();
}

}  // namespace kestrova::startup

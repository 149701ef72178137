#include "startup/cradle_controller.h"

#include "engine/templates/register_component.h"
#include "foundation/logger.h"
#include "foundation/server_time.h"
#include "scene/scene_loading_controller.h"
#include "startup/game.h"

namespace kestrova::startup {

REGISTER_COMPONENT(CradleController)

static bool IsInGooglePlay() {
    const auto* const authorization = GameContext::Find<AuthorizationController>();
    return authorization && authorization->Social(SocialNetworkName::GooglePlay).IsLoggedInSocialNetwork();
}

void CradleController::Created() {
    Listen(Engine::Get().FocusChanged, &CradleController::Engine_FocusChanged);
}

void CradleController::Engine_FocusChanged(bool hasFocus) {
    Logger::Log(Format("Application is paused: {0}. Log in again after a long pause: {1}", !hasFocus,
                       isReloginAfterCradle_));
    if (!hasFocus) {
        timeApplicationWentToCradle_ = ServerTime::UtcNow();
        isGooglePlayGamesAuthenticated_ = IsInGooglePlay();
        return;
    }
    if (MustLogInAgain()) GameContext::Get<Game>().RefreshState();
    if (isGooglePlayGamesAuthenticated_) CheckGooglePlay();
}

/// The player may have left it in the phone's settings. Its kit notices that a little later.
void CradleController::CheckGooglePlay() {
    StartRoutine([]() -> Routine {
        co_await Frames(3);
        if (!IsInGooglePlay())
            GameContext::Get<AuthorizationController>().Social(SocialNetworkName::GooglePlay).ForceLogout();
    });
}

bool CradleController::MustLogInAgain() const {
    const bool wasAway = timeApplicationWentToCradle_ != DateTime();
    return GameContext::Find<Game>() && wasAway && isReloginAfterCradle_ &&
           ServerTime::UtcNow() - timeApplicationWentToCradle_ > LongestPause &&
           scene::SceneLoadingController::Instance()->LoadedScene() != SceneName::Start &&
           !GameContext::Get<AuthorizationController>().IsAuthorizationInProgress() &&
           !GameContext::Get<shop::Shop>().Purchases.IsBuying();  // he comes from the store's own window
}

}  // namespace kestrova::startup

#pragma once

#include "engine/core.h"
#include "foundation/constants.h"
#include "foundation/date_time.h"

namespace kestrova::startup {

/// Handles the player's return to the game: continues a running battle, and logs in again after a long pause. Also logs
/// in again after the device was asleep.
class CradleController : public PersistentSingleton<CradleController> {
    COMPONENT(CradleController, Component)
    static constexpr TimeSpan LongestPause = TimeSpan::Seconds(int(Constants::Common::SESSION_TIMEOUT));

    void Created() override;

private:
    void Engine_FocusChanged(bool hasFocus);
    void Engine_Input();
    static void LogInAgain();
    void CheckGooglePlay();
    void ReturnToBattle();

    DateTime timeApplicationWentToCradle_;  // in server time
    bool isGooglePlayGamesAuthenticated_ = false;
};

}  // namespace kestrova::startup

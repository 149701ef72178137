#pragma once

#include "engine/core.h"
#include "foundation/constants.h"
#include "foundation/date_time.h"

namespace kestrova::startup {

/// Logs in again when the player comes back after a long pause.
class CradleController : public PersistentSingleton<CradleController> {
    COMPONENT(CradleController, Component)
    static constexpr TimeSpan LongestPause = TimeSpan::Seconds(int(Constants::Common::SESSION_TIMEOUT));

    void Created() override;

private:
    void Engine_FocusChanged(bool hasFocus);
    bool MustLogInAgain() const;
    void CheckGooglePlay();
    void ReturnToBattle();

    DateTime timeApplicationWentToCradle_;  // on the server's clock
    bool isGooglePlayGamesAuthenticated_ = false;
};

}  // namespace kestrova::startup

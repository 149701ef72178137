#include "missions/log_in_when_due.h"

#include "model/game.h"
#include "model/game_context.h"
#include "model/lost_request.h"
#include "model/player/player.h"
#include "ui/popups/open_popups.h"
#include "ui/show/attention.h"

namespace kestrova::missions {

Routine LogInWhenDue(std::function<bool()> isDue) {
    co_await Until([&] {
        return isDue() && !ui::IsAnyPopupOpen() && !ui::IsPlayerBusy() && !ui::IsTutorialMessageShown() &&
               !model::IsAnyRequestPending();
    });
    Raised isKnown(model::ThePlayer().Updated);
    GameContext::Get<model::IGame>().RefreshState();
    co_await isKnown;
}

}  // namespace kestrova::missions

#include "model/lost_request.h"

#include "engine/engine.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "networking/rest_client.h"

namespace kestrova::model {

bool IsAnyRequestPending() {
    const auto* const client = GameContext::Find<networking::RestClient>();
    return client && !client->AreDoneUpTo(client->NewestRequest());
}

Connection WhenRequestLost(Player& player, std::function<void()> then) {
    const auto hasLoggedIn = std::make_shared<bool>(false);
    Connection links = player.Authorization.LoginSucceeded.Once([hasLoggedIn] { *hasLoggedIn = true; });
    links += Engine::Get().Motion.Connect([hasLoggedIn, then = std::move(then)] {
        if (!*hasLoggedIn || IsAnyRequestPending()) return;
        *hasLoggedIn = false;
        then();
    });
    return links;
}

}  // namespace kestrova::model

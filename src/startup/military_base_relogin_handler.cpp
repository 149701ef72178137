#include "startup/military_base_relogin_handler.h"

#include "base/military_base_location.h"
#include "engine/templates/register_component.h"
#include "startup/game.h"
#include "startup/pending_battle.h"

namespace kestrova::startup {

REGISTER_COMPONENT(MilitaryBaseReloginHandler)

void MilitaryBaseReloginHandler::Created() {
    const Game* const game = GameContext::Find<Game>();
    if (!game) return;  // a developer has opened this scene without a game
    if (!dynamic_cast<base::MilitaryBaseLocation*>(game->CurrentLocation()))
        throw networking::InvalidComponentException(
            "Component " + ClassName(typeid(*this)) +
            " can be assigned to any game object only in MilitaryBase scene.");
    Listen(GameContext::Get<AuthorizationController>().LoginSucceeded,
           [this] { EnterPendingBattle(model::ThePlayer(), lost_); });
}

}  // namespace kestrova::startup

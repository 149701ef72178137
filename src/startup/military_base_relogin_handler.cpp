#include "startup/military_base_relogin_handler.h"

#include "base/military_base_location.h"
#include "engine/templates/register_component.h"
#include "startup/game.h"
#include "startup/pending_battle.h"
#include "ui/overlays/loading_screen.h"

namespace kestrova::startup {

REGISTER_COMPONENT(MilitaryBaseReloginHandler)

void MilitaryBaseReloginHandler::Created() {
    const Game* const game = GameContext::Find<Game>();
    if (!game) return;  // a developer looks at the base alone
    if (!dynamic_cast<base::MilitaryBaseLocation*>(game->CurrentLocation()))
        throw networking::InvalidComponentException(
            "Component " + ClassName(typeid(*this)) +
            " can be assigned to any game object only in MilitaryBase scene.");
    Listen(GameContext::Get<AuthorizationController>().LoginSucceeded, [] {
        auto& player = model::ThePlayer();
        const model::BattlePreparingState battle = player.PendingBattle();
        if (ResumePendingBattle(player) &&
            (battle->BattleType == BattleType::Simple || battle->BattleType == BattleType::Revenge))
            ui::LoadingScreen::Instance()->Show();  // until it has been fought
    });
}

}  // namespace kestrova::startup

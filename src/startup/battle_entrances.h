#pragma once

namespace kestrova::model {
class IGame;
class Player;
}  // namespace kestrova::model
namespace kestrova::networking {
class IBattlePreparationComponent;
}

namespace kestrova::startup {

/// Sets the functions of player.Battles, which open the scene where a battle is prepared or shown.
void SetUpBattleEntrances(model::IGame& game, model::Player& player,
                          networking::IBattlePreparationComponent& preparation);

}  // namespace kestrova::startup

#pragma once

namespace kestrova::model {
class IGame;
class Player;
}  // namespace kestrova::model
namespace kestrova::networking {
class IBattlePreparationComponent;
}

namespace kestrova::startup {

/// From now on the player's battles have places in which they happen.
void OpenBattles(model::IGame& game, model::Player& player,
                 networking::IBattlePreparationComponent& preparation);

}  // namespace kestrova::startup

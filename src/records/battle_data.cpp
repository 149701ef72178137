#include "records/battle_data.h"

namespace kestrova::model {

const SquadInfo& BattleData::PlayerSquadInfo() const {
    return *SimulationInfo->BattleInfo->GetSquad(PlayerCamp);
}
const SquadInfo& BattleData::OpponentSquadInfo() const {
    return *SimulationInfo->BattleInfo->GetSquad(GetOpponentCamp(PlayerCamp));
}

}  // namespace kestrova::model

#include "networking/dto/player_dto.h"

#include "foundation/json/register_record.h"
#include "networking/record_space.h"

namespace kestrova::networking {

REGISTER_RECORD(BattlesStatsDTO)
REGISTER_RECORD(BattlePreparingStateDTO)
REGISTER_RECORD(DailyBossBattlePreparingStateDTO)
REGISTER_RECORD(PlayerDTO)
REGISTER_RECORD(PlayerBattleDTO)
REGISTER_RECORD(ContinueBattleRequestDTO)

}  // namespace kestrova::networking

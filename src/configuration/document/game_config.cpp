#include "configuration/document/game_config.h"

#include "configuration/document/record_space.h"
#include "foundation/json/register_record.h"
#include "foundation/rounding.h"

namespace kestrova::configuration {

REGISTER_RECORD(AttackSkillConfig)
REGISTER_RECORD(GameConfig)
REGISTER_RECORD(GenomeConfig)
REGISTER_RECORD(ArmyConfig)

int GameConfig::GetHealthValue(int healthPoints) const {
    return RoundToInt(HealthBaseValue * std::pow(1 + HealthFactor * 0.01, healthPoints));
}

}  // namespace kestrova::configuration

#include "configuration/document/soldier_config.h"

#include "configuration/document/record_space.h"
#include "foundation/json/register_record.h"

namespace kestrova::configuration {

REGISTER_RECORD(SoldierLevelConfig)
REGISTER_RECORD(SoldierGradeConfig)
REGISTER_RECORD(BaseParameterValueConfig)
REGISTER_RECORD(SoldierGradeImpactConfig)
REGISTER_RECORD(SkillDropConfig)
REGISTER_RECORD(InitialSkillConfig)
REGISTER_RECORD(ResourceBonusConfig)
REGISTER_RECORD(SoldierClassConfig)
REGISTER_RECORD(LegendarySoldierConfig)
REGISTER_RECORD(AllyParameterBonusConfig)
REGISTER_RECORD(InitialSoldierStats)
REGISTER_RECORD_IN(CommonSpace, SoldierProfile)
REGISTER_RECORD(TestBattleConfig)

}  // namespace kestrova::configuration

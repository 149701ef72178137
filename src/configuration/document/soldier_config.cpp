#include "configuration/document/soldier_config.h"

#include "configuration/document/record_space.h"
#include "foundation/errors.h"
#include "foundation/format.h"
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
REGISTER_RECORD_IN(CommonSpace, Rookie)
REGISTER_RECORD(TestBattleConfig)

std::string GetParameterModifierKey(BaseParameter parameter) {
    if (parameter < BaseParameter::Attack || parameter > BaseParameter::Speed)
        throw InvalidOperationError(Format("Invalid base parameter: {0}.", parameter));
    return EnumName(parameter);
}

std::string GetAllyParameterModifierKey(BaseParameter parameter) {
    return "Ally" + GetParameterModifierKey(parameter);
}

}  // namespace kestrova::configuration

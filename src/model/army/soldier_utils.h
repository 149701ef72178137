#pragma once

#include "configuration/document/soldier_config.h"
#include "records/army_data.h"

/// Rules about soldiers that need no soldier.
namespace kestrova::model::SoldierUtils {

/// A soldier as he will be when he is recruited.
AbstractSoldierData MakeSoldier(const configuration::SoldierProfile& profile, int id);

/// What a soldier's active cards add to one of his parameters, and what those of his squad add to his class.
std::vector<int> GetParameterIncreaseValues(SoldierClass soldierClass,
                                            const std::vector<SkillPointer>& soldierActiveSkills,
                                            const std::vector<SkillPointer>& squadActiveSkills,
                                            BaseParameter parameter);
int GetParameterTotalIncrease(SoldierClass soldierClass, const std::vector<SkillPointer>& soldierActiveSkills,
                              const std::vector<SkillPointer>& squadActiveSkills, BaseParameter parameter);
/// What the texts of his cards promise besides, "12 more armour"; of health they promise a percentage.
int GetPromisedIncrease(const std::vector<SkillPointer>& soldierActiveSkills, BaseParameter parameter);

/// Else he has to rise to the next grade first.
bool HasNextLevel(const AbstractSoldierData& soldier);
/// And the player has the experience for it.
bool CanBuyNextLevel(const AbstractSoldierData& soldier);

/// A colour tag for labels: "[fff64a]".
std::string GetSoldierGradeHexColor(SoldierGrade grade);

}  // namespace kestrova::model::SoldierUtils

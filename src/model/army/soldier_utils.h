#pragma once

#include "configuration/document/soldier_config.h"
#include "records/army_data.h"

/// Rules for soldiers that need only their data, not a `Soldier`.
namespace kestrova::model::SoldierUtils {

/// The soldier that a recruit with this profile will be.
AbstractSoldierData MakeSoldier(const configuration::SoldierProfile& profile, int id);

/// What the soldier's active cards add to `parameter`, and his squad's cards for his class.
std::vector<int> GetParameterIncreaseValues(SoldierClass soldierClass,
                                            const std::vector<SkillPointer>& soldierActiveSkills,
                                            const std::vector<SkillPointer>& squadActiveSkills,
                                            BaseParameter parameter);
int GetParameterTotalIncrease(SoldierClass soldierClass, const std::vector<SkillPointer>& soldierActiveSkills,
                              const std::vector<SkillPointer>& squadActiveSkills, BaseParameter parameter);
/// What the card texts promise on top, such as "12 more armour". For health it is a percentage.
int GetPromisedIncrease(const std::vector<SkillPointer>& soldierActiveSkills, BaseParameter parameter);

/// False at the highest level of the soldier's grade.
bool HasNextLevel(const AbstractSoldierData& soldier);
/// HasNextLevel, and the player has the experience for it.
bool CanBuyNextLevel(const AbstractSoldierData& soldier);

/// A colour tag for labels: "[fff64a]".
std::string GetSoldierGradeHexColor(SoldierGrade grade);

}  // namespace kestrova::model::SoldierUtils

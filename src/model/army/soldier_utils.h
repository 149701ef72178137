#pragma once

#include "configuration/document/soldier_config.h"
#include "records/army_data.h"

/// Rules for soldiers that need only their data, not a `Soldier`.
namespace kestrova::model::SoldierUtils {

/// Converts the profile of a recruit to a soldier's data.
AbstractSoldierData CreateSoldierData(const configuration::SoldierProfile& profile, int id);

/// The bonuses to `parameter` from the soldier's own active cards, and from the squad's active cards that help his
/// class.
std::vector<int> GetParameterIncreaseValues(SoldierClass soldierClass,
                                            const std::vector<SkillPointer>& soldierActiveSkills,
                                            const std::vector<SkillPointer>& squadActiveSkills,
                                            BaseParameter parameter);
int GetParameterTotalIncrease(SoldierClass soldierClass, const std::vector<SkillPointer>& soldierActiveSkills,
                              const std::vector<SkillPointer>& squadActiveSkills, BaseParameter parameter);
/// The bonus to `parameter` according to the improvements in the cards' texts, such as "12 more armour". For health it
/// is a percentage. It is not included in GetParameterTotalIncrease.
int GetPromisedIncrease(const std::vector<SkillPointer>& soldierActiveSkills, BaseParameter parameter);

/// Whether the soldier is below the highest level of his grade.
bool HasNextLevel(const AbstractSoldierData& soldier);
/// The experience points that the next level costs.
int GetPriceOfNextLevel(const AbstractSoldierData& soldier);
/// Whether the soldier has a next level and the player has enough experience points to buy it.
bool CanBuyNextLevel(const AbstractSoldierData& soldier);

/// The colour of the grade as a tag in a label's text: "[fff64a]".
std::string GetSoldierGradeHexColor(SoldierGrade grade);

}  // namespace kestrova::model::SoldierUtils

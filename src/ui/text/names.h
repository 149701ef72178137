#pragma once

#include "foundation/game/skill_name.h"
#include "foundation/game/soldier.h"
#include "foundation/game/soldier_class.h"

#include <string>
#include <string_view>
#include <vector>

namespace kestrova {
struct PlayerReward;
struct SkillData;
}  // namespace kestrova
namespace kestrova::configuration {
struct SkillImprovementConfig;
}

/// Names and descriptions in the player's language.
namespace kestrova::ui {

/// Escapes the brackets in a text that a player has typed. Otherwise labels would read them as markup.
std::string EscapeMarkup(std::string_view name);
/// Returns a green "+5", which is shown behind a number, e.g. for the bonus of a card.
std::string FormatBonus(std::string_view more);
std::string GetSkillName(SkillName skill);
std::string GetSkillImprovementName(const configuration::SkillImprovementConfig& improvement, int skillLevel);
std::string GetSkillImprovementDescription(const configuration::SkillImprovementConfig& improvement,
                                           int skillLevel);
std::string GetSoldierClassName(SoldierClass soldierClass);
std::string GetSoldierClassDescription(SoldierClass soldierClass);
/// A shorter text for the soldier's screen
std::string GetSoldierClassShortDescription(SoldierClass soldierClass);
std::string GetRavoltUnlockDescription();
std::string GetBaseParameterName(BaseParameter parameter);
std::string GetBaseParameterDescription(BaseParameter parameter);
std::string GetSoldierGradeName(SoldierGrade grade);
std::string GetWoundName(WoundName wound);
/// For several cards: a text for an unknown card, as the player gets one of them
std::string GetNameOfCards(const std::vector<SkillData>& group);
/// The names of all parts of a reward that are not resources: cards in the colours of their grades, chests and a VIP
/// subscription.
std::vector<std::string> GetNamesOfGoods(const PlayerReward& reward);

}  // namespace kestrova::ui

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

/// What the things of the game are called in the player's language.
namespace kestrova::ui {

/// What players wrote, for a place within a text: it shows their brackets and does not obey them.
std::string AsTyped(std::string_view name);
/// In green, behind a number: what a card or the next level adds to it.
std::string AsGain(std::string_view more);
std::string GetSkillName(SkillName skill);
std::string GetSkillImprovementName(const configuration::SkillImprovementConfig& improvement, int skillLevel);
std::string GetSkillImprovementDescription(const configuration::SkillImprovementConfig& improvement,
                                           int skillLevel);
std::string GetSoldierClassName(SoldierClass soldierClass);
std::string GetSoldierClassDescription(SoldierClass soldierClass);  // what he is good for, for whoever asks
std::string GetSoldierClassShortDescription(SoldierClass soldierClass);  // beside his picture
std::string GetRavoltUnlockDescription();
std::string GetBaseParameterName(BaseParameter parameter);
std::string GetBaseParameterDescription(BaseParameter parameter);
std::string GetSoldierGradeName(SoldierGrade grade);
std::string GetWoundName(WoundName wound);
std::string GetNameOfCards(const std::vector<SkillData>& group);  // of which the player gets one
/// What a reward holds that is no amount: its cards in the colours of their grades, chests and a subscription.
std::vector<std::string> GetNamesOfGoods(const PlayerReward& reward);

}  // namespace kestrova::ui

#pragma once

#include "configuration/document/skill_config.h"
#include "foundation/game/soldier_class.h"

namespace kestrova::configuration {

struct ClientConfig;

/// A number that grows with each level of the card.
struct Growth {
    RECORD(Growth)
    FIELD(double, From)
    FIELD(double, PerLevel)

    int At(int level) const;
};

/// What soldiers beside the bearer gain.
struct AllyGrowth : Growth {
    RECORD(AllyGrowth, Growth)
    FIELD(std::vector<SoldierClass>, Classes)
};

/// An improvement's steps: from which level, and what the texts say of it then. Between two steps it grows evenly:
/// from "6%" at level 2 to "29%" at level 25 by 1% a level.
struct AuthoredImprovement {
    RECORD(AuthoredImprovement)
    FIELD(SkillImprovementName, Name)
    FIELD(std::vector<int>, Levels)
    FIELD(std::vector<std::string>, Values)
};

/// One skill in a few words, in place of a table with all its levels and of an entry in each class.
struct AuthoredSkill {
    RECORD(AuthoredSkill)
    FIELD(SkillName, Skill)
    FIELD(std::string, Name)
    FIELD(SkillGrade, Grade)
    FIELD(int, DropWeight)
    FIELD(int, SoldierLevel, 1)
    FIELD(std::vector<SoldierClass>, Classes)        // empty: all; legends may carry everything
    FIELD(std::optional<WeaponStatsConfig>, Weapon)  // at level 1; the damage grows by 4 % a level
    FIELD((Dictionary<std::string, Growth>), Gives)
    FIELD((Dictionary<std::string, AllyGrowth>), GivesAllies)
    FIELD(std::vector<AuthoredImprovement>, Improvements)
};

struct ImprovementText {
    RECORD(ImprovementText)
    FIELD(std::string, Name)
    FIELD(std::string, Description)
};
struct AuthoredSkills {
    RECORD(AuthoredSkills)
    FIELD((Dictionary<SkillImprovementName, ImprovementText>), Improvements)
    FIELD(std::vector<AuthoredSkill>, Skills)
};

/// Fills SkillsPresentationConfig, and AvailableSkills of every class.
void AddSkills(ClientConfig& config, const AuthoredSkills& authored);

}  // namespace kestrova::configuration

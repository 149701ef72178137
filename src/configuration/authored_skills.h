#pragma once

#include "configuration/document/skill_config.h"
#include "foundation/game/soldier_class.h"

namespace kestrova::configuration {

struct ClientConfig;

/// A value that grows linearly with the card's level.
struct Growth {
    RECORD(Growth)
    FIELD(double, From)
    FIELD(double, PerLevel)

    int At(int level) const;
};

/// A bonus for other soldiers of these classes in the bearer's squad.
struct AllyGrowth : Growth {
    RECORD(AllyGrowth, Growth)
    FIELD(std::vector<SoldierClass>, Classes)
};

/// An improvement by its steps: card levels and the values shown there. Levels in between are interpolated: from "6%" at
/// level 2 to "29%" at level 25 it grows by 1% a level.
struct AuthoredImprovement {
    RECORD(AuthoredImprovement)
    FIELD(SkillImprovementName, Name)
    FIELD(std::vector<int>, Levels)
    FIELD(std::vector<std::string>, Values)
};

/// A short description of a skill. AddSkills expands it to a table with all levels and to an entry in each class.
struct AuthoredSkill {
    RECORD(AuthoredSkill)
    FIELD(SkillName, Skill)
    FIELD(std::string, Name)
    FIELD(SkillGrade, Grade)
    FIELD(int, DropWeight)
    FIELD(int, SoldierLevel, 1)
    FIELD(std::vector<SoldierClass>, Classes)        // empty: all classes; legends can use every skill
    FIELD(std::optional<WeaponStatsConfig>, Weapon)  // values at level 1; damage grows by 4% a level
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

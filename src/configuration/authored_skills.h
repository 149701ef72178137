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

/// The values of an improvement at some card levels. The values between these levels are interpolated: with "6%" at
/// level 2 and "29%" at level 25, it grows by 1% per level.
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
    FIELD(int, Number)  // only of names that don't stand in skill_names.h
    FIELD(std::string, Name)
    FIELD(SkillGrade, Grade)
    FIELD(int, DropWeight)
    FIELD(int, SoldierLevel, 1)
    /// Classes that can use the skill, besides legends; empty: all classes
    FIELD(std::vector<SoldierClass>, Classes)
    FIELD(std::optional<WeaponStatsConfig>, Weapon)  // values at level 1; the damage grows by 4% per level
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

/// Adds the skills to `config`: to SkillsPresentationConfig, and to the AvailableSkills of each class.
void AddSkills(ClientConfig& config, const AuthoredSkills& authored);

}  // namespace kestrova::configuration

#pragma once

#include "foundation/date_time.h"
#include "foundation/game/full_name.h"
#include "foundation/game/genome.h"
#include "foundation/game/skill_name.h"
#include "foundation/game/soldier.h"
#include "foundation/game/soldier_class.h"

#include <optional>

namespace kestrova::configuration {

struct SoldierLevelConfig {
    RECORD(SoldierLevelConfig)
    FIELD(int, Level)
    FIELD(int, ExperienceRequired)
    FIELD(int, ActiveSkillsLimit)
    FIELD(double, HealingFactor)
    FIELD(int, MaxTrainingNumber)
    FIELD(int, RecruitPriceReal)
};

struct SoldierGradeConfig {
    RECORD(SoldierGradeConfig)
    FIELD(SoldierGrade, Grade)
    FIELD(int, MaxLevel)
    FIELD(bool, CanGradeUp)
    FIELD(int, GradeUpPriceReal)
    FIELD(TimeSpan, GradeUpTime)  // to the next grade
    FIELD(int, RecruitPriceReal)
};

struct BaseParameterValueConfig {
    RECORD(BaseParameterValueConfig)
    FIELD(kestrova::BaseParameter, BaseParameter)
    FIELD(int, Value)
};

/// What a grade adds to the parameters of a class.
struct SoldierGradeImpactConfig {
    RECORD(SoldierGradeImpactConfig)
    FIELD(kestrova::SoldierClass, SoldierClass)
    FIELD(SoldierGrade, Grade)
    FIELD(std::vector<BaseParameterValueConfig>, BaseParametersImpact)
};

/// A skill that soldiers of a class can draw and carry.
struct SkillDropConfig {
    RECORD(SkillDropConfig)
    FIELD(SkillName, Skill)
    FIELD(SkillGrade, Grade)
    FIELD(int, DropWeight)  // 0: can be carried, never drawn
    FIELD(int, SoldierLevelRequired)
};

struct InitialSkillConfig {
    RECORD(InitialSkillConfig)
    FIELD(SkillName, Skill)
    FIELD(int, Level)
};

struct ResourceBonusConfig {
    RECORD(ResourceBonusConfig)
    FIELD(double, GoldBonusPercent)
    FIELD(double, CashBonusPercent)
    FIELD(double, SkillPointsBonusPercent)

    bool HasBonuses() const {
        return GoldBonusPercent != 0 || CashBonusPercent != 0 || SkillPointsBonusPercent != 0;
    }
};

struct SoldierClassConfig {
    RECORD(SoldierClassConfig)
    FIELD(kestrova::SoldierClass, SoldierClass)
    FIELD(std::vector<SkillDropConfig>, AvailableSkills)
    FIELD(std::vector<InitialSkillConfig>, InitialSkills)
    FIELD(std::vector<BaseParameterValueConfig>, BaseParameters)  // for each level; speed once
    FIELD(std::vector<BaseParameterValueConfig>, TrainingParametersDistribution)
    FIELD(ResourceBonusConfig, RewardBonus)
    FIELD(double, ExperienceRewardFactor)
    FIELD(std::optional<std::vector<SkillDropConfig>>, TutorialPredefinedSkills)
};

struct LegendarySoldierConfig {
    RECORD(LegendarySoldierConfig)
    FIELD(kestrova::SoldierClass, SoldierClass)
    FIELD(int, MinLevel)
    FIELD(int, MaxLevel)
    FIELD(int, MinTrainingNumber)
    FIELD(int, MaxTrainingNumber)
    FIELD(FullName, FixedName)
};

/// What a skill of one soldier gives to soldiers of these classes beside him. Skill levels name it among their
/// parameters.
struct AllyParameterBonusConfig {
    RECORD(AllyParameterBonusConfig)
    FIELD(int, Amount)
    FIELD(std::vector<SoldierClass>, AffectedClasses)
};

/// How the parameters of a skill's level call what the skill adds to its bearer, and to those beside him.
std::string GetParameterModifierKey(BaseParameter parameter);
std::string GetAllyParameterModifierKey(BaseParameter parameter);

struct InitialSoldierStats {
    RECORD(InitialSoldierStats)
    FIELD(SoldierGrade, Grade)
    FIELD(int, Experience)
    FIELD(int, TrainingsCount)
    FIELD(std::vector<InitialSkillConfig>, InitialSkills)
    FIELD(int, Accuracy)
    FIELD(int, Attack)
    FIELD(int, HealthPoints)
    FIELD(int, Defense)
    FIELD(int, Speed)
};

/// A soldier before he is in the army: a recruit.
struct SoldierProfile {
    RECORD(SoldierProfile)
    FIELD(SoldierClass, Class)
    FIELD(kestrova::FullName, FullName)
    FIELD(kestrova::Genome, Genome)
    FIELD(InitialSoldierStats, InitialStats)
};

/// A recruit who waits on the field.
struct Rookie {
    RECORD(Rookie)
    FIELD(int, Index)
    FIELD(SoldierProfile, InitialProfile)
};

/// Two squads that a developer sends into a battle.
struct TestBattleConfig {
    RECORD(TestBattleConfig)
    FIELD(std::vector<SoldierProfile>, Attackers)
    FIELD(std::vector<SoldierProfile>, Defenders)
};

}  // namespace kestrova::configuration

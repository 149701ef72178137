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
    FIELD(TimeSpan, GradeUpTime)  // duration of the promotion to the next grade
    FIELD(int, RecruitPriceReal)
};

struct BaseParameterValueConfig {
    RECORD(BaseParameterValueConfig)
    FIELD(kestrova::BaseParameter, BaseParameter)
    FIELD(int, Value)
};

/// What soldiers of a class get added to their parameters at a certain grade.
struct SoldierGradeImpactConfig {
    RECORD(SoldierGradeImpactConfig)
    FIELD(kestrova::SoldierClass, SoldierClass)
    FIELD(SoldierGrade, Grade)
    FIELD(std::vector<BaseParameterValueConfig>, BaseParametersImpact)
};

/// A skill that soldiers of a class can use. The player may get it when he buys a random card for such a soldier.
struct SkillDropConfig {
    RECORD(SkillDropConfig)
    FIELD(SkillName, Skill)
    FIELD(SkillGrade, Grade)
    /// Weight of the skill's probability; 0: the soldier can use it, but never gets it as a random card
    FIELD(int, DropWeight)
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
    /// These values are multiplied by the soldier's level, except the speed, which is constant.
    FIELD(std::vector<BaseParameterValueConfig>, BaseParameters)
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

/// The bonus of a soldier's skill for all soldiers of certain classes in his squad. Stored in
/// SkillLevelPresentationConfig::Parameters.
struct AllyParameterBonusConfig {
    RECORD(AllyParameterBonusConfig)
    FIELD(int, Amount)
    FIELD(std::vector<SoldierClass>, AffectedClasses)
};

/// The keys in the Parameters of a skill level: the first for the bonus to the soldier with the card, the second for
/// the bonus to his squad.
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

/// A soldier who does not belong to the army yet, such as a recruit.
struct SoldierProfile {
    RECORD(SoldierProfile)
    FIELD(SoldierClass, Class)
    FIELD(kestrova::FullName, FullName)
    FIELD(kestrova::Genome, Genome)
    FIELD(InitialSoldierStats, InitialStats)
};

/// A recruit on the recruitment field.
struct Rookie {
    RECORD(Rookie)
    FIELD(int, Index)
    FIELD(SoldierProfile, InitialProfile)
};

/// The two squads of a developer's test battle.
struct TestBattleConfig {
    RECORD(TestBattleConfig)
    FIELD(std::vector<SoldierProfile>, Attackers)
    FIELD(std::vector<SoldierProfile>, Defenders)
};

}  // namespace kestrova::configuration

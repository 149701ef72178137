#pragma once

#include "foundation/date_time.h"
#include "foundation/money.h"

namespace kestrova::configuration {

/// The values at which the bars for a weapon's damage, range and ammunition are full.
struct AttackSkillConfig {
    RECORD(AttackSkillConfig)
    FIELD(int, MaxDamage)
    FIELD(int, MaxRange)
    FIELD(int, MaxAmmo)
    FIELD(int, MaxHitChance)
    FIELD(int, IndicatorMaxValue)
};

struct GameConfig {
    RECORD(GameConfig)
    FIELD(int, SkillPointsToBuySkill)
    FIELD(int, BattleReportsLimit)
    FIELD(int, HealthBaseValue)
    /// By how many percent each health point raises the health, see GetHealthValue
    FIELD(double, HealthFactor)
    FIELD(int, TrainingSpeedUpFactor)
    FIELD(int, SteroidTrainingDurationFactor)
    FIELD(Ref<configuration::AttackSkillConfig>, AttackSkillConfig)
    FIELD(DateTime, ProjectLaunchDate)

    int GetHealthValue(int healthPoints) const;
};

/// The number of hats and faces for random soldiers.
struct GenomeConfig {
    RECORD(GenomeConfig)
    FIELD(int, HatsCount)
    FIELD(int, FacesCount)
};

struct ArmyConfig {
    RECORD(ArmyConfig)
    FIELD(int, FightingSquadLimit)
    FIELD(int, ArsenalExtraSlotsCount)
    FIELD(Money, ArsenalExtraSlotsPrice)
    FIELD(int, FreeTrainingResetsCount)
};

}  // namespace kestrova::configuration

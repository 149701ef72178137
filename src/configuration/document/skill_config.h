#pragma once

#include "foundation/date_time.h"
#include "foundation/dictionary.h"
#include "foundation/game/skill_name.h"
#include "foundation/game/soldier.h"
#include "foundation/json/value.h"

namespace kestrova::configuration {

struct AllyParameterBonusConfig;

ENUM(SkillImprovementName, XLCaliber = 1, LongBarrel, CriticalShot, LightWeight, Western, Explosion, Burning,
     Blindness, Stun, Regeneration, CashBonus, HealthBonus, DefenseBonus, AccuracyBonus, Rage, SpreadDamage,
     Resistance, RocketCarrier, Teleportation, FatalShot, TacticalAdvantage, WeaponReload,
     WeaponAccuracyBonus, Poison, Panic, Bleeding, Toxic, ArmorPiercing, BlindnessResistance,
     BurningResistance, StunResistance, Burst, KnockBack, HolyFire, Sadist, MoleHoles, Camouflage,
     AfghanSyndrome, Provocation, AnEyeForAnEye, ReflectDamage, InstantKarma, Vacuum, RubberBullet,
     Suppression, PoisonAttachment, GetOverHere, DervishDance, Disarmament, AllyHealthBonus, AllyDefenseBonus,
     AllyAccuracyBonus, BurningAttachment, PoisonResistance, SuppressionResistance, AllyAttackBonus,
     Breakthrough, Weakness, Sleep, SpeedBonus, PlagueFog, PlagueImmune)

/// A level of skill cards. The numbers of levels continue from one grade to the next.
struct SkillLevelConfig {
    RECORD(SkillLevelConfig)
    FIELD(int, Level)
    FIELD(SkillGrade, Grade)
    FIELD(int, Points)  // the points that a card needs for this level
    FIELD(double, SellingPriceFactor)
};

struct SkillGradeConfig {
    RECORD(SkillGradeConfig)
    FIELD(SkillGrade, Grade)
    FIELD(double, LevelUpPriceFactor)
    FIELD(int, GradeUpPriceReal)
    FIELD(TimeSpan, GradeUpTime)
};

struct WeaponStatsConfig {
    RECORD(WeaponStatsConfig)
    FIELD(int, Damage)
    FIELD(int, Range)
    FIELD(int, Accuracy)
    FIELD(int, Ammo)
};

struct SkillLevelPresentationConfig {
    RECORD(SkillLevelPresentationConfig)
    FIELD(int, Level)
    FIELD(std::optional<WeaponStatsConfig>, WeaponStats)
    /// The bonuses and other effects at this level, such as "Attack": 3.
    FIELD((Dictionary<std::string, Value>), Parameters)
};

struct SkillImprovementValueConfig {
    RECORD(SkillImprovementValueConfig)
    FIELD(int, SkillLevelRequired)
    FIELD(std::vector<std::string>, DisplayNameParams)
    FIELD(std::vector<std::string>, DescriptionParams)

    int Amount() const;  // the number in the shown text: 12 for "12%"
};

/// An improvement of a skill. Its value grows in steps at certain card levels.
struct SkillImprovementConfig {
    RECORD(SkillImprovementConfig)
    FIELD(SkillImprovementName, Name)
    FIELD(std::string, DisplayNameTemplate)
    FIELD(std::string, DescriptionTemplate)
    FIELD(std::vector<SkillImprovementValueConfig>, ValuesConfig)

    int MaxValue() const { return int(ValuesConfig.size()); }
    int GetUnlockLevel() const;
    const SkillImprovementValueConfig& GetValueConfig(int skillLevel) const;
    int GetValue(int skillLevel) const;   // the number of steps that this level has reached
    int GetAmount(int skillLevel) const;  // the shown number; 0 before the first step
    int GetNextLevelToUpgrade(int skillLevel) const;
    std::string GetDisplayName(int skillLevel) const;  // before the first step, the name at the first step
    std::string GetDescription(int skillLevel) const;

private:
    const SkillImprovementValueConfig& GetShownValueConfig(int skillLevel) const;
};

/// The values and texts of a skill that the player sees.
struct SkillPresentationConfig {
    RECORD(SkillPresentationConfig)
    FIELD(SkillName, Skill)
    FIELD(std::string, Name)
    FIELD(bool, HasDamage)
    FIELD(bool, HasRange)
    FIELD(bool, HasAmmo)
    FIELD(bool, HasAccuracy)
    FIELD(std::vector<SkillLevelPresentationConfig>, LevelsConfig)
    FIELD(std::vector<SkillImprovementConfig>, ImprovementsConfig)

    int MaxLevel() const { return int(LevelsConfig.size()); }
    const SkillLevelPresentationConfig* GetSkillLevelConfig(int level) const;
    int GetDamage(int level) const;  // 0 if the skill has none
    int GetRange(int level) const;
    int GetAmmo(int level) const;
    int GetAccuracy(int level) const;
    int GetBearerBonus(BaseParameter parameter, int level) const;  // bonus for the soldier with the card
    /// The bonus for certain classes in the squad of the soldier who has the card. It also counts for himself. Null if
    /// the skill has no such bonus.
    Ref<AllyParameterBonusConfig> GetAllyBonus(BaseParameter parameter, int level) const;

private:
    template <class T>
    T Parameter(const std::string& key, int level) const;
    int Stat(bool isShown, int level, int WeaponStatsConfig::* stat) const;
};

}  // namespace kestrova::configuration

#pragma once

#include "foundation/json/record.h"
#include "foundation/json/record_info.h"
#include "foundation/random.h"

namespace kestrova {

/// The input of the damage calculation for one attack.
struct DamageCalculationContext {
    struct {
        int Attack = 0;
        int Accuracy = 0;
    } Attacker;
    struct {
        int MaxHealth = 0;
        int Defense = 0;
        int Distance = 0;
    } Victim;
    struct {
        int Burst = 1;  // shots in one attack
        int MinDmg = 0;
        int MaxDmg = 0;
        int MaxRange = 0;
        int HitChance = 0;
        double CritMultiplier = 1;
    } Attack;
    bool ShouldApplyCriticalDamage = false;
};

/// Calculates the damage that a soldier takes from an attack. Only for soldiers with a special rule, such as bosses.
struct AttackDamageCalculator {
    ABSTRACT_RECORD(AttackDamageCalculator)
    virtual ~AttackDamageCalculator() = default;
    virtual double CalculateAttackDamage(const DamageCalculationContext& context, Random& random) const = 0;
};

struct BossAttackDamageCalculator : AttackDamageCalculator {
    RECORD(BossAttackDamageCalculator, AttackDamageCalculator)
    FIELD(double, MaxHealthCoefficient)
    FIELD(double, AttackCoefficient)

    double CalculateAttackDamage(const DamageCalculationContext& context, Random& random) const override;
};

}  // namespace kestrova

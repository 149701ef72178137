#pragma once

#include "foundation/json/record.h"
#include "foundation/json/record_info.h"
#include "foundation/random.h"

namespace kestrova {

/// The numbers from which the damage of an attack follows.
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
        int Burst = 1;  // shots in one
        int MinDmg = 0;
        int MaxDmg = 0;
        int MaxRange = 0;
        int HitChance = 0;
        double CritMultiplier = 1;
    } Attack;
    bool ShouldApplyCriticalDamage = false;
};

/// A rule of its own for the damage that a soldier takes.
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

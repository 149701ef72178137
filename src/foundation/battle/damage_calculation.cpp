#include "foundation/battle/damage_calculation.h"

#include "foundation/game/record_spaces.h"
#include "foundation/json/register_record.h"

namespace kestrova {

REGISTER_RECORD_IN(SimulationSpace, AttackDamageCalculator)
REGISTER_RECORD_IN(SimulationSpace, BossAttackDamageCalculator)

double BossAttackDamageCalculator::CalculateAttackDamage(const DamageCalculationContext& context,
                                                         Random& random) const {
    double damage = MaxHealthCoefficient * context.Victim.MaxHealth / context.Attack.Burst;
    damage += AttackCoefficient * (context.Attacker.Attack + context.Attack.MinDmg);
    damage += random.Range(-50, 50);
    if (!context.ShouldApplyCriticalDamage) return damage;
    const double multiplier = context.Attack.CritMultiplier * 0.5;
    return damage * (multiplier > 1 ? multiplier : 1.1);
}

}  // namespace kestrova

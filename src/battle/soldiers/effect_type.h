#pragma once

#include "foundation/battle/damage_log.h"
#include "foundation/game/soldier.h"

namespace kestrova::battle {

/// Visible effects on a soldier. Each name is also the name of the effect's template.
ENUM(EffectType, None, Regeneration, Burning, Deafen, Fart, Weakness, Defenseless, Blindness, Sadist,
     HeavyGuy, KeenEye, Teleportation, Resistance, Shocker, Invisibility, Reloading = 16, LevelUp,
     RegenerationPlus, Poison, Bleeding, Panic, HolyFire, AfghanSyndrome, Provocation, AnEyeForAnEye,
     ReflectDamage, Disarm, InstantKarma, Radioactive, MoleHoles, ProvocationExclamation, LegendaryRecruit,
     Ricochet, CommonRecruit, UncommonRecruit, RareRecruit, EpicRecruit, Sleep, DiscardSleep)

EffectType EffectOf(DamageEffectName name);
/// The effect that shows a weakened parameter; None if it has no effect.
EffectType EffectOf(BaseParameter weakened);

// Whether the effect of a hit is shown after the damage, and on which soldiers.
bool IsPostEffect(DamageEffectName name);
bool CanApplyToAttacker(DamageEffectName name);
bool CanApplyToVictim(DamageEffectName name);
bool CanApplyToDead(DamageEffectName name);

}  // namespace kestrova::battle

#pragma once

#include "foundation/battle/damage_log.h"
#include "foundation/game/soldier.h"

namespace kestrova::battle {

/// What can be seen on a soldier. Each name is also that of its template.
ENUM(EffectType, None, Regeneration, Burning, Deafen, Fart, Weakness, Defenseless, Blindness, Sadist,
     HeavyGuy, KeenEye, Teleportation, Resistance, Shocker, Invisibility, Reloading = 16, LevelUp,
     RegenerationPlus, Poison, Bleeding, Panic, HolyFire, AfghanSyndrome, Provocation, AnEyeForAnEye,
     ReflectDamage, Disarm, InstantKarma, Radioactive, MoleHoles, ProvocationExclamation, LegendaryRecruit,
     Ricochet, CommonRecruit, UncommonRecruit, RareRecruit, EpicRecruit, Sleep, DiscardSleep)

EffectType EffectOf(DamageEffectName name);
/// What ends when a weakened parameter recovers; None: nothing to be seen.
EffectType EffectOf(BaseParameter weakened);

// Whom an effect of a hit shows on, and whether it comes after the hit or before.
bool IsPostEffect(DamageEffectName name);
bool CanApplyToAttacker(DamageEffectName name);
bool CanApplyToVictim(DamageEffectName name);
bool CanApplyToDead(DamageEffectName name);

}  // namespace kestrova::battle

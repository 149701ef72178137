#pragma once

#include "foundation/battle/battle_info.h"

namespace kestrova::local_server {

/// A soldier while a wave is fought: where he stands, what he holds and what has befallen him.
struct Fighter {
    explicit Fighter(Ref<SoldierInfo> info);

    Ref<SoldierInfo> Info;  // as he came into the wave
    SoldierIdentity Id;
    Position Cell;
    WeaponName Weapon;
    int Health;
    int MaxHealth;
    // With the bonuses of the wave.
    int Attack;
    int Defense;
    int Accuracy;
    int Speed;
    int Kills = 0;
    int Experience = 0;
    Money Earned;
    Dictionary<DamageEffectName, int> Effects;  // lasting ones, and for how many rounds
    bool IsProvoking = false;

    bool IsAlive() const { return Health > 0; }
    bool IsWounded() const { return IsAlive() && Health < MaxHealth; }
    bool Has(DamageEffectName effect) const { return Effects.Contains(effect); }
};

}  // namespace kestrova::local_server

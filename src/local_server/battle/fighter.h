#pragma once

#include "foundation/battle/battle_info.h"

namespace kestrova::local_server {

/// A soldier's state during a wave: his cell, weapon, health, parameters and effects.
struct Fighter {
    explicit Fighter(Ref<SoldierInfo> info);

    Ref<SoldierInfo> Info;  // the soldier as he entered the wave
    SoldierIdentity Id;
    Position Cell;
    WeaponName Weapon;
    int Health;
    int MaxHealth;
    // Parameters, including the bonuses of this wave.
    int Attack;
    int Defense;
    int Accuracy;
    int Speed;
    int Kills = 0;
    int Experience = 0;
    Money Earned;
    Dictionary<DamageEffectName, int> Effects;  // lasting effects and how many rounds they have left
    bool IsProvoking = false;

    bool IsAlive() const { return Health > 0; }
    bool IsWounded() const { return IsAlive() && Health < MaxHealth; }
    bool Has(DamageEffectName effect) const { return Effects.Contains(effect); }
};

}  // namespace kestrova::local_server

#pragma once

#include "foundation/battle/battle_log.h"

namespace kestrova {

ENUM(DamageEffectName, None, Burning, Deafen, Weakness, Defenseless, Blindness, Slowdown, Resistance,
     HolyFire, Poison, Panic, Bleeding, Toxic, ArmorPiercing, AttackerIsSadist, AttackerHasAfghanSyndrome,
     Invisible, AnEyeForAnEye, ReflectDamage, InstantKarma, Disarm, RegenerationBan, Ricochet, Sleep,
     DiscardSleep, PoisonCloud)

struct DamageEffectLog {
    RECORD(DamageEffectLog)
    FIELD(DamageEffectName, Name)
    FIELD(LogParameters, Parameters)
};

/// The damage of one shot to one soldier. The shot may have been aimed at another soldier, TargetSoldierId.
struct DamageLogItem {
    RECORD(DamageLogItem)
    FIELD(SoldierIdentity, SoldierId)
    FIELD(SoldierIdentity, TargetSoldierId)
    FIELD(int, Amount)
    FIELD(bool, IsMortal)  // whether the soldier dies of this shot
    FIELD(std::vector<DamageEffectLog>, DamageEffects)
    FIELD(bool, IsFatal)  // whether the attack is shown as a special finishing scene
    FIELD(bool, IsCritical)
    FIELD(int, ShotIndex)
    FIELD(std::optional<Position>, ThrowToPosition)
};

struct DamageLog {
    RECORD(DamageLog)
    FIELD(int, ShotsCount)
    FIELD(int, HitsCount)
    FIELD(std::vector<DamageLogItem>, Items)

    const DamageLogItem* GetItem(SoldierIdentity soldierId, int shotIndex) const;  // the first match, or null
    std::vector<DamageLogItem> GetItems(int shotIndex) const;
};

struct HealLogItem {
    RECORD(HealLogItem)
    FIELD(SoldierIdentity, SoldierId)
    FIELD(int, Amount)
};
struct HealLog {
    RECORD(HealLog)
    FIELD(std::vector<HealLogItem>, Items)
};

/// An amount of damage or healing for one soldier.
struct Impact {
    RECORD(Impact)
    FIELD(SoldierIdentity, SoldierId)
    FIELD(int, Amount)
};
struct ImpactCollection {
    RECORD(ImpactCollection)
    FIELD_AS("$values", std::vector<Impact>, Items)
};

struct PoisonCloudLogItem {
    RECORD(PoisonCloudLogItem)
    FIELD(std::string, CloudId)
    FIELD(CellRect, CloudAreaRect)
};

/// A weapon's mode of attack. Secondary: the launcher under the weapon's barrel, or a special move.
ENUM(WeaponAttackType, Primary = 1, Secondary)
struct WeaponAttackInfo {
    kestrova::WeaponName WeaponName = noWeapon;
    WeaponAttackType AttackType = WeaponAttackType::Primary;

    bool IsPrimaryAttack() const { return AttackType == WeaponAttackType::Primary; }
    bool operator==(const WeaponAttackInfo&) const = default;
};

}  // namespace kestrova

#pragma once

#include "foundation/battle/position.h"
#include "foundation/dictionary.h"
#include "foundation/game/camp.h"
#include "foundation/game/weapon_name.h"
#include "foundation/json/value.h"

namespace kestrova {

struct BattleInfo;

/// Who is meant within one battle.
struct SoldierIdentity {
    RECORD(SoldierIdentity)
    FIELD(int, Id)
    FIELD(kestrova::Camp, Camp)

    auto operator<=>(const SoldierIdentity&) const = default;
};
std::string ToText(SoldierIdentity);  // "(Attacker3)"

/// Kinds of entries.
ENUM(ActionName, Move, BareHandsAttack, WeaponAttack, WeaponReload, WeaponChange, WeaponHide, WeaponReveal,
     Regeneration, Rich, ParameterBonus, Burning, GrenadeAttack, RestoreParameter, DiscardBurning,
     DiscardDeafen, Disarm, Poison, Bleeding, GasAttack, Resistance, InstantKarmaResistance,
     DiscardInstantKarmaResistance, Invisible = 23, DiscardInvisibility, AirStrike, Teleportation = 29,
     Heal = 31, MassHeal, Resurrection, Sadist, AfghanSyndrome, HolyFire, DiscardHolyFire, SoldierEffect,
     Provocation, DiscardProvocation, AnEyeForAnEye, DiscardAnEyeForAnEye, ReflectDamage, DiscardBleeding,
     ExperienceChanged = 50, DervishDance, UnderBarrelHookAttack, UnderBarrelGrenadeAttack,
     DiscardRegenerationBan, MoleHoles, AllyParameterBonus, Motorcycle, DiscardSleep, Breakthrough,
     PoisonCloudEffect, DiscardPoisonCloudEffect, PoisonCloud, DiscardPoisonCloud, Victory = 100, StartRound,
     None = 1000)

ENUM(LogKey, Damage, DamageItem, Heal, HealItem, Position, Target, TargetPosition, Weapon = 8, Money,
     Parameter, Amount, DiscardInvisibility = 16, Grenade, AttackerHealItem, AttackerDamageItem,
     PoisonCloudLogItem)

/// The details of an entry. What a key holds follows from the kind.
struct LogParameters {
    RECORD(LogParameters)
    FIELD((Dictionary<LogKey, Value>), Parameters)

    const Value& GetParameter(LogKey key) const { return Parameters.At(key); }  // missing: KeyNotFoundError
    template <class T>
    T GetParameter(LogKey key) const {
        return GetParameter(key).To<T>();
    }
    void SetParameter(LogKey key, Value value) { Parameters[key] = std::move(value); }
};
std::string ToText(const LogParameters&);

/// Something that happened, with what it led to.
struct ActionLog {
    RECORD(ActionLog)
    FIELD(std::optional<SoldierIdentity>, SoldierId)  // who did it
    FIELD(kestrova::ActionName, ActionName)
    FIELD(LogParameters, Parameters)
    FIELD(std::vector<ActionLog>, Children)

    /// This entry and all below it, each before its children, which the copies leave out.
    std::vector<ActionLog> Flatten() const;
};
std::string ToText(const ActionLog&);

/// A whole battle as the server has computed it.
struct SimulationInfo {
    RECORD(SimulationInfo)
    FIELD(int, Seed)
    FIELD(Ref<kestrova::BattleInfo>, BattleInfo)
    FIELD(std::vector<ActionLog>, ActionLogs)
};

}  // namespace kestrova

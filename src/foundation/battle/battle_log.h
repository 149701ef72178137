#pragma once

#include "foundation/battle/position.h"
#include "foundation/dictionary.h"
#include "foundation/game/camp.h"
#include "foundation/game/weapon_name.h"
#include "foundation/json/value.h"

namespace kestrova {

struct BattleInfo;

/// Identifies a soldier within one battle.
struct SoldierIdentity {
    RECORD(SoldierIdentity)
    FIELD(int, Id)
    FIELD(kestrova::Camp, Camp)

    auto operator<=>(const SoldierIdentity&) const = default;
};
std::string ToText(SoldierIdentity);  // "(Attacker3)"

/// The kinds of entries in a battle's log.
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

/// The details of a log entry. Its ActionName decides which keys it has and their types.
struct LogParameters {
    RECORD(LogParameters)
    FIELD((Dictionary<LogKey, Value>), Parameters)

    /// Throws KeyNotFoundError if the entry has no such key.
    const Value& GetParameter(LogKey key) const { return Parameters.At(key); }
    template <class T>
    T GetParameter(LogKey key) const {
        return GetParameter(key).To<T>();
    }
    void SetParameter(LogKey key, Value value) { Parameters[key] = std::move(value); }
};
std::string ToText(const LogParameters&);

/// An entry of a battle's log, with the entries that it caused as children.
struct ActionLog {
    RECORD(ActionLog)
    FIELD(std::optional<SoldierIdentity>, SoldierId)  // the soldier who acts
    FIELD(kestrova::ActionName, ActionName)
    FIELD(LogParameters, Parameters)
    FIELD(std::vector<ActionLog>, Children)

    /// Copies of this entry and of all its descendants in order, parents first. The copies have no children.
    std::vector<ActionLog> Flatten() const;
};
std::string ToText(const ActionLog&);

/// A whole battle computed by the server, for playback.
struct SimulationInfo {
    RECORD(SimulationInfo)
    FIELD(int, Seed)
    FIELD(Ref<kestrova::BattleInfo>, BattleInfo)
    FIELD(std::vector<ActionLog>, ActionLogs)
};

}  // namespace kestrova

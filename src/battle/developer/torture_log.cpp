#include "battle/developer/torture_log.h"

#include "configuration/game_config_provider.h"
#include "configuration/weapon.h"
#include "foundation/battle/damage_log.h"
#include "foundation/battle/disposition.h"
#include "foundation/game/conversions.h"
#include "foundation/game/skill_names.h"
#include "foundation/game/weapon_names.h"

namespace kestrova::battle {

namespace {

constexpr int amount = 50, healthPoints = 2 * amount;
constexpr SoldierIdentity executor{0, Camp::Attacker}, victim{1, Camp::Defender};
constexpr Position executorCell{3, 2}, victimCell{6, 2}, teleportCell{7, 2};

using Parameters = std::vector<std::pair<LogKey, Value>>;

ActionLog Entry(SoldierIdentity who, ActionName what, const Parameters& parameters = {}) {
    ActionLog log;
    log.SoldierId = who;
    log.ActionName = what;
    for (const auto& [key, value] : parameters) log.Parameters.SetParameter(key, value);
    return log;
}

ActionLog Bonus(SoldierIdentity who, BaseParameter parameter, int by) {
    return Entry(who, ActionName::ParameterBonus, {{LogKey::Parameter, parameter}, {LogKey::Amount, by}});
}

void AddVictimSkill(SkillName skill, std::vector<ActionLog>& log) {
    using enum ActionName;
    switch (skill) {
        case SkillName::Rich:
            log.push_back(Entry(victim, Rich, {{LogKey::Money, New(Money{0, amount})}}));
            break;
        case SkillName::Regeneration1:
            log.push_back(
                Entry(victim, Regeneration, {{LogKey::HealItem, New(HealLogItem{victim, amount})}}));
            break;
        case SkillName::Hardy: log.push_back(Bonus(victim, BaseParameter::Defense, amount)); break;
        case SkillName::Teleportation:
            log.push_back(
                Entry(victim, Teleportation,
                      {{LogKey::Position, New(teleportCell)}, {LogKey::TargetPosition, New(executorCell)}}));
            break;
        default: break;
    }
}

DamageEffectName EffectOf(WeaponName weapon, SkillName defence) {
    if (defence == SkillName::Resistance) return DamageEffectName::Resistance;
    switch (weapon) {
        case WeaponName::MolotovCocktail:
        case WeaponName::Shocker: return DamageEffectName::Burning;
        case WeaponName::BlindnessGrenade1:
        case WeaponName::BlindnessGrenade2:
        case WeaponName::BlindnessGrenade3: return DamageEffectName::Blindness;
        case WeaponName::DeafenGrenade: return DamageEffectName::Deafen;
        case WeaponName::PoisonGrenade: return DamageEffectName::Poison;
        default: return DamageEffectName::None;
    }
}

WeaponName GrenadeOf(SkillName skill) {
    switch (skill) {
        case SkillName::MolotovCocktail: return WeaponName::MolotovCocktail;
        case SkillName::BlindnessGrenade1:
        case SkillName::BlindnessGrenade2:
        case SkillName::BlindnessGrenade3: return WeaponName::BlindnessGrenade1;
        case SkillName::DeafenGrenade: return WeaponName::DeafenGrenade;
        default: return noWeapon;
    }
}

Ref<DamageLog> OneHit(WeaponName weapon, const Torture& torture, bool isMortal) {
    DamageLogItem item;
    item.SoldierId = item.TargetSoldierId = victim;
    item.Amount = isMortal ? GameConfigProvider().GetMaxHealth(healthPoints) : amount;
    item.IsMortal = isMortal;
    item.IsCritical = torture.IsCritical;
    const DamageEffectName effect = EffectOf(weapon, torture.Victim.Skill);
    if (effect != DamageEffectName::None) item.DamageEffects.emplace_back().Name = effect;
    const Ref<DamageLog> damage = New<DamageLog>();
    damage->ShotsCount = damage->HitsCount = 1;
    damage->Items.push_back(std::move(item));
    return damage;
}

void AddAttack(const Torture& torture, std::vector<ActionLog>& log) {
    const auto& [type, weapon, skill] = torture.Executor;
    if (skill == SkillName::KeenEye) log.push_back(Bonus(executor, BaseParameter::Accuracy, 0));
    if (skill == SkillName::Hardy) log.push_back(Bonus(executor, BaseParameter::Defense, 0));
    if (skill == SkillName::Sadist) log.push_back(Bonus(executor, BaseParameter::Attack, 0));
    const WeaponName grenade = GrenadeOf(skill);
    const bool hasGrenade = grenade != noWeapon;
    const Position aim = torture.Victim.Skill == SkillName::Teleportation ? teleportCell : victimCell;
    log.push_back(Entry(executor, weapon == noWeapon ? ActionName::BareHandsAttack : ActionName::WeaponAttack,
                        {{LogKey::Target, New(victim)},
                         {LogKey::Weapon, weapon},
                         {LogKey::Position, New(executorCell)},
                         {LogKey::TargetPosition, New(aim)},
                         {LogKey::Damage, OneHit(weapon, torture, torture.IsMortal && !hasGrenade)}}));
    if (hasGrenade)
        log.push_back(Entry(executor, ActionName::GrenadeAttack,
                            {{LogKey::Target, New(victim)},
                             {LogKey::Grenade, grenade},
                             {LogKey::Weapon, weapon},
                             {LogKey::Damage, OneHit(grenade, torture, torture.IsMortal)}}));
}

void AddSoldierAt(BattleInfo& info, SoldierIdentity id, const TortureAssembleData& choice, Position cell) {
    const Ref<SoldierInfo> soldier = New<SoldierInfo>();
    soldier->Identity = id;
    soldier->Class = choice.Class;
    soldier->StartWeapon = choice.Weapon;
    soldier->StartPosition = cell;
    soldier->HealthPoints = healthPoints;
    soldier->Health = soldier->MaxHealth = GameConfigProvider().GetMaxHealth(healthPoints);
    const Ref<SquadInfo> squad = SquadInfo::Make(EnumName(id.Camp), id.Camp, 0, 0);
    squad->AddSoldier(soldier);
    info.AddSquad(squad);
}

}  // namespace

SimulationInfo MakeTortureSimulation(const Torture& torture) {
    SimulationInfo simulation;
    simulation.BattleInfo = New<BattleInfo>();
    AddSoldierAt(*simulation.BattleInfo, executor, torture.Executor, executorCell);
    AddSoldierAt(*simulation.BattleInfo, victim, torture.Victim, victimCell);
    AddVictimSkill(torture.Victim.Skill, simulation.ActionLogs);
    AddAttack(torture, simulation.ActionLogs);
    return simulation;
}

}  // namespace kestrova::battle

#include "configuration/weapon.h"
#include "foundation/constants.h"
#include "foundation/format.h"
#include "foundation/game/skill_names.h"
#include "foundation/game/weapon_names.h"
#include "local_server/battle/fight.h"

#include <algorithm>

namespace kestrova::local_server {

using enum configuration::SkillImprovementName;
using configuration::SkillImprovementName;

namespace {

// Abilities do not replace the soldier's attack, or a soldier with many of them would be weaker. Some work once in a
// wave. Others work with the chance that the card promises, in percent.

void Enrage(Fight& fight, Combatant& soldier, Combatant&) {
    if (2 * soldier.Body.Health < soldier.Body.MaxHealth && soldier.UseOnce(SkillName::Rage))
        fight.Writer.AddBonus(soldier.Body, BaseParameter::Attack,
                              std::max(1, soldier.Cards.Promise(Rage) / 2));
}

void Provoke(Fight& fight, Combatant& soldier, Combatant&) {
    if (fight.Happens(soldier.Cards.Promise(Provocation))) fight.Writer.Provoke(soldier.Body);
}

void DigThrough(Fight& fight, Combatant& soldier, Combatant& target) {
    if (!fight.Happens(soldier.Cards.Promise(MoleHoles))) return;
    const std::optional<Position> cell = fight.FreeCellBeside(target.Body.Cell);
    if (cell && !soldier.Body.Cell.IsAlongside(target.Body.Cell))
        fight.Writer.Jump(soldier.Body, *cell, target.Body.Cell, ActionName::MoleHoles);
}

void Whirl(Fight& fight, Combatant& soldier, Combatant&) {
    if (!fight.Happens(soldier.Cards.Promise(DervishDance))) return;
    if (soldier.Body.Weapon == noWeapon || !Weapon::Of(soldier.Body.Weapon).IsMelee) return;
    for (Combatant* each : fight.Living(GetOpponentCamp(soldier.Body.Id.Camp)))
        if (soldier.IsAlive() && each->IsAlive() && each->Body.Cell.IsAlongside(soldier.Body.Cell))
            fight.Strike(soldier, *each, ActionName::DervishDance, soldier.Weapon(), 1);
}

struct GrenadeRow {
    SkillName Card;
    WeaponName Grenade;
    int Damage;
};
constexpr GrenadeRow grenades[] = {
    {SkillName::MolotovCocktail, WeaponName::MolotovCocktail, 24},
    {SkillName::BlindnessGrenade1, WeaponName::BlindnessGrenade1, 18},
    {SkillName::BlindnessGrenade2, WeaponName::BlindnessGrenade2, 22},
    {SkillName::BlindnessGrenade3, WeaponName::BlindnessGrenade3, 26},
    {SkillName::DeafenGrenade, WeaponName::DeafenGrenade, 18},
    {SkillName::VacuumGrenade, WeaponName::VacuumGrenade, 28},
    {SkillName::BossVacuumGrenade, WeaponName::VacuumGrenade, 34},
    {SkillName::PlagueFlask, WeaponName::PlagueFlask, 26},
};

void SpreadCloud(Fight& fight, const Combatant& soldier, Position center, int percent) {
    const CellRect area{{std::max(0, center.X - 1), std::max(0, center.Y - 1)},
                        {std::min(Constants::DefaultArenaWidth - 1, center.X + 1),
                         std::min(Constants::DefaultArenaDepth - 1, center.Y + 1)}};
    // Each of the soldier's clouds needs its own id.
    const std::string id = Format("{0}-{1}", soldier.Body.Id, soldier.Used.size());
    fight.Writer.SpreadCloud(id, area);
    fight.Clouds.push_back({.Id = id, .Area = area, .Percent = percent, .Rounds = 2});
}

void ThrowGrenade(Fight& fight, Combatant& soldier, Combatant& target) {
    constexpr int reach = 6;
    if (soldier.Body.Cell.GetDistanceTo(target.Body.Cell) > reach) return;
    for (const GrenadeRow& row : grenades) {
        if (!soldier.UseOnce(row.Card)) continue;
        const WeaponCard grenade{
            .Weapon = row.Grenade, .Damage = row.Damage, .Range = reach, .Accuracy = 85, .Shots = 1};
        fight.Strike(soldier, target, ActionName::GrenadeAttack, grenade, 1);
        if (row.Card == SkillName::PlagueFlask) SpreadCloud(fight, soldier, target.Body.Cell, 4);
        return;
    }
}

void ReleaseGas(Fight& fight, Combatant& soldier, Combatant& target) {
    if (soldier.UseOnce(SkillName::GasAttack))
        SpreadCloud(fight, soldier, target.Body.Cell, std::max(5, soldier.Cards.Promise(Toxic)));
}

/// Sometimes uses the launcher under a weapon's barrel: a grenade with triple damage, or a hook that pulls the target
/// close.
void FireUnderBarrel(Fight& fight, Combatant& soldier, Combatant& target) {
    const int distance = soldier.Body.Cell.GetDistanceTo(target.Body.Cell);
    WeaponCard card = soldier.Weapon();
    if (distance < 2 || distance > 6 || !fight.Happens(25)) return;
    if (card.Weapon == WeaponName::AssaultRifleM14) {
        card.Damage *= 3;
        return fight.Strike(soldier, target, ActionName::UnderBarrelGrenadeAttack, card, 1);
    }
    if (card.Weapon != WeaponName::HookShotgun) return;
    const std::optional<Position> beside = fight.FreeCellBeside(soldier.Body.Cell);
    fight.Writer.Strike(ActionName::UnderBarrelHookAttack, soldier.Body, target.Body, card.Weapon, 1, [&] {
        return std::vector<Hit>{{.Victim = &target.Body, .Amount = card.Damage / 3, .ThrowTo = beside}};
    });
}

/// Heals the soldier of the squad with the least health or, with the card MassHeal, all soldiers. Those with more than
/// half of their health are left out.
void HealComrades(Fight& fight, Combatant& soldier, Combatant&) {
    std::vector<Combatant*> wounded = fight.Living(soldier.Body.Id.Camp);
    std::erase_if(wounded,
                  [](const Combatant* each) { return 2 * each->Body.Health > each->Body.MaxHealth; });
    if (wounded.empty()) return;
    const bool healsAll = soldier.UseOnce(SkillName::MassHeal);
    if (!healsAll && !soldier.UseOnce(SkillName::Heal) && !soldier.UseOnce(SkillName::Resurrection)) return;
    std::ranges::sort(wounded, {}, [](const Combatant* each) { return each->Body.Health; });
    if (!healsAll) wounded.resize(1);
    for (Combatant* each : wounded) fight.Writer.Heal(each->Body, each->Body.MaxHealth * 35 / 100);
}

void Ride(Fight& fight, Combatant& soldier, Combatant& target) {
    if (soldier.Body.Cell.GetDistanceTo(target.Body.Cell) < 5) return;
    const std::optional<Position> cell = fight.FreeCellBeside(target.Body.Cell);
    if (!cell || !soldier.UseOnce(SkillName::Motorcycle)) return;
    fight.Writer.Move(soldier.Body, *cell, ActionName::Motorcycle);
    soldier.HasRun = true;
}

void Box(Fight& fight, Combatant& soldier, Combatant& target) {
    const WeaponName weapon = soldier.Body.Weapon;
    if (!soldier.Body.Cell.IsAlongside(target.Body.Cell) || weapon == noWeapon ||
        !soldier.UseOnce(SkillName::BoxingShorts))
        return;
    fight.Writer.ChangeWeapon(soldier.Body, noWeapon, ActionName::WeaponHide);
    fight.Attack(soldier, target);
    if (soldier.IsAlive()) fight.Writer.ChangeWeapon(soldier.Body, weapon, ActionName::WeaponReveal);
}

}  // namespace

void GiveBonuses(Fight& fight, Combatant& soldier) {
    constexpr std::pair<SkillImprovementName, BaseParameter> bonuses[] = {
        {AccuracyBonus, BaseParameter::Accuracy}, {DefenseBonus, BaseParameter::Defense}};
    for (const auto& [promise, parameter] : bonuses)
        if (const int amount = soldier.Cards.Promise(promise))
            fight.Writer.AddBonus(soldier.Body, parameter, amount);
    if (const int percent = soldier.Cards.Promise(HealthBonus))
        fight.Writer.AddBonus(soldier.Body, BaseParameter::HealthPoints,
                              std::max(1, soldier.Body.MaxHealth * percent / 100));
    soldier.Body.Speed += soldier.Cards.Promise(SpeedBonus);
    for (const WeaponCard& each : soldier.Cards.Weapons)  // also weapons that he does not hold
        soldier.Body.Speed += soldier.Cards.Promise(LightWeight, &each);
}

/// Gives the bonuses of the soldier's cards to all living allies of the affected classes. That may include the soldier
/// himself, as the client shows it.
void GiveAllyBonuses(Fight& fight, const Combatant& soldier) {
    for (const auto& [parameter, bonus] : soldier.Cards.ForAllies) {
        std::vector<std::pair<Fighter*, int>> amounts;
        for (Combatant* each : fight.Living(soldier.Body.Id.Camp)) {
            const int amount = parameter == BaseParameter::HealthPoints
                                   ? each->Body.MaxHealth * 2 * bonus.Amount / 100
                                   : bonus.Amount;
            if (amount > 0 && std::ranges::count(bonus.AffectedClasses, each->Body.Info->Class))
                amounts.push_back({&each->Body, amount});
        }
        if (!amounts.empty()) fight.Writer.AddAllyBonus(parameter, amounts);
    }
}

std::optional<WeaponCard> LoadGas(Fight& fight, const Combatant& soldier, const Combatant& target,
                                  int shots) {
    constexpr int chance = 25, reach = 6, certain = 100;
    const WeaponCard& card = soldier.Weapon();
    const bool hasLauncher =
        card.Weapon == WeaponName::AssaultRifleF2000 || card.Weapon == WeaponName::BossAssaultRifleF2000;
    const int distance = soldier.Body.Cell.GetDistanceTo(target.Body.Cell);
    // Bosses are immune to poison.
    if (!hasLauncher || distance < 2 || distance > reach || IsEnemyBossSoldier(target.Body.Info->Class) ||
        !fight.Happens(chance))
        return {};
    return WeaponCard{.Weapon = card.Weapon,
                      .Damage = card.Damage * shots,
                      .Range = card.Range,
                      .Accuracy = card.Accuracy,
                      .Own = {{Poison, certain}}};
}

void UseAbilities(Fight& fight, Combatant& soldier, Combatant& target) {
    for (const auto use : {Enrage, Provoke, DigThrough, Whirl, HealComrades, ReleaseGas, ThrowGrenade,
                           FireUnderBarrel, Ride, Box})
        if (soldier.IsAlive() && target.IsAlive()) use(fight, soldier, target);
}

bool TryToTeleportAway(Fight& fight, Combatant& victim) {
    if (!CanAct(victim) || !fight.Happens(victim.Cards.Promise(Teleportation))) return false;
    for (int tries = 0; tries < 10; ++tries) {
        const Position cell{fight.Dice.Range(0, Constants::DefaultArenaWidth),
                            fight.Dice.Range(0, Constants::DefaultArenaDepth)};
        if (!fight.Writer.IsFree(cell)) continue;
        const bool isAtLeftEdge = cell.X == 0, isAtRightEdge = cell.X == Constants::DefaultArenaWidth - 1;
        const bool looksRight = isAtLeftEdge || (victim.Body.Id.Camp == Camp::Attacker && !isAtRightEdge);
        fight.Writer.Jump(victim.Body, cell, {cell.X + (looksRight ? 1 : -1), cell.Y});
        return true;
    }
    return false;
}

void ApplyClouds(Fight& fight) {
    for (Cloud& cloud : fight.Clouds) {
        for (Combatant& each : fight.Combatants)
            if (each.IsAlive() && each.Body.Cell.IsInRect(cloud.Area) &&
                !ResistsEffect(fight, each, PoisonResistance))
                fight.Writer.TakeEffectDamage(ActionName::PoisonCloudEffect, each.Body,
                                              std::max(1, each.Body.MaxHealth * cloud.Percent / 100));
        if (--cloud.Rounds == 0) fight.Writer.RemoveCloud(cloud.Id, cloud.Area);
    }
    std::erase_if(fight.Clouds, [](const Cloud& each) { return each.Rounds == 0; });
}

}  // namespace kestrova::local_server

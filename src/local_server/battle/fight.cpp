#include "local_server/battle/fight.h"

#include "foundation/constants.h"
#include "foundation/known_value.h"
#include "foundation/rounding.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace kestrova::local_server {

using configuration::SkillImprovementName;

namespace {

constexpr int attacksUntilReload = 3;
constexpr int calmRounds = 3;  // after these, damage grows with every round

double PowerOf(int parameterPoints) { return std::pow(1.02, parameterPoints); }

int PenaltyOf(const Fighter& fighter, DamageEffectName effect, int points) {
    return fighter.Has(effect) ? points : 0;
}

std::vector<Position> CellsAround(Position cell) {
    std::vector<Position> cells;
    for (const Direction each : EnumValues<Direction>()) cells.push_back(cell.Move(each));
    return cells;
}

/// Only the attacker's own soldiers keep their experience, up to the highest level of their grade.
int FindRoomForExperience(const SoldierInfo& soldier, const GameConfigProvider& rules) {
    if (soldier.Identity.Camp == Camp::Defender || soldier.IsFriendSoldier()) return 0;
    const SoldierGrade grade = KnownOr(soldier.Grade, SoldierGrade::Legendary);
    return std::max(0, rules.GetExperience(rules.GetMaxLevelForGrade(grade)) - soldier.Experience);
}

}  // namespace

bool Combatant::UseOnce(SkillName ability) {
    if (!Cards.Has(ability) || std::ranges::count(Used, ability)) return false;
    Used.push_back(ability);
    return true;
}

Fight::Fight(const BattleInfo& info, const GameConfigProvider& rules, std::uint32_t seed)
    : Writer(info), Dice(seed), info_(info) {
    for (Fighter& fighter : Writer.Fighters)
        Combatants.push_back({.Body = fighter,
                              .Cards = Cards(*fighter.Info, rules),
                              .RoomForExperience = FindRoomForExperience(*fighter.Info, rules)});
}

std::vector<Combatant*> Fight::Living(Camp camp) {
    std::vector<Combatant*> living;
    for (Combatant& each : Combatants)
        if (each.IsAlive() && each.Body.Id.Camp == camp) living.push_back(&each);
    return living;
}

Camp Fight::Run() {
    std::vector<Combatant*> order;
    for (Combatant& each : Combatants) order.push_back(&each);
    while (!Writer.HasLost(Camp::Attacker) && !Writer.HasLost(Camp::Defender) &&
           Round < Constants::SimulationRoundsMax) {
        ++Round;
        Writer.StartRound();
        if (Round == 1) Begin();
        ApplyClouds(*this);
        std::ranges::stable_sort(order, std::greater(),
                                 [](const Combatant* each) { return each->Body.Speed; });
        for (Combatant* each : order)
            if (each->IsAlive()) TakeTurn(*each);
    }
    const Camp winner = Writer.HasLost(Camp::Defender) ? Camp::Attacker : Camp::Defender;
    EarnMoney(winner);
    Writer.WriteVictory();
    return winner;
}

void Fight::EarnMoney(Camp winner) {
    Money loot;
    for (const Fighter& each : Writer.Fighters)
        if (!each.IsAlive() && each.Id.Camp != winner) loot = loot + each.Info->MoneyBonus;
    for (Combatant* each : Living(winner))
        if (const int cash = loot.Virtual * each->Cards.Promise(SkillImprovementName::CashBonus) / 100)
            Writer.GainMoney(each->Body, {0, cash});
}

void Fight::Begin() {
    StrikeFromAir(info_);
    for (Combatant& each : Combatants)
        if (each.IsAlive()) GiveBonuses(*this, each);
    for (const Combatant& each : Combatants)  // after GiveBonuses, which raises the health
        if (each.IsAlive()) GiveAllyBonuses(*this, each);
}

void Fight::StrikeFromAir(const BattleInfo& info) {
    constexpr int rockets = 3;
    for (const Ref<SquadInfo>& squad : info.Squads) {
        const std::vector<Combatant*> owners = Living(squad->Camp);
        if (!squad->AirStrike || owners.empty()) continue;
        const AirStrikeInfo& strike = *squad->AirStrike;
        for (Combatant* target : Living(GetOpponentCamp(squad->Camp))) {
            if (target->Body.Id != strike.Target) continue;
            int rocketsLeft = rockets, damageLeft = strike.Damage;  // the rockets share the strike's damage
            const auto drop = [&] {
                const int damage = damageLeft / rocketsLeft--;
                damageLeft -= damage;
                std::vector<Hit> hits{{.Victim = &target->Body, .Amount = damage}};
                // If the target dies, the rockets that are left still land there. So its neighbours take their damage now.
                const int blast = damage < target->Body.Health ? damage : damage + damageLeft;
                for (Combatant* each : Living(target->Body.Id.Camp))
                    if (each != target &&
                        each->Body.Cell.GetDistanceTo(target->Body.Cell) <= strike.DamageArea)
                        hits.push_back({.Victim = &each->Body, .Amount = blast / 2});
                return hits;
            };
            Writer.Strike(ActionName::AirStrike, owners[0]->Body, target->Body, noWeapon, rockets, drop);
        }
    }
}

/// The enemy whom the soldier hits best, with a preference for wounded ones. An enemy chosen by the player comes first,
/// then one who provokes.
Combatant* Fight::ChooseTarget(const Combatant& soldier) {
    std::vector<Combatant*> enemies = Living(GetOpponentCamp(soldier.Body.Id.Camp));
    if (enemies.empty()) return nullptr;
    if (soldier.Body.Info->DefaultTarget)
        for (Combatant* each : enemies)
            if (each->Body.Id == *soldier.Body.Info->DefaultTarget) return each;
    if (!Happens(soldier.Cards.Promise(SkillImprovementName::Breakthrough))) {
        std::vector<Combatant*> seen = enemies;
        std::erase_if(seen, [&](const Combatant* each) {
            return each->Body.Has(DamageEffectName::Invisible) ||
                   Happens(each->Cards.Promise(SkillImprovementName::Camouflage));
        });
        if (!seen.empty()) enemies = seen;
    }
    return *std::ranges::max_element(enemies, {}, [&](const Combatant* each) {
        const int health = 4 * each->Body.Health / each->Body.MaxHealth;
        return (each->Body.IsProvoking ? 1'000 : 0) + ChanceToHit(soldier, *each, soldier.Weapon()) - health;
    });
}

std::optional<Position> Fight::FreeCellBeside(Position cell) {
    for (const Position each : CellsAround(cell))
        if (Writer.IsFree(each)) return each;
    return {};
}

void Fight::TakeTurn(Combatant& soldier) {
    soldier.HasRun = false;
    ApplyEffects(*this, soldier);
    if (soldier.IsAlive() && CanAct(soldier)) Act(soldier);
    if (soldier.IsAlive()) EndEffects(*this, soldier);
}

void Fight::Act(Combatant& soldier) {
    Combatant* target = ChooseTarget(soldier);
    if (!target) return;
    UseAbilities(*this, soldier, *target);
    if (!target->IsAlive()) target = ChooseTarget(soldier);
    if (!target || !soldier.IsAlive()) return;
    TakeBestWeapon(soldier, soldier.Body.Cell.GetDistanceTo(target->Body.Cell));
    Approach(soldier, *target);
    if (soldier.Body.Cell.GetDistanceTo(target->Body.Cell) > soldier.Weapon().Range) return;
    if (TryToTeleportAway(*this, *target)) return;
    Attack(soldier, *target);
}

void Fight::TakeBestWeapon(Combatant& soldier, int distance) {
    const WeaponCard* best = nullptr;
    const auto worth = [&](const WeaponCard& card) {
        return card.Damage * card.Shots * card.Accuracy / (1 + std::max(0, distance - card.Range));
    };
    for (const WeaponCard& each : soldier.Cards.Weapons)
        if (!best || worth(each) > worth(*best)) best = &each;
    if (!best || best->Weapon == soldier.Body.Weapon) return;
    if (soldier.Body.Weapon != noWeapon) Writer.ChangeWeapon(soldier.Body, best->Weapon);
    else if (distance > 1) Writer.ChangeWeapon(soldier.Body, best->Weapon, ActionName::WeaponReveal);
    // A disarmed soldier beside his enemy does not draw a weapon, but uses his fists.
}

/// Looks for a way step by step. Where others are in the way, that may lead back and forth; the soldier runs without such
/// detours.
void Fight::Approach(Combatant& soldier, Combatant& target) {
    Fighter& body = soldier.Body;
    std::vector<std::pair<Position, ActionName>> run{{body.Cell, ActionName::Move}};
    const auto isFree = [&](Position cell) { return cell == body.Cell || Writer.IsFree(cell); };
    for (int steps = 1 + body.Speed / 3; steps > 0; --steps) {
        const Position from = run.back().first;
        if (from.GetDistanceTo(target.Body.Cell) <= soldier.Weapon().Range) break;
        const std::vector<Direction> ways = from.GetPriorityDirectionsTo(target.Body.Cell);
        const auto way = std::find_if(ways.begin(), ways.begin() + 5,
                                      [&](Direction each) { return isFree(from.Move(each)); });
        if (way == ways.begin() + 5) break;
        const bool breaksThrough = Happens(soldier.Cards.Promise(SkillImprovementName::Breakthrough));
        const Position to = from.Move(*way);
        const auto nearby =
            std::ranges::find_if(run, [&](const auto& each) { return each.first.IsAlongside(to); });
        run.erase(nearby + 1, run.end());
        if (run.back().first != to)
            run.emplace_back(to, breaksThrough ? ActionName::Breakthrough : ActionName::Move);
        soldier.HasRun = true;
    }
    for (const auto& [cell, how] : run | std::views::drop(1)) Writer.Move(body, cell, how);
}

void Fight::Attack(Combatant& soldier, Combatant& target, ActionName how) {
    const WeaponCard& card = soldier.Weapon();
    if (card.Weapon == noWeapon) how = ActionName::BareHandsAttack;
    else if (card.Range > 1 && soldier.AttacksSinceReload++ == attacksUntilReload) {
        Writer.Reload(soldier.Body);
        soldier.AttacksSinceReload = 1;
    }
    const int shots = card.Shots + soldier.Cards.Promise(SkillImprovementName::Burst, &card);
    if (const auto gas = LoadGas(*this, soldier, target, shots))
        Strike(soldier, target, ActionName::UnderBarrelGrenadeAttack, *gas, 1);
    else Strike(soldier, target, how, card, shots);
    StrikeBack(target, soldier);
}

void Fight::Strike(Combatant& soldier, Combatant& target, ActionName how, const WeaponCard& card, int shots) {
    const int killsBefore = soldier.Body.Kills;
    Writer.Strike(how, soldier.Body, target.Body, card.Weapon, shots,
                  [&] { return SimulateShot(soldier, target, card); });
    if (!soldier.IsAlive()) return;
    const int earned =
        (soldier.Body.Kills - killsBefore) * (5 + 2 * std::max(1, target.Body.Info->StartLevel));
    const int kept = std::min(earned, soldier.RoomForExperience);
    if (kept == 0) return;
    soldier.RoomForExperience -= kept;
    Writer.GainExperience(soldier.Body, kept);
}

void Fight::StrikeBack(Combatant& victim, Combatant& attacker) {
    if (isAnswering_ || !victim.Body.Has(DamageEffectName::AnEyeForAnEye)) return;
    const int distance = victim.Body.Cell.GetDistanceTo(attacker.Body.Cell);
    isAnswering_ = true;
    if (victim.IsAlive() && attacker.IsAlive() && CanAct(victim) && distance <= victim.Weapon().Range)
        Attack(victim, attacker);
    isAnswering_ = false;
    if (victim.IsAlive()) Writer.EndEffect(victim.Body, DamageEffectName::AnEyeForAnEye);
}

double Fight::ChanceToHit(const Combatant& soldier, const Combatant& target, const WeaponCard& card) const {
    const int distance = soldier.Body.Cell.GetDistanceTo(target.Body.Cell);
    // A running target is harder to hit. Otherwise soldiers with short-range weapons would die before they could
    // attack.
    const int running = target.HasRun ? 5 * target.Body.Speed : 0;
    return card.Accuracy + (soldier.Body.Accuracy - target.Body.Speed) / 2.0 - running -
           3 * std::max(0, distance - card.Range / 2) +
           soldier.Cards.Promise(SkillImprovementName::TacticalAdvantage, &card) -
           PenaltyOf(soldier.Body, DamageEffectName::Blindness, 25);
}

/// The enemy near the target whom a ricochet hits. Null if the bullet does not ricochet.
Combatant* Fight::FindRicochet(const Combatant& soldier, const Combatant& target, const WeaponCard& card) {
    constexpr int reach = 2;
    if (!Happens(soldier.Cards.Promise(SkillImprovementName::RubberBullet, &card))) return nullptr;
    for (Combatant* each : Living(target.Body.Id.Camp))
        if (each != &target && each->Body.Cell.GetDistanceTo(target.Body.Cell) <= reach) return each;
    return nullptr;
}

std::vector<Hit> Fight::SimulateShot(Combatant& soldier, Combatant& target, const WeaponCard& card) {
    constexpr double least = 15, most = 95;
    const double aim = ChanceToHit(soldier, target, card);
    // A target chosen by the player is easier to hit, because the soldier himself would often have chosen a better one.
    // A chance above 1 increases the damage.
    const double ordered = soldier.Body.Info->DefaultTarget == target.Body.Id ? 20 : 0;
    const double chance = (std::clamp(aim, least, most) + ordered) / 100;
    if (!Dice.CheckChance(chance)) return {};

    const bool isCritical = Happens(10 + soldier.Cards.Promise(SkillImprovementName::CriticalShot, &card));
    // Accuracy beyond the best chance makes the hits harder. Otherwise good snipers would gain nothing by it.
    const double skill = std::max(0.0, aim - most) / 200;
    const int damage =
        RoundToInt((std::max(1.0, chance) + skill) * RollDamage(soldier, target, card, isCritical));
    Combatant* const next = FindRicochet(soldier, target, card);
    // If the bullet ricochets, both victims take this share of the damage. It was chosen by simulations, so that
    // ricochets don't change the number of victories.
    constexpr double part = 0.6;
    const int amount = next ? std::max(1, RoundToInt(part * damage)) : damage;
    Hit hit{.Victim = &target.Body, .Amount = amount, .IsCritical = isCritical};
    AddHitEffects(*this, soldier, target, card, hit);
    std::vector<Hit> hits{hit};
    if (next)
        hits.push_back({.Victim = &next->Body, .Amount = amount, .Effects = {{DamageEffectName::Ricochet}}});
    if (const int share = soldier.Cards.Promise(SkillImprovementName::SpreadDamage, &card))
        for (Combatant* each : Living(target.Body.Id.Camp))
            if (each != &target && each->Body.Cell.IsAlongside(target.Body.Cell))
                hits.push_back({.Victim = &each->Body, .Amount = std::max(1, hit.Amount * share / 100)});
    return hits;
}

int Fight::RollDamage(Combatant& soldier, Combatant& target, const WeaponCard& card, bool isCritical) {
    if (const auto& own = target.Body.Info->IncomingDamageCalculator) {
        DamageCalculationContext context;
        context.Attacker = {soldier.Body.Attack, soldier.Body.Accuracy};
        context.Victim = {target.Body.MaxHealth, target.Body.Defense, 0};
        context.Attack = {
            .Burst = card.Shots, .MinDmg = card.Damage, .MaxDmg = card.Damage, .CritMultiplier = 1.6};
        context.ShouldApplyCriticalDamage = isCritical;
        return std::max(1, RoundToInt(own->CalculateAttackDamage(context, Dice)));
    }
    const int attack = soldier.Body.Attack - PenaltyOf(soldier.Body, DamageEffectName::Weakness, 10);
    const int defense = target.Body.Defense - PenaltyOf(target.Body, DamageEffectName::Defenseless, 10);
    const double haste = 1 + 0.2 * std::max(0, Round - calmRounds);
    const double damage = 0.9 * card.Damage * PowerOf(attack - defense) * Dice.Range(0.85, 1.15) * haste;
    return std::max(1, RoundToInt(damage * (isCritical ? 1.6 : 1)));
}

}  // namespace kestrova::local_server

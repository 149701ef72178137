#include "foundation/game/weapon_names.h"
#include "local_server/battle/fight.h"

#include <algorithm>

namespace kestrova::local_server {

using enum configuration::SkillImprovementName;
using configuration::SkillImprovementName;

namespace {

struct HitEffectRow {
    SkillImprovementName Promise;
    DamageEffectName Effect;
    int Rounds;
    SkillImprovementName Protection = SkillImprovementName::Resistance;
};
constexpr HitEffectRow hitEffects[] = {
    {Burning, DamageEffectName::Burning, 2, BurningResistance},
    {BurningAttachment, DamageEffectName::Burning, 2, BurningResistance},
    {HolyFire, DamageEffectName::HolyFire, 2, BurningResistance},
    {Blindness, DamageEffectName::Blindness, 2, BlindnessResistance},
    {Stun, DamageEffectName::Deafen, 1, StunResistance},
    {Suppression, DamageEffectName::Deafen, 1, SuppressionResistance},
    {Poison, DamageEffectName::Poison, 3, PoisonResistance},
    {PlagueFog, DamageEffectName::Poison, 3, PoisonResistance},
    {Bleeding, DamageEffectName::Bleeding, 2},
    {Panic, DamageEffectName::Panic, 1},
    {Weakness, DamageEffectName::Weakness, 2},
    {Vacuum, DamageEffectName::Defenseless, 2},
    {Sleep, DamageEffectName::Sleep, 2},
    {Disarmament, DamageEffectName::Disarm, 0},
};

constexpr WeaponName radiantWeapons[] = {WeaponName::LaserRifle, WeaponName::GatlingLaser,
                                         WeaponName::Quorvex1};

/// `percent` of the amount. A fraction is rounded up or down at random, so that the average is right even for weak
/// hits.
int PercentageOf(Fight& fight, int amount, int percent) {
    return amount * percent / 100 + fight.Happens(amount * percent % 100);
}

/// Adds what the victim's cards do when he is hit, such as ReflectDamage.
void AddVictimEffects(Fight& fight, Combatant& victim, Hit& hit) {
    const Cards& cards = victim.Cards;
    const bool dies = hit.Amount >= victim.Body.Health;
    if (const int back = PercentageOf(fight, hit.Amount, cards.Promise(ReflectDamage)); back > 0)
        hit.Effects.push_back({DamageEffectName::ReflectDamage, 0, back});
    if (dies && fight.Happens(cards.Promise(InstantKarma)))
        hit.Effects.push_back({DamageEffectName::InstantKarma, 0, 1'000'000});
    if (dies) return;
    if (!victim.Body.Has(DamageEffectName::AnEyeForAnEye) && fight.Happens(cards.Promise(AnEyeForAnEye)))
        hit.Effects.push_back({DamageEffectName::AnEyeForAnEye});
    if (!victim.Body.Has(DamageEffectName::Invisible) && fight.Happens(cards.Promise(Camouflage)))
        hit.Effects.push_back({DamageEffectName::Invisible, 1});
}

/// Adds damage by the attacker's character: against wounded victims (Sadist) and for dead comrades (AfghanSyndrome).
void AddCharacterDamage(Fight& fight, Combatant& attacker, Combatant& victim, Hit& hit) {
    const int amount = hit.Amount;
    if (const int sadism = attacker.Cards.Promise(Sadist); sadism && victim.Body.IsWounded()) {
        const int more = PercentageOf(fight, amount, sadism);
        hit.Amount += more;
        hit.Effects.push_back({DamageEffectName::AttackerIsSadist, 0, more});
    }
    const int memories = attacker.Cards.Promise(AfghanSyndrome);
    const auto fallen = std::ranges::count_if(fight.Combatants, [&](const Combatant& each) {
        return !each.IsAlive() && each.Body.Id.Camp == attacker.Body.Id.Camp;
    });
    if (memories && fallen) {
        hit.Amount += PercentageOf(fight, amount, memories * int(fallen));
        hit.Effects.push_back({DamageEffectName::AttackerHasAfghanSyndrome});
    }
}

std::optional<Position> PushedCell(Fight& fight, const Combatant& attacker, const Combatant& victim) {
    const Position to = victim.Body.Cell.Move(attacker.Body.Cell.GetDirectionTo(victim.Body.Cell));
    return fight.Writer.IsFree(to) ? std::optional(to) : std::nullopt;
}

int ShareOfHealth(const Fighter& fighter, int percent) {
    return std::max(1, fighter.MaxHealth * percent / 100);
}

void Burn(Fight& fight, Combatant& soldier) {
    const int amount = ShareOfHealth(soldier.Body, 6);
    fight.Writer.TakeEffectDamage(ActionName::Burning, soldier.Body, amount);
    Fighter* lighter = soldier.Body.Has(DamageEffectName::HolyFire) ? soldier.LitBy : nullptr;
    if (lighter && lighter->IsWounded()) fight.Writer.Heal(*lighter, amount, ActionName::HolyFire);
}

}  // namespace

bool ResistsEffect(Fight& fight, const Combatant& victim, SkillImprovementName protection) {
    const bool isImmune = protection == PoisonResistance && victim.Cards.Promise(PlagueImmune);
    return isImmune || fight.Happens(victim.Cards.Promise(protection));
}

void AddHitEffects(Fight& fight, Combatant& attacker, Combatant& victim, const WeaponCard& card, Hit& hit) {
    AddCharacterDamage(fight, attacker, victim, hit);
    const bool isBoss = IsEnemyBossSoldier(victim.Body.Info->Class);
    if (!isBoss && fight.Happens(attacker.Cards.Promise(FatalShot, &card)))
        hit.Amount = std::max(hit.Amount, victim.Body.Health);
    AddVictimEffects(fight, victim, hit);
    if (hit.Amount >= victim.Body.Health) return;

    for (const HitEffectRow& row : hitEffects) {
        if (!fight.Happens(attacker.Cards.Promise(row.Promise, &card))) continue;
        const bool resists = isBoss || ResistsEffect(fight, victim, row.Protection) ||
                             ResistsEffect(fight, victim, Resistance);
        hit.Effects.push_back({resists ? DamageEffectName::Resistance : row.Effect, row.Rounds});
        if (row.Effect == DamageEffectName::HolyFire && !resists) victim.LitBy = &attacker.Body;
    }
    if (std::ranges::count(radiantWeapons, card.Weapon) && fight.Happens(10))
        hit.Effects.push_back({DamageEffectName::RegenerationBan, 3});
    if (!isBoss && fight.Happens(attacker.Cards.Promise(KnockBack, &card)))
        hit.ThrowTo = PushedCell(fight, attacker, victim);
}

void ApplyEffects(Fight& fight, Combatant& soldier) {
    Fighter& body = soldier.Body;
    if (body.IsProvoking) fight.Writer.EndProvocation(body);
    const auto suffers = [&](DamageEffectName effect) { return body.IsAlive() && body.Has(effect); };
    if (suffers(DamageEffectName::Burning) || suffers(DamageEffectName::HolyFire)) Burn(fight, soldier);
    if (suffers(DamageEffectName::Poison))
        fight.Writer.TakeEffectDamage(ActionName::Poison, body, ShareOfHealth(body, 4));
    if (suffers(DamageEffectName::Bleeding))
        fight.Writer.TakeEffectDamage(ActionName::Bleeding, body, ShareOfHealth(body, 5));
    const int healing = soldier.Cards.Promise(Regeneration);
    if (healing && body.IsWounded() && !body.Has(DamageEffectName::RegenerationBan))
        fight.Writer.Heal(body, ShareOfHealth(body, healing));
}

void EndEffects(Fight& fight, Combatant& soldier) {
    std::vector<DamageEffectName> over;
    for (auto& [effect, rounds] : soldier.Body.Effects)
        if (--rounds <= 0 && BattleWriter::CanEnd(effect)) over.push_back(effect);
    for (const DamageEffectName each : over) fight.Writer.EndEffect(soldier.Body, each);
}

bool CanAct(const Combatant& soldier) {
    const int* panic = soldier.Body.Effects.Find(DamageEffectName::Panic);
    return !soldier.Body.Has(DamageEffectName::Deafen) && !soldier.Body.Has(DamageEffectName::Sleep) &&
           !(panic && *panic > 0);
}

}  // namespace kestrova::local_server

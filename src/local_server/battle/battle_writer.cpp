#include "local_server/battle/battle_writer.h"

#include "configuration/weapon.h"
#include "foundation/constants.h"
#include "foundation/format.h"
#include "foundation/game/weapon_names.h"

#include <algorithm>

namespace kestrova::local_server {

namespace {

void Require(bool condition, const Fighter& fighter, std::string_view problem) {
    if (!condition) throw InvalidOperationError(Format("{0} {1}", fighter.Id, problem));
}

struct Ending {
    DamageEffectName Effect;
    ActionName Entry;
    BaseParameter Parameter{};  // used only if Entry is RestoreParameter
};
constexpr Ending endings[] = {
    {DamageEffectName::Burning, ActionName::DiscardBurning},
    {DamageEffectName::Deafen, ActionName::DiscardDeafen},
    {DamageEffectName::Bleeding, ActionName::DiscardBleeding},
    {DamageEffectName::HolyFire, ActionName::DiscardHolyFire},
    {DamageEffectName::Sleep, ActionName::DiscardSleep},
    {DamageEffectName::RegenerationBan, ActionName::DiscardRegenerationBan},
    {DamageEffectName::Invisible, ActionName::DiscardInvisibility},
    {DamageEffectName::AnEyeForAnEye, ActionName::DiscardAnEyeForAnEye},
    {DamageEffectName::Poison, ActionName::DiscardPoisonCloudEffect},
    {DamageEffectName::Weakness, ActionName::RestoreParameter, BaseParameter::Attack},
    {DamageEffectName::Defenseless, ActionName::RestoreParameter, BaseParameter::Defense},
    {DamageEffectName::Blindness, ActionName::RestoreParameter, BaseParameter::Accuracy},
};

const Ending* FindEnding(DamageEffectName effect) {
    const auto found = std::ranges::find(endings, effect, &Ending::Effect);
    return found == std::end(endings) ? nullptr : found;
}

bool IsLasting(DamageEffectName effect) {
    return FindEnding(effect) || effect == DamageEffectName::Panic || effect == DamageEffectName::Resistance;
}

bool ReturnsDamage(DamageEffectName effect) {
    return effect == DamageEffectName::ReflectDamage || effect == DamageEffectName::InstantKarma;
}

DamageLogItem MakeItem(SoldierIdentity victim, SoldierIdentity target, int amount, bool isMortal) {
    DamageLogItem item;
    item.SoldierId = victim;
    item.TargetSoldierId = target;
    item.Amount = amount;
    item.IsMortal = isMortal;
    return item;
}

}  // namespace

BattleWriter::BattleWriter(const BattleInfo& info) {
    for (const Ref<SquadInfo>& squad : info.Squads)
        for (const Ref<SoldierInfo>& soldier : squad->GetAliveSoldiers()) {
            if (!soldier->StartPosition || !IsFree(*soldier->StartPosition))
                throw InvalidOperationError(Format("{0} has no cell of his own.", soldier->Identity));
            Fighters.emplace_back(soldier);
        }
}

bool BattleWriter::IsFree(Position cell) const {
    return cell.X >= 0 && cell.X < Constants::DefaultArenaWidth && cell.Y >= 0 &&
           cell.Y < Constants::DefaultArenaDepth &&
           std::ranges::none_of(
               Fighters, [&](const Fighter& each) { return each.IsAlive() && each.Cell == cell; });
}

bool BattleWriter::HasLost(Camp camp) const {
    return std::ranges::none_of(Fighters,
                                [&](const Fighter& each) { return each.IsAlive() && each.Id.Camp == camp; });
}

void BattleWriter::Write(ActionName name, const Fighter* actor, Parameters parameters) {
    if (actor) Require(actor->IsAlive(), *actor, "is dead and cannot act.");
    ActionLog& entry = Log.emplace_back();
    if (actor) entry.SoldierId = actor->Id;
    entry.ActionName = name;
    entry.Parameters.Parameters = std::move(parameters);
}

void BattleWriter::StartRound() { Write(ActionName::StartRound, nullptr, {}); }
void BattleWriter::WriteVictory() { Write(ActionName::Victory, nullptr, {}); }

void BattleWriter::Move(Fighter& fighter, Position to, ActionName how) {
    Require(IsFree(to), fighter, "cannot go where somebody stands.");
    Require(how != ActionName::Move || fighter.Cell.IsAlongside(to), fighter, "walks one cell at a time.");
    Write(how, &fighter, {{LogKey::Position, New(to)}});
    fighter.Cell = to;
}

void BattleWriter::Jump(Fighter& fighter, Position to, Position lookAt, ActionName how) {
    Require(IsFree(to), fighter, "cannot jump where somebody stands.");
    Write(how, &fighter, {{LogKey::Position, New(to)}, {LogKey::TargetPosition, New(lookAt)}});
    fighter.Cell = to;
}

void BattleWriter::ChangeWeapon(Fighter& fighter, WeaponName weapon, ActionName how) {
    if (how == ActionName::WeaponHide) Write(how, &fighter, {});
    else Write(how, &fighter, {{LogKey::Weapon, weapon}});
    fighter.Weapon = weapon;
}

void BattleWriter::Reload(Fighter& fighter) { Write(ActionName::WeaponReload, &fighter, {}); }

void BattleWriter::Strike(ActionName how, Fighter& fighter, Fighter& target, WeaponName weapon, int shots,
                          const Shoot& shoot) {
    const bool isMelee = how == ActionName::BareHandsAttack || how == ActionName::DervishDance ||
                         (how == ActionName::WeaponAttack && Weapon::Of(weapon).IsMelee);
    Require(target.IsAlive(), target, "is dead and cannot be attacked.");
    Require(!isMelee || fighter.Cell.IsAlongside(target.Cell), fighter, "is too far away for a blow.");
    Require(how != ActionName::UnderBarrelHookAttack || fighter.Weapon == WeaponName::HookShotgun, fighter,
            "has no hook.");

    Parameters parameters{{LogKey::Target, New(target.Id)}};
    if (how == ActionName::GrenadeAttack) {
        parameters.Add(LogKey::Grenade, weapon);
        parameters.Add(LogKey::Weapon, fighter.Weapon);
    } else if (how != ActionName::AirStrike && how != ActionName::UnderBarrelHookAttack) {
        parameters.Add(LogKey::Weapon, weapon);
    }
    if (isMelee) {
        parameters.Add(LogKey::Position, New(fighter.Cell));
        parameters.Add(LogKey::TargetPosition, New(target.Cell));
    }

    const bool canBeFatal = how == ActionName::WeaponAttack && Weapon::Of(weapon).Executes;
    const Ref<DamageLog> damage = New<DamageLog>();
    parameters.Add(LogKey::Damage, damage);
    Write(how, &fighter, std::move(parameters));
    while (damage->ShotsCount < shots && target.IsAlive() && fighter.IsAlive()) {
        ++damage->ShotsCount;
        const std::vector<Hit> hits = shoot();
        for (const Hit& hit : hits) {
            if (!hit.Victim->IsAlive() || !fighter.IsAlive()) continue;
            damage->Items.push_back(Damage(fighter, target, hit, canBeFatal));
            damage->Items.back().ShotIndex = damage->HitsCount;
        }
        damage->HitsCount += !hits.empty();
    }
}

DamageLogItem BattleWriter::Damage(Fighter& attacker, Fighter& target, const Hit& hit, bool canBeFatal) {
    Fighter& victim = *hit.Victim;
    DamageLogItem item = MakeItem(victim.Id, target.Id, hit.Amount, hit.Amount >= victim.Health);
    item.IsCritical = hit.IsCritical;
    victim.Health = std::max(0, victim.Health - hit.Amount);
    if (victim.IsAlive() && victim.Has(DamageEffectName::Sleep)) {
        victim.Effects.Remove(DamageEffectName::Sleep);  // damage wakes a sleeping soldier
        item.DamageEffects.push_back({DamageEffectName::DiscardSleep, {}});
    }
    for (const HitEffect& effect : hit.Effects) AddEffect(item, attacker, victim, effect);
    if (victim.IsAlive() && hit.ThrowTo) {
        Require(IsFree(*hit.ThrowTo), victim, "cannot be thrown where somebody stands.");
        item.ThrowToPosition = victim.Cell = *hit.ThrowTo;
    }
    if (item.IsMortal) ++attacker.Kills;
    item.IsFatal = canBeFatal && item.IsMortal && item.IsCritical && attacker.IsAlive();
    return item;
}

void BattleWriter::AddEffect(DamageLogItem& item, Fighter& attacker, Fighter& victim,
                             const HitEffect& effect) {
    DamageEffectLog log{effect.Name, {}};
    if (ReturnsDamage(effect.Name)) {
        if (!attacker.IsAlive() || effect.Amount < 1) return;
        const int amount = std::min(effect.Amount, attacker.MaxHealth);  // the client shows this number
        log.Parameters.SetParameter(LogKey::AttackerDamageItem, New(MakeItem(attacker.Id, attacker.Id, amount,
                                                                             amount >= attacker.Health)));
        attacker.Health = std::max(0, attacker.Health - amount);
    } else if (effect.Name == DamageEffectName::AttackerIsSadist) {
        const int amount = std::min(effect.Amount, attacker.MaxHealth - attacker.Health);
        if (!attacker.IsAlive() || amount < 1) return;
        log.Parameters.SetParameter(LogKey::AttackerHealItem, New(HealLogItem{attacker.Id, amount}));
        attacker.Health += amount;
    } else if (effect.Name == DamageEffectName::Disarm) {
        if (!victim.IsAlive() || victim.Weapon == noWeapon) return;
        victim.Weapon = noWeapon;
    } else if (IsLasting(effect.Name)) {
        if (!victim.IsAlive()) return;
        victim.Effects[effect.Name] = effect.Rounds;
    }
    item.DamageEffects.push_back(std::move(log));
}

void BattleWriter::TakeEffectDamage(ActionName how, Fighter& fighter, int amount) {
    const Ref<DamageLogItem> item = New(MakeItem(fighter.Id, fighter.Id, amount, amount >= fighter.Health));
    if (how == ActionName::PoisonCloudEffect) {
        item->DamageEffects.push_back({DamageEffectName::PoisonCloud, {}});
        if (!item->IsMortal) fighter.Effects[DamageEffectName::Poison] = 1;
    }
    Write(how, &fighter, {{LogKey::DamageItem, item}});
    fighter.Health = std::max(0, fighter.Health - amount);
}

void BattleWriter::Heal(Fighter& fighter, int amount, ActionName how) {
    Require(fighter.IsWounded() && amount > 0, fighter, "cannot be healed.");
    amount = std::min(amount, fighter.MaxHealth - fighter.Health);
    Write(how, &fighter, {{LogKey::HealItem, New(HealLogItem{fighter.Id, amount})}});
    fighter.Health += amount;
}

bool BattleWriter::CanEnd(DamageEffectName effect) { return FindEnding(effect); }

void BattleWriter::EndEffect(Fighter& fighter, DamageEffectName effect) {
    const Ending* ending = FindEnding(effect);
    Require(ending && fighter.Has(effect), fighter, "has no such effect: " + EnumName(effect) + ".");
    if (ending->Entry == ActionName::RestoreParameter)
        Write(ending->Entry, &fighter, {{LogKey::Parameter, ending->Parameter}});
    else Write(ending->Entry, &fighter, {});
    fighter.Effects.Remove(effect);
}

void BattleWriter::Provoke(Fighter& fighter) {
    Write(ActionName::Provocation, &fighter, {});
    fighter.IsProvoking = true;
}

void BattleWriter::EndProvocation(Fighter& fighter) {
    Require(fighter.IsProvoking, fighter, "provokes nobody.");
    Write(ActionName::DiscardProvocation, &fighter, {});
    fighter.IsProvoking = false;
}

void BattleWriter::Change(Fighter& fighter, BaseParameter parameter, int amount) {
    switch (parameter) {
        case BaseParameter::Attack: fighter.Attack += amount; break;
        case BaseParameter::Defense: fighter.Defense += amount; break;
        case BaseParameter::Accuracy: fighter.Accuracy += amount; break;
        case BaseParameter::Speed: fighter.Speed += amount; break;
        case BaseParameter::HealthPoints:  // here `amount` is health, not points that are converted to health
            fighter.Health += amount;
            fighter.MaxHealth += amount;
    }
}

void BattleWriter::AddBonus(Fighter& fighter, BaseParameter parameter, int amount) {
    Write(ActionName::ParameterBonus, &fighter, {{LogKey::Parameter, parameter}, {LogKey::Amount, amount}});
    Change(fighter, parameter, amount);
}

void BattleWriter::AddAllyBonus(BaseParameter parameter,
                                const std::vector<std::pair<Fighter*, int>>& amounts) {
    const Ref<ImpactCollection> impacts = New<ImpactCollection>();
    for (const auto& [fighter, amount] : amounts) {
        Require(fighter->IsAlive(), *fighter, "is dead and gains nothing.");
        impacts->Items.push_back({fighter->Id, amount});
        Change(*fighter, parameter, amount);
    }
    Write(ActionName::AllyParameterBonus, nullptr,
          {{LogKey::Parameter, parameter}, {LogKey::Amount, impacts}});
}

void BattleWriter::GainMoney(Fighter& fighter, Money money) {
    Write(ActionName::Rich, &fighter, {{LogKey::Money, New(money)}});
    fighter.Earned = fighter.Earned + money;
}

void BattleWriter::GainExperience(Fighter& fighter, int experience) {
    Write(ActionName::ExperienceChanged, &fighter, {{LogKey::Amount, experience}});
    fighter.Experience += experience;
}

void BattleWriter::SpreadCloud(const std::string& id, const CellRect& area) {
    if (std::ranges::count(clouds_, id)) throw InvalidOperationError("There is a cloud " + id + " already.");
    Write(ActionName::PoisonCloud, nullptr,
          {{LogKey::PoisonCloudLogItem, New(PoisonCloudLogItem{id, area})}});
    clouds_.push_back(id);
}

void BattleWriter::RemoveCloud(const std::string& id, const CellRect& area) {
    if (!std::erase(clouds_, id)) throw InvalidOperationError("There is no cloud " + id + ".");
    Write(ActionName::DiscardPoisonCloud, nullptr,
          {{LogKey::PoisonCloudLogItem, New(PoisonCloudLogItem{id, area})}});
}

}  // namespace kestrova::local_server

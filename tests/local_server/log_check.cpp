#include "tests/local_server/log_check.h"

#include "configuration/weapon.h"
#include "foundation/constants.h"
#include "foundation/format.h"
#include "foundation/game/weapon_names.h"

#include <algorithm>
#include <set>

namespace kestrova::local_server {

namespace {

/// A soldier's state as the client would show it.
struct Figure {
    int Health, MaxHealth;
    Position Cell;
    WeaponName Weapon;
    std::set<DamageEffectName> Effects = {};
    bool IsProvoking = false;
};

struct Problem {
    std::string Text;
};

void CheckThat(bool condition, const std::string& problem) {
    if (!condition) throw Problem{problem};
}

void CheckInsideArena(Position cell) {
    CheckThat(cell.IsInRect({{0, 0}, {Constants::DefaultArenaWidth - 1, Constants::DefaultArenaDepth - 1}}),
              ToText(cell) + " lies outside.");
}

bool Contains(std::initializer_list<ActionName> names, ActionName name) {
    return std::ranges::count(names, name) > 0;
}

class Playback {
public:
    explicit Playback(const BattleInfo& before) {
        for (const Ref<SquadInfo>& squad : before.Squads)
            for (const Ref<SoldierInfo>& each : squad->GetAliveSoldiers())
                figures_.push_back({each->Identity,
                                    {each->Health, each->MaxHealth,
                                     each->StartPosition.value_or(Position{-1, -1}), each->StartWeapon}});
    }

    void Play(const ActionLog& entry);
    void Compare(const BattleInfo& after) const;

private:
    Figure& Find(SoldierIdentity id);
    Figure& Living(SoldierIdentity id);
    void MoveTo(Figure& figure, Position cell);
    void PlayAttack(const ActionLog& entry, Figure& actor);
    void PlayItem(const DamageLogItem& item, Figure& actor, SoldierIdentity actorId);
    void PlayEffect(const DamageEffectLog& effect, Figure& victim, Figure& actor);
    void PlaySuffering(const ActionLog& entry, Figure& actor);
    void PlayEnding(const ActionLog& entry, Figure& actor);
    void PlayForAll(const ActionLog& entry);
    static void TakeHealth(Figure& figure, int amount, bool isMortal);

    std::vector<std::pair<SoldierIdentity, Figure>> figures_;
    std::set<std::string> clouds_;
    int rounds_ = 0;
};

Figure& Playback::Find(SoldierIdentity id) {
    for (auto& [each, figure] : figures_)
        if (each == id) return figure;
    throw Problem{ToText(id) + " did not come into this wave."};
}

Figure& Playback::Living(SoldierIdentity id) {
    Figure& figure = Find(id);
    CheckThat(figure.Health > 0, ToText(id) + " is dead.");
    return figure;
}

void Playback::MoveTo(Figure& figure, Position cell) {
    CheckInsideArena(cell);
    for (const auto& [id, each] : figures_)
        CheckThat(&each == &figure || each.Health <= 0 || each.Cell != cell,
                  ToText(id) + " stands at " + ToText(cell) + ".");
    figure.Cell = cell;
}

void Playback::TakeHealth(Figure& figure, int amount, bool isMortal) {
    CheckThat(amount >= 0 && isMortal == (amount >= figure.Health),
              Format("{0} of {1} health does not fit the death.", amount, figure.Health));
    figure.Health = std::max(0, figure.Health - amount);
}

void Playback::PlayEffect(const DamageEffectLog& effect, Figure& victim, Figure& actor) {
    using enum DamageEffectName;
    switch (effect.Name) {
        case None:
        case Slowdown:
        case Toxic:
        case ArmorPiercing: throw Problem{EnumName(effect.Name) + " has no picture."};
        case ReflectDamage:
        case InstantKarma: {
            const auto item = effect.Parameters.GetParameter<Ref<DamageLogItem>>(LogKey::AttackerDamageItem);
            TakeHealth(actor, item->Amount, item->IsMortal);
            return;
        }
        case AttackerIsSadist:
            actor.Health +=
                effect.Parameters.GetParameter<Ref<HealLogItem>>(LogKey::AttackerHealItem)->Amount;
            CheckThat(actor.Health <= actor.MaxHealth, "The sadist has too much health.");
            return;
        case AttackerHasAfghanSyndrome:
        case Ricochet: return;
        default: break;
    }
    CheckThat(victim.Health > 0, EnumName(effect.Name) + " befalls a dead soldier.");
    if (effect.Name == Disarm) victim.Weapon = noWeapon;
    else if (effect.Name == DiscardSleep) CheckThat(victim.Effects.erase(Sleep) > 0, "He does not sleep.");
    else victim.Effects.insert(effect.Name == PoisonCloud ? Poison : effect.Name);
}

void Playback::PlayItem(const DamageLogItem& item, Figure& actor, SoldierIdentity actorId) {
    Living(actorId);
    Figure& victim = Living(item.SoldierId);
    TakeHealth(victim, item.Amount, item.IsMortal);
    for (const DamageEffectLog& each : item.DamageEffects) PlayEffect(each, victim, actor);
    if (item.ThrowToPosition) MoveTo(victim, *item.ThrowToPosition);
    CheckThat(!item.IsFatal || (item.IsMortal && item.IsCritical && actor.Health > 0),
              "This attack is not fatal.");
}

void Playback::PlayAttack(const ActionLog& entry, Figure& actor) {
    using enum ActionName;
    const LogParameters& details = entry.Parameters;
    const Ref<SoldierIdentity> targetId = details.GetParameter<Ref<SoldierIdentity>>(LogKey::Target);
    const Figure& target = Living(*targetId);
    const bool usesWeapon =
        Contains({WeaponAttack, UnderBarrelGrenadeAttack, DervishDance}, entry.ActionName);
    const auto weapon = usesWeapon ? details.GetParameter<WeaponName>(LogKey::Weapon) : noWeapon;
    CheckThat(!usesWeapon || weapon != noWeapon, "An attack with a weapon needs one.");
    if (entry.ActionName == GrenadeAttack) details.GetParameter<WeaponName>(LogKey::Grenade);
    if (entry.ActionName == UnderBarrelHookAttack)
        CheckThat(actor.Weapon == WeaponName::HookShotgun, "He holds no hook.");
    if (entry.ActionName == BareHandsAttack ||
        (entry.ActionName == WeaponAttack && Weapon::Of(weapon).IsMelee)) {
        CheckThat(*details.GetParameter<Ref<Position>>(LogKey::Position) == actor.Cell &&
                      *details.GetParameter<Ref<Position>>(LogKey::TargetPosition) == target.Cell,
                  "The blow names other cells.");
        CheckThat(actor.Cell.IsAlongside(target.Cell), "The blow does not reach.");
    }

    const Ref<DamageLog> damage = details.GetParameter<Ref<DamageLog>>(LogKey::Damage);
    int hits = 0;
    for (const DamageLogItem& item : damage->Items) {
        CheckThat(item.ShotIndex == hits || item.ShotIndex == hits - 1,
                  "The hits are not numbered one by one.");
        hits = item.ShotIndex + 1;
        CheckThat(!item.IsFatal || Weapon::Of(weapon).Executes, "This weapon does not kill so.");
        PlayItem(item, actor, *entry.SoldierId);
    }
    CheckThat(damage->HitsCount == hits && hits <= damage->ShotsCount, "The count of hits is wrong.");
}

void Playback::PlaySuffering(const ActionLog& entry, Figure& actor) {
    const Ref<DamageLogItem> item = entry.Parameters.GetParameter<Ref<DamageLogItem>>(LogKey::DamageItem);
    CheckThat(item->SoldierId == *entry.SoldierId, "Somebody else suffers.");
    const bool isCloud = entry.ActionName == ActionName::PoisonCloudEffect;
    CheckThat(!isCloud || !item->DamageEffects.empty(), "The cloud does nothing.");
    TakeHealth(actor, item->Amount, item->IsMortal);
    if (isCloud && actor.Health > 0) actor.Effects.insert(DamageEffectName::Poison);
}

void Playback::PlayEnding(const ActionLog& entry, Figure& actor) {
    using enum DamageEffectName;
    const auto effectOf = [&] {
        switch (entry.ActionName) {
            case ActionName::DiscardBurning: return Burning;
            case ActionName::DiscardDeafen: return Deafen;
            case ActionName::DiscardInvisibility: return Invisible;
            case ActionName::DiscardHolyFire: return HolyFire;
            case ActionName::DiscardAnEyeForAnEye: return AnEyeForAnEye;
            case ActionName::DiscardBleeding: return Bleeding;
            case ActionName::DiscardRegenerationBan: return RegenerationBan;
            case ActionName::DiscardSleep: return Sleep;
            case ActionName::DiscardPoisonCloudEffect: return Poison;
            case ActionName::RestoreParameter:
                switch (entry.Parameters.GetParameter<BaseParameter>(LogKey::Parameter)) {
                    case BaseParameter::Attack: return Weakness;
                    case BaseParameter::Defense: return Defenseless;
                    case BaseParameter::Accuracy: return Blindness;
                    default: break;
                }
                [[fallthrough]];
            default: throw Problem{"This entry cannot be shown."};
        }
    };
    CheckThat(actor.Effects.erase(effectOf()) > 0, "There is no such effect on him.");
}

void Playback::PlayForAll(const ActionLog& entry) {
    const LogParameters& details = entry.Parameters;
    switch (entry.ActionName) {
        case ActionName::StartRound:
            CheckThat(++rounds_ <= Constants::SimulationRoundsMax, "There are too many rounds.");
            return;
        case ActionName::AllyParameterBonus: {
            const auto parameter = details.GetParameter<BaseParameter>(LogKey::Parameter);
            for (const Impact& each : details.GetParameter<Ref<ImpactCollection>>(LogKey::Amount)->Items) {
                Figure& figure = Living(each.SoldierId);
                if (parameter != BaseParameter::HealthPoints) continue;
                figure.Health += each.Amount;
                figure.MaxHealth += each.Amount;
            }
            return;
        }
        case ActionName::PoisonCloud:
            CheckThat(
                clouds_
                    .insert(
                        details.GetParameter<Ref<PoisonCloudLogItem>>(LogKey::PoisonCloudLogItem)->CloudId)
                    .second,
                "The cloud is there already.");
            return;
        case ActionName::DiscardPoisonCloud:
            CheckThat(
                clouds_.erase(
                    details.GetParameter<Ref<PoisonCloudLogItem>>(LogKey::PoisonCloudLogItem)->CloudId) > 0,
                "There is no such cloud.");
            return;
        case ActionName::Victory: return;
        default: throw Problem{"Somebody must do this."};
    }
}

void Playback::Play(const ActionLog& entry) {
    using enum ActionName;
    if (!entry.SoldierId) return PlayForAll(entry);
    const LogParameters& details = entry.Parameters;
    Figure& actor = Living(*entry.SoldierId);
    switch (entry.ActionName) {
        case Move:
            CheckThat(actor.Cell.IsAlongside(*details.GetParameter<Ref<Position>>(LogKey::Position)),
                      "He walks more than a cell.");
            [[fallthrough]];
        case Breakthrough:
        case Motorcycle:
        case Teleportation:
        case MoleHoles:
            if (Contains({Teleportation, MoleHoles}, entry.ActionName))
                CheckInsideArena(*details.GetParameter<Ref<Position>>(LogKey::TargetPosition));
            return MoveTo(actor, *details.GetParameter<Ref<Position>>(LogKey::Position));
        case BareHandsAttack:
        case WeaponAttack:
        case GrenadeAttack:
        case AirStrike:
        case DervishDance:
        case UnderBarrelHookAttack:
        case UnderBarrelGrenadeAttack: return PlayAttack(entry, actor);
        case WeaponHide: actor.Weapon = noWeapon; return;
        case WeaponChange:
        case WeaponReveal: actor.Weapon = details.GetParameter<WeaponName>(LogKey::Weapon); return;
        case Regeneration:
        case HolyFire: {
            const int amount = details.GetParameter<Ref<HealLogItem>>(LogKey::HealItem)->Amount;
            CheckThat(amount > 0 && actor.Health + amount <= actor.MaxHealth, "So much cannot be healed.");
            actor.Health += amount;
            return;
        }
        case Burning:
        case Poison:
        case Bleeding:
        case PoisonCloudEffect: return PlaySuffering(entry, actor);
        case ParameterBonus: {
            const int amount = details.GetParameter<int>(LogKey::Amount);
            if (details.GetParameter<BaseParameter>(LogKey::Parameter) != BaseParameter::HealthPoints) return;
            actor.Health += amount;
            actor.MaxHealth += amount;
            return;
        }
        case Provocation: actor.IsProvoking = true; return;
        case DiscardProvocation:
            CheckThat(std::exchange(actor.IsProvoking, false), "He provokes nobody.");
            return;
        case Rich: details.GetParameter<Ref<Money>>(LogKey::Money); return;
        case ExperienceChanged: details.GetParameter<int>(LogKey::Amount); return;
        case WeaponReload: return;
        default: return PlayEnding(entry, actor);
    }
}

void Playback::Compare(const BattleInfo& after) const {
    for (const auto& [id, figure] : figures_) {
        const Ref<SoldierInfo> soldier = after.GetSoldier(id);
        CheckThat(soldier && soldier->IsDead == (figure.Health <= 0),
                  ToText(id) + " lives and is dead, by the log and by the result.");
    }
}

}  // namespace

std::vector<std::string> CheckBattleLog(const BattleInfo& before, const SimulationInfo& played) {
    std::vector<std::string> problems;
    Playback playback(before);
    int number = 0;
    const auto collect = [&](const std::string& place, const auto& step) {
        try {
            step();
        } catch (const Problem& problem) {
            problems.push_back(place + ": " + problem.Text);
        } catch (const Error& error) { problems.push_back(place + ": " + error.what()); }
    };
    for (const ActionLog& top : played.ActionLogs)
        for (const ActionLog& entry : top.Flatten())
            collect(Format("{0} {1}", ++number, entry.ActionName), [&] { playback.Play(entry); });
    if (played.BattleInfo) collect("Result", [&] { playback.Compare(*played.BattleInfo); });
    return problems;
}

}  // namespace kestrova::local_server

#include "battle/playback/actions_factory.h"

#include "battle/playback/attack_actions.h"
#include "battle/playback/execution_text.h"
#include "battle/playback/status_actions.h"
#include "battle/soldiers/motorbike.h"
#include "configuration/weapon.h"
#include "foundation/game/weapon_names.h"
#include "foundation/known_value.h"
#include "foundation/trace.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/text/loc.h"

namespace kestrova::battle {

using Soldier = Handle<BattleSoldierView>;
using enum ActionName;

namespace {

Position CellAt(const ActionLog& log, LogKey key) { return *log.Parameters.GetParameter<Ref<Position>>(key); }

DamageLog DamageOf(const ActionLog& log) {
    return *log.Parameters.GetParameter<Ref<DamageLog>>(LogKey::Damage);
}

AttackParties PartiesOf(BattleGrid& grid, const ActionLog& log) {
    const auto victim = log.Parameters.GetParameter<Ref<SoldierIdentity>>(LogKey::Target);
    return {grid, FindActor(grid, log.SoldierId), grid.GetAliveSoldier(*victim)};
}

BattleActionPointer Make(const ActionLog& log, std::function<Routine()> show) {
    return std::make_unique<SimpleBattleAction>(log.ActionName, std::move(show));
}

void TraceCreation(const BattleAction& action) {
    const bool isComposite = action.ActionName == BareHandsAttack || action.ActionName == WeaponAttack ||
                             action.ActionName == UnderBarrelGrenadeAttack ||
                             action.ActionName == GrenadeAttack;
    LogIfGroupActive(DebugGroup::ACTIONS_INITIALIZATION, "Initialize {0} battle action of type {1}",
                     isComposite ? "COMPOSITE" : "SIMPLE", action.ActionName);
}

void TraceFatalAttack(const ActionLog& log, const DamageLog& damage, WeaponName weapon) {
    if (!IsFatal(damage)) return;
    const std::string attacker = ToText(*log.SoldierId);
    LogIfGroupActive(DebugGroup::ACTIONS_INITIALIZATION, "Attack is FATAL with {0}, soldier - {1}", weapon,
                     attacker);
    if (weapon != WeaponName::Stone && !Weapon::Of(weapon).Executes)
        Logger::LogWarning(
            Format("FATAL ATTACK with {0} is not implemented!! Soldier - {1}", weapon, attacker),
            DebugGroup::ACTIONS_INITIALIZATION);
}

BattleActionPointer WithAiming(BattleActionPointer action, const AttackParties& parties,
                               const DamageLog& damage) {
    action->Announce = [=] { TakeAim(parties, damage); };
    return action;
}

BattleActionPointer MakeDistant(const ActionLog& log, const AttackParties& parties,
                                const WeaponAttackInfo& attack) {
    const DamageLog damage = DamageOf(log);
    TraceFatalAttack(log, damage, attack.WeaponName);
    return WithAiming(Make(log, [=] { return AttackFromDistance(parties, damage, attack); }), parties,
                      damage);
}

BattleActionPointer MakeMelee(const ActionLog& log, const AttackParties& parties,
                              const WeaponAttackInfo& attack) {
    const DamageLog damage = DamageOf(log);
    TraceFatalAttack(log, damage, attack.WeaponName);
    const MeleeAttackAction::Cells cells{CellAt(log, LogKey::Position), CellAt(log, LogKey::TargetPosition)};
    return WithAiming(std::make_unique<MeleeAttackAction>(log.ActionName, parties, damage, attack, cells),
                      parties, damage);
}

void ReportUnknown(WeaponName weapon) {
    Logger::LogError(Format("Can't create weapon action with this type '{0}'", weapon), DebugGroup::BATTLE);
}

WeaponName WeaponOf(const ActionLog& log) { return log.Parameters.GetParameter<WeaponName>(LogKey::Weapon); }

Routine Ride(Soldier actor, Position cell) {
    if (!actor || !actor->IsAlive()) co_return;
    co_await RideMotorbike(actor, actor->ReservePlace(cell));
    actor->SetPositionOnGrid(cell);
}

Routine Reload(Soldier actor) {
    actor->Effects.Apply(EffectType::Reloading);
    actor->TriggerAction("reload");
    co_return;
}

}  // namespace

BattleActionPointer ActionsFactory::CreateWeaponBattleAction(const ActionLog& log, WeaponAttackType type) {
    const AttackParties parties = PartiesOf(grid_, log);
    const WeaponName weapon = WeaponOf(log);
    if (KnownOr(weapon, noWeapon) == noWeapon) {
        ReportUnknown(weapon);
        return MakeDistant(log, parties, {WeaponName::AssaultRifle1});
    }
    if (Weapon::Of(weapon).IsMelee) return MakeMelee(log, parties, {weapon, type});
    return MakeDistant(log, parties, {weapon, type});
}

BattleActionPointer ActionsFactory::CreateGrenadeBattleAction(const ActionLog& log) {
    const AttackParties parties = PartiesOf(grid_, log);
    const DamageLog damage = DamageOf(log);
    const auto grenade = log.Parameters.GetParameter<WeaponName>(LogKey::Grenade);
    if (!Weapon::Of(grenade).IsGrenade) {
        ReportUnknown(grenade);
        return MakeDistant(log, parties, {WeaponName::AssaultRifle1});
    }
    TraceFatalAttack(log, damage, grenade);
    return WithAiming(
        std::make_unique<GrenadeAttackAction>(parties, damage, WeaponAttackInfo{grenade}, WeaponOf(log)),
        parties, damage);
}

BattleActionPointer ActionsFactory::CreateJump(const ActionLog& log, EffectType effect) {
    return Make(log, [effect, actor = FindActor(grid_, log.SoldierId), cell = CellAt(log, LogKey::Position),
                      lookTarget = CellAt(log, LogKey::TargetPosition)] {
        const glm::vec3 place = actor->ReservePlace(cell);
        // A direction instead of a cell's position: at the edge, the soldier may look out of the grid.
        const glm::vec3 ahead(lookTarget.X - cell.X, 0, lookTarget.Y - cell.Y);
        return Teleport(actor, cell, place, place + ahead, effect);
    });
}

/// Warns the player during the last rounds: an attack that lasts too long is lost.
BattleActionPointer ActionsFactory::CreateRoundStartedAction() {
    constexpr int limitValueForDisplay = 5;
    return std::make_unique<SimpleBattleAction>(
        StartRound, MakeInstantRoutine([roundsLeft = roundsToWin_--] {
            if (roundsLeft <= limitValueForDisplay)
                ui::UIHintController::ShowHint(
                    ui::Loc::GetFormattedTranslation("Hints", "Hint28", roundsLeft), Color::Named("amber"));
        }));
}

BattleActionPointer ActionsFactory::CreateForLog(const ActionLog& log) {
    const auto actor = [&] { return FindActor(grid_, log.SoldierId); };
    switch (log.ActionName) {
        case Motorcycle:
            return Make(log, [soldier = actor(), cell = CellAt(log, LogKey::Position)] {
                return Ride(soldier, cell);
            });
        case Move:
        case Breakthrough:
            return std::make_unique<MoveAction>(grid_, log.ActionName, actor(),
                                                CellAt(log, LogKey::Position));
        case BareHandsAttack: return MakeMelee(log, PartiesOf(grid_, log), {});
        case WeaponAttack: return CreateWeaponBattleAction(log, WeaponAttackType::Primary);
        case UnderBarrelGrenadeAttack: return CreateWeaponBattleAction(log, WeaponAttackType::Secondary);
        case UnderBarrelHookAttack: {
            const AttackParties parties = PartiesOf(grid_, log);
            const DamageLog damage = DamageOf(log);
            return WithAiming(Make(log, [=] { return AttackWithHook(parties, damage); }), parties, damage);
        }
        case GrenadeAttack: return CreateGrenadeBattleAction(log);
        case DervishDance:
            return Make(log, [parties = PartiesOf(grid_, log), damage = DamageOf(log),
                              attack = WeaponAttackInfo{WeaponOf(log), WeaponAttackType::Secondary}] {
                return StrikeBlow(parties, damage, attack);
            });
        case AirStrike: {
            const auto target = log.Parameters.GetParameter<Ref<SoldierIdentity>>(LogKey::Target);
            const AttackParties parties{grid_, {}, grid_.GetAliveSoldier(*target)};
            return Make(log, [parties, damage = DamageOf(log)] { return StrikeFromTheAir(parties, damage); });
        }
        case WeaponReload: return Make(log, [soldier = actor()] { return Reload(soldier); });
        case WeaponChange:
        case WeaponReveal:
            return Make(log,
                        [soldier = actor(), weapon = WeaponOf(log)] { return TakeWeapon(soldier, weapon); });
        case WeaponHide: return Make(log, [soldier = actor()] { return TakeWeapon(soldier, noWeapon); });
        case Teleportation: return CreateJump(log, EffectType::Teleportation);
        case MoleHoles: return CreateJump(log, EffectType::MoleHoles);
        case StartRound: return CreateRoundStartedAction();
        default: return CreateStatusAction(grid_, log);
    }
}

BattleActionPointer ActionsFactory::CreateAction(const ActionLog& log) {
    BattleActionPointer action = CreateForLog(log);
    if (action) {
        action->Trace = [&grid = grid_, log] { return DescribeExecution(grid, log); };
    } else {  // this entry has no animation
        action = std::make_unique<SimpleBattleAction>(log.ActionName, MakeInstantRoutine([] {}),
                                                      SimpleBattleAction::Pace::Quick);
        action->Trace = [] { return std::string("Execute EMPTY ACTION"); };
    }
    action->DebugInfo = ToText(log);
    TraceCreation(*action);
    return action;
}

BattleActionPointer CreateBattleFinishedAction(BattleGrid& grid) {
    auto action = std::make_unique<SimpleBattleAction>(Victory, MakeInstantRoutine([&grid] {
                                                           for (const Soldier& each : grid.AliveSoldiers())
                                                               each->Celebrate();
                                                       }));
    action->DebugInfo = "Battle Finished Action";
    action->Trace = [] { return std::string("Execute BATTLE FINISHED ACTION."); };
    TraceCreation(*action);
    return action;
}

}  // namespace kestrova::battle

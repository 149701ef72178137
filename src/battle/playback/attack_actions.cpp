#include "battle/playback/attack_actions.h"

#include "battle/field/resting_place.h"
#include "battle/playback/execution_text.h"
#include "battle/shots/distant_attack.h"
#include "battle/shots/hit.h"
#include "battle/shots/hook.h"
#include "battle/shots/quadrocopter.h"
#include "battle/soldiers/battle_marks.h"
#include "foundation/asset_names.h"
#include "foundation/assert_utils.h"
#include "foundation/game/battle_sfx_names.h"
#include "foundation/game/weapon_names.h"
#include "foundation/trace.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::battle {

using namespace Constants::Animation;
using Soldier = Handle<BattleSoldierView>;

Soldier FindActor(const BattleGrid& grid, const std::optional<SoldierIdentity>& id) {
    if (!id) throw ArgumentNullError("Argument is null: actorIdentity", "actorIdentity");
    const Soldier actor = grid.GetAliveSoldier(*id);
    if (!actor) throw ArgumentNullError("Argument is null: Actor", "Actor");
    return actor;
}

/// Whether the soldier can't act any more: an earlier attack has killed him, or the player has skipped the battle.
static bool IsUnableToAct(const Soldier& soldier) {
    return !soldier || !soldier->IsAlive() || !soldier->Object().IsActive();
}

static bool KillsAttacker(const DamageLog& damage) {
    for (const DamageLogItem& item : damage.Items)
        for (const DamageEffectLog& effect : item.DamageEffects)
            if (effect.Name == DamageEffectName::ReflectDamage ||
                effect.Name == DamageEffectName::InstantKarma)
                if (effect.Parameters.GetParameter<Ref<DamageLogItem>>(LogKey::AttackerDamageItem)->IsMortal)
                    return true;
    return false;
}

bool IsFatal(const DamageLog& damage) { return std::ranges::any_of(damage.Items, &DamageLogItem::IsFatal); }

// Moves and weapon changes

bool MoveAction::CanCombineWithAction(const BattleAction& other) const {
    const auto* const move = dynamic_cast<const MoveAction*>(&other);
    return move && move->actor_ == actor_;
}

void MoveAction::CombineWithAction(BattleAction& other) {
    const auto& further = dynamic_cast<MoveAction&>(other).cells_;
    cells_.insert(cells_.end(), further.begin(), further.end());
    LogIfGroupActive(DebugGroup::POSTPROCESSOR, "Combine two MoveActions. Current number of waypoints is {0}",
                     cells_.size());
}

Routine MoveAction::Execute() {
    if (IsUnableToAct(actor_)) co_return;
    TraceRun(*actor_, cells_.back());
    co_await actor_->StandUp();
    std::vector<glm::vec3> path{actor_->Object().World().Position};
    for (const Position cell : cells_) path.push_back(grid_.GetCellPosition(cell));
    path.back() = actor_->ReservePlace(cells_.back());
    Raised<> arrived(actor_->MoveEnded);
    actor_->Run(path);
    co_await arrived;
    actor_->SetPositionOnGrid(cells_.back());
}

Routine Teleport(Soldier actor, Position cell, glm::vec3 place, glm::vec3 lookTarget, EffectType effect) {
    using ui::AudioKeys::BattleSfx;
    if (IsUnableToAct(actor)) co_return;
    co_await actor->StandUp();
    actor->Effects.ShowJump(effect, place);
    Raised<> vanished(actor->AnimationFinished);
    ui::AudioController::PlayBattleSfx(BattleSfx::Teleport, actor->Object());
    actor->TriggerAction("teleportationIn");
    co_await vanished;
    actor->SetPositionOnGrid(cell);
    actor->Object().SetPosition(place);
    actor->Face(lookTarget);
    Raised<> appeared(actor->AnimationFinished);
    ui::AudioController::PlayBattleSfx(BattleSfx::Teleport, actor->Object());
    actor->TriggerAction("teleportationOut");
    co_await appeared;
}

Routine TakeWeapon(Soldier actor, WeaponName weapon) {
    if (IsUnableToAct(actor)) co_return;
    co_await actor->StandUp();
    Raised<> changed(actor->ChangeWeaponEnded);
    actor->ChangeWeapon(weapon);
    co_await changed;
}

// Melee attacks

Routine StrikeBlow(AttackParties parties, DamageLog damage, WeaponAttackInfo attack, Blow kind) {
    const Soldier actor = parties.Actor;
    if (IsUnableToAct(actor)) co_return;
    co_await actor->StandUp();
    TraceBlow(parties, attack.WeaponName, kind);
    Raised<> finished(actor->AnimationFinished);
    Raised<> moment(actor->Attacking);
    if (kind == Blow::Fatal) actor->StartSpecialAttack("fatalAttack");
    else actor->StartAttack(attack.AttackType);
    co_await moment;
    ui::AudioController::PlayBattleSfx(ui::AudioKeys::GetWeaponAttackSFXByWeapon(attack, damage.ShotsCount),
                                       actor->Object());
    parties.Grid.StartRoutine(Hit(parties.Grid, damage.Items, attack, actor));
    co_await finished;
}

bool MeleeAttackAction::CanCombineWithAction(const BattleAction& other) const {
    const auto* const attack = dynamic_cast<const MeleeAttackAction*>(&other);
    return attack && attack->attack_.WeaponName == attack_.WeaponName &&
           attack->parties_.Actor == parties_.Actor && attack->parties_.Victim == parties_.Victim;
}

void MeleeAttackAction::CombineWithAction(BattleAction& other) {
    const auto& further = dynamic_cast<MeleeAttackAction&>(other).blows_;
    LogIfGroupActive(DebugGroup::POSTPROCESSOR, "Start combining Melee Attacks. Actions to merge count: {0}",
                     further.size());
    for (const DamageLog& blow : further) {
        blows_.push_back(blow);
        LogIfGroupActive(DebugGroup::POSTPROCESSOR, "Add action of type {0} in the sub-actions' queue",
                         "MeleeAttackAction");
    }
}

/// A place within the attacker's reach, beside the line along which the victim holds his weapon.
static glm::vec3 PlaceForBlow(const BattleGrid& grid, const BattleSoldierView& actor, glm::vec3 victim) {
    constexpr float reach = 0.55f, besideWeapon = 30;  // degrees
    const glm::vec3 way = actor.HomePosition() - victim;
    const glm::vec3 back = glm::length(way) < 0.01f ? -actor.Object().World().Forward() : glm::normalize(way);
    return FindPlaceBeside(grid, actor, victim, FromEuler({0, besideWeapon, 0}) * back, reach);
}

/// Runs to the victim, who turns to the attacker's cell. An attacker who is already near only steps backwards.
Routine MeleeAttackAction::RunUp() {
    constexpr float nearEnough = 0.05f, sideStep = 0.35f, turnSeconds = 0.2f;
    const Soldier &actor = parties_.Actor, &victim = parties_.Victim;
    const glm::vec3 from = actor->Object().World().Position, to = victim->HomePosition();
    const glm::vec3 place = PlaceForBlow(parties_.Grid, *actor, to);
    TraceRun(*actor, cells_.Victim);
    victim->LookAt(actor->HomePosition(), SOLDIER_ROTATION_TIME);
    if (const float distance = glm::distance(from, place); distance > nearEnough) {
        Raised<> arrived(actor->MoveEnded);
        actor->Run({from, place},
                   distance < sideStep ? AnimatedSoldier::Way::Backward : AnimatedSoldier::Way::Forward);
        co_await arrived;
    }
    actor->SetPositionOnGrid(cells_.Victim);  // if the attacker dies there, his loot must fall there
    actor->LookAt(to, turnSeconds);
}

Routine MeleeAttackAction::AppearBehindVictim() {
    TraceJump(*parties_.Actor, cells_.Victim, "KNIFE TELEPORT");
    const Transform& victim = parties_.Victim->Object().World();
    const glm::vec3 place = FindPlaceBeside(parties_.Grid, *parties_.Actor, victim.Position,
                                            -victim.Forward(), DISTANCE_BETWEEN_VICTIM_AND_BUTCHER);
    return Teleport(parties_.Actor, cells_.Victim, place, victim.Position, EffectType::Teleportation);
}

Routine MeleeAttackAction::Execute() {
    const Soldier actor = parties_.Actor;
    if (IsUnableToAct(actor) || !parties_.Victim) co_return;
    co_await actor->StandUp();
    const WeaponName weapon = attack_.WeaponName;
    bool comesFromBehind = false;
    for (const DamageLog& blow : blows_) {
        const bool isExecution = Weapon::Of(weapon).Executes && IsFatal(blow) && !KillsAttacker(blow);
        comesFromBehind = isExecution && weapon == WeaponName::Knife;
        if (comesFromBehind) co_await AppearBehindVictim();
        else if (&blow == &blows_.front()) co_await RunUp();
        co_await StrikeBlow(parties_, blow, attack_, isExecution ? Blow::Fatal : Blow::Ordinary);
    }
    if (IsUnableToAct(actor)) co_return;
    const glm::vec3 home = actor->ReservePlace(cells_.Actor);
    const glm::vec3 victim = parties_.Grid.GetCellPosition(cells_.Victim);
    if (comesFromBehind) {
        TraceJump(*actor, cells_.Actor);
        co_return co_await Teleport(actor, cells_.Actor, home, victim, EffectType::Teleportation);
    }
    TraceRun(*actor, cells_.Actor);
    Raised<> returned(actor->MoveEnded);
    actor->Run({actor->Object().World().Position, home}, AnimatedSoldier::Way::Backward);
    co_await returned;
    actor->SetPositionOnGrid(cells_.Actor);
}

// Shots and grenades

void TakeAim(const AttackParties& parties, const DamageLog& damage) {
    constexpr float seconds = 0.4f;
    const Soldier& actor = parties.Actor;
    const Soldier victim = FindTarget(parties.Grid, parties.Victim, damage);
    if (!IsUnableToAct(actor) && !actor->IsLying() && victim)
        actor->LookAt(victim->Object().World().Position, seconds);
}

/// Turns the attacker to his victim. The attack waits for the turn only if the attacker looks in another direction, so
/// that he doesn't shoot over his shoulder.
static Routine FaceVictim(Soldier actor, Soldier victim) {
    constexpr float seconds = 0.2f, seenCosine = 0.94f;
    const Transform& eye = actor->Object().World();
    const glm::vec3 place = victim->Object().World().Position, way = place - eye.Position;
    const bool isSeen = glm::dot(way, eye.Forward()) > seenCosine * glm::length(way);
    actor->LookAt(place, seconds);
    if (!isSeen) co_await Seconds(seconds);
}

Routine AttackFromDistance(AttackParties parties, DamageLog damage, WeaponAttackInfo attack) {
    const Soldier actor = parties.Actor, victim = FindTarget(parties.Grid, parties.Victim, damage);
    if (IsUnableToAct(actor) || !victim) co_return;
    const bool isFatalStone = attack.WeaponName == WeaponName::Stone && IsFatal(damage);
    if (isFatalStone) TraceFatalThrow(*actor, attack.WeaponName);
    co_await actor->StandUp();
    co_await FaceVictim(actor, victim);
    Raised<> moment(actor->Attacking);
    actor->StartAttack(attack.AttackType);
    co_await moment;
    if (attack.WeaponName == WeaponName::Quadrocopter)
        co_return co_await AttackWithDrone(parties.Grid, actor, victim, damage, attack);
    co_await FireShots(parties.Grid, actor, victim, damage, attack);
    if (!isFatalStone) co_return;
    // FireShots has already shown and applied the damage. A fatal stone does both a second time.
    BattleMarks::ShowDamageHint(*victim, damage.Items.front());
    victim->ApplyDamage(damage.Items.front().Amount);
    victim->Effects.DiscardAll();
}

Routine AttackWithHook(AttackParties parties, DamageLog damage) {
    const Soldier actor = parties.Actor, victim = FindTarget(parties.Grid, parties.Victim, damage);
    if (IsUnableToAct(actor) || !victim) co_return;
    co_await actor->StandUp();
    co_await FaceVictim(actor, victim);
    actor->StartAttack(WeaponAttackType::Secondary);
    co_await ThrowHook(parties.Grid, actor, victim, damage,
                       {WeaponName::HookShotgun, WeaponAttackType::Secondary});
}

bool GrenadeAttackAction::CanCombineWithAction(const BattleAction& other) const {
    const auto* const attack = dynamic_cast<const GrenadeAttackAction*>(&other);
    return attack && attack->actor_ == actor_;
}

void GrenadeAttackAction::CombineWithAction(BattleAction& other) {
    const auto& further = dynamic_cast<GrenadeAttackAction&>(other).throws_;
    LogIfGroupActive(DebugGroup::POSTPROCESSOR, "Start combining {0}. Actions to merge count: {1}",
                     "GrenadeAttackAction", further.size());
    for (const Throw& each : further) throws_.push_back(each);
}

Routine GrenadeAttackAction::Execute() {
    const auto take = [this](WeaponName weapon) {
        if (!IsUnableToAct(actor_)) TraceWeaponChange(*actor_, weapon);
        return TakeWeapon(actor_, weapon);
    };
    for (const Throw& each : throws_) {
        if (!IsUnableToAct(actor_) && actor_->ShownWeapon() != each.Grenade.WeaponName)
            co_await take(each.Grenade.WeaponName);
        co_await AttackFromDistance(each.Parties, each.Damage, each.Grenade);
    }
    co_await take(weaponInHand_);
}

/// An air strike: three rockets land side by side on the target. Their angle is different in each strike.
Routine StrikeFromTheAir(AttackParties parties, DamageLog damage) {
    constexpr int rocketsCount = 3;
    constexpr float rocketsDistance = 0.8f, scatter = 0.3f, distance = 5, flattest = 30, steepest = 60;
    const Soldier victim = FindTarget(parties.Grid, parties.Victim, damage);
    if (!victim) co_return;
    damage.ShotsCount = rocketsCount;
    Random random;
    const Transform target = victim->Object().World();
    const float height = distance * std::tan(glm::radians(random.Range(flattest, steepest)));
    const glm::vec3 back = target.Forward() * distance + glm::vec3(0, height, 0);
    const auto way = [&](int order) {
        const glm::vec3 spot = target.Position +
                               target.Right() * float(rocketsCount / 2 - order) * rocketsDistance +
                               glm::vec3(random.Range(-scatter, scatter), 0, random.Range(-scatter, scatter));
        return AttackStyle::Way{spot + back, spot};
    };
    co_await FireShots(parties.Grid, parties.Actor, victim, damage,
                       {.WeaponName = WeaponName::RocketLauncher1},
                       {.HasMissHints = false, .IsFakeHitInsteadOfMiss = true, .WayOf = way});
    ui::AudioController::PlayUISfx(ui::AudioKeys::UISfx::Airstrike);
}

}  // namespace kestrova::battle

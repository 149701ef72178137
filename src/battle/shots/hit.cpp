#include "battle/shots/hit.h"

#include "battle/playback/time_scale_controller.h"
#include "battle/shots/battle_pools.h"
#include "battle/shots/bullet.h"
#include "battle/soldiers/battle_marks.h"
#include "configuration/weapon.h"
#include "foundation/asset_names.h"
#include "foundation/format.h"
#include "foundation/logger.h"
#include "foundation/text_utils.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::battle {

using namespace Constants::Animation;
using Soldier = Handle<BattleSoldierView>;

Routine RunTogether(Component& host, std::vector<Routine> routines) {
    std::vector<RoutineHandle> running;
    for (Routine& each : routines) running.push_back(host.StartRoutine(std::move(each)));
    co_await Until([&] { return std::ranges::none_of(running, &RoutineHandle::IsRunning); });
}

namespace {

bool HasEffect(const DamageLogItem& damage, DamageEffectName name) {
    return std::ranges::count(damage.DamageEffects, name, &DamageEffectLog::Name) > 0;
}

/// The damage that the effect returns to the attacker; null if none.
Ref<DamageLogItem> DamageToAttacker(const DamageEffectLog& effect) {
    if (effect.Name != DamageEffectName::ReflectDamage && effect.Name != DamageEffectName::InstantKarma)
        return {};
    return effect.Parameters.GetParameter<Ref<DamageLogItem>>(LogKey::AttackerDamageItem);
}

/// The first effect that kills the attacker.
const DamageEffectLog* FindRevenge(const DamageLogItem& damage) {
    for (const DamageEffectLog& effect : damage.DamageEffects)
        if (const auto paidBack = DamageToAttacker(effect); paidBack && paidBack->IsMortal) return &effect;
    return nullptr;
}

void HurtVictim(BattleSoldierView& victim, const DamageLogItem& damage, const WeaponAttackInfo& attack) {
    BattleMarks::ShowDamageHint(victim, damage);
    Logger::Log(Format("{0} hit {1}. Damage: {2} {3}, effect count: {4}, health: {5}", attack.WeaponName,
                       ToText(victim.Identity()), damage.Amount, damage.IsMortal ? "IS MORTAL" : "",
                       damage.DamageEffects.size(), victim.Health()),
                DebugGroup::BULLET_LAUNCHER);
    victim.ApplyDamage(damage.Amount);
}

void ChangeAttackersHealth(BattleSoldierView& attacker, const DamageLogItem& damage) {
    for (const DamageEffectLog& effect : damage.DamageEffects) {
        if (const auto paidBack = DamageToAttacker(effect)) {
            BattleMarks::ShowHint(attacker, "-" + InGroupsOfThree(paidBack->Amount));
            attacker.ApplyDamage(paidBack->Amount);
        }
        if (effect.Name != DamageEffectName::AttackerIsSadist) continue;
        const auto heal = effect.Parameters.GetParameter<Ref<HealLogItem>>(LogKey::AttackerHealItem);
        if (heal->Amount > 0) attacker.Heal(heal->Amount);
    }
}

/// Lets the attacker die if returned damage has used up his health.
void LetAttackerFall(BattleGrid& grid, BattleSoldierView& attacker, const DamageLogItem& damage,
                     const WeaponAttackInfo& attack) {
    if (attacker.IsAlive() || !grid.GetAliveSoldier(attacker.Identity())) return;
    grid.RemoveSoldier(attacker, BattleGrid::Body::Stays);
    const DamageEffectLog* const revenge = FindRevenge(damage);
    const DamageEffectName cause = revenge ? revenge->Name : DamageEffectName::None;
    attacker.StartRoutine(attacker.SufferingDeath({.AttackType = attack.AttackType}, cause, false));
}

void ShowSuffering(BattleGrid& grid, const Soldier& victim, const DamageLogItem& damage,
                   const WeaponAttackInfo& attack, const Soldier& attacker) {
    // Whether another shot of the burst has already killed the victim.
    const bool hasFallenBefore = !grid.GetAliveSoldier(victim->Identity());
    if (!victim->IsAlive() && !hasFallenBefore) {
        if (damage.IsFatal && !FindRevenge(damage)) victim->SufferFromFatalAttack(attack.WeaponName);
        else victim->StartRoutine(victim->SufferingDeath(attack, DamageEffectName::None, damage.IsCritical));
        grid.RemoveSoldier(*victim, BattleGrid::Body::Stays);
    } else if (victim->IsAlive() && !damage.ThrowToPosition) {
        victim->PlayHitReaction(attack, damage.IsCritical);
    }
    if (attacker) LetAttackerFall(grid, *attacker, damage, attack);
}

void ShowConsequences(const Soldier& victim, const DamageLogItem& damage, const Soldier& attacker) {
    const auto apply = [&](BattleSoldierView& soldier, auto applies) {
        for (const DamageEffectLog& effect : damage.DamageEffects)
            if (IsPostEffect(effect.Name) && applies(effect.Name) &&
                (soldier.IsAlive() || CanApplyToDead(effect.Name)))
                soldier.Effects.Apply(EffectOf(effect.Name));
    };
    apply(*victim, CanApplyToVictim);
    if (attacker) apply(*attacker, CanApplyToAttacker);
}

Routine FlyRicochet(glm::vec3 start, Soldier victim, WeaponAttackInfo attack) {
    const WeaponProperties& weapon = WeaponProperties::Of(attack);
    const Handle<BattlePools> pools = BattlePools::Instance();
    if (weapon.Bullet.empty() || !pools) co_return;
    const Handle<Bullet> bullet = pools->Take<Bullet>(weapon.Bullet, {start});
    co_await bullet->FlyTo(victim->Chest(), weapon.BulletSpeed);
    ui::AudioController::PlayBattleSfx(ui::AudioKeys::GetWeaponHitEffectSFX(attack.WeaponName),
                                       victim->Object());
    pools->Vanish(*bullet);
}

/// Shows one hit. `ricochetFrom`: for a ricochet, the place from which the bullet flies to this victim.
Routine ShowHit(BattleGrid& grid, Soldier victim, DamageLogItem damage, WeaponAttackInfo attack,
                Soldier attacker, std::optional<glm::vec3> ricochetFrom) {
    if (ricochetFrom) co_await FlyRicochet(*ricochetFrom, victim, attack);
    if (HasEffect(damage, DamageEffectName::ReflectDamage)) victim->Effects.Apply(EffectType::ReflectDamage);
    if ((damage.IsMortal && damage.IsCritical) || damage.ThrowToPosition)
        TimeScaleController::Instance()->PlaySlowMotionPeriod(
            CRITICAL_SHOT_SLOW_MOTION_MIN_TIME_SCALE_MULTIPLIER, SLOW_MOTION_SLOWDOWN_PERIOD,
            SLOW_MOTION_CONST_TIME_PERIOD, SLOW_MOTION_SPEED_UP_PERIOD);
    HurtVictim(*victim, damage, attack);
    if (attacker) ChangeAttackersHealth(*attacker, damage);
    if (damage.ThrowToPosition) co_await victim->BeThrownTo(*damage.ThrowToPosition);
    ShowSuffering(grid, victim, damage, attack, attacker);
    // An earlier shot may have thrown the victim into the air. Its effects must come first.
    if (!damage.ThrowToPosition) co_await Until([&] { return !victim->IsInTheAir(); });
    ShowConsequences(victim, damage, attacker);
}

}  // namespace

Routine Hit(BattleGrid& grid, std::vector<DamageLogItem> damages, WeaponAttackInfo attack, Soldier attacker) {
    std::vector<Routine> atOnce;
    for (const DamageLogItem& damage : damages) {
        if (HasEffect(damage, DamageEffectName::Ricochet)) continue;
        if (const Soldier victim = grid.GetAliveSoldier(damage.SoldierId))
            atOnce.push_back(ShowHit(grid, victim, damage, attack, attacker, {}));
        else if (attacker) {  // another shot has already killed the victim
            ChangeAttackersHealth(*attacker, damage);
            LetAttackerFall(grid, *attacker, damage, attack);
        }
    }
    if (!atOnce.empty()) co_await RunTogether(grid, std::move(atOnce));

    std::optional<glm::vec3> last;  // place of the previous victim, from which a ricochet flies on
    for (const DamageLogItem& damage : damages) {
        Soldier victim = grid.GetAliveSoldier(damage.SoldierId);
        if (victim && HasEffect(damage, DamageEffectName::Ricochet))
            co_await ShowHit(grid, victim, damage, attack, attacker, last.value_or(victim->Chest()));
        if (!victim) victim = grid.GetDeadSoldier(damage.SoldierId);
        if (victim) last = victim->Chest();
    }
}

}  // namespace kestrova::battle

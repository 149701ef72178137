#include "battle/shots/distant_attack.h"

#include "battle/shots/battle_pools.h"
#include "battle/shots/bullet.h"
#include "battle/shots/hit.h"
#include "battle/soldiers/battle_marks.h"
#include "engine/render/camera.h"
#include "foundation/collections.h"
#include "scene/cameras/per_position_shaker.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::battle {

using Soldier = Handle<BattleSoldierView>;

namespace {

/// An attack that is under way.
struct Volley {
    BattleGrid& Grid;
    Soldier Attacker;
    WeaponAttackInfo Attack;
    const WeaponProperties& Weapon;
    AttackStyle Style;
    int HitsInTheAir = 0;
    Random Random;
};

/// Beside the target, as far as the weapon scatters.
glm::vec3 Scatter(Volley& volley, glm::vec3 from, glm::vec3 target, Aim aim) {
    constexpr float groundRadius = 0.45f, bodyRadius = 0.12f, nearMiss = 0.5f, farMiss = 0.8f, farAway = 5.5f;
    Random& random = volley.Random;
    const glm::vec3 side = glm::normalize(glm::cross(target - from, {0, 1, 0}) + glm::vec3(0, 0, 1e-5f));
    if (aim == Aim::BodyOrGround) aim = random.CheckChance(0.5) ? Aim::Ground : Aim::Body;
    if (aim == Aim::PastOrGround)
        aim = glm::distance(from, target) > farAway && random.CheckChance(0.1) ? Aim::Ground : Aim::Past;
    if (aim == Aim::Ground)
        return {target.x + random.Range(-groundRadius, groundRadius), 0,
                target.z + random.Range(-groundRadius, groundRadius)};
    if (aim == Aim::Body)
        return target + glm::vec3(0, random.Range(-bodyRadius, bodyRadius), 0) +
               side * random.Range(-bodyRadius, bodyRadius);
    const float way = random.Range(nearMiss, farMiss) * (random.CheckChance(0.5) ? 1.f : -1.f);
    return target + side * way + glm::vec3(0, random.Range(0.f, nearMiss), 0);
}

void ShakeCamera() {
    constexpr float strength = 1, seconds = 0.35f;
    if (const Handle<Camera> eye = Camera::Main())
        if (const auto shaker = eye->Object().Get<scene::PerPositionShaker>())
            shaker->StartShake(strength, seconds);
}

void Impact(Volley& volley, SceneObject& bullet) {
    ui::AudioController::PlayBattleSfx(ui::AudioKeys::GetTargetHitSFXByWeapon(volley.Attack), bullet);
    glm::vec3 ground = bullet.World().Position;
    ground.y = 0;
    if (!volley.Weapon.HitEffects.empty()) {
        BattlePools::Instance()->ShowEffect(*SelectRandom(volley.Weapon.HitEffects, volley.Random), {ground});
        ShakeCamera();
    } else if (volley.Weapon.BulletSpeed > 0)
        BattlePools::Instance()->ShowEffect("BulletHit",
                                            {bullet.World().Position, LookAlong(-bullet.World().Forward())});
}

/// A bullet that hits flies to its target; a missing one goes on beyond it. Pellets have no damages of their own.
Routine Fly(std::shared_ptr<Volley> volley, Handle<Bullet> bullet, glm::vec3 target, bool isHit,
            std::vector<DamageLogItem> damages, Soldier missed) {
    co_await bullet->FlyTo(target, volley->Weapon.BulletSpeed);
    if (isHit) {
        Impact(*volley, bullet->Object());
        bullet->Object().SetActive(false);
        if (!damages.empty())
            co_await Hit(volley->Grid, std::move(damages), volley->Attack, volley->Attacker);
    } else {
        if (missed && missed->IsAlive()) BattleMarks::ShowMissHint(*missed);
        if (target.y <= 0 && !volley->Weapon.MissEffect.empty())
            BattlePools::Instance()->ShowEffect(volley->Weapon.MissEffect,
                                                {bullet->Object().World().Position});
        else if (bullet->Flight == FlightKind::Thrown)
            co_await Seconds(volley->Weapon.FlyAwaySeconds);  // it lies
        else co_await bullet->FlyOn(volley->Weapon.FlyAwaySeconds);
    }
    BattlePools::Instance()->PutBack(*bullet);
}

Routine FlyAndCount(std::shared_ptr<Volley> volley, Handle<Bullet> bullet, glm::vec3 target,
                    std::vector<DamageLogItem> damages) {
    co_await Fly(volley, bullet, target, true, std::move(damages), {});
    --volley->HitsInTheAir;
}

/// Some weapons have nothing to be seen between barrel and victim.
Routine HitAtOnce(std::shared_ptr<Volley> volley, std::vector<DamageLogItem> damages) {
    co_await Hit(volley->Grid, std::move(damages), volley->Attack, volley->Attacker);
    --volley->HitsInTheAir;
}

void Flash(const Volley& volley, int order, int shotsCount) {
    if (volley.Style.StartOf || !volley.Attacker) return;
    SceneObject& muzzle = *volley.Attacker->Muzzle();
    if (order == 0 || !ui::AudioKeys::HasWeaponSingleAttackSfx(volley.Attack))
        ui::AudioController::PlayBattleSfx(
            ui::AudioKeys::GetWeaponAttackSFXByWeapon(volley.Attack, shotsCount), muzzle);
    if (!volley.Weapon.MissEffect.empty()) BattlePools::Instance()->ShowEffect("MuzzleFlash", muzzle.World());
}

void Fire(const std::shared_ptr<Volley>& volley, const Shot& shot, int order) {
    BattleGrid& grid = volley->Grid;
    Soldier target = grid.GetAliveSoldier(shot.Target);
    if (!target) target = grid.GetDeadSoldier(shot.Target);
    const WeaponProperties& weapon = volley->Weapon;
    if (!target || weapon.Bullet.empty()) {
        volley->HitsInTheAir += shot.IsHit();
        if (shot.IsHit()) grid.StartRoutine(HitAtOnce(volley, shot.Damages));
        return;
    }
    const glm::vec3 chest = target->Chest();
    const glm::vec3 start = volley->Style.StartOf ? volley->Style.StartOf(order, chest)
                                                  : volley->Attacker->Muzzle()->World().Position;
    for (int i = weapon.BulletsInShot - 1; i >= 0; --i) {
        const bool isPellet = i > 0, isHit = shot.IsHit() || volley->Style.IsEachShotAHit;
        const bool arrives = isPellet ? isHit && volley->Random.CheckChance(0.5) : isHit;
        const glm::vec3 aim = Scatter(*volley, start, chest, arrives ? weapon.Hit : weapon.Miss);
        const Handle<Bullet> bullet =
            BattlePools::Instance()->Take<Bullet>(weapon.Bullet, {start, LookAlong(aim - start)});
        if (!isPellet && arrives) {
            ++volley->HitsInTheAir;
            grid.StartRoutine(FlyAndCount(volley, bullet, aim, shot.Damages));
        } else {
            const Soldier missed = isPellet || !volley->Style.HasMissHints ? Soldier() : target;
            grid.StartRoutine(Fly(volley, bullet, aim, arrives, {}, missed));
        }
    }
}

}  // namespace

Routine FireShots(BattleGrid& grid, Soldier attacker, Soldier victim, DamageLog damage,
                  WeaponAttackInfo attack, AttackStyle style) {
    const auto volley = std::make_shared<Volley>(grid, attacker, attack, WeaponProperties::Of(attack), style);
    const std::vector<Shot> shots =
        ArrangeShots(damage, victim->Identity(), volley->Weapon.Order, volley->Random);
    for (int order = 0; order < int(shots.size()); ++order) {
        if (order > 0 && volley->Weapon.BurstInterval > 0) co_await Seconds(volley->Weapon.BurstInterval);
        Flash(*volley, order, int(shots.size()));
        Fire(volley, shots[std::size_t(order)], order);
    }
    co_await Until([&] { return volley->HitsInTheAir == 0; });
}

}  // namespace kestrova::battle

#include "battle/shots/distant_attack.h"

#include "battle/camera/battle_camera_manager.h"
#include "battle/shots/battle_pools.h"
#include "battle/shots/bullet.h"
#include "battle/shots/hit.h"
#include "battle/soldiers/battle_marks.h"
#include "battle/soldiers/soldier_aiming.h"
#include "engine/render/camera.h"
#include "engine/render/particles.h"
#include "foundation/assets.h"
#include "foundation/collections.h"
#include "foundation/format.h"
#include "foundation/game/weapon_names.h"
#include "foundation/logger.h"
#include "scene/soldiers/detachable_equipment.h"
#include "scene/soldiers/soldier_assembler.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::battle {

using Soldier = Handle<BattleSoldierView>;

namespace {

/// The state of an attack whose shots are being fired.
struct Volley {
    BattleGrid& Grid;
    Soldier Attacker;
    WeaponAttackInfo Attack;
    const WeaponProperties& Weapon;
    AttackStyle Style;
    std::vector<SoldierIdentity> Targets, Hurt{};
    int PendingHits = 0;
    Random Random;
};

/// Counts a hit for which the attack must wait. The destructor ends the count, also after an exception.
class PendingHit {
public:
    explicit PendingHit(std::shared_ptr<Volley> volley) : volley_(std::move(volley)) {
        ++volley_->PendingHits;
    }
    PendingHit(const PendingHit&) = delete;
    PendingHit& operator=(const PendingHit&) = delete;
    ~PendingHit() { --volley_->PendingHits; }
    void Finish() const {
        Logger::Log(Format("{0} bullet impact finished, bullets left: {1}", volley_->Attack.WeaponName,
                           volley_->PendingHits - 1),
                    DebugGroup::BULLET_LAUNCHER);
    }

private:
    std::shared_ptr<Volley> volley_;
};

/// A random target point of a shot, depending on `aim`. A shot that misses passes closer to the target if it comes from
/// a short distance.
glm::vec3 ChooseTargetPoint(Volley& volley, glm::vec3 from, glm::vec3 target, Aim aim) {
    constexpr float groundRadius = 0.45f, bodyRadius = 0.12f, nearMiss = 0.5f, farMiss = 0.8f;
    // Distances in units; the battlefield is about 5 units wide.
    constexpr float fullScatter = 1.6f, groundInReach = 2.9f;
    Random& random = volley.Random;
    const float distance = glm::distance(from, target);
    const glm::vec3 side = glm::normalize(glm::cross(target - from, {0, 1, 0}) + glm::vec3(0, 0, 1e-5f));
    if (aim == Aim::BodyOrGround) aim = random.CheckChance(0.5) ? Aim::Ground : Aim::Body;
    if (aim == Aim::PastOrGround)
        aim = distance >= groundInReach && random.CheckChance(0.1) ? Aim::Ground : Aim::Past;
    if (aim == Aim::Ground)
        return {target.x + random.Range(-groundRadius, groundRadius), 0,
                target.z + random.Range(-groundRadius, groundRadius)};
    if (aim == Aim::Body)
        return target + glm::vec3(0, random.Range(-bodyRadius, bodyRadius), 0) +
               side * random.Range(-bodyRadius, bodyRadius);
    const float share = std::min(distance * distance / (fullScatter * fullScatter), 1.f);
    const float way =
        random.Range(nearMiss * share, farMiss * share) * (random.CheckChance(0.5) ? 1.f : -1.f);
    return target + side * way + glm::vec3(0, random.Range(0.f, nearMiss * share), 0);
}

void ShowImpact(Volley& volley, SceneObject& bullet) {
    ui::AudioController::PlayBattleSfx(ui::AudioKeys::GetTargetHitSFXByWeapon(volley.Attack), bullet);
    glm::vec3 ground = bullet.World().Position;
    ground.y = 0;
    if (const auto effect = SelectRandom(volley.Weapon.HitEffects, volley.Random)) {
        BattlePools::Instance()->ShowEffect(*effect, {ground});
        constexpr float seconds = 0.4f;  // real time, whatever the battle's speed
        if (const auto camera = BattleCameraManager::Instance())
            camera->ShakeCamera(seconds * GameClock().Scale);
    } else if (volley.Weapon.BulletSpeed > 0)
        BattlePools::Instance()->ShowEffect("BulletHit",
                                            {bullet.World().Position, LookAlong(-bullet.World().Forward())});
}

/// Lets a stone bounce off its victim.
void Rebound(Volley& volley, const SceneObject& stone) {
    constexpr float height = 1.6f;
    constexpr double seconds = 2;
    const glm::vec3 back = -stone.World().Forward() * volley.Random.Range(0.4f, 1.2f);
    const Handle<SceneObject> shown = CreateObject("Stone");
    shown->SetWorld({stone.World().Position, stone.World().Rotation});
    shown->Add<MeshRenderer>([](MeshRenderer& mesh) { mesh.Shape = Assets::Load<Mesh>("Weapons/Stone"); });
    scene::Detach(*shown, back + glm::vec3(0, height, 0), seconds);
}

/// Lets a bullet fly to its target and applies its damage. `damages` is empty for additional pellets of a shot.
Routine FlyToHit(std::shared_ptr<Volley> volley, Handle<Bullet> bullet, glm::vec3 target,
                 std::vector<DamageLogItem> damages) {
    const PendingHit hit(volley);
    co_await bullet->FlyTo(target, volley->Weapon.BulletSpeed);
    ShowImpact(*volley, bullet->Object());
    if (volley->Attack.WeaponName == WeaponName::Stone) Rebound(*volley, bullet->Object());
    BattlePools::Instance()->Vanish(*bullet);
    if (!damages.empty()) co_await Hit(volley->Grid, std::move(damages), volley->Attack, volley->Attacker);
    hit.Finish();
}

/// Lets a bullet miss its target and fly on until it hits scenery or its time is over.
Routine FlyPast(std::shared_ptr<Volley> volley, Handle<Bullet> bullet, glm::vec3 target, Soldier missed) {
    bullet->EnableSceneryCollision();
    co_await bullet->FlyTo(target, volley->Weapon.BulletSpeed);
    if (missed && missed->IsAlive()) BattleMarks::ShowMissHint(*missed);
    if (!bullet->Struck()) {
        Logger::Log(
            Format("{0}{1} bullet is flying away.", volley->Attack.WeaponName, volley->Attack.AttackType),
            DebugGroup::BULLET_LAUNCHER);
        co_await bullet->FlyOn(volley->Weapon.FlyAwaySeconds);
    }
    if (const auto& struck = bullet->Struck(); struck && bullet->Flight != FlightKind::Thrown) {
        ui::AudioController::PlayBattleSfx(ui::AudioKeys::GetTargetHitSFXByWeapon(volley->Attack),
                                           bullet->Object());
        if (!volley->Weapon.MissEffect.empty())
            BattlePools::Instance()->ShowEffect(
                volley->Weapon.MissEffect, {struck->Point, glm::quat(glm::vec3(0, 1, 0), struck->Normal)});
        // A thrown projectile stays on the ground for a while.
    } else if (struck) co_await Seconds(volley->Weapon.FlyAwaySeconds);
    BattlePools::Instance()->Vanish(*bullet);
}

/// Applies the damage of a weapon without visible bullets.
Routine HitAtOnce(std::shared_ptr<Volley> volley, std::vector<DamageLogItem> damages) {
    const PendingHit hit(volley);
    co_await Hit(volley->Grid, std::move(damages), volley->Attack, volley->Attacker);
    hit.Finish();
}

Handle<SceneObject> MuzzleOf(const Volley& volley) {
    return volley.Style.Muzzle ? volley.Style.Muzzle : volley.Attacker->Muzzle();
}

void ShowMuzzleFire(const Volley& volley, int order, int shotsCount) {
    const bool isFromTheSky = bool(volley.Style.WayOf);
    if (!isFromTheSky && !volley.Attacker) return;
    SceneObject& muzzle = isFromTheSky ? volley.Grid.Object() : *MuzzleOf(volley);
    if (order == 0 || !ui::AudioKeys::HasWeaponSingleAttackSfx(volley.Attack))
        ui::AudioController::PlayBattleSfx(
            ui::AudioKeys::GetWeaponAttackSFXByWeapon(volley.Attack, shotsCount), muzzle);
    if (!isFromTheSky && !volley.Weapon.MuzzleEffect.empty())
        BattlePools::Instance()->ShowEffect(volley.Weapon.MuzzleEffect, muzzle.World());
}

Soldier TargetOf(const BattleGrid& grid, const Shot& shot) {
    if (const Soldier alive = grid.GetAliveSoldier(shot.Target)) return alive;
    if (const Soldier dead = grid.GetDeadSoldier(shot.Target)) return dead;
    return FindTarget(grid, {}, {.Items = shot.Damages});
}

AttackStyle::Way WayOf(Volley& volley, int order, const BattleSoldierView& target, Aim aim) {
    if (volley.Style.WayOf) return volley.Style.WayOf(order);
    const glm::vec3 start = MuzzleOf(volley)->World().Position;
    if (!volley.Style.Muzzle) volley.Attacker->TakeNextMuzzle();
    return {start, ChooseTargetPoint(volley, start, target.Chest(), aim)};
}

/// Chooses at random whether an additional pellet looks like a hit. Selects one of the targets: if the attack hurts
/// him, the pellet hits in half of the cases.
bool LooksLikeAHit(Volley& volley) {
    const SoldierIdentity meant = *SelectRandom(volley.Targets, volley.Random);
    return std::ranges::count(volley.Hurt, meant) && volley.Random.CheckChance(0.5);
}

void Fire(const std::shared_ptr<Volley>& volley, const Shot& shot, int order) {
    BattleGrid& grid = volley->Grid;
    const Soldier target = TargetOf(grid, shot);
    const WeaponProperties& weapon = volley->Weapon;
    if (!target || weapon.Bullet.empty()) {
        if (shot.IsHit()) grid.StartRoutine(HitAtOnce(volley, shot.Damages));
        return;
    }
    for (int i = weapon.BulletsInShot - 1; i >= 0; --i) {
        const bool isPellet = i > 0;
        const bool arrives =
            isPellet ? LooksLikeAHit(*volley) : shot.IsHit() || volley->Style.IsFakeHitInsteadOfMiss;
        const auto [start, end] = WayOf(*volley, order, *target, arrives ? weapon.Hit : weapon.Miss);
        const Handle<Bullet> bullet =
            BattlePools::Instance()->Take<Bullet>(weapon.Bullet, {start, LookAlong(end - start)});
        if (arrives) {
            grid.StartRoutine(
                FlyToHit(volley, bullet, end, isPellet ? std::vector<DamageLogItem>() : shot.Damages));
        } else {
            const Soldier missed = isPellet || !volley->Style.HasMissHints ? Soldier() : target;
            grid.StartRoutine(FlyPast(volley, bullet, end, missed));
        }
    }
}

/// Ejects cartridge cases from the weapon while it fires.
void EjectCases(const Volley& volley, float seconds) {
    constexpr float oneCase = 0.1f;
    constexpr double fallSeconds = 1;
    const Handle<SceneObject> weapon = SoldierAssembler::WeaponObject(*volley.Attacker->Body());
    if (!volley.Weapon.EjectsCases || !weapon || volley.Style.Muzzle) return;
    const auto cases = Template{"cartridge_cases"}.Create<ParticleSystem>(weapon);
    cases->Play();
    seconds = std::max(seconds, oneCase);
    cases->CallAfter(seconds, [cases] { cases->Stop(); });
    cases->Object().DestroyAfter(seconds + fallSeconds);
}

/// If the attack has several targets, turns the attacker's weapon from one to the next.
void SweepOver(const Volley& volley, const std::vector<Shot>& shots, float seconds) {
    std::vector<glm::vec3> targets;
    for (const Shot& shot : shots)
        if (const Soldier target = TargetOf(volley.Grid, shot)) targets.push_back(target->Chest());
    if (std::ranges::all_of(targets, [&](glm::vec3 each) { return each == targets.front(); })) return;
    SceneObject& soldier = volley.Attacker->Object();
    Handle<SoldierAiming> aiming = soldier.Get<SoldierAiming>();
    if (!aiming) aiming = soldier.Add<SoldierAiming>();
    aiming->TakeAim(targets, seconds);
}

}  // namespace

Soldier FindTarget(const BattleGrid& grid, const Soldier& victim, const DamageLog& damage) {
    if (victim) return victim;
    for (const DamageLogItem& item : damage.Items)
        if (const Soldier hurt = grid.GetAliveSoldier(item.SoldierId)) return hurt;
    return {};
}

Routine FireShots(BattleGrid& grid, Soldier attacker, Soldier victim, DamageLog damage,
                  WeaponAttackInfo attack, AttackStyle style) {
    const auto volley = std::make_shared<Volley>(grid, attacker, attack, WeaponProperties::Of(attack), style,
                                                 std::vector{victim->Identity()});
    const std::vector<Shot> shots =
        ArrangeShots(damage, victim->Identity(), volley->Weapon.ShotsDistribution, volley->Random);
    for (const Shot& shot : shots) {
        if (shot.IsHit() && !std::ranges::count(volley->Hurt, shot.Target))
            volley->Hurt.push_back(shot.Target);
        if (!std::ranges::count(volley->Targets, shot.Target)) volley->Targets.push_back(shot.Target);
    }
    Logger::Log(Format("Initialize shorts for {0}, shots: {1}, successful shots: {2}, damages: {3}",
                       attack.WeaponName, shots.size(), std::ranges::count_if(shots, &Shot::IsHit),
                       damage.Items.size()),
                DebugGroup::BULLET_LAUNCHER);
    if (attacker && !volley->Style.WayOf) {
        const float seconds = volley->Weapon.IntervalBetweenShots * float(shots.size());
        EjectCases(*volley, seconds);
        SweepOver(*volley, shots, seconds);
    }
    for (int order = 0; order < int(shots.size()); ++order) {
        if (order > 0 && volley->Weapon.IntervalBetweenShots > 0)
            co_await Seconds(volley->Weapon.IntervalBetweenShots);
        Logger::Log(Format("Shot #{0} from {1}, bullets count: {2}", order, attack.WeaponName,
                           volley->Weapon.BulletsInShot),
                    DebugGroup::BULLET_LAUNCHER);
        ShowMuzzleFire(*volley, order, int(shots.size()));
        Fire(volley, shots[std::size_t(order)], order);
    }
    co_await Until([&] { return volley->PendingHits == 0; });
}

}  // namespace kestrova::battle

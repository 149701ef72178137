#include "battle/shots/quadrocopter.h"

#include "battle/shots/battle_pools.h"
#include "battle/shots/distant_attack.h"
#include "engine/animation/clip_player.h"
#include "engine/render/camera.h"
#include "engine/render/particles.h"
#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "foundation/game/battle_sfx_names.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::battle {

REGISTER_COMPONENT(Quadrocopter)

using ui::AudioKeys::BattleSfx;

/// A point above the place, beyond the upper edge of the screen.
static glm::vec3 OffScreen(glm::vec3 place) {
    constexpr float clearance = 1;
    const Handle<Camera> camera = Camera::Main();
    if (!camera) return place + glm::vec3(0, 4, 0);
    const glm::vec3 seen = camera->WorldToViewport(place);
    return camera->ViewportToWorld({seen.x, 1, seen.z}) + glm::vec3(0, clearance, 0);
}

Routine Quadrocopter::FlyIn(const SceneObject& target) {
    constexpr float seconds = 1, distance = 3, sideways = 45;
    approach_ = FromEuler({0, Random.Range(-sideways, sideways), 0}) * target.World().Forward();
    hover_ = target.World().Position + approach_ * AttackDistance + glm::vec3(0, AttackHeight, 0);
    const bool turnsBack = Tweens::IsRunning(Object(), "Fly");
    const glm::vec3 spot = turnsBack ? Object().World().Position : OffScreen(hover_ + approach_ * distance);
    const glm::vec3 way = spot - hover_;
    const glm::vec3 middle = hover_ + way * glm::vec3(1 / 3.f, 2 / 3.f, 1 / 3.f);
    if (turnsBack) Tweens::Stop(Object(), "Fly");
    else Object().SetWorld({spot, LookAlong(approach_)});
    Root->Get<ClipPlayer>()->Play("Move");
    Tweens::MoveAlong(Object(), Path({spot, middle, hover_}),
                      {.Name = "Fly", .Time = seconds, .Ease = Ease::OutQuad});
    Tweens::Turn(Object(), LookAlong(-approach_), {.Name = "Turn", .Time = seconds, .Ease = Ease::OutSine});
    ui::AudioController::PlayBattleSfx(BattleSfx::Quadrocopter, Object());
    co_await Seconds(seconds);
}

void Quadrocopter::Attack() {
    ui::AudioController::PlayBattleSfx(BattleSfx::AssaultRifle, Object());
    Root->Get<ClipPlayer>()->CrossFade("Attack");
}

void Quadrocopter::FlyOut() {
    constexpr float seconds = 0.5f;
    Root->Get<ClipPlayer>()->CrossFade("Move");
    Tweens::Turn(Object(), LookAlong(approach_),
                 {.Name = "Turn", .Time = 1.5f * seconds, .Ease = Ease::Linear});
    Tweens::Move(
        Object(), OffScreen(hover_),
        {.Name = "Fly", .Time = seconds, .Ease = Ease::InQuad, .Done = [this] { Object().Destroy(); }});
}

void Quadrocopter::Frame() {
    constexpr float dustHeight = 0.05f, dustBelow = 3;
    const glm::vec3 place = Object().World().Position;
    Dust->IsEmitting = place.y < dustBelow;
    if (Dust->IsEmitting && !Dust->IsPlaying()) Dust->Play();
    Dust->Object().SetPosition({place.x, dustHeight, place.z});
}

/// The owner's drone: the one of his last attack if it is still flying, otherwise a new one.
static Handle<Quadrocopter> DroneOf(const Handle<BattleSoldierView>& owner) {
    for (const Handle<Quadrocopter>& each : Engine::Get().FindAll<Quadrocopter>())
        if (each->Owner == owner) return each;
    const Handle<Quadrocopter> drone =
        Template{"drone"}.Create<Quadrocopter>(BattlePools::Instance()->Object());
    drone->Owner = owner;
    return drone;
}

Routine AttackWithDrone(BattleGrid& grid, Handle<BattleSoldierView> attacker,
                        Handle<BattleSoldierView> victim, DamageLog damage, WeaponAttackInfo attack) {
    const Handle<Quadrocopter> drone = DroneOf(attacker);
    co_await drone->FlyIn(victim->Object());
    drone->Attack();
    co_await FireShots(grid, attacker, victim, std::move(damage), attack, {.Muzzle = drone->Muzzle});
    drone->FlyOut();
}

}  // namespace kestrova::battle

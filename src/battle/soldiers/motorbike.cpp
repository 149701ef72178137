#include "battle/soldiers/motorbike.h"

#include "battle/field/resting_place.h"
#include "battle/shots/battle_pools.h"
#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"
#include "engine/tween/tween.h"
#include "foundation/game/battle_sfx_names.h"
#include "scene/soldiers/soldier_assembler.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::battle {

using ui::AudioKeys::BattleSfx;

/// Where the bike stops: shortly before the destination, but not in another soldier.
static glm::vec3 FindStop(const BattleSoldierView& rider, glm::vec3 start, glm::vec3 destination) {
    constexpr float stopShort = 0.45f;
    const glm::vec3 back = start - destination;
    if (glm::length(back) <= stopShort) return start;
    return FindPlaceBeside(*BattleGrid::Instance(), rider, destination, glm::normalize(back), stopShort);
}

/// Brakes from half of the way. Smoke hides how the bike vanishes.
static Routine Drive(const Handle<SceneObject>& bike, glm::vec3 stop) {
    constexpr float speed = 8, brakeAt = 0.5f;
    constexpr double smokeSeconds = 1;
    const Path way({bike->World().Position, stop});
    const float seconds = std::max(way.Length() / speed, 0.01f);
    Tweens::MoveAlong(*bike, way, {.Name = "Drive", .Time = seconds, .FacesPath = true});
    co_await Seconds(seconds * brakeAt);
    ui::AudioController::PlayBattleSfx(BattleSfx::MotorbikeBrake, *bike);
    Raised<CallArgument> vanishes(bike->Called("OnHideBike")), hidden(bike->Called("OnHideBikeFinished"));
    bike->Get<ClipPlayer>()->Play("BrakeBike");
    co_await vanishes;
    Template{"motorbike_smoke"}.CreateAt({bike->World().Position})->DestroyAfter(smokeSeconds);
    co_await hidden;
}

Routine RideMotorbike(Handle<BattleSoldierView> soldier, glm::vec3 destination) {
    const glm::vec3 start = soldier->Object().World().Position;
    const glm::vec3 ahead(soldier->Identity().Camp == Camp::Attacker ? 1 : -1, 0, 0);
    const Handle<SceneObject> bike =
        Template{"motorbike"}.CreateAt({start, LookAlong(ahead)}, BattlePools::Instance()->Object());
    const Handle<SceneObject> rider = SoldierAssembler::CreateAnimatedSoldier(
        soldier->Looks(), *bike, {.Figure = {"soldier_riding"}, .Layer = Layer(soldier->Object().Layer)});
    if (soldier->IsOpponent()) SoldierAssembler::DressAsOpponent(*rider, soldier->Looks().Class);
    rider->Get<Animator>()->SetTrigger("ride");
    soldier->Body()->SetActive(false);
    ui::AudioController::PlayBattleSfx(BattleSfx::MotorbikeMoving, *bike);
    Raised<CallArgument> prepared(bike->Called("OnMovePreparationFinished"));
    bike->Get<ClipPlayer>()->Play("RevealBike");
    co_await prepared;
    co_await Drive(bike, FindStop(*soldier, start, destination));
    soldier->Object().SetWorld(bike->World());
    soldier->Body()->SetActive(true);
    bike->Destroy();
    Raised<> arrived(soldier->MoveEnded);
    soldier->Run({soldier->Object().World().Position, destination});
    co_await arrived;
}

}  // namespace kestrova::battle

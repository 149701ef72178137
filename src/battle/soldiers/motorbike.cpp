#include "battle/soldiers/motorbike.h"

#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"
#include "engine/tween/tween.h"
#include "scene/soldiers/soldier_assembler.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::battle {

using ui::AudioKeys::BattleSfx;

/// He brakes when half of the way is done.
static Routine Drive(const Handle<SceneObject>& bike, glm::vec3 destination) {
    constexpr float speed = 8, brakeAt = 0.5f;
    const Path way({bike->World().Position, destination});
    const float seconds = std::max(way.Length() / speed, 0.01f);
    Tweens::MoveAlong(*bike, way, {.Name = "Drive", .Time = seconds, .FacesPath = true});
    co_await Seconds(seconds * brakeAt);
    ui::AudioController::PlayBattleSfx(BattleSfx::MotorbikeBrake, *bike);
    Raised<CallArgument> hidden(bike->Called("OnHideBikeFinished"));
    bike->Get<ClipPlayer>()->Play("BrakeBike");
    co_await hidden;
}

Routine RideMotorbike(Handle<BattleSoldierView> soldier, glm::vec3 destination) {
    const glm::vec3 start = soldier->Object().World().Position;
    const glm::vec3 ahead(soldier->Identity().Camp == Camp::Attacker ? 1 : -1, 0, 0);
    const Handle<SceneObject> bike = Template{"motorbike"}.CreateAt({start, LookAlong(ahead)});
    const Handle<SceneObject> rider = SoldierAssembler::CreateAnimatedSoldier(
        soldier->Looks(), *bike, {.Figure = {"soldier_riding"}, .Layer = Layer(soldier->Object().Layer)});
    rider->Get<Animator>()->SetTrigger("ride");
    soldier->Body()->SetActive(false);
    ui::AudioController::PlayBattleSfx(BattleSfx::MotorbikeMoving, *bike);
    Raised<CallArgument> prepared(bike->Called("OnMovePreparationFinished"));
    bike->Get<ClipPlayer>()->Play("RevealBike");
    co_await prepared;
    co_await Drive(bike, destination);
    soldier->Object().SetPosition(destination);
    soldier->Body()->SetActive(true);
    soldier->StartSteady();
    bike->Destroy();
}

}  // namespace kestrova::battle

#include "base/decorations/zarmoth_animation_controller.h"

#include "engine/animation/clip_player.h"
#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::base {

REGISTER_COMPONENT(ZarmothAnimationController)

// Seconds; height in units at which Vexton's boots disappear in the grass.
constexpr float duckTime = 0.5f, hiddenHeight = -0.07f;

void ZarmothAnimationController::FirstFrame() {
    const auto cameras = scene::MilitaryBaseCameraManager::Instance();
    if (!cameras) return;
    Listen(cameras->CameraAnchored, [this](const scene::CameraAnchor& place) {
        const bool isHere = place.Id == scene::MilitaryBaseCameraAnchorId::RecruitmentField;
        if (isHere && !show_.IsRunning() && !Random.CheckChance(AppearanceChance))
            show_ = StartRoutine(Appear());
    });
}

Routine ZarmothAnimationController::Appear() {
    constexpr float waits = 3;
    co_await Seconds(Random.Range(MinDelay, MaxDelay));
    Vexton->SetActive(true);
    co_await Walk(FirstPath);
    co_await Duck();
    co_await Seconds(waits);
    co_await Walk(SecondPath);
    ClipPlayer& beast = *Zarmoth->Get<ClipPlayer>();
    beast.Play("Scare");
    AudioController::PlayEnvironmentSfx(AudioKeys::EnvironmentSfx::CatScare, Zarmoth);
    co_await Duck();
    co_await Seconds(beast.State("Scare").Length - duckTime);
    beast.CrossFade("Sleep");
}

Routine ZarmothAnimationController::Walk(const std::vector<Handle<SceneObject>>& places) {
    std::vector<glm::vec3> points;
    for (const Handle<SceneObject>& each : places) points.push_back(each->World().Position);
    Vexton->SetPosition(points.front());
    Vexton->Get<ClipPlayer>()->Play();
    Tweens::MoveAlong(
        *Vexton, Path(std::move(points)),
        {.Name = "MoveToVexton", .Speed = VextonSpeed, .Ease = Ease::Linear, .FacesPath = true});
    co_await Until([this] { return !Tweens::IsRunning(*Vexton, "MoveToVexton"); });
}

Routine ZarmothAnimationController::Duck() {
    Vexton->Get<ClipPlayer>()->Stop();
    Tweens::Move(*Vexton, Vexton->World().Position + glm::vec3(0, hiddenHeight, 0),
                 {.Name = "MoveToVexton", .Time = duckTime, .Ease = Ease::OutCubic});
    co_await Seconds(duckTime);
}

}  // namespace kestrova::base

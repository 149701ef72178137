#include "base/decorations/base_pet.h"

#include "engine/animation/clip_player.h"
#include "engine/templates/register_component.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "scene/touch/tap_interactive_object.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::base {

REGISTER_RECORD_IN(::kestrova::RecordSpace, PetPose)
REGISTER_COMPONENT(BasePet)

constexpr double effectSeconds = 2;

scene::TapInteractiveObject& BasePet::Touch() const { return *Body->Get<scene::TapInteractiveObject>(); }
ClipPlayer& BasePet::Clips() const { return *Body->Get<ClipPlayer>(); }

void BasePet::Created() {
    Listen(Touch().Tap, &BasePet::GetScared);
    Listen(Body->Called("Hide"), &BasePet::Vanish);
    CallEvery(TRY_PLAY_RARE_ANIMATION_PERIOD, [this] { TryRareClip(); });
}

void BasePet::FirstFrame() {
    const auto anyPose = [this] { return std::size_t(Random.Range(0, int(Poses.size()))); };
    Rest(IsRestless ? anyPose() : 0);
    const auto cameras = scene::MilitaryBaseCameraManager::Instance();
    if (!cameras) return;
    Listen(cameras->NavigationStarted, [this, anyPose](const scene::CameraAnchor& target) {
        if (target.Id == Home && (IsRestless || IsHidden())) Rest(anyPose());
    });
}

void BasePet::Rest(std::size_t pose) {
    StopSounds();
    pose_ = pose;
    isResting_ = true;
    Body->SetActive(true);
    Body->SetWorld(Places.at(pose)->World());
    Touch().SetInteractive(!Poses.at(pose).IsBusy);
    Clips().Play(Poses.at(pose).Clip);
    AudioController::PlayEnvironmentSfx(Poses[pose].Sfx, Body);
}

void BasePet::TryRareClip() {
    const PetPose& pose = Poses.at(pose_);
    if (!isResting_ || pose.RareClip.empty() || !Random.CheckChance(RARE_ANIMATION_CHANCE)) return;
    AudioController::StopEnvironmentSfx(pose.Sfx);
    AudioController::PlayEnvironmentSfx(pose.RareSfx, Body);
    Clips().CrossFade(pose.RareClip);
    CallAfter(Clips().State(pose.RareClip).Length, [this] {
        if (isResting_) Rest(pose_);
    });
}

void BasePet::GetScared() {
    isResting_ = false;
    Touch().SetInteractive(false);
    StopSounds();
    AudioController::PlayEnvironmentSfx(ScaredSfx, Body);
    Clips().CrossFade(ScaredClip, 0.1f);
}

void BasePet::Vanish() {
    VanishEffect.CreateAt({.Position = Body->World().Position})->DestroyAfter(effectSeconds);
    AudioController::PlayEnvironmentSfx(VanishSfx, Object());
    Body->SetActive(false);
}

void BasePet::StopSounds() const {
    for (const PetPose& each : Poses) {
        AudioController::StopEnvironmentSfx(each.Sfx);
        AudioController::StopEnvironmentSfx(each.RareSfx);
    }
}

}  // namespace kestrova::base

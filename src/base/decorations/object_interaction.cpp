#include "base/decorations/object_interaction.h"

#include "engine/animation/clip_player.h"
#include "engine/templates/register_component.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "scene/touch/hold_interactive_object.h"
#include "scene/touch/tap_interactive_object.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::base {

using AudioKeys::EnvironmentSfx;

REGISTER_COMPONENT(ObjectInteraction)
REGISTER_COMPONENT(PopCornMachineInteraction)

constexpr double effectSeconds = 4;

void ObjectInteraction::Created() {
    Listen(Object().Get<scene::TapInteractiveObject>()->Tap, &ObjectInteraction::React);
}

void ObjectInteraction::React() {
    if (IsForOnce) Object().Get<scene::TapInteractiveObject>()->SetInteractive(false);
    AudioController::StopEnvironmentSfx(Sfx);
    AudioController::PlayEnvironmentSfx(Sfx, Object());
    if (!Effect.Name.empty())
        Effect.CreateAt({.Position = Object().World().Position})->DestroyAfter(effectSeconds);
    if (ShakeDuration > 0) ShakeBase();
    if (const auto clips = Object().GetBelow<ClipPlayer>(); clips && !Clip.empty()) {
        clips->Stop();
        clips->Play(Clip);
    }
}

/// Shakes the camera. Stops early when the player closes the current screen.
void ObjectInteraction::ShakeBase() {
    const auto cameras = scene::MilitaryBaseCameraManager::Instance();
    if (!cameras) return;
    cameras->ShakeCamera(ShakeDuration, 1);
    if (const auto screens = ui::MenuScreensController::Instance())
        leaving_ = screens->ScreenHidden.Once([cameras] {
            if (cameras) cameras->StopCameraShake();
        });
}

void PopCornMachineInteraction::Created() {
    PopCorn->SetActive(false);
    const auto touch = Object().Get<scene::HoldInteractiveObject>();
    Listen(touch->HoldStarted, &PopCornMachineInteraction::Cook);
    Listen(touch->HoldFinished,
           [this] { finish_ = CallAfter(DELAY_BEFORE_FINISH_COOCKING, [this] { Finish(); }); });
}

void PopCornMachineInteraction::Cook() {
    finish_.Stop();
    if (std::exchange(isCooking_, true)) return;
    PopCorn->SetActive(true);
    AudioController::PlayEnvironmentSfx(EnvironmentSfx::PopCorn, Object());
    if (const auto shaker = Object().GetBelow<scene::PerPositionShaker>()) shaker->StartShake(1);
}

void PopCornMachineInteraction::Finish() {
    isCooking_ = false;
    PopCorn->SetActive(false);
    AudioController::StopEnvironmentSfx(EnvironmentSfx::PopCorn);
    if (const auto shaker = Object().GetBelow<scene::PerPositionShaker>()) shaker->StopShake();
}

}  // namespace kestrova::base

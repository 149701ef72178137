#include "base/decorations/trainer_interaction_reaction.h"

#include "base/room_screen.h"
#include "engine/animation/clip_player.h"
#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "scene/touch/tap_interactive_object.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/soldiers.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::base {

REGISTER_COMPONENT(TrainerInteractionReaction)

void TrainerInteractionReaction::Created() {
    for (const auto& part : Object().GetAllBelow<scene::TapInteractiveObject>())
        Listen(part->Tap, [this] { Slot->Selected.Raise(*Slot); });
    Listen(Slot->Selected, &TrainerInteractionReaction::React);
}

void TrainerInteractionReaction::React() {
    scene::MilitaryBaseCameraManager& cameras = *scene::MilitaryBaseCameraManager::Instance();
    scene::CameraAnchor& room = cameras.GetAnchor(scene::ToAnchorId(Slot->Room));
    // A tap is ignored while the player is in another room, because there it only moves the camera to this room. It's
    // also ignored while a newly bought machine is presented.
    const bool isFree = cameras.IsAt(room.Id) && cameras.IsGestureNavigationEnabled && IsPlayerInBase();
    if (!isFree || !Slot->IsEmpty() || Slot->IsLocked()) return;
    AudioController::PlayUISfx(AudioKeys::UISfx::ButtonClick);
    moving_ = StartRoutine(Move());
    room.ArriveNear({Slot->Object().World().Position, room.InitialPivot().Rotation});
    ui::MenuScreensController::HideCurrentScreen();
    cameras.NavigateTo(room, &ui::ShowSoldiersToTrain);
}

/// Shakes the machine and plays its clip. Stops an endless clip after a moment, unless a soldier trains here by then.
Routine TrainerInteractionReaction::Move() {
    constexpr double seconds = 0.8;
    Tweens::Shake(Object(), {0.025f, 0, 0.025f}, {.Time = 0.35f});
    const Handle<ClipPlayer> clips = Object().Get<ClipPlayer>();
    if (!clips) co_return;
    clips->Play();
    co_await Seconds(seconds);
    if (Slot->IsEmpty()) clips->Stop();
}

}  // namespace kestrova::base

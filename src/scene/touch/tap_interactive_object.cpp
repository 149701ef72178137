#include "scene/touch/tap_interactive_object.h"

#include "configuration/feature_configuration.h"
#include "engine/animation/clip_player.h"
#include "engine/input/gestures.h"
#include "engine/templates/register_component.h"
#include "foundation/constants.h"
#include "ui/popups/open_popups.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::scene {

REGISTER_COMPONENT(TapInteractiveObject)
REGISTER_COMPONENT(InteractiveObjectVisualReaction)

void TapInteractiveObject::Enabled() {
    hasSeenPress_ = false;
    ListenWhileEnabled(SingleFingerGestures::Pressed, &TapInteractiveObject::Press);
    ListenWhileEnabled(SingleFingerGestures::Released, [this] { isFingerDown_ = false; });
    ListenWhileEnabled(SingleFingerGestures::Tap, &TapInteractiveObject::FinishTap);
    if (FeatureConfiguration::Instance().IsTouchForceEnabled)
        ListenWhileEnabled(Engine::Get().Input, &TapInteractiveObject::CheckPressure);
}

void TapInteractiveObject::Press(glm::vec2 pixels) {
    wasPressedStrongly_ = false;
    isFingerDown_ = hasSeenPress_ = !IsBlockedAt(pixels);
}

void TapInteractiveObject::CheckPressure() {
    if (!isFingerDown_ || wasPressedStrongly_ || Input::Touches().empty()) return;
    const kestrova::Touch finger = Input::Touches()[0];
    if (finger.Pressure <= Constants::Common::STRONG_PRESS_TRESHOLD || !FindHit(finger.Position)) return;
    wasPressedStrongly_ = true;
    RaiseAt(finger.Position, StrongPress);
}

void TapInteractiveObject::FinishTap(glm::vec2 pixels) {
    if (std::exchange(hasSeenPress_, false) && !wasPressedStrongly_) RaiseAt(pixels, Tap);
}

void TapInteractiveObject::RaiseAt(glm::vec2 pixels, Event<const ObjectInteractionEventArgs&>& event) {
    const std::optional<RayHit> hit = FindHit(pixels);
    if (hit && !ui::IsAnyPopupOpen()) event.Raise({*this, hit->Point});
}

void InteractiveObjectVisualReaction::Created() {
    Listen(Object().Get<TapInteractiveObject>()->Tap, [this] {
        if (!IsReactionEnabled) return;
        if (const Handle<ClipPlayer> clips = Object().GetBelow<ClipPlayer>()) clips->Play();
        AudioController::PlayUISfx(AudioKeys::UISfx::ButtonClick);
    });
}

}  // namespace kestrova::scene

#include "base/decorations/tutorial_dog.h"

#include "engine/animation/clip_player.h"
#include "engine/templates/register_component.h"
#include "scene/touch/tap_interactive_object.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::base {

REGISTER_COMPONENT(TutorialDog)

ClipPlayer& TutorialDog::Clips() const { return *Object().Get<ClipPlayer>(); }

void TutorialDog::Created() {
    const auto touch = Object().Get<scene::TapInteractiveObject>();
    if (!touch) return;
    Listen(touch->Tap, &TutorialDog::Bark);
    CallEvery(1, [this] { LookAround(); });
}

void TutorialDog::Frame() {
    if (!Clips().IsPlaying()) Clips().CrossFade("Idle");
}

/// A tap while he barks changes nothing: the sound and the clip belong together.
void TutorialDog::Bark() const {
    Clips().CrossFade("Action", 0);
    AudioController::PlayUISfx(AudioKeys::UISfx::DogWrraf);
}

void TutorialDog::LookAround() {
    constexpr double chanceOfFirst = 0.7;
    if (!Clips().IsPlaying("Idle") || !Random.CheckChance(RARE_CHANCE)) return;
    Clips().CrossFade(Random.CheckChance(chanceOfFirst) ? "Idle01" : "Idle02");
}

}  // namespace kestrova::base

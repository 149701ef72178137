#include "scene/sounds/sfx_triggers.h"

#include "engine/templates/register_component.h"
#include "scene/touch/tap_interactive_object.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::scene {

REGISTER_COMPONENT(EnvironmentSfxTrigger)
REGISTER_COMPONENT(EnvironmentPeriodicalSfxTrigger)
REGISTER_COMPONENT(ButtonSound)

void EnvironmentSfxTrigger::Created() {
    if (const auto touch = Object().Get<TapInteractiveObject>())
        Listen(touch->Tap, &EnvironmentSfxTrigger::PlaySFX);
    Listen(Object().Called("PlaySFXWithKey"), [this](const CallArgument& name) {
        const auto key = FindEnum<AudioKeys::EnvironmentSfx>(name.Text);
        if (!key) throw ArgumentError("There is no sound " + name.Text + ".");
        AudioController::PlayEnvironmentSfx(*key, Object());
    });
}

void EnvironmentSfxTrigger::Enabled() {
    if (PlayOnStart) PlaySFX();
}

void EnvironmentSfxTrigger::PlaySFX() const { AudioController::PlayEnvironmentSfx(Sfx, Object()); }

void EnvironmentPeriodicalSfxTrigger::PlayLater() {
    next_ = CallAfter(Random.Range(MinPeriod, MaxPeriod), [this] {
        AudioController::PlayEnvironmentSfx(Sfx, Object());
        PlayLater();
    });
}

void ButtonSound::Pressed(Pointer&, bool isDown) {
    AudioController::PlayUISfx(isDown ? MouseDownSound : MouseUpSound);
}

}  // namespace kestrova::scene

#include "ui/controls/cinematic_skip_control.h"

#include "engine/templates/register_component.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::ui {

REGISTER_COMPONENT(CinematicSkipControl)

constexpr float TIME_TO_SKIP = 0.5f;
// Seconds until the progress bar appears, so that a short tap doesn't show it.
constexpr float TAP_DELAY = 0.1f;

void CinematicSkipControl::Created() {
    UIEventButton& button = *Object().Get<UIEventButton>();
    button.OnClickSound = AudioKeys::UISfx::None;  // silent, because a short tap does nothing
    const auto hold = [this](bool isHeld) {
        holding_.Stop();
        ProgressBar->Fill = 0;
        if (isHeld) holding_ = StartRoutine(Hold());
    };
    Listen(button.Press, hold);
    Listen(button.Hover, [hold](bool isOver) {
        if (!isOver) hold(false);  // the finger has left the button
    });
}

Routine CinematicSkipControl::Hold() {
    co_await RealSeconds(TAP_DELAY);
    for (float held = 0; held < TIME_TO_SKIP; held += GameClock().RealDelta) {
        ProgressBar->Fill = held / TIME_TO_SKIP;
        co_await NextFrame();
    }
    AudioController::PlayUISfx(AudioKeys::UISfx::ButtonClick);
    Skipped.Raise();
    Object().SetActive(false);
}

}  // namespace kestrova::ui

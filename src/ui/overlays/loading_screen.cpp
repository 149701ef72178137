#include "ui/overlays/loading_screen.h"

#include "engine/templates/register_component.h"
#include "engine/ui/cover.h"
#include "engine/ui/tweens.h"
#include "engine/ui/ui.h"
#include "foundation/logger.h"
#include "ui/text/tips.h"

namespace kestrova::ui {

REGISTER_COMPONENT(LoadingScreen)

void LoadingScreen::Show() {
    if (std::exchange(isVisible_, true)) return;
    isPictureKept_ = false;
    if (View->IsActive()) ClosePicture();  // the picture of the last loading may still be fading out
    RectOf(*View)->Alpha = 1;
    View->SetActive(true);
    UiRoot& root = *Object().Get<UiRoot>();
    root.TakesInput = true;
    Cover::Layer = root.Layer;
    fastForward_.emplace();
    Logger::Log("Loading screen setting active: True", DebugGroup::UI);
    Tip->Text = GetGameTip();
    shownAt_ = GameClock().RealNow;
    bar_ = StartRoutine(MoveBar());
}

void LoadingScreen::Hide() {
    if (!std::exchange(isVisible_, false)) return;
    Object().Get<UiRoot>()->TakesInput = false;  // taps reach the scene, even if the picture stays
    if (!isPictureKept_) ClosePicture();
    Cover::Layer = Cover::None;
    fastForward_.reset();
    Logger::Log("Loading screen setting active: False", DebugGroup::UI);
    bar_.Stop();
}

void LoadingScreen::Dissolve(float seconds) {
    if (!std::exchange(isPictureKept_, false) || isVisible_) return;
    FadeTo(*RectOf(*View), 0, {.Time = seconds, .Ease = Ease::Linear, .Done = [this] { ClosePicture(); }});
}

void LoadingScreen::ClosePicture() {
    View->SetActive(false);
    AddGameTipTime(GameClock().RealNow - shownAt_);
}

/// Fills the bar quickly at first, then more slowly, and never completely, as the loading time is unknown.
Routine LoadingScreen::MoveBar() {
    constexpr float quick = 0.4f, slower = 0.7f, last = 0.95f, step = 0.03f;
    const double start = GameClock().RealNow;
    for (double passed = 0; passed < 2; passed = GameClock().RealNow - start) {
        LoadingBar->Set(passed < 1 ? quick * float(passed) : std::lerp(quick, slower, float(passed) - 1));
        co_await NextFrame();
    }
    LoadingBar->Set(slower);
    while (LoadingBar->Value <= last) {
        co_await RealSeconds(1);
        LoadingBar->Set(LoadingBar->Value + step);
    }
}

Routine LoadingScreen::FinishLoadingBar() {
    constexpr double time = 0.4;
    bar_.Stop();
    const double start = GameClock().RealNow;
    const float from = LoadingBar->Value;
    for (double passed = 0; passed <= time; passed = GameClock().RealNow - start) {
        LoadingBar->Set(std::lerp(from, 1.f, float(passed / time)));
        co_await NextFrame();
    }
    LoadingBar->Set(1);
}

}  // namespace kestrova::ui

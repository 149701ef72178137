#include "ui/overlays/progress_hud.h"

#include "engine/input/gestures.h"
#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "foundation/logger.h"

namespace kestrova::ui {

REGISTER_COMPONENT(ProgressHUD)

void ProgressHUD::Created() {
    Shield->SetActive(false);
    View->SetActive(false);
}

void ProgressHUD::Show(float delay) {
    if (isVisible_) return;
    Logger::Log("Show progress HUD.", DebugGroup::UI);
    SetInputBlocked(true);
    view_ = StartRoutine(ShowView(delay));
}

void ProgressHUD::Hide() {
    if (!isVisible_) return;
    Logger::Log("Hide progress HUD.", DebugGroup::UI);
    SetInputBlocked(false);
    view_.Stop();
    View->SetActive(false);
}

void ProgressHUD::SetInputBlocked(bool isBlocked) {
    isVisible_ = isBlocked;
    Shield->SetActive(isBlocked);
    Gestures::SetEnabled(!isBlocked);
    SingleFingerGestures::IsEnabled = !isBlocked;
}

Routine ProgressHUD::ShowView(float delay) {
    const Tween fade{.Time = FadeTime, .IsRealTime = true};
    co_await RealSeconds(delay);
    View->SetActive(true);
    const Handle<Rect> all = RectOf(*View);
    all->Alpha = 0;
    FadeTo(*all, 1, fade);
    for (const auto& bullet : Bullets) bullet->Alpha = 0;
    for (bool isComing = true;; isComing = !isComing)
        for (const auto& bullet : Bullets) {
            FadeTo(*bullet, isComing ? 1.f : 0.f, fade);
            co_await RealSeconds(FadeTime);
        }
}

}  // namespace kestrova::ui

#include "ui/overlays/progress_hud.h"

namespace kestrova::ui {

void BlockInputUntilAnswer() {
    if (const auto overlay = ProgressHUD::Instance()) overlay->BlockInputUntilAnswer();
}

Waiting BlockInput() {
    auto waiting = std::make_shared<const bool>(true);
    if (const auto overlay = ProgressHUD::Instance())
        overlay->BlockInputWhile(waiting, overlay->DefaultViewAppearDelay);
    return waiting;
}

Waiting BlockInputDuringAnimation() {
    constexpr float dotsAfter = 2.6f;  // seconds, longer than the animations that callers show
    auto waiting = std::make_shared<const bool>(true);
    if (const auto overlay = ProgressHUD::Instance()) overlay->BlockInputWhile(waiting, dotsAfter);
    return waiting;
}

bool AreDotsShown() {
    const auto overlay = ProgressHUD::Instance();
    return overlay && overlay->AreDotsShown();
}

}  // namespace kestrova::ui

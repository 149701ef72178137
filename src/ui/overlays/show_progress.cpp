#include "ui/overlays/progress_hud.h"

namespace kestrova::ui {

void WaitForAnswer() {
    if (const auto overlay = ProgressHUD::Instance()) overlay->WaitForAnswer();
}

Waiting StartWaiting() {
    auto waiting = std::make_shared<const bool>(true);
    if (const auto overlay = ProgressHUD::Instance()) overlay->WaitFor(waiting);
    return waiting;
}

}  // namespace kestrova::ui

#include "ui/overlays/progress_hud.h"
#include "ui/show/progress.h"

namespace kestrova::ui {

void ShowProgress() {
    if (const auto overlay = ProgressHUD::Instance()) overlay->Show();
}

void HideProgress() {
    if (const auto overlay = ProgressHUD::Instance()) overlay->Hide();
}

}  // namespace kestrova::ui

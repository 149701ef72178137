#include "ui/popups/common_popup_manager.h"

#include "engine/audio/audio.h"
#include "engine/input/input.h"
#include "engine/templates/register_component.h"
#include "ui/overlays/loading_screen.h"
#include "ui/overlays/progress_hud.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/attention.h"
#include "ui/show/places.h"
#include "ui/text/loc.h"

namespace kestrova::ui {

REGISTER_COMPONENT(CommonPopupManager)

void CommonPopupManager::Created() {
    depths_.emplace(*FadePanel);
    for (const Handle<Popup>& popup :
         std::initializer_list<Handle<Popup>>{Notification, ApplicationQuit, ResumeGame, RateMe, GDPR})
        popup->Initialize(*depths_);
    Listen(Input::Back, &CommonPopupManager::GoBack);
}

void CommonPopupManager::ShowNotice(Notice notice) {
    Notification->Setup(std::move(notice));
    Notification->Show();
    // After TRY AGAIN, the notice may close and open again within a frame. Players without sound see it only by this.
    Tweens::Shake(*Notification->View, {16, 0, 0}, {.Time = 0.33f, .IsRealTime = true});
    Audio::Get().Play("Error");
}

void CommonPopupManager::ShowNoConnectionPopup(std::function<void()> onRetry) {
    constexpr const char* group = "ErrorMessages";
    ShowNotice({.Title = Loc::GetTranslation(group, "NoConnectionTitle"),
                .Message = Loc::GetTranslation(group, "NoConnectionText"),
                .ButtonText = Loc::GetTranslation(group, "NoConnectionButton"),
                .OnClose = std::move(onRetry),
                .Icon = "NoConnectionSign"});
}

void CommonPopupManager::ShowGDPRConsent(std::function<void()> onAccepted) {
    GDPR->Setup(std::move(onAccepted));
    GDPR->Show();
}

bool CommonPopupManager::IsActiveAtLeastOne() const {
    return Notification->IsActive() || ApplicationQuit->IsActive() || ResumeGame->IsActive() ||
           RateMe->IsActive();
}

void CommonPopupManager::CloseActivePopups() {
    if (!Notification->IsMandatory()) Notification->Hide();
    ApplicationQuit->Hide();
    RateMe->Hide();
}

static void HideUnlessMandatory(Popup& popup) {
    if (!popup.IsMandatory()) popup.Hide();
}

/// Closes the topmost popup, tutorial message or screen. With none open, it asks whether to quit the game.
void CommonPopupManager::GoBack() {
    if (ResumeGame->IsActive()) return ResumeGame->Hide();
    if (const Handle<Popup> notice = depths_->TopPopup()) return HideUnlessMandatory(*notice);
    if (const auto progress = ProgressHUD::Instance(); progress && progress->IsInputBlocked()) return;
    if (const auto loading = LoadingScreen::Instance(); loading && loading->IsVisible()) return;
    if (ContinueTutorialMessage()) return;
    if (!MenuScreensController::Instance()) return;  // start screen or cutscene: no way back
    const Handle<MenuScreen> screen = MenuScreensController::CurrentScreen();
    if (screen && screen->TakeBackKey()) return;
    const Handle<Popup> top = PopupManager::Instance() ? PopupManager::TopVisiblePopup() : nullptr;
    if (top) HideUnlessMandatory(*top);
    else if (screen) screen->Back();
    else if (CanPlayerMoveCamera()) ShowApplicationQuitPopup();
}

}  // namespace kestrova::ui

#pragma once

#include "ui/popups/common_popups.h"
#include "ui/popups/popup_notification.h"
#include "ui/popups/popups_depth_manager.h"

namespace kestrova::ui {

/// The popups that every scene can show. Also handles the device's back key.
class CommonPopupManager : public PersistentSingleton<CommonPopupManager> {
    COMPONENT(CommonPopupManager, Component)
    FIELD(Handle<Panel>, FadePanel)
    FIELD(Handle<PopupNotification>, Notification)
    FIELD(Handle<PopupApplicationQuit>, ApplicationQuit)
    FIELD(Handle<PopupResumeGame>, ResumeGame)
    FIELD(Handle<PopupRateMe>, RateMe)
    FIELD(Handle<PopupGDPR>, GDPR)

    void Created() override;

    void ShowNotice(Notice notice);
    void ShowNoConnectionPopup(std::function<void()> onRetry);
    void ShowApplicationQuitPopup() { ApplicationQuit->Show(); }
    void ShowPopupResumeGame() { ResumeGame->Show(); }
    void ShowRateUsPopup() { RateMe->Show(); }
    void ShowGDPRConsent(std::function<void()> onAccepted);
    bool IsActiveAtLeastOne() const;
    Handle<Popup> TopPopup() const { return depths_->TopPopup(); }
    /// Closes all common popups except the battle's pause, the GDPR consent and mandatory notices.
    void CloseActivePopups();

private:
    void GoBack();

    std::optional<PopupsDepthManager> depths_;
};

}  // namespace kestrova::ui

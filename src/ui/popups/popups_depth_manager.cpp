#include "ui/popups/popups_depth_manager.h"

#include "ui/controls/ui_event_button.h"

#include <algorithm>

namespace kestrova::ui {

PopupsDepthManager::PopupsDepthManager(Panel& fadePanel) : fadePanel_(fadePanel) {
    fadePanel.Object().SetActive(false);
    tap_ = fadePanel.Object().GetBelow<UITransparentEventButton>(Inactive::Included)->Click.Connect([this] {
        // Seconds. An earlier tap was meant for what was there before the popup.
        constexpr double shortestLook = 0.3;
        const Handle<Popup> top = TopPopup();
        const bool isSeen = GameClock().SeenNow >= onTopSince_ + shortestLook;
        if (top && top->CanBeHiddenByFadePanel && isSeen) top->Hide();
    });
}

int PopupsDepthManager::RegisterForShowing(Popup& popup) {
    if (shown_.empty() && topPanel_) wasHudVisible_ = topPanel_->IsVisible();
    if (TopPopup().Get() != &popup) {
        std::ranges::replace(shown_, Handle<Popup>(popup), Handle<Popup>());
        shown_.emplace_back(popup);
        UpdateEnvironment(popup.ShowHud, TopDepth());
    }
    return TopDepth();
}

void PopupsDepthManager::Unregister(const Popup& popup) {
    const bool isOnTop = TopPopup().Get() == &popup;
    for (Handle<Popup>& each : shown_)
        if (each.Get() == &popup) each = {};
    if (!isOnTop) return;
    while (!shown_.empty() && !shown_.back()) shown_.pop_back();
    if (const Handle<Popup> top = TopPopup()) UpdateEnvironment(top->ShowHud, top->LastDepth());
    else RestoreEnvironment();
}

void PopupsDepthManager::UpdateEnvironment(bool enableHud, int popupDepth) {
    onTopSince_ = GameClock().SeenNow;
    fadePanel_->Object().SetActive(true);
    fadePanel_->Depth = popupDepth - 1;
    if (!topPanel_) return;
    if (enableHud || !wasHudVisible_) topPanel_->SetVisible(enableHud);
    topPanel_->ViewPanel().Depth = enableHud ? popupDepth : popupDepth - 2;
}

void PopupsDepthManager::RestoreEnvironment() {
    fadePanel_->Object().SetActive(false);
    if (topPanel_ && !wasHudVisible_) topPanel_->SetVisible(false);
}

}  // namespace kestrova::ui

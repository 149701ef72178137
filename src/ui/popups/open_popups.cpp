#include "ui/popups/open_popups.h"

#include "ui/popups/common_popup_manager.h"
#include "ui/popups/popup_manager.h"
#include "ui/popups/tap_shield.h"

namespace kestrova::ui {

bool IsCommonPopupOpen() {
    const Handle<CommonPopupManager> common = CommonPopupManager::Instance();
    return common && common->IsActiveAtLeastOne();
}

bool IsAnyPopupOpen() {
    return IsCommonPopupOpen() || (PopupManager::Instance() && PopupManager::IsActiveAtLeastOne());
}

Handle<Popup> TopPopup() {
    const Handle<CommonPopupManager> common = CommonPopupManager::Instance();
    if (const Handle<Popup> top = common ? common->TopPopup() : nullptr) return top;
    return PopupManager::Instance() ? PopupManager::TopVisiblePopup() : nullptr;
}

void ShieldUnexpectedPopup() {
    // Never a common popup: PopupResumeGame stops the game clock, and would ignore taps for ever.
    const Handle<Popup> popup = PopupManager::TopVisiblePopup();
    // Game time, since the player doesn't see the popup yet during the long frame that draws it first
    if (const auto shield = popup ? popup->Object().GetBelow<TapShield>() : nullptr)
        shield->Block(Seconds(0.7));
}

}  // namespace kestrova::ui

#include "ui/popups/open_popups.h"

#include "ui/popups/common_popup_manager.h"
#include "ui/popups/popup_manager.h"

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

}  // namespace kestrova::ui

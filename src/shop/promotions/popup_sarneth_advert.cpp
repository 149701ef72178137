#include "shop/promotions/popup_sarneth_advert.h"

#include "engine/templates/register_component.h"
#include "foundation/constants.h"
#include "model/player/authorized_player_prefs.h"
#include "platform/platform.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/offers.h"
#include "ui/text/loc.h"

namespace kestrova::shop {

REGISTER_COMPONENT(PopupSarnethAdvert)

void PopupSarnethAdvert::Created() {
    Popup::Created();
    Listen(DownloadButton->Click, [this] {
        using namespace Constants::PlayerPrefsKeys;
        Platform::Get().Preferences->SetBool(model::AuthorizedPlayerPrefs::Key(IS_SARNETH_STORE_PAGE_VIEWED),
                                             true);
        Platform::Get().OpenLink(ui::Loc::GetTranslation("PopupConfirm", "SarnethStoreURL"));
        Hide();
    });
}

void PopupSarnethAdvert::Hide() {
    if (const auto dialogFinished = std::exchange(dialogFinished_, {})) dialogFinished();
    Popup::Hide();
}

}  // namespace kestrova::shop

namespace kestrova::ui {

void ShowTrooperAdvert(std::function<void()> onClose) {
    ShowPopup<shop::PopupSarnethAdvert>([&](auto& popup) { popup.Setup(std::move(onClose)); });
}

}  // namespace kestrova::ui

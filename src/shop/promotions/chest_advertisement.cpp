#include "shop/promotions/chest_advertisement.h"

#include "foundation/constants.h"
#include "foundation/game/chest_qualities.h"
#include "model/player/authorized_player_prefs.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "shop/information/popup_supply_pack_product_info.h"
#include "shop/information/product_information.h"
#include "shop/shop.h"
#include "ui/popups/popup_manager.h"
#include "ui/rewards/chest.h"
#include "ui/show/chests.h"

namespace kestrova::shop {

using Content = configuration::InAppPurchaseContentType;
using namespace Constants::PlayerPrefsKeys;

std::shared_ptr<ShopProduct> FindPack(Content pack) {
    const auto chest = ui::Chest::Find(pack);
    return chest ? TheShop().GetChest(*chest) : nullptr;
}

static bool TryPresent(const std::shared_ptr<ShopProduct>& product) {
    if (!product) return false;
    ShowImportantAdvertisementQueued(*GetProductInfo(product));
    return true;
}

/// Calls `present` unless it has succeeded before for this account. If the pack isn't on sale yet, it is tried again
/// next time.
static bool TryPresentOnce(const char* key, const std::function<bool()>& present) {
    platform::Preferences& preferences = *Platform::Get().Preferences;
    const std::string own = model::AuthorizedPlayerPrefs::Key(key);
    if (preferences.GetBool(own) || !present()) return false;
    preferences.SetBool(own, true);
    return true;
}
static bool TryPresentOnce(const char* key, Content pack) {
    return TryPresentOnce(key, [pack] { return TryPresent(FindPack(pack)); });
}

bool ShowSecondChestAdvertisement() {
    const auto presentOther = [] {
        const bool isBeginner = !model::ThePlayer().Profile().IsStartedPackPurchased;
        return (!isBeginner && TryPresent(FindPack(Content::OfficerPack))) ||
               TryPresent(TheShop().GetChest(ChestQuality::Elite));
    };
    return TryPresentOnce(IS_XMAS_PACK_ADVERT_SHOWED, Content::XmasPack) ||
           TryPresentOnce(IS_SPRING_PACK_ADVERT_SHOWED, Content::SpringPack) ||
           TryPresentOnce(IS_SECOND_CHEST_ADVERT_SHOWED, presentOther);
}

void ShowXmasPackAdvertisement() {
    if (!TryPresentOnce(IS_XMAS_PACK_ADVERT_SHOWED, Content::XmasPack)) ShowStarterPackAdvertisement();
}
void ShowSpringPackAdvertisement() {
    if (!TryPresentOnce(IS_SPRING_PACK_ADVERT_SHOWED, Content::SpringPack)) ShowStarterPackAdvertisement();
}
void ShowStarterPackAdvertisement() { TryPresent(FindPack(Content::StarterPack)); }
void ShowLegendaryPackAdvertisement() { TryPresent(FindPack(Content::LegendaryPack)); }

void ShowSupplyPackAdvertisement() {
    const auto pack = FindPack(Content::SupplyPack);
    const auto popup = ui::PopupManager::GetPopup<PopupSupplyPackProductInfo>();
    if (!pack || !popup) return;
    popup->Setup(*GetProductInfo(pack));
    ui::PopupManager::QueuePopup(Constants::PopupsPriorities::SUPPLY_PACK_POPUP, *popup);
}

}  // namespace kestrova::shop

#include "shop/screens/shop_sections.h"

#include "base/military_base_location.h"
#include "foundation/constants.h"
#include "model/features/feature_state_receiver.h"
#include "model/player/player.h"
#include "shop/shop.h"
#include "ui/show/chests.h"

namespace kestrova::shop {

using enum ShopSectionAvailabilityState;
using ui::ShopProductType;

static bool IsInBase() {
    const auto* const game = GameContext::Find<model::IGame>();
    return game && dynamic_cast<const base::MilitaryBaseLocation*>(game->CurrentLocation());
}

ShopSectionAvailabilityState GetSectionAvailability(ShopProductType section) {
    const auto& player = model::ThePlayer();
    const model::FeatureStateReceiver features;
    const auto hiddenUnless = [](bool isKnown, bool isUseful) {
        return !isKnown ? Hidden : isUseful ? Available : Unavailable;
    };
    const auto isKnown = [](model::FeatureState state) { return state != model::FeatureState::Invisible; };
    switch (section) {
        case ShopProductType::Upgrade:
            return hiddenUnless(isKnown(features.GetRoomUpgradesState()),
                                IsInBase() && !player.Army.IsEmpty());
        case ShopProductType::PowerUp:
            return hiddenUnless(isKnown(features.GetVipSubscriptionState()), !player.Army.IsEmpty());
        case ShopProductType::Chest: return hiddenUnless(ui::IsWorkbenchUnlocked(), IsInBase());
        case ShopProductType::Offer:
            return IsInBase() && !TheShop().GetShopProducts(section).empty() ? Available : Unavailable;
        default: return Available;
    }
}

bool IsSpecialOfferAvailable() {
    return IsInBase() && !TheShop().GetOfferShopProducts(OfferType::Special).empty();
}

ShopProductType GetInitialProductsType() {
    const auto& player = model::ThePlayer();
    const auto isOpen = [](ShopProductType section) { return GetSectionAvailability(section) == Available; };
    if (isOpen(ShopProductType::Offer)) return ShopProductType::Offer;
    std::vector<ShopProductType> fresh;
    for (const auto& each : TheShop().GetNewArrivals())
        if (isOpen(each->Type)) fresh.push_back(each->Type);
    if (!fresh.empty()) return std::ranges::min(fresh);
    if (player.Inventory.GetItemsCount() > 0 && isOpen(ShopProductType::Chest)) return ShopProductType::Chest;
    return isOpen(ShopProductType::PowerUp) ? ShopProductType::PowerUp : ShopProductType::Resource;
}

}  // namespace kestrova::shop

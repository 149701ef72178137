#include "shop/screens/shop_sections.h"

#include "base/military_base_location.h"
#include "foundation/constants.h"
#include "model/player/authorized_player_prefs.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "shop/shop.h"
#include "ui/show/chests.h"

namespace kestrova::shop {

using enum ShopSectionAvailabilityState;
using ui::ShopProductType;

static bool IsInBase() {
    const auto* const game = GameContext::Find<model::IGame>();
    return game && dynamic_cast<const base::MilitaryBaseLocation*>(game->CurrentLocation());
}

static bool AreUpgradesKnown(const model::Player& player) {
    return std::ranges::count(player.TutorialProgress(), "12_AfterBattle") > 0 ||
           player.Campaign.IsMissionCompleted("CampaignMission_Campaign0_Mission4_1");
}

static bool IsVipKnown(const model::Player& player) {
    const int session =
        Platform::Get().Preferences->GetInt(model::AuthorizedPlayerPrefs::Key("SessionNumber"));
    return player.Profile().IsStartedPackPurchased || session > 1 ||
           player.Campaign.IsMissionCompleted("CampaignMission_Campaign0_Mission5_1");
}

ShopSectionAvailabilityState GetSectionAvailability(ShopProductType section) {
    const auto& player = GameContext::Get<model::Player>();
    const auto hiddenUnless = [](bool isKnown, bool isUseful) {
        return !isKnown ? Hidden : isUseful ? Available : Unavailable;
    };
    switch (section) {
        case ShopProductType::Upgrade:
            return hiddenUnless(AreUpgradesKnown(player), IsInBase() && !player.Army.IsEmpty());
        case ShopProductType::PowerUp: return hiddenUnless(IsVipKnown(player), !player.Army.IsEmpty());
        case ShopProductType::Chest: return hiddenUnless(ui::IsWorkbenchUnlocked(), IsInBase());
        case ShopProductType::Offer:
            return IsInBase() && !GameContext::Get<Shop>().GetShopProducts(section).empty() ? Available
                                                                                            : Unavailable;
        default: return Available;
    }
}

ShopProductType GetInitialProductsType() {
    const auto& player = GameContext::Get<model::Player>();
    const auto isOpen = [](ShopProductType section) { return GetSectionAvailability(section) == Available; };
    if (isOpen(ShopProductType::Offer)) return ShopProductType::Offer;
    std::vector<ShopProductType> fresh;
    for (const auto& each : GameContext::Get<Shop>().GetNewArrivals())
        if (isOpen(each->Type)) fresh.push_back(each->Type);
    if (!fresh.empty()) return std::ranges::min(fresh);
    if (player.Inventory.GetItemsCount() > 0 && isOpen(ShopProductType::Chest)) return ShopProductType::Chest;
    return isOpen(ShopProductType::PowerUp) ? ShopProductType::PowerUp : ShopProductType::Resource;
}

}  // namespace kestrova::shop

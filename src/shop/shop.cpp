#include "shop/shop.h"

#include "configuration/game_config_provider.h"
#include "model/player/player.h"
#include "networking/component_container.h"
#include "networking/components/shop_component.h"
#include "shop/products/advertisement_product.h"
#include "shop/products/chest_product.h"
#include "shop/products/group_join_product.h"
#include "shop/products/in_app_catalogue.h"
#include "shop/products/offer_product.h"
#include "shop/products/power_up_products.h"
#include "shop/products/resource_products.h"
#include "shop/products/room_improvement_product.h"

namespace kestrova::shop {

static ShopProducts MakeResources() {
    ShopProducts all;
    for (const configuration::ResourceProduct& each : GameConfigProvider().GetShopResourceProducts())
        all.push_back(std::make_shared<PlayerResourceProduct>(each));
    for (const auto& [resource, placement] : {std::pair(ResourceType::Cash, AdPlacement::CashInShop),
                                              {ResourceType::Gold, AdPlacement::GoldInShop},
                                              {ResourceType::SkillPoints, AdPlacement::StarsInShop},
                                              {ResourceType::SoldierXP, AdPlacement::XPInShop}})
        all.push_back(std::make_shared<ResourceAdvertisementProduct>(resource, placement));
    return all;
}

static ShopProducts MakeGroups(const model::SocialConnections& connections) {
    ShopProducts all;
    for (const model::SocialNetworkGroup& each : connections.AvailableGroups())
        all.push_back(std::make_shared<SocialNetworkGroupJoinProduct>(each));
    return all;
}

static ShopProducts MakeRooms(const model::MilitaryBase& base) {
    ShopProducts all;
    for (const RoomName room : EnumValues<RoomName>())
        for (const model::RoomImprovement& each : base.GetRoom(room).RoomImprovements())
            if (each.IsVisibleInShop) all.push_back(std::make_shared<RoomImprovementProduct>(each.Name));
    return all;
}

static ShopProducts MakePowerUps(const model::Army& army) {
    ShopProducts all;
    for (const configuration::VipSubscriptionConfig& each : GameConfigProvider().GetVipSubscriptionConfigs())
        if (each.IsAvailableInShop) all.push_back(std::make_shared<VipSubscriptionProduct>(each));
    const model::Arsenal& arsenal = army.Arsenal;
    if (!army.IsArsenalExtraSlotsUnlocked() &&
        (!arsenal.IsLocked() || arsenal.IsUpgradeRequirementSatisfied()))
        all.push_back(std::make_shared<UnlockArsenalExtraSlotsProduct>());
    all.push_back(std::make_shared<VipSubscriptionAdvertisementProduct>());
    return all;
}

static ShopProducts MakeChests(const model::ChestProgress& chests) {
    ShopProducts all;
    for (const model::ChestProvider& each : chests.Providers())
        if (auto product = std::make_shared<ChestProduct>(each); product->IsVisible())
            all.push_back(std::move(product));
    return all;
}

Shop::Shop(ShopSurroundings surroundings)
    : PurchaseDelivery(surroundings.Player, surroundings.Components.Get<networking::ShopComponent>()),
      PurchaseNews(PurchaseDelivery),
      Purchases(PurchaseDelivery, surroundings.Player.Authorization),
      Videos(surroundings.Player, surroundings.ServerName),
      VipOffers(surroundings.Player,
                {&surroundings.Player.Arena, surroundings.Player.FindLauncher(BattleType::Revenge)}),
      GoldIncome(surroundings.Player),
      surroundings_(std::move(surroundings)),
      resources_{.Make = MakeResources},
      rooms_{.Make = [this] { return MakeRooms(surroundings_.Player.MilitaryBase); }},
      groups_{.Make = [this] { return MakeGroups(surroundings_.Player.SocialConnections); },
              .WaitsForPurchase = true},
      powerUps_{.Make = [this] { return MakePowerUps(surroundings_.Player.Army); }, .WaitsForPurchase = true},
      chests_{.Make = [this] { return MakeChests(surroundings_.Player.ChestProgress); },
              .WaitsForPurchase = true},
      inApp_{.Make = [this] { return ListInAppProducts(Purchases); }, .WaitsForPurchase = true} {
    Listen();
}

void Shop::Listen() {
    model::Player& player = surroundings_.Player;
    const auto update = [this](Family& family) { return [this, &family] { Update(family); }; };
    links_ = player.Updated.Connect([this] {
        for (Family* family : families_) Update(*family);
    });
    links_ += player.RevenueMultiplier.Updated.Connect(update(resources_));
    links_ += player.SocialConnections.GroupsChanged.Connect(update(groups_));
    links_ += player.VipSubscriptionChanged.Connect(update(powerUps_));
    links_ += player.ChestProgress.Updated.Connect(update(chests_));
    links_ += player.Offers.Updated.Connect(update(inApp_));
    links_ += Purchases.Initialized.Connect(update(inApp_));
}

void Shop::Update(Family& family) {
    if (!surroundings_.Player.IsLoggedIn() || (family.Purchases > 0 && family.WaitsForPurchase)) return;
    family.Products = family.Make();
    family.Links.Disconnect();
    for (const auto& product : family.Products) {
        family.Links += product->AcquiringStarted.Connect([this, &family] {
            ++family.Purchases;
            ProductAcquiringStarted.Raise();
        });
        const auto finish = [this, &family] {
            --family.Purchases;
            if (family.WaitsForPurchase) Update(family);
        };
        family.Links += product->AcquireSucceeded.Connect(finish);
        family.Links += product->AcquireFailed.Connect(finish);
    }
    ProductsListUpdated.Raise();
}

ShopProducts Shop::GetShopProducts(ShopProductType type) const {
    ShopProducts found;
    const auto add = [&](const ShopProducts& products) {
        for (const auto& each : products)
            if (each->Type == type && each->IsVisible()) found.push_back(each);
    };
    for (const Family* family : families_)
        add(family == &inApp_ ? ChooseInAppProducts(inApp_.Products, surroundings_.IsProduction())
                              : family->Products);
    std::ranges::stable_sort(found, [](const auto& a, const auto& b) { return IsBefore(*a, *b); });
    return found;
}

std::shared_ptr<ShopProduct> Shop::GetChest(ChestQuality kind) const {
    ShopProducts chests = GetShopProducts(ShopProductType::Chest);
    std::erase_if(
        chests, [kind](const auto& each) { return each->Chest() != kind || !each->Look().Obstacle.empty(); });
    const auto cheapest =
        std::ranges::min_element(chests, {}, [](const auto& each) { return each->Price(); });
    return cheapest == chests.end() ? nullptr : *cheapest;
}

ShopProducts Shop::GetOfferShopProducts(OfferType type) const {
    ShopProducts found;
    for (const auto& each : inApp_.Products)
        if (const auto* const product = dynamic_cast<const OfferProduct*>(each.get());
            product && product->Offer.Type == type && surroundings_.Player.Offers.HasOffer(product->Offer.Id))
            found.push_back(each);
    std::ranges::stable_sort(found, [](const auto& a, const auto& b) { return IsBefore(*a, *b); });
    return found;
}

ShopProducts Shop::GetNewArrivals() const {
    ShopProducts found;
    for (const Family* family : families_)
        for (const auto& each : family->Products)
            if (each->IsNewArrival()) found.push_back(each);
    return found;
}

void Shop::ResetNewArrivals(ShopProductType type) {
    ShopProducts seen = GetNewArrivals();
    std::erase_if(seen, [&](const auto& each) { return each->Type != type; });
    if (seen.empty()) return;
    for (const auto& each : seen) each->SetViewed();
    NewArrivalsUpdated.Raise();
}

bool Shop::WasGoldPurchased() const { return HasPlayerPurchasedGold(inApp_.Products); }

std::shared_ptr<ShopProduct> Shop::GetResourceAcquiringProduct(ResourceType resource, int amount) const {
    return std::make_shared<AddPlayerResourceProduct>(resource, amount);
}

std::shared_ptr<InAppPurchaseProduct> Shop::GetRookieAcquiringProduct(SoldierClass soldierClass) const {
    for (const auto& each : inApp_.Products)
        if (each->Type == ShopProductType::Soldier)
            if (const auto product = std::dynamic_pointer_cast<InAppPurchaseProduct>(each);
                product->Purchase.LegendarySoldierContent == soldierClass)
                return product;
    return nullptr;
}

}  // namespace kestrova::shop

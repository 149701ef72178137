#pragma once

#include "model/game_context.h"
#include "shop/adverts/rewarded_video_controller.h"
#include "shop/offers/offer_advertisement_scheduler.h"
#include "shop/products/in_app_purchase_product.h"
#include "shop/promotions/gold_multiplier_advertisement.h"
#include "shop/promotions/vip_subscription_advertisement.h"
#include "shop/store/purchase_news.h"

namespace kestrova::networking {
class ComponentContainer;
}

namespace kestrova::shop {

/// What the shop depends on. The player and the components must outlive the shop.
struct ShopSurroundings {
    model::Player& Player;
    networking::ComponentContainer& Components;
    std::function<std::string()> ServerName = [] { return std::string(); };
    std::function<bool()> IsProduction = [] { return false; };
};

/// The shop: its products, purchases, videos and advertisements.
class Shop {
public:
    explicit Shop(ShopSurroundings surroundings);
    Shop(const Shop&) = delete;
    Shop& operator=(const Shop&) = delete;

    Event<> ProductsListUpdated;
    Event<> NewArrivalsUpdated;
    Event<> ProductAcquiringStarted;  // raised when the purchase of any product starts; it may still fail

    shop::PurchaseDelivery PurchaseDelivery;
    shop::PurchaseNews PurchaseNews;
    PurchaseManager Purchases;
    RewardedVideoController Videos;
    VipSubscriptionAdvertisement VipOffers;
    OfferAdvertisementScheduler OfferAdvertisements;
    shop::GoldIncome GoldIncome;
    /// Whether offers and advertisements may open by themselves. Set when the player first enters his base: true if he
    /// had completed the main tutorial before. So a beginner sees none in the visit in which he completes it.
    std::optional<bool> MayAdvertise;

    /// The visible products of a section, in the order of their cards.
    ShopProducts GetShopProducts(ShopProductType type) const;
    /// The cheapest product that contains chests of this kind and can be bought now. Null if there is none.
    std::shared_ptr<ShopProduct> GetChest(ChestQuality kind) const;
    /// The player's offers of this type. Contains special offers, too, which have their own popup instead of a card in
    /// the shop.
    ShopProducts GetOfferShopProducts(OfferType type) const;
    ShopProducts GetNewArrivals() const;
    void ResetNewArrivals(ShopProductType type);  // marks new products of the section as seen
    bool WasGoldPurchased() const;

    /// A product that sells exactly this amount of the resource for gold.
    std::shared_ptr<ShopProduct> GetResourceAcquiringProduct(ResourceType resource, int amount) const;
    /// Null if soldiers of this class aren't sold for real money.
    std::shared_ptr<InAppPurchaseProduct> GetRookieAcquiringProduct(SoldierClass soldierClass) const;

private:
    /// Products that depend on the same part of the player's state. They are recreated when it changes. If
    /// `WaitsForPurchase` is true, they aren't recreated while one of them is being bought.
    struct Family {
        std::function<ShopProducts()> Make;
        bool WaitsForPurchase = false;
        ShopProducts Products{};
        int Purchases = 0;  // running purchases
        Connection Links{};
    };
    void Update(Family& family);
    void Listen();

    GameContext::Entry<Shop> self_{*this};
    GameContext::Entry<RewardedVideoController> videos_{Videos};
    ShopSurroundings surroundings_;
    Family resources_, rooms_, groups_, powerUps_, chests_, inApp_;
    std::array<Family*, 6> families_{&resources_, &rooms_, &groups_, &powerUps_, &chests_, &inApp_};
    Connection links_;
};

inline Shop& TheShop() { return GameContext::Get<Shop>(); }

}  // namespace kestrova::shop

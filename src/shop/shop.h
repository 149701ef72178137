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

/// What the shop needs around it. All of it outlives the shop.
struct ShopSurroundings {
    model::Player& Player;
    networking::ComponentContainer& Components;
    std::function<std::string()> ServerName = [] { return std::string(); };
    std::function<bool()> IsProduction = [] { return false; };
};

/// Everything that the player can buy.
class Shop {
public:
    explicit Shop(ShopSurroundings surroundings);
    Shop(const Shop&) = delete;
    Shop& operator=(const Shop&) = delete;

    Event<> ProductsListUpdated;
    Event<> NewArrivalsUpdated;
    Event<> ProductAcquiringStarted;  // of any product; whether the player will have it is open

    shop::PurchaseDelivery PurchaseDelivery;
    shop::PurchaseNews PurchaseNews;
    PurchaseManager Purchases;
    RewardedVideoController Videos;
    VipSubscriptionAdvertisement VipOffers;
    OfferAdvertisementScheduler OfferAdvertisements;
    shop::GoldIncome GoldIncome;
    /// Nobody sells to a beginner, nor in the visit in which he has learnt the last of it: this is settled when he first
    /// comes to his base.
    std::optional<bool> IsPlayerBuyer;

    /// In the order in which the cards stand.
    ShopProducts GetShopProducts(ShopProductType type) const;
    /// Those of the kind, also if they are sold in a popup of their own.
    ShopProducts GetOffers(OfferType type) const;
    ShopProducts GetNewArrivals() const;
    void ResetNewArrivals(ShopProductType type);  // the player has seen them
    bool WasGoldPurchased() const;

    /// As much of it as the player lacks, for gold.
    std::shared_ptr<ShopProduct> GetResourceAcquiringProduct(ResourceType resource, int amount) const;
    /// None: such a soldier is not sold for real money.
    std::shared_ptr<InAppPurchaseProduct> GetRookieAcquiringProduct(SoldierClass soldierClass) const;

private:
    /// The products of one part of the game, made anew when it changes. One of them that is being bought may hold that
    /// back until it is the player's.
    struct Family {
        std::function<ShopProducts()> Make;
        bool WaitsForPurchase = false;
        ShopProducts Products{};
        int Purchases = 0;  // on their way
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

/// The one of the running game.
inline Shop& TheShop() { return GameContext::Get<Shop>(); }

}  // namespace kestrova::shop

#pragma once

#include "model/shop/offers.h"
#include "records/army_data.h"
#include "shop/products/in_app_purchase_product.h"

namespace kestrova::shop {

/// A personal offer for real money and for a limited time: soldiers, skills or resources.
class OfferProduct : public InAppPurchaseProduct {
public:
    OfferProduct(PurchaseManager& purchases, const configuration::InAppPurchase& purchase,
                 std::string formattedPrice, const model::Offer& offer)
        : InAppPurchaseProduct(purchases, purchase, std::move(formattedPrice)), Offer(offer) {}

    const model::Offer Offer;

    std::string Name() const override;
    ProductLook Look() const override;
    std::string Summary() const;
    /// False if the server names no picture, or one that this version of the game lacks.
    bool HasPictureFromServer() const;
    /// Special offers have their own popup instead of a card in the shop.
    bool IsVisible() const override { return Offer.Type != OfferType::Special; }
    std::vector<int> SortKey() const override;
    PlayerReward Gain() const override { return Offer.Reward; }

protected:
    void Acquired() override;

private:
    std::string Picture() const;
    void GreetNewcomer() const;
};

/// The soldier in a reward, with the weapon that he brings. Empty if the reward contains no soldier.
std::optional<model::AbstractSoldierData> SoldierIn(const PlayerReward& reward);

/// The amount as text. Gold is followed by the player's multiplier.
std::string AmountOf(ResourceType resource, int amount);

}  // namespace kestrova::shop

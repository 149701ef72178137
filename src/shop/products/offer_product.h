#pragma once

#include "model/shop/offers.h"
#include "records/army_data.h"
#include "shop/products/in_app_purchase_product.h"

namespace kestrova::shop {

/// One of the player's offers: soldiers, cards or resources, for a short time.
class OfferProduct : public InAppPurchaseProduct {
public:
    OfferProduct(PurchaseManager& purchases, const configuration::InAppPurchase& purchase,
                 std::string formattedPrice, const model::Offer& offer)
        : InAppPurchaseProduct(purchases, purchase, std::move(formattedPrice)), Offer(offer) {}

    const model::Offer Offer;

    std::string Name() const override;
    ProductLook Look() const override;
    std::string Praise() const;
    /// False also for a picture that this version of the game does not have.
    bool HasPictureFromServer() const;
    /// Special offers have a popup of their own.
    bool IsVisible() const override { return Offer.Type != OfferType::Special; }
    std::vector<int> Place() const override;
    PlayerReward Gain() const override { return Offer.Reward; }

protected:
    void Acquired() override;

private:
    std::string Picture() const;
    void GreetNewcomer() const;
};

/// Who comes with it, holding the weapon that he brings. None: nobody.
std::optional<model::AbstractSoldierData> SoldierIn(const PlayerReward& reward);

/// As the player gets it: gold with what his multiplier makes of it.
std::string AmountOf(ResourceType resource, int amount);

}  // namespace kestrova::shop

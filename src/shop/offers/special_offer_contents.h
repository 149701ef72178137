#pragma once

#include "records/army_data.h"
#include "shop/products/offer_product.h"

namespace kestrova::shop {

/// One thing that a special offer contains.
struct SpecialOfferContent {
    std::string Icon;    // a sprite
    std::string Ground;  // behind it; empty: none
    std::string Text;
    std::string Name{};  // or how much it is
    bool IsNew = false;
    bool IsSoldier = false;
};

/// How a special offer is praised.
struct SpecialOfferLook {
    std::string Caption, ShortDescription, Description;
    std::optional<model::AbstractSoldierData> Soldier;  // who comes, with the weapon that he brings
    std::vector<SpecialOfferContent> Contents;
};
SpecialOfferLook LookOf(const OfferProduct& offer);

/// What the front page has room for: three things, and a chest that stands for all others. The soldier, who takes one of
/// the places, has a picture of his own.
std::vector<SpecialOfferContent> ChoosePreviews(const SpecialOfferLook& look);

}  // namespace kestrova::shop

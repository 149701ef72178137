#pragma once

#include "records/army_data.h"
#include "shop/products/offer_product.h"

namespace kestrova::shop {

/// One part of a special offer: a soldier, a skill, an improvement or a resource.
struct SpecialOfferContent {
    std::string Icon;    // name of a sprite
    std::string Ground;  // sprite behind the icon; empty: none
    std::string Text;
    std::string Name{};  // for a resource, its amount; empty for other contents
    bool IsNew = false;
    bool IsSoldier = false;
};

/// The texts and contents that PopupSpecialOffer shows.
struct SpecialOfferLook {
    std::string Caption, ShortDescription, Description;
    std::optional<model::AbstractSoldierData> Soldier;  // the offered soldier; empty: none
    std::vector<SpecialOfferContent> Contents;
};
SpecialOfferLook LookOf(const OfferProduct& offer);

/// Chooses the contents for the first page. If there are more than four, a chest replaces all from the fourth on. The
/// soldier is left out, since the page already shows him.
std::vector<SpecialOfferContent> ChoosePreviews(const SpecialOfferLook& look);

}  // namespace kestrova::shop

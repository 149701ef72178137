#include "shop/products/viewed_products.h"

#include "foundation/constants.h"
#include "foundation/json/register_record.h"
#include "model/player/player.h"
#include "platform/platform.h"

namespace kestrova::shop {

inline constexpr RecordSpaceName RecordSpace{"Kestrova.Shop", "Kestrova"};

struct NewArrivalViewedMarker {
    RECORD(NewArrivalViewedMarker)
    FIELD(std::string, PlayerId)
    FIELD(Ref<ShopNewArrivalIdentity>, NewArrivalIdentity)
};

REGISTER_RECORD(ShopNewArrivalIdentity)
REGISTER_RECORD(RoomImprovementNewArrivalIdentity)
REGISTER_RECORD(ArsenalExtraSlotsNewArrivalIdentity)
REGISTER_RECORD(ChestNewArrivalIdentity)
REGISTER_RECORD(NewArrivalViewedMarker)

using Markers = std::vector<NewArrivalViewedMarker>;
static constexpr const char* key = Constants::PlayerPrefsKeys::SHOP_NEW_ARRIVALS_PLAYER_PREFS;

bool RoomImprovementNewArrivalIdentity::IsNewerThan(const ShopNewArrivalIdentity& other) const {
    const auto* const same = dynamic_cast<const RoomImprovementNewArrivalIdentity*>(&other);
    return same && same->ImprovementName == ImprovementName && same->ImprovementLevel < ImprovementLevel;
}

/// Chests arrive several times a day. If earlier arrivals weren't removed, they would fill the preferences, which are
/// read each time the shop shows its tabs.
bool ChestNewArrivalIdentity::IsNewerThan(const ShopNewArrivalIdentity& other) const {
    const auto* const same = dynamic_cast<const ChestNewArrivalIdentity*>(&other);
    return same && same->ChestProviderId == ChestProviderId && same->LastCollectedAt < LastCollectedAt;
}

static Markers Load() {
    return Platform::Get().Preferences->GetObject<Markers>(
        key, "Exception while deserializing the list of shop's new arrivals: {0}");
}

static NewArrivalViewedMarker MarkerOf(const Ref<ShopNewArrivalIdentity>& identity) {
    if (!identity)
        throw ArgumentNullError("Argument 'ShopNewArrivalIdentity' can't be null.", "ShopNewArrivalIdentity");
    NewArrivalViewedMarker marker;
    marker.PlayerId = model::ThePlayer().Id();
    marker.NewArrivalIdentity = identity;
    return marker;
}

bool IsViewed(const Ref<ShopNewArrivalIdentity>& identity) {
    const std::string wanted = ToJson(MarkerOf(identity));
    return std::ranges::any_of(Load(),
                               [&](const NewArrivalViewedMarker& each) { return ToJson(each) == wanted; });
}

void StoreViewed(const Ref<ShopNewArrivalIdentity>& identity) {
    const NewArrivalViewedMarker marker = MarkerOf(identity);
    Markers markers = Load();
    std::erase_if(markers, [&](const NewArrivalViewedMarker& each) {
        return each.PlayerId == marker.PlayerId && each.NewArrivalIdentity &&
               identity->IsNewerThan(*each.NewArrivalIdentity);
    });
    markers.push_back(marker);
    Platform::Get().Preferences->SetObject(key, markers);
}

}  // namespace kestrova::shop

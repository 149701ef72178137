#pragma once

#include "foundation/date_time.h"
#include "foundation/game/room.h"
#include "foundation/json/record.h"

namespace kestrova::shop {

/// Identifies a new arrival in the shop. The device stores it once the player has seen the arrival.
struct ShopNewArrivalIdentity {
    ABSTRACT_RECORD(ShopNewArrivalIdentity)
    virtual ~ShopNewArrivalIdentity() = default;
    /// Whether this arrival replaces the given one, which then needn't be stored any longer.
    virtual bool IsNewerThan(const ShopNewArrivalIdentity&) const { return false; }
};
struct RoomImprovementNewArrivalIdentity : ShopNewArrivalIdentity {
    RECORD(RoomImprovementNewArrivalIdentity, ShopNewArrivalIdentity)
    FIELD(RoomImprovementName, ImprovementName)
    FIELD(int, ImprovementLevel)
    bool IsNewerThan(const ShopNewArrivalIdentity& other) const override;
};
struct ArsenalExtraSlotsNewArrivalIdentity : ShopNewArrivalIdentity {
    RECORD(ArsenalExtraSlotsNewArrivalIdentity, ShopNewArrivalIdentity)
};
struct ChestNewArrivalIdentity : ShopNewArrivalIdentity {
    RECORD(ChestNewArrivalIdentity, ShopNewArrivalIdentity)
    FIELD(std::string, ChestProviderId)
    FIELD(DateTime, LastCollectedAt)
    bool IsNewerThan(const ShopNewArrivalIdentity& other) const override;
};

// Both functions use the arrivals that the logged-in player has seen on this device.
bool IsViewed(const Ref<ShopNewArrivalIdentity>& identity);
void StoreViewed(const Ref<ShopNewArrivalIdentity>& identity);

}  // namespace kestrova::shop

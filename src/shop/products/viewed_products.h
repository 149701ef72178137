#pragma once

#include "foundation/date_time.h"
#include "foundation/game/room.h"
#include "foundation/json/record.h"

namespace kestrova::shop {

/// Something new in the shop, as the device remembers that a player has seen it.
struct ShopNewArrivalIdentity {
    ABSTRACT_RECORD(ShopNewArrivalIdentity)
    virtual ~ShopNewArrivalIdentity() = default;
    /// There is no need to remember the other one any longer.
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

// By the player who plays now.
bool IsViewed(const Ref<ShopNewArrivalIdentity>& identity);
void StoreViewed(const Ref<ShopNewArrivalIdentity>& identity);

}  // namespace kestrova::shop

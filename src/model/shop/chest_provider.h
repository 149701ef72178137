#pragma once

#include "foundation/game/price.h"
#include "records/shop_data.h"

namespace kestrova::model {

class PlayerResources;

/// A source of chests in the shop. Some providers have free chests at intervals, others sell chests only at intervals.
/// Immutable: new data from the server replace the object.
class ChestProvider {
public:
    ChestProvider(const AnyChestProviderData& data, const PlayerResources& resources);

    const std::string& Id() const;
    ChestQuality Quality() const;
    int ChestCount() const;  // number of chests for one price
    Price CurrentPrice() const;
    bool CanSupply() const;

    bool IsFree() const;
    /// Whether free or paid chests are limited in time.
    bool IsLimited() const { return !std::holds_alternative<ChestProviderData>(data_); }
    bool IsSometimesFree() const;
    bool IsDaily() const { return std::holds_alternative<DailyLimitedFreeChestProviderData>(data_); }
    DateTime LastCollectedAt() const;  // also for bought chests; not set for unlimited providers
    /// When the next chest is free or can be bought. Empty if that does not depend on time.
    std::optional<DateTime> NextAvailableAt() const;
    TimeSpan TimeRemaining() const;                      // until NextAvailableAt
    const SimpleTimer& Timer() const { return timer_; }  // runs until NextAvailableAt

    // Only for providers with a daily number of free chests.
    int FreeCollectedToday() const;

private:
    AnyChestProviderData data_;
    const PlayerResources& resources_;
    SimpleTimer timer_;
};

}  // namespace kestrova::model

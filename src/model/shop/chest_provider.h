#pragma once

#include "foundation/game/price.h"
#include "records/shop_data.h"

namespace kestrova::model {

class PlayerResources;

/// Sells or gives away chests in the shop. Some providers have a free chest from time to time, others must wait between
/// two sales. The object never changes: new data from the server create a new one.
class ChestProvider {
public:
    ChestProvider(const AnyChestProviderData& data, const PlayerResources& resources);

    const std::string& Id() const;
    ChestQuality Quality() const;
    int ChestCount() const;  // number of chests that the player gets at once
    Price CurrentPrice() const;
    bool CanSupply() const;

    bool IsFree() const;
    /// Whether the provider has a waiting time, either between free chests or between sales.
    bool IsLimited() const { return !std::holds_alternative<ChestProviderData>(data_); }
    bool IsSometimesFree() const;
    bool IsDaily() const { return std::holds_alternative<DailyLimitedFreeChestProviderData>(data_); }
    /// Time of the last free chest or limited sale; not set for unlimited providers
    DateTime LastCollectedAt() const;
    /// When the next free chest is available or, if the sales are limited, when the next chest can be bought. Empty for
    /// unlimited providers.
    std::optional<DateTime> NextAvailableAt() const;
    TimeSpan TimeRemaining() const;                      // until NextAvailableAt
    const SimpleTimer& Timer() const { return timer_; }  // runs until NextAvailableAt

    // The number of free chests that the player got today. 0 for providers without a daily limit.
    int FreeCollectedToday() const;

private:
    AnyChestProviderData data_;
    const PlayerResources& resources_;
    SimpleTimer timer_;
};

}  // namespace kestrova::model

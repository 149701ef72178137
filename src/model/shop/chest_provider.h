#pragma once

#include "foundation/game/price.h"
#include "records/shop_data.h"

namespace kestrova::model {

class PlayerResources;

/// Where the shop's chests come from. Some are free now and then, some can be bought only now and then. It stays as it
/// was made: the next answer brings another one.
class ChestProvider {
public:
    ChestProvider(const AnyChestProviderData& data, const PlayerResources& resources);

    const std::string& Id() const;
    ChestQuality Quality() const;
    int ChestCount() const;  // for one price
    Price CurrentPrice() const;
    bool CanSupply() const;

    bool IsFree() const;
    /// In one way or another.
    bool IsLimited() const { return !std::holds_alternative<ChestProviderData>(data_); }
    bool IsSometimesFree() const;
    bool IsDaily() const { return std::holds_alternative<DailyLimitedFreeChestProviderData>(data_); }
    DateTime LastCollectedAt() const;  // or bought; not set where that does not matter
    /// When it will be free, or can be bought, again. None: nothing changes.
    std::optional<DateTime> NextAvailableAt() const;
    TimeSpan TimeRemaining() const;                      // until then
    const SimpleTimer& Timer() const { return timer_; }  // the same, running

    // Of those that give some chests a day.
    int FreeCollectedToday() const;

private:
    AnyChestProviderData data_;
    const PlayerResources& resources_;
    SimpleTimer timer_;
};

}  // namespace kestrova::model

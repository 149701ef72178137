#include "model/shop/chest_provider.h"

#include "configuration/game_config_provider.h"
#include "foundation/server_time.h"
#include "model/player/player_resources.h"

namespace kestrova::model {

ChestProvider::ChestProvider(const AnyChestProviderData& data, const PlayerResources& resources)
    : data_(data), resources_(resources), timer_(SimpleTimer::Create(TimeRemaining())) {}

const std::string& ChestProvider::Id() const {
    return std::visit([](const ChestProviderData& data) -> const std::string& { return data.Id; }, data_);
}
ChestQuality ChestProvider::Quality() const { return GameConfigProvider().GetChestQuality(Id()); }
int ChestProvider::ChestCount() const { return GameConfigProvider().GetChestCount(Id()); }

int ChestProvider::FreeCollectedToday() const {
    const auto* daily = std::get_if<DailyLimitedFreeChestProviderData>(&data_);
    if (!daily || ServerTime::UtcNow().Date() - daily->LastFreeCollectedAt.Date() >= TimeSpan::Days(1))
        return 0;
    return daily->FreeCollectedToday;
}

std::optional<DateTime> ChestProvider::NextAvailableAt() const {
    const GameConfigProvider rules;
    if (const auto* paid = std::get_if<LimitedPaidChestProviderData>(&data_))
        return paid->LastPurchasedAt + rules.GetLimitedPaidChestAvailabilityInterval(Id());
    if (const auto* free = std::get_if<LimitedFreeChestProviderData>(&data_))
        return free->LastFreeCollectedAt + rules.GetLimitedFreeChestPaidTimeout(Id());
    if (const auto* daily = std::get_if<DailyLimitedFreeChestProviderData>(&data_))
        return FreeCollectedToday() < rules.GetDailyLimitForFreeChest(Id())
                   ? daily->LastFreeCollectedAt + rules.GetLimitedFreeChestPaidTimeout(Id())
                   : ServerTime::UtcNow().Date() + TimeSpan::Days(1);
    return {};
}
TimeSpan ChestProvider::TimeRemaining() const {
    const auto next = NextAvailableAt();
    return next ? std::max(*next - ServerTime::UtcNow(), TimeSpan()) : TimeSpan();
}

bool ChestProvider::IsSometimesFree() const {
    return std::holds_alternative<LimitedFreeChestProviderData>(data_) || IsDaily();
}
bool ChestProvider::IsFree() const { return IsSometimesFree() && TimeRemaining() == TimeSpan(); }
DateTime ChestProvider::LastCollectedAt() const {
    if (const auto* paid = std::get_if<LimitedPaidChestProviderData>(&data_)) return paid->LastPurchasedAt;
    if (const auto* free = std::get_if<LimitedFreeChestProviderData>(&data_))
        return free->LastFreeCollectedAt;
    if (const auto* daily = std::get_if<DailyLimitedFreeChestProviderData>(&data_))
        return daily->LastFreeCollectedAt;
    return {};
}
Price ChestProvider::CurrentPrice() const {
    return IsFree() ? Price() : Price::FromPlayerResource(GameConfigProvider().GetPaidChestPrice(Id()));
}
bool ChestProvider::CanSupply() const {
    const bool isResting =
        std::holds_alternative<LimitedPaidChestProviderData>(data_) && TimeRemaining() > TimeSpan();
    return !isResting && resources_.CanCoverPrice(CurrentPrice());
}

}  // namespace kestrova::model

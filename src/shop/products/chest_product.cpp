#include "shop/products/chest_product.h"

#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "foundation/game/chest_qualities.h"
#include "model/player/player.h"
#include "shop/products/product_pictures.h"
#include "shop/products/viewed_products.h"
#include "ui/rewards/chest.h"
#include "ui/show/payment.h"
#include "ui/text/loc.h"
#include "ui/text/time_format.h"

namespace kestrova::shop {

using ui::Loc::GetFormattedTranslation, ui::Loc::GetTranslation;

std::string ChestProduct::Name() const { return GetTranslation("PopupShop", Id + "ProductName"); }

bool ChestProduct::IsVisible() const {
    return GameConfigProvider().IsChestProductVisible(Id, Player().Campaign.CurrentMissionId());
}

std::string ChestProduct::Describe() const {
    const TimeSpan remaining = provider_.TimeRemaining();
    const int limit = provider_.IsDaily() ? GameConfigProvider().GetDailyLimitForFreeChest(Id) : 0;
    const int taken = provider_.FreeCollectedToday();
    if (remaining > TimeSpan() && (!provider_.IsDaily() || taken < limit))
        return GetFormattedTranslation(
            "PopupShop", Id + "TimerDescription",
            ToFormattedString(remaining, ui::TimeSpanStringFormat::ShortCoupleTimeComponent));
    if (provider_.IsDaily())
        return GetFormattedTranslation("PopupShop", Id + "CountDescription", taken, limit);
    return GetTranslation("PopupShop", Id + "DefaultDescription");
}

ProductLook ChestProduct::Look() const {
    const GameConfigProvider rules;
    const bool isResting = IsResting();
    ProductLook look{.Picture = GetChestIconName(provider_.Quality()),
                     .Value = ChestsCount() > 1 ? "x" + std::to_string(ChestsCount()) : "",
                     .Description = Describe(),
                     .Discount = isResting ? 0 : rules.GetChestDiscount(Id),
                     .Labels = rules.GetShopLabels(Id)};
    if (const ui::Chest& chest = ui::Chest::Of(provider_.Quality()); chest.IsSold)
        look.Ground = chest.Rows.front();
    if (isResting) {
        look.Description = GetTranslation("PopupShop", "LockedChestProductDescription");
        look.Obstacle =
            ToFormattedString(provider_.TimeRemaining(), ui::TimeSpanStringFormat::ShortCoupleTimeComponent);
    }
    return look;
}

std::vector<int> ChestProduct::SortKey() const {
    if (provider_.IsDaily()) return {10};
    if (provider_.IsSometimesFree()) return {11};
    if (provider_.IsLimited()) return {13};
    return {provider_.Quality() == ChestQuality::Elite ? 12 : 14};
}

bool ChestProduct::IsResting() const {
    return provider_.IsLimited() && !provider_.IsSometimesFree() && provider_.TimeRemaining() > TimeSpan();
}

Ref<ShopNewArrivalIdentity> ChestProduct::NewArrivalIdentity() const {
    if (!provider_.IsLimited() || provider_.TimeRemaining() > TimeSpan()) return {};
    const auto identity = New<ChestNewArrivalIdentity>();
    identity->ChestProviderId = Id;
    identity->LastCollectedAt = provider_.LastCollectedAt();
    return identity;
}

ui::Question ChestProduct::Question() const {
    if (Price().IsZero()) return {};
    return {.Title = GetTranslation("PopupConfirm", "ChestBuyTitle"),
            .Message = ui::GetPaymentQuestion(Name(), Price())};
}

std::string ChestProduct::Hint() const {
    if (!IsResting()) return {};
    return GetFormattedTranslation(
        "Hints", "LimitedChestProductUnavailable",
        ToFormattedString(provider_.TimeRemaining(),
                          ui::TimeSpanStringFormat::ShortCoupleTimeComponentTrimmed));
}

void ChestProduct::StartAcquiring() {
    answers_ = Player().ChestProgress.SupplySucceeded.Once([this] { Finish(true); });
    if (!Player().ChestProgress.SupplyChests(Id)) Finish(false);
}

/// Price() is what the player has paid: provider_ is a copy from before the purchase.
void ChestProduct::Acquired() {
    using namespace AnalyticLogger;
    const kestrova::Price price = Price();
    const int paid = price.Amount.ToInt32();
    const bool isPack = ChestsCount() > 1;
    LogProductPurchase("Chest", Id, 0, paid, price.Type == PriceType::Gold ? paid : 0);
    LogChestPurchase(Id, price.Amount);
    if (price.Type == PriceType::Stars) {
        LogStarsSpent(isPack ? StarsSpentReason::ChestPack : StarsSpentReason::Chest, paid);
        LogStarCurrency(EnumName(provider_.Quality()), -paid, CurrencySourceCategory::Chest,
                        Screen::ShopChest);
    } else if (price.Type == PriceType::Gold) {
        LogCoinsSpent(isPack ? CoinsSpentReason::ChestPack : CoinsSpentReason::Chest, paid);
        LogHardCurrency(EnumName(provider_.Quality()), -paid, CurrencySourceCategory::Chest,
                        Screen::ShopChest);
    }
}

}  // namespace kestrova::shop

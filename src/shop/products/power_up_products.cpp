#include "shop/products/power_up_products.h"

#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "model/player/player.h"
#include "shop/products/viewed_products.h"
#include "ui/text/loc.h"
#include "ui/text/time_format.h"

namespace kestrova::shop {

using ui::Loc::GetFormattedTranslation, ui::Loc::GetTranslation;
using enum ui::TimeSpanStringFormat;

Price VipSubscriptionProduct::Price() const {
    const bool isRenewal = Player().VipSubscription().IsActive();
    return kestrova::Price::FromMoney(isRenewal ? config_.DiscountPrice : config_.RegularPrice);
}
std::string VipSubscriptionProduct::Name() const { return GetTranslation("PopupShop", Id); }

ProductLook VipSubscriptionProduct::Look() const {
    const bool isRenewal = Player().VipSubscription().IsActive();
    return {.Picture = "VIPBadge",
            .Ground = Color::Named("vip-ground"),
            .Value =
                (isRenewal ? "+" : "") + ToFormattedString(config_.Duration, ShortCoupleTimeComponentTrimmed),
            .Description = GetFormattedTranslation(
                "PopupShop", isRenewal ? "VipSubscriptionRenewDescription" : "VipSubscriptionDescription",
                ToFormattedString(config_.Duration, LongSingleTimeComponent)),
            .Badge = config_.IsAutoBattleAvailable ? "SpeedUpAuto" : "SpeedUp",
            .Back = GetTranslation("PopupShop", "VipSubscriptionInfo")};
}

ui::Question VipSubscriptionProduct::Question() const {
    const std::string kind = Player().VipSubscription().IsActive() ? "SubscriptionExtend" : "SubscriptionBuy";
    return {.Title = GetTranslation("PopupConfirm", kind + "Title"),
            .Message = GetFormattedTranslation("PopupConfirm", kind + "Text", Name(), Price().Formatted)};
}

void VipSubscriptionProduct::StartAcquiring() {
    paid_ = Price().Amount.ToInt32();
    answers_ = Player().VipSubscriptionChanged.Connect([this] {
        // If it's inactive, the previous subscription has just ended.
        if (Player().VipSubscription().IsActive()) Finish(true);
    });
    if (!Player().AddVipSubscription(Id)) Finish(false);
}

void VipSubscriptionProduct::Acquired() {
    AnalyticLogger::LogProductPurchase("VIP", Id, 0, 0, paid_);
    AnalyticLogger::LogVipSubscription(config_.Duration,
                                       AnalyticLogger::VipSubscriptionActivationSource::shop);
}

Price UnlockArsenalExtraSlotsProduct::Price() const {
    return kestrova::Price::FromMoney(GameConfigProvider().GetArsenalExtraSlotsPrice());
}
std::string UnlockArsenalExtraSlotsProduct::Name() const {
    return GetTranslation("PopupShop", "ArsenalExtraSlotsName");
}

ProductLook UnlockArsenalExtraSlotsProduct::Look() const {
    return {.Picture = "ArsenalExtraSlots",
            .Value = "+" + std::to_string(GameConfigProvider().GetArsenalExtraSlotsCount()),
            .Description = GetTranslation("PopupShop", "ArsenalExtraSlotsDescription"),
            .Back = GetTranslation("PopupShop", "ArsenalExtraSlotsInfo")};
}

Ref<ShopNewArrivalIdentity> UnlockArsenalExtraSlotsProduct::NewArrivalIdentity() const {
    if (!Player().Army.Arsenal.IsUpgradeRequirementSatisfied()) return {};
    return New<ArsenalExtraSlotsNewArrivalIdentity>();
}

ui::Question UnlockArsenalExtraSlotsProduct::Question() const {
    return {.Title = GetTranslation("PopupConfirm", "ArsenalExtraSlotsBuyTitle"),
            .Message = GetFormattedTranslation("PopupConfirm", "ArsenalExtraSlotsBuyText", Name(),
                                               Price().Formatted)};
}

void UnlockArsenalExtraSlotsProduct::StartAcquiring() {
    answers_ = Player().Army.Arsenal.ArsenalExtraSlotsUnlocked.Once([this] { Finish(true); });
    if (!Player().Army.Arsenal.UnlockArsenalExtraSlots()) Finish(false);
}

void UnlockArsenalExtraSlotsProduct::Acquired() {
    AnalyticLogger::LogProductPurchase("UnlockArsenalExtraSlots", "UnlockArsenalExtraSlots", 0, 0,
                                       Price().Amount.ToInt32());
}

}  // namespace kestrova::shop

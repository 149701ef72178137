#include "shop/products/advertisement_product.h"

#include "configuration/game_config_provider.h"
#include "foundation/text_utils.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "shop/adverts/rewarded_video_controller.h"
#include "shop/products/resource_products.h"
#include "ui/text/loc.h"
#include "ui/text/time_format.h"

namespace kestrova::shop {

using ui::Loc::GetFormattedTranslation, ui::Loc::GetTranslation;

static RewardedVideoController& Videos() { return GameContext::Get<RewardedVideoController>(); }

bool AdvertisementProduct::CanAcquire() const {
    return Player().AdRewards.HasAvailableAdRewardTickets() && Videos().CanShowVideoAd(Placement);
}
std::string AdvertisementProduct::Hint() const {
    return GetTranslation("Hints", Player().AdRewards.HasAvailableAdRewardTickets()
                                       ? "RewardedVideoNotAvailable"
                                       : "BattlesRequiredAdHint");
}
std::string AdvertisementProduct::Obstacle() const {
    const model::AdRewards& rewards = Player().AdRewards;
    if (!rewards.HasAvailableAdRewardTickets())
        return GetFormattedTranslation("AdvertisementRewards", "RequiredBattlesCountText",
                                       rewards.RequiredBattlesCountForReceiptVideo());
    return CanAcquire() ? "" : GetTranslation("AdvertisementRewards", "NoVideo");
}
void AdvertisementProduct::StartAcquiring() {
    Videos().ShowRewardVideo(Placement, RewardArguments(),
                             [this, self = shared_from_this()](bool isRewarded) { Finish(isRewarded); });
}

int ResourceAdvertisementProduct::ResourceAmount() const {
    const GameConfigProvider rules;
    switch (Resource) {
        case ResourceType::Gold: return rules.GetShopGoldReward();
        case ResourceType::Cash: return rules.GetShopCashReward(DayIncomeCash());
        case ResourceType::SkillPoints: return rules.GetShopStarsReward();
        case ResourceType::SoldierXP: return rules.GetShopSoldierExperienceReward();
    }
    return 0;
}

std::string ResourceAdvertisementProduct::Name() const {
    return GetTranslation("AdvertisementRewards", Format("Advertisement{0}ShopProductName", Resource));
}

ProductLook ResourceAdvertisementProduct::Look() const {
    std::string amount = InGroupsOfThree(ResourceAmount());
    if (Resource == ResourceType::Gold) amount = WithGoldMultiplier(amount);
    return {.Picture = "VideoAd" + EnumName(Resource),
            .Ground = ColorOf(Resource),
            .Obstacle = Obstacle(),
            .Amount = GetFormattedTranslation(
                "AdvertisementRewards", Format("Advertisement{0}ShopProductDescription", Resource), amount)};
}

/// Places the video behind the products that sell the same resource.
std::vector<int> ResourceAdvertisementProduct::SortKey() const {
    return Resource == ResourceType::Gold ? std::vector{1, 1} : std::vector{2, int(Resource), 1};
}

std::string VipSubscriptionAdvertisementProduct::Name() const {
    return GetTranslation("AdvertisementRewards", "AdvertisementVipSubscriptionShopProductName");
}

ProductLook VipSubscriptionAdvertisementProduct::Look() const {
    const TimeSpan time = GameConfigProvider().GetVipSubscriptionRewardTime();
    return {.Picture = "VideoAdVip",
            .Ground = Color::Named("vip-ground"),
            .Value = "+" + ToFormattedString(time, ui::TimeSpanStringFormat::ShortCoupleTimeComponentTrimmed),
            .Description = GetFormattedTranslation(
                "PopupShop", "VipSubscriptionRenewDescription",
                ToFormattedString(time, ui::TimeSpanStringFormat::LongSingleTimeComponent)),
            .Obstacle = Player().VipSubscription().IsActive()
                            ? Obstacle()
                            : GetTranslation("AdvertisementRewards", "OnlyWithVip"),
            .Back = GetTranslation("PopupShop", "VipSubscriptionInfo")};
}

bool VipSubscriptionAdvertisementProduct::CanAcquire() const {
    return AdvertisementProduct::CanAcquire() && Player().VipSubscription().IsActive();
}
/// Tells a player without an active VIP subscription that a video can only extend one. If there is no video either,
/// Hint says so instead.
ui::Question VipSubscriptionAdvertisementProduct::Refusal() const {
    if (!AdvertisementProduct::CanAcquire()) return {};
    const auto text = [](const char* key) { return GetTranslation("PopupConfirm", key); };
    return {.Title = text("SubscriptionBuyTitle"),
            .Message = text("SubscriptionAdBuyText"),
            .ButtonText = text("DefaultEnterShopButton")};
}

}  // namespace kestrova::shop

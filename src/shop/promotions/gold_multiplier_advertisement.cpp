#include "shop/promotions/gold_multiplier_advertisement.h"

#include "analytics/analytic_events.h"
#include "foundation/constants.h"
#include "model/missions/battles_history.h"
#include "model/player/authorized_player_prefs.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "shop/information/product_information.h"
#include "shop/products/in_app_purchase_product.h"
#include "shop/shop.h"

namespace kestrova::shop {

namespace {

constexpr int PLAYER_IAP_TOTAL_USD_BREAKPOINT = 10;
constexpr TimeSpan day = TimeSpan::Days(1), contextInterval = TimeSpan::Days(3);

const char* DescriptionOf(GoldSource source) {
    switch (source) {
        case GoldSource::MissionReward: return "Mission Reward";
        case GoldSource::GoldPurchase: return "Gold Purchase";
        case GoldSource::BaseDefense: return "Defense Reward";
        case GoldSource::AdsGoldReward: return "Ads Gold Reward";
        case GoldSource::SocialNetworkConnect: return "Social Network Connect";
        case GoldSource::VipCampaignStageReward: return "VIP Campaign Chest Reward";
    }
    throw ArgumentError(Format("There is no gold multiplier advertisement context {0}", int(source)));
}

platform::Preferences& Preferences() { return *Platform::Get().Preferences; }

std::string AnyDateKey() {
    return model::AuthorizedPlayerPrefs::Key(Constants::PlayerPrefsKeys::MULTIPLIER_LAST_OFFER_DATE);
}
std::string KeyOf(const char* key, GoldSource source) {
    return model::AuthorizedPlayerPrefs::Key(std::string(key) + "_" + EnumName(source));
}
std::string DateKeyOf(GoldSource source) {
    return KeyOf(Constants::PlayerPrefsKeys::MULTIPLIER_LAST_OFFER_DATE, source);
}
std::string CountKeyOf(GoldSource source) {
    return KeyOf(Constants::PlayerPrefsKeys::MULTIPLIER_CONTEXT_ADS_COUNT, source);
}

bool WasShownWithin(TimeSpan span, const std::string& dateKey) {
    return Preferences().HasKey(dateKey) && UtcNow() - Preferences().GetDateTime(dateKey, {}) <= span;
}

/// Whether gold from this source may lead to an advertisement now. In the first 24 hours after the registration, only
/// bought gold does. Later each source leads to one advertisement a day at first, then to one in three days at most.
bool IsNeedShowAdvertisement(GoldSource source) {
    const bool isPurchase = source == GoldSource::GoldPurchase;
    const bool wasShownToday = WasShownWithin(day, DateKeyOf(source));
    if (UtcNow() - model::ThePlayer().Profile().RegistrationDate <= day) return isPurchase && !wasShownToday;
    const bool wasShownMuch = Preferences().GetInt(CountKeyOf(source)) > (isPurchase ? 1 : 0);
    if (!wasShownMuch) return !wasShownToday;
    return !WasShownWithin(day, AnyDateKey()) && !WasShownWithin(contextInterval, DateKeyOf(source));
}

/// The largest multiplier for players who have one or have spent at least 10 dollars, the smallest for others. Null if
/// the shop has none for the player.
std::shared_ptr<InAppPurchaseProduct> ChooseMultiplier() {
    std::vector<std::shared_ptr<InAppPurchaseProduct>> all;
    for (const auto& each : TheShop().GetShopProducts(ShopProductType::Resource))
        if (const auto product = std::dynamic_pointer_cast<InAppPurchaseProduct>(each);
            product &&
            product->Purchase.ContentType == configuration::InAppPurchaseContentType::GoldMultiplier)
            all.push_back(product);
    if (all.empty()) return nullptr;
    std::ranges::sort(all, {}, [](const auto& each) { return each->Purchase.GoldMultiplierContent; });
    const auto& player = model::ThePlayer();
    const bool paysWell = player.Profile().IAPTotalUSD >= Decimal(PLAYER_IAP_TOTAL_USD_BREAKPOINT) ||
                          player.RevenueMultiplier.IsMultiply();
    return paysWell ? all.back() : all.front();
}

}  // namespace

bool TryAdvertiseMultiplier(const ReceivedGold& received) {
    if (received.RawAmount < 1 || !IsNeedShowAdvertisement(received.Source)) return false;
    const auto multiplier = ChooseMultiplier();
    if (!multiplier) return false;
    ShowAdvertisement(GetMultiplierInfo(multiplier, received), [source = received.Source] {
        AnalyticLogger::LogGoldMultiplierAdvertisementAccept(DescriptionOf(source),
                                                             Preferences().GetInt(CountKeyOf(source)));
    });
    Preferences().SetDateTime(AnyDateKey(), UtcNow());
    Preferences().SetDateTime(DateKeyOf(received.Source), UtcNow());
    Preferences().SetInt(CountKeyOf(received.Source), Preferences().GetInt(CountKeyOf(received.Source)) + 1);
    return true;
}

GoldIncome::GoldIncome(model::Player& player) : player_(player) {
    for (const BattleType type : EnumValues<BattleType>())
        if (auto* const battles = player.FindLauncher(type))
            sources_ +=
                battles->BattleLogReceived.Connect([this](const model::BattleLogReceivedEventArgs& wave) {
                    const bool isLast = wave.Profile && !wave.Profile->BattlePreparingStateData;
                    if (isLast && wave.BattleData)
                        Add(GoldSource::MissionReward, wave.BattleData->TotalReward.Money.Real);
                });
    sources_ += player.VipCampaignChain.StageRewardCollected.Connect(
        [this](const PlayerReward& reward) { Add(GoldSource::VipCampaignStageReward, reward.Money.Real); });
    if (auto* const history = GameContext::Find<model::BattlesHistory>())
        sources_ +=
            history->DefenseRewardCollected.Connect([this](int gold) { Add(GoldSource::BaseDefense, gold); });
}

void GoldIncome::Add(GoldSource source, int gold) {
    if (gold > 0) received_.push_back({source, player_.RevenueMultiplier.DemultiplyGold(gold)});
}

bool GoldIncome::TryAdvertise() {
    return std::ranges::any_of(std::exchange(received_, {}), TryAdvertiseMultiplier);
}

}  // namespace kestrova::shop

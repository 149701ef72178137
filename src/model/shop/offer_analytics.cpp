#include "model/shop/offer_analytics.h"

#include "analytics/analytic_events.h"
#include "configuration/document/shop_config.h"
#include "configuration/game_config_provider.h"
#include "foundation/game/reward_utils.h"
#include "foundation/logger.h"
#include "foundation/text_utils.h"

#include <cmath>

namespace kestrova::model::OfferAnalytics {
namespace {

std::string GetSubtype(const OfferData& offer) {
    const PlayerReward& reward = offer.Reward;
    if (offer.Type == OfferType::Content) {
        if (!reward.SoldierClass) return "skills";
        return reward.Skills.empty() ? "soldier" : "soldierandskills";
    }
    if (offer.Type != OfferType::Resource) return "";
    if (reward.SkillPoints > 0 && reward.Money.Real > 0 && reward.Money.Virtual > 0) return "resourcepack";
    if (reward.Money.Virtual) return "cash";
    if (reward.SkillPoints) return "stars";
    return reward.Money.Real ? "gold" : "";
}

std::string GetContent(const OfferData& offer) {
    const PlayerReward& reward = offer.Reward;
    std::vector<std::string> texts;
    if (offer.Type == OfferType::Content) {
        if (reward.SoldierClass) texts.push_back(EnumName(*reward.SoldierClass));
        for (const SkillData& skill : GetUnwrappedSkills(reward)) texts.push_back(EnumName(skill.Name));
    } else if (offer.Type == OfferType::Resource) {
        const auto add = [&](const char* pattern, int amount) {
            if (amount) texts.push_back(Format(pattern, amount));
        };
        add("cash_{0}", reward.Money.Virtual);
        add("stars_{0}", reward.SkillPoints);
        add("gold_{0}", reward.Money.Real);
    }
    return ToLower(Join(texts, "/"));
}

double GetPrice(const OfferData& offer) {
    for (const auto& purchase : GameConfigProvider().GetPurchases())
        if (!purchase.OfferContent.empty() && purchase.OfferContent == offer.Id)
            return purchase.PriceUSD.ToDouble();
    return 0;
}

AnalyticLogger::Parameters Describe(const OfferData& offer) {
    AnalyticLogger::Parameters all = AnalyticLogger::CreatePlayerParameters();
    all.Add("offer_name", offer.Id);
    all.Add("offer_price", Format("{0:F2}", GetPrice(offer)));
    all.Add("offer_type", ToLower(EnumName(offer.Type)));
    all.Add("offer_subtype", GetSubtype(offer));
    all.Add("offer_content", GetContent(offer));
    all.Add("offer_duration", Format("{0}", int(std::ceil(offer.Timer.Duration.TotalSeconds()))));
    return all;
}

}  // namespace

void LogStarted(const OfferData& offer) {
    Logger::Log("LogOfferStarted name: " + offer.Id, DebugGroup::ANALYTIC_SYSTEM);
    AnalyticLogger::Parameters all = Describe(offer);
    all.Add("offer_action", "show");
    AnalyticLogger::LogEvent("offer", std::move(all));
}

void LogPurchased(const OfferData& offer, bool isInShop) {
    Logger::Log("LogOfferPurchased name: " + offer.Id, DebugGroup::ANALYTIC_SYSTEM);
    AnalyticLogger::Parameters all = Describe(offer);
    all.Add("offer_purchase_time", Format("{0}", int(std::ceil(offer.Timer.TimeRemaining().TotalSeconds()))));
    all.Add("offer_action", "purchase");
    all.Add("screen", isInShop ? "shop" : "popup");
    AnalyticLogger::LogEvent("offer", std::move(all));
}

}  // namespace kestrova::model::OfferAnalytics

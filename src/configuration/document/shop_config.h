#pragma once

#include "foundation/date_time.h"
#include "foundation/decimal.h"
#include "foundation/game/player_resource.h"
#include "foundation/game/skill_name.h"
#include "foundation/game/soldier.h"
#include "foundation/game/soldier_class.h"

namespace kestrova::configuration {

enum class SkillImprovementName : std::int32_t;

ENUM(InAppPurchaseType, Consumable, NonConsumable)
ENUM(InAppPurchaseContentType, Gold, GoldMultiplier, StarterPack, OfficerPack, XmasPack, SpringPack,
     SupplyPack, Offer, LegendaryPack, LegendarySoldier)
ENUM(SupplyPackName, Austria)
ENUM(ShopLabels, Sale, New, Hot, Popular)

/// A product that the platform's store sells for real money.
struct InAppPurchase {
    RECORD(InAppPurchase)
    FIELD(std::string, ProductId)
    FIELD(InAppPurchaseType, Type)
    FIELD(InAppPurchaseContentType, ContentType)
    FIELD(int, GoldContent)
    FIELD(double, GoldMultiplierContent)
    FIELD(SupplyPackName, SupplyPackContent)
    FIELD(std::string, OfferContent)
    FIELD(SoldierClass, LegendarySoldierContent)
    FIELD(Decimal, PriceUSD)
    FIELD(std::vector<int>, Months)  // in which the shop sells it, from 1 to 12; empty: always; 0: never
};

/// Cash, stars or experience sold for gold. The amount is calculated from the price.
struct ResourceProduct {
    RECORD(ResourceProduct)
    FIELD(std::string, Id)
    FIELD(std::string, Name)
    FIELD(std::string, Description)
    FIELD(kestrova::ResourceType, ResourceType)
    FIELD(Money, Price)
    FIELD(std::vector<ShopLabels>, Labels)
};

// How the shop shows its products: their discounts, labels and contents, and the mission from which on they are
// visible.
struct InAppPurchasePresentationConfig {
    RECORD(InAppPurchasePresentationConfig)
    FIELD(std::string, ProductId)
    FIELD(double, DiscountValuePercent)
    FIELD(std::vector<ShopLabels>, Labels)
};
struct StarterPackPresentationConfig : InAppPurchasePresentationConfig {
    RECORD(StarterPackPresentationConfig, InAppPurchasePresentationConfig)
    FIELD(int, GoldAmount)
    FIELD(int, CashInGoldAmount)
    FIELD(int, SkillPointsAmount)
    FIELD(int, SkillsCount)
    FIELD(std::string, VisibleFromCampaignMissionId)
};
struct SupplyPackPresentationConfig : InAppPurchasePresentationConfig {
    RECORD(SupplyPackPresentationConfig, InAppPurchasePresentationConfig)
    FIELD(int, GoldPerDayAmount)
    FIELD(int, DaysCount)
    FIELD(int, CashInGoldAmount)
    FIELD(int, SkillPointsAmount)
    FIELD(int, LegendarySkillsCount)
    FIELD(int, YellowSkillsCount)
    FIELD(int, GreenSkillsCount)
    FIELD(std::string, VisibleFromCampaignMissionId)
    FIELD(TimeSpan, OfferDuration)
};
struct ChestProviderPresentationConfig {
    RECORD(ChestProviderPresentationConfig)
    FIELD(std::string, ProviderId)
    FIELD(double, DiscountValuePercent)
    FIELD(std::string, VisibleFromCampaignMissionId)
    FIELD(std::vector<ShopLabels>, Labels)
};
struct ShopProductsPresentationConfig {
    RECORD(ShopProductsPresentationConfig)
    FIELD(std::vector<InAppPurchasePresentationConfig>, GoldPresentationConfig)
    FIELD(std::vector<InAppPurchasePresentationConfig>, GoldMultipliersPresentationConfig)
    FIELD(std::vector<StarterPackPresentationConfig>, StarterPacksPresentationConfig)
    FIELD(std::vector<SupplyPackPresentationConfig>, SupplyPacksPresentationConfig)
    FIELD(std::vector<ChestProviderPresentationConfig>, ChestProvidersPresentationConfig)
    FIELD(std::vector<InAppPurchasePresentationConfig>, OffersPresentationConfig)
    FIELD(std::vector<InAppPurchasePresentationConfig>, LegendarySoldiersPresentationConfig)
};

/// A part of a special offer's content. There is a derived record for each kind of content.
struct SpecialOfferContentConfig {
    ABSTRACT_RECORD(SpecialOfferContentConfig)
};
struct SoldierContentConfig : SpecialOfferContentConfig {
    RECORD(SoldierContentConfig, SpecialOfferContentConfig)
    FIELD(kestrova::SoldierClass, SoldierClass)
    FIELD(kestrova::SoldierGrade, SoldierGrade)
    FIELD(std::string, Description)
};
struct SkillContentConfig : SpecialOfferContentConfig {
    RECORD(SkillContentConfig, SpecialOfferContentConfig)
    FIELD(kestrova::SkillName, SkillName)
    FIELD(SkillGrade, Grade)
    FIELD(std::string, Description)
    FIELD(bool, IsNew)
};
struct SkillImprovementContentConfig : SpecialOfferContentConfig {
    RECORD(SkillImprovementContentConfig, SpecialOfferContentConfig)
    FIELD(configuration::SkillImprovementName, SkillImprovementName)
    FIELD(std::string, Description)
    FIELD(bool, IsNew)
};
struct ResourceContentConfig : SpecialOfferContentConfig {
    RECORD(ResourceContentConfig, SpecialOfferContentConfig)
    FIELD(kestrova::ResourceType, ResourceType)
    FIELD(int, Amount)
};

struct SpecialOfferPresentationConfig {
    RECORD(SpecialOfferPresentationConfig)
    FIELD(std::string, OfferId)
    FIELD(std::string, Caption)
    FIELD(std::string, ShortDesription)  // misspelt, because the server uses this name
    FIELD(std::string, Description)
    FIELD(std::vector<Ref<SpecialOfferContentConfig>>, ContentsConfig)
};

struct VipSubscriptionConfig {
    RECORD(VipSubscriptionConfig)
    FIELD(std::string, Id)
    FIELD(TimeSpan, Duration)
    FIELD(Money, RegularPrice)
    FIELD(Money, DiscountPrice)
    FIELD(double, DiscountValuePercent)
    FIELD(int, GymExtraCapacity)
    FIELD(double, GameRatingBonusPercent)
    FIELD(double, GameRatingKeepingPercent)
    FIELD(bool, IsAutoBattleAvailable)
    FIELD(bool, IsAvailableInShop)
};

/// How a reward for play time is shown. There is a derived record for each kind of reward.
struct IIngameTimeRewardConfig {
    ABSTRACT_RECORD(IIngameTimeRewardConfig)
    FIELD(std::string, IngameTimeRewardId)
    FIELD(std::string, IconName)
};
struct IngameTimeRegularCountableRewardConfig : IIngameTimeRewardConfig {
    RECORD(IngameTimeRegularCountableRewardConfig, IIngameTimeRewardConfig)
    FIELD(int, Count)
};
struct IngameTimeResourceRewardConfig : IIngameTimeRewardConfig {
    RECORD(IngameTimeResourceRewardConfig, IIngameTimeRewardConfig)
    FIELD(kestrova::ResourceType, ResourceType)
    FIELD(int, Count)
};
struct IngameTimeVipSubscriptionRewardConfig : IIngameTimeRewardConfig {
    RECORD(IngameTimeVipSubscriptionRewardConfig, IIngameTimeRewardConfig)
    FIELD(TimeSpan, Duration)
};

}  // namespace kestrova::configuration

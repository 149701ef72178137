#pragma once

#include "configuration/document/ad_config.h"
#include "configuration/document/base_config.h"
#include "configuration/document/chest_config.h"
#include "configuration/document/game_config.h"
#include "configuration/document/mission_config.h"
#include "configuration/document/price_config.h"
#include "configuration/document/shop_config.h"
#include "configuration/document/skill_config.h"
#include "configuration/document/social_config.h"
#include "configuration/document/soldier_config.h"
#include "configuration/document/tutorial_config.h"

namespace kestrova::configuration {

/// The configuration document from the server. It contains the numbers and tables of the game's rules. Use
/// GameConfigProvider to read it.
struct ClientConfig {
    RECORD(ClientConfig)
    FIELD(std::string, Version)
    FIELD(Ref<configuration::GameConfig>, GameConfig)
    FIELD(Ref<configuration::GenomeConfig>, GenomeConfig)
    FIELD(Ref<configuration::ArmyConfig>, ArmyConfig)
    FIELD(Ref<configuration::RecruitingFieldConfig>, RecruitingFieldConfig)
    FIELD(Ref<configuration::MilitaryBaseConfig>, MilitaryBaseConfig)
    FIELD(Ref<LinksConfig>, Links)
    FIELD(Ref<configuration::BasicPricesConfig>, BasicPricesConfig)
    FIELD(Ref<configuration::SocialConfig>, SocialConfig)
    FIELD(Ref<configuration::BossMissionConfig>, BossMissionConfig)
    FIELD(Ref<configuration::ChestProvidersConfig>, ChestProvidersConfig)
    FIELD(Ref<configuration::ShopProductsPresentationConfig>, ShopProductsPresentationConfig)
    FIELD(Ref<configuration::ContextAdvicesConfig>, ContextAdvicesConfig)
    FIELD(std::vector<SpecialOfferPresentationConfig>, SpecialOffersPresentationsConfig)
    FIELD(Ref<configuration::AdConfig>, AdConfig)
    FIELD(std::vector<SoldierLevelConfig>, SoldierLevelsConfig)
    FIELD(std::vector<SoldierGradeConfig>, SoldierGradesConfig)
    FIELD(std::vector<SoldierGradeImpactConfig>, SoldierGradeImpactsConfig)
    FIELD(std::vector<SoldierClassConfig>, SoldierClassesConfig)
    FIELD(std::vector<SkillLevelConfig>, SkillLevelsConfig)
    FIELD(std::vector<SkillPresentationConfig>, SkillsPresentationConfig)
    FIELD(std::vector<RankConfig>, RanksConfig)
    FIELD(std::vector<InAppPurchase>, Purchases)
    FIELD(std::vector<ResourceProduct>, ResourceProducts)
    FIELD(std::vector<TutorialPartConfig>, TutorialConfig)
    FIELD(std::vector<TutorialPartConfig>, ContextTutorialConfig)
    FIELD(std::vector<HealingTimeConfig>, HealingTimesConfig)
    FIELD(std::vector<TrainingNumberConfig>, TrainingNumbersConfig)
    FIELD(std::vector<VipSubscriptionConfig>, VipSubscriptionsConfig)
    FIELD(std::vector<SkillGradeConfig>, SkillGradesConfig)
    FIELD(std::vector<configuration::VipCampaignStagePresentationConfig>, VipCampaignStagePresentationConfig)
    FIELD(std::vector<CampaignConfig>, CampaignsConfig)
    FIELD(Ref<configuration::DailyBossMissionsConfig>, DailyBossMissionsConfig)
    FIELD(std::vector<ChestQualityConfig>, ChestsQualityConfig)
    FIELD(std::vector<ChestConfig>, ChestsConfig)
    FIELD(std::vector<SkillRewardsPackConfig>, SkillRewardsPacksConfig)
    FIELD(std::vector<ResourceRewardsPackConfig>, ResourceRewardsPacksConfig)
    FIELD(std::vector<VipSubscriptionRewardsPackConfig>, VipSubscriptionRewardsPacksConfig)
    FIELD(std::vector<LegendarySoldierConfig>, LegendarySoldiersConfigs)
    FIELD(Ref<configuration::LocalizationConfig>, LocalizationConfig)
    FIELD(std::vector<std::string>, GDPRCountries)
    FIELD(Ref<configuration::NotificationsConfig>, NotificationsConfig)
    FIELD(std::vector<Ref<IIngameTimeRewardConfig>>, IngameTimeRewardsPresentationConfig)

    /// The document in use. Throws InvalidOperationError before the first one is loaded.
    static Ref<ClientConfig> Current();
    /// Replaces the current document. The previous ones are never freed, because callers may hold references to their
    /// parts.
    static void SetCurrent(Ref<ClientConfig> config);
};

}  // namespace kestrova::configuration

namespace kestrova {
using configuration::ClientConfig;
}  // namespace kestrova

#pragma once

#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"

namespace kestrova {

/// The authored rules. Numbers that designers often change are fixed here, so that tests of other things can count on
/// them. The tests of the authored document itself read the real ones.
inline Ref<ClientConfig> ReadRulesForTests() {
    const Ref<ClientConfig> rules = configuration::ReadAuthoredDocument();
    rules->GameConfig->SkillPointsToBuySkill = 20;
    rules->ArmyConfig->FreeTrainingResetsCount = 1;
    rules->ArmyConfig->ArsenalExtraSlotsCount = 8;
    rules->BasicPricesConfig->FreePlayerRenamesCount = 1;

    configuration::AdConfig& videos = *rules->AdConfig;
    videos.AdTicketsDayLimit = 10;
    videos.AdPrice = videos.AdTicketsForBattle = 1;
    for (const Ref<configuration::AdRewardConfig>& each : videos.AdRewardsConfig) {
        if (const auto supply = each.As<configuration::BattleConsumableAdRewardConfig>())
            supply->BattleLimit = 1, supply->InitAdvance = 3;
        if (const auto time = each.As<configuration::TimeAdRewardConfig>())
            time->RewardIntervalMax = time->Name == configuration::AdRewardName::TrainSoldier ||
                                              time->Name == configuration::AdRewardName::HealSoldier
                                          ? TimeSpan::Minutes(30)
                                          : TimeSpan::Hours(1);
        if (const auto resource = each.As<configuration::ResourceAdRewardConfig>())
            resource->RewardInGoldMax = 5;
    }

    configuration::SocialConfig& social = *rules->SocialConfig;
    social.ConnectReward = {20, 0};
    social.FriendsSoldierHelpSkillPointsReward = 5;

    configuration::ChestProvidersConfig& chests = *rules->ChestProvidersConfig;
    for (auto& each : chests.DailyLimitedFreeChestProviders) {
        each.ChestPrice.SkillPoints = 20;
        each.PaidTimeout = TimeSpan::Hours(4);
        each.ChestLimit = 3;
    }
    for (auto& each : chests.LimitedFreeChestProviders) each.PaidTimeout = TimeSpan::Hours(20);
    for (auto& each : chests.LimitedPaidChestProviders) {
        each.ChestPrice.Money = {90, 0};
        each.AvailabilityInterval = TimeSpan::Hours(156);
    }
    for (auto& each : chests.UnlimitedPaidChestProviders)
        if (each.Id == "EliteChest") each.ChestPrice.Money = {150, 0};

    const int days[] = {1, 7, 30, 3};
    for (std::size_t i = 0; i < std::size(days) && i < rules->VipSubscriptionsConfig.size(); ++i)
        rules->VipSubscriptionsConfig[i].Duration = TimeSpan::Days(days[i]);
    return rules;
}

inline const Ref<ClientConfig>& RulesForTests() {
    static const Ref<ClientConfig> rules = ReadRulesForTests();
    return rules;
}

}  // namespace kestrova

#include "configuration/document/client_config.h"
#include "foundation/json/json.h"

#include <gtest/gtest.h>

namespace kestrova::configuration {

TEST(ClientConfig, PolymorphicEntriesKeepTheirTypeInJson) {
    const auto read = FromJson<ClientConfig>(
        R"({"AdConfig":{"AdRewardsConfig":[
                {"$type":"Lumbrook.Kestrova.Common.Configuration.BattleBonusAdRewardConfig, Lumbrook.Kestrova.Common",
                 "Name":6,"BonusDropConfig":{"3":0.5}},
                {"Name":1,"InitAdvance":2}]},
            "IngameTimeRewardsPresentationConfig":[
                {"$type":"Lumbrook.Kestrova.Common.Configuration.Presentation.IngameTimeVipSubscriptionRewardConfig, Lumbrook.Kestrova.Common",
                 "IconName":"Vip","Duration":"1.00:00:00"}],
            "Unknown":{"HasBonuses":true}})");
    const ClientConfig same = FromJson<ClientConfig>(ToJson(read));
    const auto& rewards = same.AdConfig->AdRewardsConfig;
    ASSERT_EQ(rewards.size(), 2u);
    EXPECT_EQ(rewards[0].As<BattleBonusAdRewardConfig>()->BonusDropConfig.At(3), 0.5);
    EXPECT_FALSE(rewards[1].As<BattleBonusAdRewardConfig>());
    EXPECT_EQ(rewards[1]->InitAdvance, 2);
    const auto vip =
        same.IngameTimeRewardsPresentationConfig.at(0).As<IngameTimeVipSubscriptionRewardConfig>();
    EXPECT_EQ(vip->Duration, TimeSpan::Days(1));
}

TEST(ClientConfig, MissingSectionsAreNullAndMissingListsEmpty) {
    const auto read = FromJson<ClientConfig>(R"({"TutorialConfig":[{"Name":"1_1stRecruit"}]})");
    EXPECT_FALSE(read.GameConfig);
    EXPECT_TRUE(read.GDPRCountries.empty());
    EXPECT_TRUE(read.TutorialConfig[0].IsActive);
    EXPECT_EQ(read.TutorialConfig[0].StartCondition.Name, TutorialConditionName::AndCondition);
}

TEST(GameConfig, HealthRoundsHalvesToTheEvenNeighbour) {
    GameConfig game;
    game.HealthBaseValue = 100;
    game.HealthFactor = 10;
    EXPECT_EQ(game.GetHealthValue(0), 100);
    EXPECT_EQ(game.GetHealthValue(2), 121);
    game.HealthFactor = 20.5;
    EXPECT_EQ(game.GetHealthValue(1), 120);
    game.HealthFactor = 21.5;
    EXPECT_EQ(game.GetHealthValue(1), 122);
}

TEST(SkillImprovement, TheValueIsTheNumberOfStepsReachedAtALevel) {
    SkillImprovementConfig improvement;
    improvement.DisplayNameTemplate = "Burns {0}";
    for (const auto& [level, strength] : {std::pair(3, "weakly"), {5, "well"}, {8, "badly"}})
        improvement.ValuesConfig.push_back({level, {strength}, {}});
    const auto values = [&](int level) {
        return std::pair(improvement.GetValue(level), improvement.GetNextLevelToUpgrade(level));
    };
    EXPECT_EQ(values(2), std::pair(0, 3));
    EXPECT_EQ(values(3), std::pair(1, 5));
    EXPECT_EQ(values(6), std::pair(2, 8));
    EXPECT_EQ(values(9), std::pair(3, 8));
    EXPECT_EQ(improvement.GetDisplayName(1), "Burns weakly") << "a locked one shows its first step";
    EXPECT_EQ(improvement.GetDisplayName(7), "Burns well");
}

TEST(SkillPresentation, StatsThatTheSkillDoesNotShowAreZero) {
    SkillPresentationConfig skill;
    skill.HasRange = true;
    skill.LevelsConfig.push_back({1, WeaponStatsConfig{40, 6, 70, 4}, {}});
    EXPECT_EQ(skill.GetDamage(1), 0);
    EXPECT_EQ(skill.GetRange(1), 6);
    EXPECT_EQ(skill.GetRange(2), 0);
}

TEST(TutorialCondition, AMissingParameterIsNamedInTheError) {
    TutorialActionCondition condition;
    condition.Parameters.push_back({TutorialParameterName::StarsNotLessThan, false, 30, {}});
    EXPECT_EQ(condition.GetIntegerParameter(TutorialParameterName::StarsNotLessThan), 30);
    EXPECT_FALSE(condition.HasParameter(TutorialParameterName::Time));
    try {
        condition.GetBooleanParameter(TutorialParameterName::Time);
        FAIL();
    } catch (const InvalidOperationError& error) {
        EXPECT_STREQ(error.what(), "Can not found tutorial parameter with name Time");
    }
}

}  // namespace kestrova::configuration

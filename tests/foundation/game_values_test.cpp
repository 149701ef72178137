#include "foundation/game/elo_calculator.h"
#include "foundation/game/mission_type.h"
#include "foundation/game/player_reward.h"
#include "foundation/game/price.h"
#include "foundation/json/json.h"

#include <gtest/gtest.h>

namespace kestrova {

TEST(MissionType, IsPartOfTheMissionsId) {
    EXPECT_EQ(GetMissionTypeById("CampaignMission_Campaign1_Mission1_1"), MissionType::Campaign);
    EXPECT_EQ(GetMissionTypeById("VipCampaignMission_3"), MissionType::VipCampaign);
    EXPECT_EQ(GetMissionTypeById("DailyBossMission_3"), MissionType::DailyBoss);
    EXPECT_EQ(GetMissionTypeById("BossMission_3"), MissionType::Boss);
    EXPECT_EQ(GetMissionTypeById("5f3a"), MissionType::Pvp);
    EXPECT_EQ(GetMissionTypeById(""), MissionType::Pvp);
}

TEST(Price, ShowsWholeNumbersInGroups) {
    EXPECT_EQ(Price(PriceType::Cash, 1'234'567).Formatted, "1,234,567");
    EXPECT_EQ(Price(PriceType::Cash, Decimal::FromDouble(1234.99, 2)).Formatted, "1,234");
    EXPECT_EQ(Price(PriceType::Cash, 999).Formatted, "999");
    EXPECT_EQ(Price(PriceType::Cash, -100'000).Formatted, "-100,000");
}

TEST(Price, TakesGoldBeforeCashBeforeStars) {
    EXPECT_EQ(Price::FromMoney({3, 500}), Price(PriceType::Gold, 3));
    EXPECT_EQ(Price::FromMoney({-2, 40}), Price(PriceType::Cash, 40));
    EXPECT_EQ(Price::FromPlayerResource({{}, 25, 7}), Price(PriceType::Stars, 25));
    EXPECT_EQ(Price(PriceType::Stars, 25).GetMoneyPrice(), Money{});
}

TEST(Price, IsOrderedByKindThenAmount) {
    EXPECT_LT(Price(PriceType::RealCurrency, 99, "$99"), Price(PriceType::Gold, 1));
    EXPECT_LT(Price(PriceType::Gold, 10), Price(PriceType::Gold, 20));
    EXPECT_EQ(Price(PriceType::Gold, 10, "ten"), Price(PriceType::Gold, 10));
}

TEST(EloCalculator, RatingsChangeMoreAfterUnexpectedResults) {
    EXPECT_EQ(EloCalculator::GetEloWin(1500, 1500, 32), 1516);
    EXPECT_EQ(EloCalculator::GetEloLose(1500, 1500, 32), 1484);
    EXPECT_EQ(EloCalculator::GetEloWin(1500, 1500, 33), 1516) << "a half goes to the even neighbour";
    EXPECT_EQ(EloCalculator::GetEloDraw(1500, 1500, 32), 1500);
    EXPECT_EQ(EloCalculator::GetEloWin(1900, 1500, 110), 1910);
}

TEST(PlayerReward, BonusesKeepTheirTypeInJson) {
    PlayerReward reward;
    const Ref<GoldMultiplierRewardBonus> bonus = New<GoldMultiplierRewardBonus>();
    bonus->GoldMultiplier = 1.5;
    bonus->BonusAmount = New<PlayerReward>();
    reward.Metadata.RewardBonuses.push_back(bonus);
    const auto read = FromJson<PlayerReward>(ToJson(reward));
    const auto same = read.Metadata.RewardBonuses.at(0).As<GoldMultiplierRewardBonus>();
    ASSERT_TRUE(same);
    EXPECT_EQ(same->GoldMultiplier, 1.5);
    EXPECT_FALSE(read.VipSubscriptionId);
}

}  // namespace kestrova

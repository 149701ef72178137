#include "configuration/document/price_config.h"
#include "foundation/errors.h"

#include <gtest/gtest.h>

namespace kestrova::configuration {

TEST(Prices, TimeCostsGoldAlongALineRoundedHalfToEven) {
    BasicPricesConfig prices;
    prices.TimeGoldConfigs = {{0, 3600, 1, 10}};
    const auto price = [&](int seconds) { return prices.GetTimePriceInGold(TimeSpan::Seconds(seconds)); };
    EXPECT_EQ(price(1400), 4);
    EXPECT_EQ(price(1800), 6);
    EXPECT_EQ(price(7200), 19) << "the last line goes on";
    EXPECT_EQ(price(-5), 0);
    prices.TimeGoldConfigs.push_back({3600, 7200, 100, 200});
    EXPECT_EQ(price(3600), 100) << "a range ends before its last second";
    EXPECT_EQ(price(7200), 200);
}

TEST(Prices, OfStarsTurnIntoGoldAndBack) {
    BasicPricesConfig prices;
    prices.SkillPointsGoldConfigs = {{0, 100, 0, 50}, {100, 300, 50, 100}};
    EXPECT_EQ(prices.GetSkillPointsPriceInGold(15), 8);
    EXPECT_EQ(prices.GetSkillPointsPriceInGold(25), 12);
    EXPECT_EQ(prices.GetSkillPointsPriceInGold(-1), 0);
    EXPECT_EQ(prices.GetGoldPriceInSkillPoints(50), 100);
    EXPECT_EQ(prices.GetGoldPriceInSkillPoints(75), 200);
    EXPECT_EQ(prices.GetGoldPriceInSkillPoints(125), 400);
}

TEST(Prices, ExperienceCostsGoldByTheHighestThresholdReached) {
    BasicPricesConfig prices;
    prices.SoldierXPGoldConfigs = {{1000, 0.01}, {0, 0.1}, {1000, 0.02}};
    EXPECT_EQ(prices.GetSoldierXPPriceInGold(999), 100);
    EXPECT_EQ(prices.GetSoldierXPPriceInGold(1000), 20) << "of equal ones the later";
    prices.GoldSoldierXPConfigs = {{5, 10}};
    EXPECT_THROW(prices.GetGoldPriceInSoldierXP(4), InvalidOperationError);
}

TEST(Prices, CashCostsLessGoldForPlayersWithAHigherIncome) {
    const CashToGoldConfig range{1000, 2000, 0, 0.5};
    EXPECT_EQ(range.GetVirtualMoneyMin(0.3), 3300) << "whole hundreds";
    EXPECT_EQ((CashToGoldConfig{100, 200}.GetVirtualMoneyMin(0.5)), 200);
    EXPECT_EQ((CashToGoldConfig{1, 200}.GetVirtualMoneyMin(0.5)), 1);

    BasicPricesConfig prices;
    prices.DayExpenseGold = 300;
    prices.CashGoldConfigs = {{0, 1000, 0, 0}, range};
    EXPECT_EQ(prices.GetGoldPriceInCash(1000, 1000), 3300);
    EXPECT_EQ(prices.GetGoldPriceInCash(1500, 1000), 6650);
    EXPECT_EQ(prices.GetCashPriceInGold(6650, 1000), 1500);
    EXPECT_EQ(prices.GetGoldPriceInCash(1000, 4000), 13300);
    EXPECT_EQ(prices.GetCashPriceInGold(0, 1000), 0);
}

/// A fused multiply-add would round this half down, and the game would show another price than the server charges.
TEST(Prices, PricesDoNotDependOnTheProcessorsRounding) {
    BasicPricesConfig prices;
    prices.DayExpenseGold = 60;
    prices.CashGoldConfigs = {{250, 1000, 0.1, 0.2}};
    EXPECT_EQ(prices.GetCashPriceInGold(11'222, 2'400), 255);
}

TEST(Prices, OverflowsAndEmptyTablesThrow) {
    BasicPricesConfig prices;
    prices.DayExpenseGold = 300;
    prices.CashGoldConfigs = {{1, 1000, 0, 0}};
    EXPECT_THROW(prices.GetGoldPriceInCash(500, 0), OverflowError) << "a daily income of 0";
    EXPECT_THROW(prices.GetTimePriceInGold({}), InvalidOperationError) << "an empty table";
    prices.TimeGoldConfigs = {{0, 1, 0, 2'000'000'000}};
    EXPECT_THROW(prices.GetTimePriceInGold(TimeSpan::Seconds(2)), OverflowError);
}

TEST(Prices, TheFirstRenamesAreFree) {
    BasicPricesConfig prices;
    prices.FreePlayerRenamesCount = 1;
    prices.PlayerRenamePrice = {50, 0};
    EXPECT_EQ(prices.GetPlayerRenamePrice(1), Money{});
    EXPECT_EQ(prices.GetPlayerRenamePrice(2), (Money{50, 0}));
}

}  // namespace kestrova::configuration

#pragma once

#include "foundation/date_time.h"
#include "foundation/money.h"

namespace kestrova::configuration {

// The rows of price tables. Most rows are a range with the prices at both ends. Prices inside a range are interpolated.
// Prices outside all ranges are extrapolated from the last range.
struct TimeToGoldConfig {
    RECORD(TimeToGoldConfig)
    FIELD(double, TimeMin)  // seconds
    FIELD(double, TimeMax)
    FIELD(int, PriceMin)
    FIELD(int, PriceMax)
};

struct SkillPointsToGoldConfig {
    RECORD(SkillPointsToGoldConfig)
    FIELD(int, SkillPointsMin)
    FIELD(int, SkillPointsMax)
    FIELD(int, PriceMin)
    FIELD(int, PriceMax)
};

/// A range of the exchange rate from gold to cash. Its limits are amounts of gold, because the worth of cash depends on
/// the player's income.
struct CashToGoldConfig {
    RECORD(CashToGoldConfig)
    FIELD(int, RealMoneyMin)
    FIELD(int, RealMoneyMax)
    FIELD(double, RealMoneyDiscountMin)  // bonus: 0.2 means 20% more cash
    FIELD(double, RealMoneyDiscountMax)

    int GetVirtualMoneyMin(double cashInGoldValue) const;
    int GetVirtualMoneyMax(double cashInGoldValue) const;
};

/// The exchange rate for amounts of at least SoldierXP experience points.
struct SoldierXPToGoldConfig {
    RECORD(SoldierXPToGoldConfig)
    FIELD(int, SoldierXP)
    FIELD(double, Rate)  // gold per experience point
};
struct GoldToSoldierXPConfig {
    RECORD(GoldToSoldierXPConfig)
    FIELD(int, Gold)
    FIELD(double, Rate)  // points per gold
};

/// Calculates prices in gold for time, cash, stars and experience. `dayIncomeCash` is the daily income of the player's
/// strongbox. Throws OverflowError if a result does not fit into 32 bits.
struct BasicPricesConfig {
    RECORD(BasicPricesConfig)
    FIELD(std::vector<TimeToGoldConfig>, TimeGoldConfigs)
    FIELD(std::vector<SkillPointsToGoldConfig>, SkillPointsGoldConfigs)
    FIELD(std::vector<CashToGoldConfig>, CashGoldConfigs)
    FIELD(std::vector<SoldierXPToGoldConfig>, SoldierXPGoldConfigs)
    FIELD(std::vector<GoldToSoldierXPConfig>, GoldSoldierXPConfigs)
    FIELD(Money, BattleAirStrikeRefillPrice)
    FIELD(Money, BattleHealingRefillPrice)
    FIELD(Money, BattleResurrectionRefillPrice)
    FIELD(Money, SteroidsPrice)
    FIELD(Money, PlayerRenamePrice)
    FIELD(int, FreePlayerRenamesCount)
    FIELD(int, DayExpenseGold)
    FIELD(double, SoldierSellPriceReturnRate)
    FIELD(int, SoldierSellRefundLimitInGold)
    FIELD(double, CashToGoldConversionRate)
    FIELD(double, SkillPointsToGoldConversionRate)
    FIELD(double, SoldierXPToGoldConversionRate)
    FIELD(Money, PurchaseConfirmationLimit)

    int GetTimePriceInGold(TimeSpan time) const;
    int GetSkillPointsPriceInGold(int skillPoints) const;
    int GetGoldPriceInSkillPoints(int goldValue) const;
    int GetSoldierXPPriceInGold(int soldierXP) const;
    int GetGoldPriceInSoldierXP(int goldValue) const;
    int GetCashPriceInGold(int cashValue, int dayIncomeCash) const;
    int GetGoldPriceInCash(int goldValue, int dayIncomeCash) const;
    Money GetPlayerRenamePrice(int renameNumber) const;  // 1 is the first rename
};

}  // namespace kestrova::configuration

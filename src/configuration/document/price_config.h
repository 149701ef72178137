#pragma once

#include "foundation/date_time.h"
#include "foundation/money.h"

namespace kestrova::configuration {

// Each table holds ranges with the price at both ends; between them it changes evenly. The last range goes on for
// whatever lies outside all of them.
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

/// Cash is worth more to who earns less: its ends follow from gold and from a unit's worth in gold.
struct CashToGoldConfig {
    RECORD(CashToGoldConfig)
    FIELD(int, RealMoneyMin)
    FIELD(int, RealMoneyMax)
    FIELD(double, RealMoneyDiscountMin)  // 0.2: a fifth more cash
    FIELD(double, RealMoneyDiscountMax)

    int GetVirtualMoneyMin(double cashInGoldValue) const;
    int GetVirtualMoneyMax(double cashInGoldValue) const;
};

// From this amount on, each unit has this worth.
struct SoldierXPToGoldConfig {
    RECORD(SoldierXPToGoldConfig)
    FIELD(int, SoldierXP)
    FIELD(double, Rate)  // gold for a point
};
struct GoldToSoldierXPConfig {
    RECORD(GoldToSoldierXPConfig)
    FIELD(int, Gold)
    FIELD(double, Rate)  // points for a gold coin
};

/// What time, cash, stars and experience are worth in gold and what is charged everywhere. `dayIncomeCash` is what the
/// player's strongbox earns in a day. A result beyond 32 bits is an OverflowError.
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

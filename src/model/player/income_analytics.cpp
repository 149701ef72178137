#include "model/player/income_analytics.h"

#include "analytics/analytic_events.h"
#include "model/player/player.h"

namespace kestrova::model::IncomeAnalytics {

using namespace AnalyticLogger;

void LogReward(const Player& player, const PlayerReward& reward, const Source& source) {
    if (const int gold = reward.Money.Real; gold > 0) {
        LogCoinsIncome(source.Coins, gold);
        LogHardCurrency(source.ItemId, gold, source.Category, source.Screen);
    }
    if (const int stars = reward.SkillPoints; stars > 0) {
        LogStarsIncome(source.Stars, stars);
        LogStarCurrency(source.ItemId, stars, source.Category, source.Screen);
    }
    if (const int cash = reward.Money.Virtual; cash > 0) {
        LogCashIncome(source.Cash, cash, player.StrongBox.GetCashInGold(cash));
        LogSoftCurrency(source.ItemId, cash, source.Category, source.Screen);
    }
    if (const int experience = reward.SoldierXP; experience > 0)
        LogExperienceCurrency(source.ItemId, experience, source.Category, source.Screen);
}

static Source AfterBattle(CurrencySourceItemId item) {
    return {CoinsIncomeType::MissionReward,       StarsIncomeType::MissionReward,
            CashIncomeType::MissionReward,        EnumName(item),
            CurrencySourceCategory::BattleReward, Screen::EndOfBattle};
}
void LogMissionReward(const Player& player, const PlayerReward& reward) {
    LogReward(player, reward, AfterBattle(CurrencySourceItemId::MissionReward));
}
void LogLadderReward(const Player& player, const PlayerReward& reward) {
    LogReward(player, reward, AfterBattle(CurrencySourceItemId::LadderReward));
}
void LogVipCampaignReward(const Player& player, const PlayerReward& reward) {
    Source source = AfterBattle(CurrencySourceItemId::VipCampaignReward);
    source.Coins = CoinsIncomeType::VipCampaignReward;
    source.Stars = StarsIncomeType::VipCampaignReward;
    source.Cash = CashIncomeType::VipCampaignReward;
    LogReward(player, reward, source);
}
void LogChestReward(const Player& player, const PlayerReward& reward, const std::string& chest) {
    LogReward(player, reward,
              {CoinsIncomeType::Chest, StarsIncomeType::Chest, CashIncomeType::Chest, chest,
               CurrencySourceCategory::Chest, Screen::CraftingTable});
}

}  // namespace kestrova::model::IncomeAnalytics

#pragma once

#include "analytics/analytic_values.h"
#include "foundation/game/player_reward.h"

namespace kestrova::model {
class Player;
}

/// Analytics of rewards. For each currency in a reward, two events are logged: one for the income, and one for the
/// currency.
namespace kestrova::model::IncomeAnalytics {

struct Source {
    AnalyticLogger::CoinsIncomeType Coins;
    AnalyticLogger::StarsIncomeType Stars;
    AnalyticLogger::CashIncomeType Cash;
    std::string ItemId;
    AnalyticLogger::CurrencySourceCategory Category;
    AnalyticLogger::Screen Screen;
};
void LogReward(const Player& player, const PlayerReward& reward, const Source& source);

void LogMissionReward(const Player& player, const PlayerReward& reward);
void LogVipCampaignReward(const Player& player, const PlayerReward& reward);
void LogLadderReward(const Player& player, const PlayerReward& reward);
void LogChestReward(const Player& player, const PlayerReward& reward, const std::string& chest);

}  // namespace kestrova::model::IncomeAnalytics

#pragma once

#include "foundation/battle/battle_info.h"
#include "foundation/game/player_rank.h"
#include "foundation/game/player_reward.h"

namespace kestrova {

// Records of the server that the game shows without conversion.

ENUM(RevengeStatus, Open, Success, Failed, NotAvailable)

/// A battle between this player and another one.
struct BattleReport {
    RECORD(BattleReport)
    FIELD(std::string, BattleId)
    FIELD(BattleResult, Result)
    FIELD(bool, IsAttacker)
    FIELD(PlayerReward, Reward)
    FIELD(Money, DefenseReward)
    FIELD(bool, IsDefenseRewardCollected)
    FIELD(std::string, OpponentId)
    FIELD(std::string, OpponentName)
    FIELD(std::string, OpponentCountry)
    FIELD(int, OpponentGameRating)
    FIELD(kestrova::RevengeStatus, RevengeStatus)
    FIELD(DateTime, CreatedAt)
};

struct LadderParticipantStats {
    RECORD(LadderParticipantStats)
    FIELD(std::string, PlayerId)
    FIELD(std::string, PlayerName)
    FIELD(int, LadderBattlesCount)
    FIELD(int, LadderLevel)
};
struct LadderLeaderboard {
    RECORD(LadderLeaderboard)
    FIELD(PlayerRank, Rank)
    /// The last place of each group, and the reward for its players
    FIELD((std::vector<std::pair<int, PlayerReward>>), LadderRewardGroups)
    FIELD(std::vector<LadderParticipantStats>, Leaderboard)
};

/// The server's answer to the question whether an army may have a certain name. ResultName is the name with corrected
/// spelling.
struct ValidateNameResult {
    RECORD(ValidateNameResult)
    FIELD(bool, IsValid)
    FIELD(std::string, ResultName)
};

/// Additional data for a purchase with real money, such as the recruit whom the player buys.
struct IInAppPurchaseContext {
    ABSTRACT_RECORD(IInAppPurchaseContext)
};
struct InAppPurchaseRookieContext : IInAppPurchaseContext {
    RECORD(InAppPurchaseRookieContext, IInAppPurchaseContext)
    FIELD(int, RookieIndex)
};

}  // namespace kestrova

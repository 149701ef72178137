#pragma once

#include "foundation/event.h"
#include "foundation/game/player_rank.h"

namespace kestrova::model {
class Player;
}

/// Reports the player's rating and rank to Google Play, and opens its own screens. Does nothing while the player isn't
/// logged in there.
namespace kestrova::social {

/// Reports the player's rating to a leaderboard each time it changes.
class LeaderboardsController {
public:
    explicit LeaderboardsController(model::Player& player);
    bool CanShowLeaderboardsScreen() const;
    void ShowLeaderboardsScreen() const;

private:
    Connection rating_;
};

/// Reports the player's rank. Each rank except the lowest is an achievement.
class AchievementsController {
public:
    bool CanShowAchievementsScreen() const;
    void ShowAchievementsScreen() const;
    void LogPlayerRank(PlayerRank rank) const;
};

}  // namespace kestrova::social

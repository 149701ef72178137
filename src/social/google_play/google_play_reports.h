#pragma once

#include "foundation/event.h"
#include "foundation/game/player_rank.h"

namespace kestrova::model {
class Player;
}

/// What Google Play hears of the player and shows him in screens of its own. Whoever is not logged in there has neither.
namespace kestrova::social {

/// His rating, each time it changes.
class LeaderboardsController {
public:
    explicit LeaderboardsController(model::Player& player);
    bool CanShowLeaderboardsScreen() const;
    void ShowLeaderboardsScreen() const;

private:
    Connection rating_;
};

/// His rank: each one above the first is an achievement.
class AchievementsController {
public:
    bool CanShowAchievementsScreen() const;
    void ShowAchievementsScreen() const;
    void LogPlayerRank(PlayerRank rank) const;
};

}  // namespace kestrova::social

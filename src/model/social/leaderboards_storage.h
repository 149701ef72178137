#pragma once

#include "foundation/event.h"
#include "records/authorization_events.h"
#include "records/social_data.h"

namespace kestrova::networking {
class PlayerComponent;
}

namespace kestrova::model {

class IBattleLauncher;
class Player;

struct LeaderboardsData : LeaderboardsReceivedEventArgs {
    std::vector<PlayerStats> FriendsLeaderboard;
};

/// Caches the leaderboards from the server. They are only loaded again after events that can change the player's
/// position, such as battles.
class LeaderboardsStorage {
public:
    /// `ratedBattles` are the launchers of battles that change the player's rating.
    LeaderboardsStorage(const std::vector<IBattleLauncher*>& ratedBattles,
                        networking::PlayerComponent& component, AuthorizationEvents& authorization,
                        Player& player);

    Event<> Updated;

    /// Raises Updated: immediately if the cache is up to date, otherwise after the server's answer
    void Update();
    model::LeaderboardsData LeaderboardsData() const;

private:
    std::vector<PlayerStats> GetFriendsLeaderboard() const;

    networking::PlayerComponent& component_;
    Player& player_;
    LeaderboardsReceivedEventArgs ofServer_;
    bool needLoad_ = true;
    Connection links_, answers_;
};

}  // namespace kestrova::model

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

/// Caches the leaderboards from the server. They are loaded again only after events that can change the player's position.
class LeaderboardsStorage {
public:
    /// `ratedBattles` are the launchers of battles that change the player's rating.
    LeaderboardsStorage(const std::vector<IBattleLauncher*>& ratedBattles,
                        networking::PlayerComponent& component, AuthorizationEvents& authorization,
                        Player& player);

    Event<> Updated;

    void Update();  // raises Updated, either at once or after the server's answer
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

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

/// The best armies, as the server ranks them. It is asked again only after something that moves the player himself.
class LeaderboardsStorage {
public:
    /// The launchers of the battles that change ratings.
    LeaderboardsStorage(const std::vector<IBattleLauncher*>& ratedBattles,
                        networking::PlayerComponent& component, AuthorizationEvents& authorization,
                        Player& player);

    Event<> Updated;

    void Update();  // Updated follows: at once, or with the server's answer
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

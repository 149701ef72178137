#include "model/social/leaderboards_storage.h"

#include "foundation/server_time.h"
#include "model/ask.h"
#include "model/player/player.h"
#include "networking/components/player_component.h"
#include "networking/components/social_connection_component.h"

#include <algorithm>

namespace kestrova::model {

LeaderboardsStorage::LeaderboardsStorage(const std::vector<IBattleLauncher*>& ratedBattles,
                                         networking::PlayerComponent& component,
                                         networking::SocialConnectionComponent& social,
                                         AuthorizationEvents& authorization, Player& player)
    : component_(component), social_(social), player_(player) {
    const auto growOld = [this](const auto&) { needLoad_ = true; };
    for (IBattleLauncher* each : ratedBattles) links_ += each->BattleLogReceived.Connect(growOld);
    links_ += authorization.LoginSucceeded.Connect([this](const auto&) {  // perhaps of another player
        needLoad_ = true;
        friendsReceivedAt_.reset();
    });
    const auto knowOthers = [this](SocialNetworkName) {
        friendsReceivedAt_.reset();
        AskForFriends();
        Updated.Raise();
    };
    links_ += player.SocialConnections.ConnectSucceeded.Connect(knowOthers);
    links_ += player.SocialConnections.DisconnectSucceeded.Connect(knowOthers);
}

void LeaderboardsStorage::Update() {
    AskForFriends();
    if (!needLoad_) return Updated.Raise();
    Ask(answers_, component_.GetLeaderboards(), [this](const LeaderboardsReceivedEventArgs& answer) {
        ofServer_ = answer;
        needLoad_ = false;
        Updated.Raise();
    });
}

model::LeaderboardsData LeaderboardsStorage::LeaderboardsData() const {
    return {ofServer_, GetFriendsLeaderboard()};
}

void LeaderboardsStorage::AskForFriends() {
    constexpr TimeSpan refreshRate = TimeSpan::Minutes(10);
    if (!player_.SocialConnections.HasConnectedSocialNetworks() ||
        (friendsReceivedAt_ && ServerTime::UtcNow() - *friendsReceivedAt_ <= refreshRate))
        return;
    Ask(answers_, social_.GetFriendsStats(), [this](const std::vector<PlayerStats>& friends) {
        friends_ = friends;
        friendsReceivedAt_ = ServerTime::UtcNow();
        Updated.Raise();
    });
}

/// Those whom a connected network knows, and the player among them.
std::vector<PlayerStats> LeaderboardsStorage::GetFriendsLeaderboard() const {
    const std::vector<SocialNetworkName> networks = player_.SocialConnections.GetConnectedNetworksSorted();
    if (networks.empty()) return {};
    std::vector<PlayerStats> all{{.PlayerGameId = player_.Id(),
                                  .PlayerName = player_.Name.Value(),
                                  .BattlesWon = player_.Profile().BattlesWon,
                                  .Country = player_.Profile().Country,
                                  .GameRating = player_.GameRating()}};
    std::ranges::copy_if(friends_, std::back_inserter(all), [&](const PlayerStats& each) {
        return std::ranges::any_of(networks, [&](SocialNetworkName network) {
            return !each.PlayerSocialIdentity.GetUserSocialNetworkId(network).empty();
        });
    });
    std::ranges::stable_sort(all, std::greater(), &PlayerStats::GameRating);
    return all;
}

}  // namespace kestrova::model

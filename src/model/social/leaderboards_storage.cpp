#include "model/social/leaderboards_storage.h"

#include "model/ask.h"
#include "model/player/player.h"
#include "networking/components/player_component.h"

namespace kestrova::model {

LeaderboardsStorage::LeaderboardsStorage(const std::vector<IBattleLauncher*>& ratedBattles,
                                         networking::PlayerComponent& component,
                                         AuthorizationEvents& authorization, Player& player)
    : component_(component), player_(player) {
    const auto growOld = [this](const auto&) { needLoad_ = true; };
    for (IBattleLauncher* each : ratedBattles) links_ += each->BattleLogReceived.Connect(growOld);
    links_ += authorization.LoginSucceeded.Connect(growOld);
    const auto tell = [this](SocialNetworkName) { Updated.Raise(); };
    links_ += player.SocialConnections.ConnectSucceeded.Connect(tell);
    links_ += player.SocialConnections.DisconnectSucceeded.Connect(tell);
}

void LeaderboardsStorage::Update() {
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

/// Among friends the player stands himself, as soon as a network can know them.
std::vector<PlayerStats> LeaderboardsStorage::GetFriendsLeaderboard() const {
    if (!player_.SocialConnections.HasConnectedSocialNetworks()) return {};
    return {{.PlayerGameId = player_.Id(),
             .PlayerName = player_.Name.Value(),
             .BattlesWon = player_.Profile().BattlesWon,
             .Country = player_.Profile().Country,
             .GameRating = player_.GameRating()}};
}

}  // namespace kestrova::model

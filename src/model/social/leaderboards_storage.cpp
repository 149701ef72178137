#include "model/social/leaderboards_storage.h"

#include "model/ask.h"
#include "model/player/player.h"
#include "networking/components/player_component.h"

#include <algorithm>

namespace kestrova::model {

LeaderboardsStorage::LeaderboardsStorage(const std::vector<IBattleLauncher*>& ratedBattles,
                                         networking::PlayerComponent& component,
                                         AuthorizationEvents& authorization, Player& player)
    : component_(component), player_(player) {
    const auto growOld = [this](const auto&) { needLoad_ = true; };
    for (IBattleLauncher* each : ratedBattles) links_ += each->BattleLogReceived.Connect(growOld);
    links_ += authorization.LoginSucceeded.Connect(growOld);  // another player may have logged in
    const auto tell = [this](const auto&...) { Updated.Raise(); };
    SocialConnections& connections = player.SocialConnections;
    links_ += connections.FriendsStatsRefreshed.Connect(tell);
    links_ += connections.FriendsUpdated.Connect(tell);
    links_ += connections.ConnectSucceeded.Connect(tell);
    links_ += connections.DisconnectSucceeded.Connect(tell);
}

void LeaderboardsStorage::Update() {
    player_.SocialConnections.RefreshFriends();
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

/// The player and his friends from connected social networks, sorted by rating.
std::vector<PlayerStats> LeaderboardsStorage::GetFriendsLeaderboard() const {
    SocialConnections& connections = player_.SocialConnections;
    if (!connections.HasConnectedSocialNetworks()) return {};
    std::vector<PlayerStats> all = connections.GetFriendsStats();
    all.insert(all.begin(), {.PlayerGameId = player_.Id(),
                             .PlayerName = player_.Name.Value(),
                             .PlayerSocialIdentity = connections.SocialIdentity(),
                             .BattlesWon = player_.Profile().BattlesWon,
                             .CampaignMissionId = player_.Campaign.CurrentMissionId(),
                             .Country = player_.Profile().Country,
                             .GameRating = player_.GameRating()});
    std::ranges::stable_sort(all, std::greater(), &PlayerStats::GameRating);
    return all;
}

}  // namespace kestrova::model

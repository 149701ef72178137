#pragma once

#include "foundation/event.h"
#include "foundation/timed_cache.h"
#include "platform/social.h"
#include "records/social_data.h"

#include <functional>
#include <map>
#include <memory>

namespace kestrova::networking {
class SocialConnectionComponent;
}

namespace kestrova::model {

class PlayerResources;

/// A group of players in a social network. The server gives a reward for joining it.
struct SocialNetworkGroup {
    SocialNetworkName Network{};
    std::string Id;

    friend bool operator==(const SocialNetworkGroup&, const SocialNetworkGroup&) = default;
};

/// The player's accounts in social networks, with his friends and groups there.
class SocialConnections {
public:
    SocialConnections(PlayerResources& resources, networking::SocialConnectionComponent& component);

    Event<SocialNetworkName> ConnectSucceeded;
    Event<SocialNetworkName> ConnectFailed;
    Event<SocialNetworkName> DisconnectSucceeded;
    Event<> FriendsUpdated;  // new names or pictures of friends
    Event<> GroupsChanged;   // the groups that the player can join have changed
    Event<> FriendsStatsRefreshed;
    Event<const std::string&, const std::vector<SoldierData>&> FriendArmyLoaded;  // with the friend's game id
    Event<const SocialNetworkGroup&> Joined, JoinFailed;

    // Set by the game's login. If they succeed, ConnectSucceeded or DisconnectSucceeded is raised.
    std::function<void(SocialNetworkName)> Connect = [](SocialNetworkName) {};
    std::function<void(SocialNetworkName)> Disconnect = [](SocialNetworkName) {};

    void Update(const SocialConnectionsData& data);
    void Update(SocialNetworkName network, const std::optional<SocialConnectionData>& data);
    Money FirstConnectReward() const;  // the reward for connecting a network for the first time
    /// The networks that are available on this device and in the player's country.
    std::vector<SocialNetworkName> GetAvailableNetworks() const;
    /// Whether the player has ever connected this network with his army.
    bool IsExists(SocialNetworkName network) const;
    /// Whether the player is logged in to the network on this device
    static bool IsConnected(SocialNetworkName network);
    bool HasConnectedSocialNetworks() const { return !GetConnectedNetworksSorted().empty(); }
    /// Available networks to which the player is logged in
    std::vector<SocialNetworkName> GetConnectedNetworksSorted() const;

    /// The component that creates requests about friends' help.
    networking::SocialConnectionComponent& Component() const { return component_; }

    /// The player's ids in all networks.
    PlayerSocialIdentity SocialIdentity() const;
    /// Finds the player himself or a friend who plays the game. Null if no connected network knows him. Don't keep the
    /// pointer.
    const platform::SocialNetworkUser* GetSocialUser(const PlayerSocialIdentity& who) const;
    /// Requests friends and groups from the networks unless the cached data are fresh. Raises FriendsUpdated for new
    /// data.
    void RefreshFriends() const;
    /// Returns the cached data of friends from connected networks. If the cache is old, also requests new data.
    std::vector<PlayerStats> GetFriendsStats();
    void RefreshFriendsStats();
    void LoadFriendArmy(const std::string& friendGameId);  // raises FriendArmyLoaded, at once if it is cached
    void NotifyUserAboutHelp(const PlayerSocialIdentity& who, const std::string& message) const;

    std::vector<SocialNetworkName> GetNetworksForInvites() const;  // only connected networks
    /// Invites friends to play the game. Calls `sent` if at least one invitation was sent.
    void Invite(
        SocialNetworkName network, const platform::Invitation& invitation,
        std::function<void()> sent = [] {});

    Money JoinGroupReward() const;
    std::vector<SocialNetworkGroup> Groups() const;  // groups in connected networks
    bool CanJoinGroup(const SocialNetworkGroup& group) const;
    std::vector<SocialNetworkGroup> AvailableGroups() const;  // groups for which CanJoinGroup is true
    void OpenPage(const SocialNetworkGroup& group) const;
    /// Joins the group in the network, then informs the server, which gives the reward.
    void Join(const SocialNetworkGroup& group);

    /// Whether the network is available on this device and in the player's country.
    static bool IsSocialNetworkAvailable(SocialNetworkName network);
    /// Logs an error of a social network.
    static void LogNetworkError(platform::SocialNetworkErrorType type, const std::string& message);

private:
    void JoinOnServer(const SocialNetworkGroup& group);
    void ApplyReward(const SocialNetworkGroup& group, const JoinGroupEventArgs& answer);

    static constexpr TimeSpan friendsLifetime = TimeSpan::Minutes(10);

    PlayerResources& resources_;
    networking::SocialConnectionComponent& component_;
    SocialConnectionsData data_;
    std::vector<SocialNetworkGroup> joining_;  // groups whose network has not answered yet
    TimedCache<std::vector<PlayerStats>> friendsStats_{friendsLifetime};
    std::weak_ptr<void> statsRequest_;  // not expired while a request is running
    std::map<std::string, TimedCache<std::vector<SoldierData>>> friendsArmies_;
    /// Callbacks of the networks check this, because the networks may call them after the destructor.
    std::shared_ptr<int> alive_ = std::make_shared<int>();
    Connection networks_, answers_;
};

}  // namespace kestrova::model

#pragma once

#include "foundation/event.h"
#include "foundation/remembered.h"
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

/// A group of players in a social network. The server rewards whoever joins it.
struct SocialNetworkGroup {
    SocialNetworkName Network{};
    std::string Id;

    friend bool operator==(const SocialNetworkGroup&, const SocialNetworkGroup&) = default;
};

/// The player's accounts in social networks, and the friends whom they know.
class SocialConnections {
public:
    SocialConnections(PlayerResources& resources, networking::SocialConnectionComponent& component);

    Event<SocialNetworkName> ConnectSucceeded;
    Event<SocialNetworkName> ConnectFailed;
    Event<SocialNetworkName> DisconnectSucceeded;
    Event<> FriendsLearnt;  // who they are: lists with names and pictures fill themselves anew
    Event<> GroupsChanged;  // those that the player can still join
    Event<> FriendsStatsRefreshed;
    Event<const std::string&, const std::vector<SoldierData>&> FriendArmyLoaded;  // whose army it is
    Event<const SocialNetworkGroup&> Joined, JoinFailed;

    // Set by whoever logs the player in. What comes of it, the events tell.
    std::function<void(SocialNetworkName)> Connect = [](SocialNetworkName) {};
    std::function<void(SocialNetworkName)> Disconnect = [](SocialNetworkName) {};

    void Update(const SocialConnectionsData& data);
    void Update(SocialNetworkName network, const std::optional<SocialConnectionData>& data);
    Money FirstConnectReward() const;                             // of each network
    std::vector<SocialNetworkName> GetAvailableNetworks() const;  // on this device and in its country
    /// Whether the player has ever connected this network with his army.
    bool IsExists(SocialNetworkName network) const;
    static bool IsConnected(SocialNetworkName network);  // on this device, now
    bool HasConnectedSocialNetworks() const { return !GetConnectedNetworksSorted().empty(); }
    std::vector<SocialNetworkName> GetConnectedNetworksSorted() const;  // of the available ones

    /// Where friends' help is asked for.
    networking::SocialConnectionComponent& Component() const { return component_; }

    /// The player, as other networks call him.
    PlayerSocialIdentity SocialIdentity() const;
    /// A friend who plays, or the player himself. For one call only; none: no connected network knows him.
    const platform::SocialUser* GetSocialUser(const PlayerSocialIdentity& who) const;
    /// Asks the networks for friends and groups, where that is long ago. FriendsLearnt follows if something came.
    void RefreshFriends() const;
    /// The friends whom a connected network knows. At once; what is old is asked anew.
    std::vector<PlayerStats> GetFriendsStats();
    void RefreshFriendsStats();
    void LoadFriendArmy(const std::string& friendGameId);  // FriendArmyLoaded follows, perhaps at once
    void NotifyUserAboutHelp(const PlayerSocialIdentity& who, const std::string& message) const;

    std::vector<SocialNetworkName> GetNetworksForInvites() const;  // connected ones
    /// `sent` hears whether there were some.
    void Invite(
        SocialNetworkName network, const platform::Invitation& invitation,
        std::function<void()> sent = [] {});

    Money JoinGroupReward() const;
    std::vector<SocialNetworkGroup> Groups() const;  // of the connected networks
    bool CanJoin(const SocialNetworkGroup& group) const;
    std::vector<SocialNetworkGroup> AvailableGroups() const;  // those that he can still join
    void OpenPage(const SocialNetworkGroup& group) const;
    /// The network first, then the server, which pays.
    void Join(const SocialNetworkGroup& group);

    static bool IsSocialNetworkAvailable(SocialNetworkName network);  // on this device and in its country
    /// Tells the log what a network could not do.
    static void Report(platform::SocialNetworkErrorType type, const std::string& message);

private:
    void JoinOnServer(const SocialNetworkGroup& group);
    void TakeReward(const SocialNetworkGroup& group, const JoinGroupEventArgs& answer);

    static constexpr TimeSpan friendsLifetime = TimeSpan::Minutes(10);

    PlayerResources& resources_;
    networking::SocialConnectionComponent& component_;
    SocialConnectionsData data_;
    std::vector<SocialNetworkGroup> joining_;  // what the network has not let him into yet
    Remembered<std::vector<PlayerStats>> friendsStats_{friendsLifetime};
    std::weak_ptr<void> statsRequest_;  // while it is on its way
    std::map<std::string, Remembered<std::vector<SoldierData>>> friendsArmies_;
    std::shared_ptr<int> alive_ = std::make_shared<int>();  // the networks live longer
    Connection networks_, answers_;
};

}  // namespace kestrova::model

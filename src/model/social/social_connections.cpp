#include "model/social/social_connections.h"

#include "analytics/analytic_events.h"
#include "configuration/app_configuration.h"
#include "configuration/document/client_config.h"
#include "foundation/logger.h"
#include "model/ask.h"
#include "model/player/player_resources.h"
#include "model/social/social_network_info.h"
#include "networking/components/social_connection_component.h"
#include "platform/platform.h"

#include <algorithm>

namespace kestrova::model {

using platform::SocialNetworkManager, platform::SocialUser;

static SocialNetworkManager& Manager(SocialNetworkName network) {
    return Platform::Get().SocialNetwork(EnumName(network));
}

SocialConnections::SocialConnections(PlayerResources& resources,
                                     networking::SocialConnectionComponent& component)
    : resources_(resources), component_(component) {
    for (const SocialNetworkName network : EnumValues<SocialNetworkName>())
        networks_ += Manager(network).Learnt.Connect([this] { FriendsLearnt.Raise(); });
    networks_ += ConnectSucceeded.Connect([this] {
        RefreshFriends();
        RefreshFriendsStats();
    });
    networks_ += DisconnectSucceeded.Connect([this] {
        if (HasConnectedSocialNetworks()) return;
        friendsStats_.Forget();
        friendsArmies_.clear();
    });
}

void SocialConnections::Update(const SocialConnectionsData& data) {
    data_ = data;
    RefreshFriends();
}
void SocialConnections::Update(SocialNetworkName network, const std::optional<SocialConnectionData>& data) {
    data_.*InfoOf(network).Connection = data;
}
bool SocialConnections::IsExists(SocialNetworkName network) const {
    return (data_.*InfoOf(network).Connection).has_value();
}
Money SocialConnections::FirstConnectReward() const {
    return configuration::ClientConfig::Current()->SocialConfig->ConnectReward;
}
std::vector<SocialNetworkName> SocialConnections::GetAvailableNetworks() const {
    using enum SocialNetworkName;
    const Platform& platform = Platform::Get();
    std::vector<SocialNetworkName> available;
    for (const SocialNetworkName network : {VK, Facebook, GameCenter, GooglePlay, AppleSignIn})
        if (AppConfiguration::Get().IsSocialNetworkAvailable(network, platform.Device.CountryOrDefault(),
                                                             platform.Device.OperatingSystem, platform.Kind))
            available.push_back(network);
    return available;
}

bool SocialConnections::IsConnected(SocialNetworkName network) const { return Manager(network).IsLoggedIn(); }
std::vector<SocialNetworkName> SocialConnections::GetConnectedNetworksSorted() const {
    std::vector<SocialNetworkName> connected = GetAvailableNetworks();
    std::erase_if(connected, [this](SocialNetworkName network) { return !IsConnected(network); });
    std::ranges::sort(connected);
    return connected;
}

PlayerSocialIdentity SocialConnections::SocialIdentity() const {
    PlayerSocialIdentity player;
    for (const SocialNetworkName network : EnumValues<SocialNetworkName>())
        if (IsExists(network) && IsConnected(network)) player.*InfoOf(network).Id = Manager(network).UserId();
    return player;
}
const SocialUser* SocialConnections::GetSocialUser(const PlayerSocialIdentity& who) const {
    for (const SocialNetworkName network : GetConnectedNetworksSorted())
        if (const SocialUser* user = Manager(network).FindFriend(who.*InfoOf(network).Id)) return user;
    return nullptr;
}

void SocialConnections::RefreshFriends() const {
    const auto nothing = [](const std::string&, const std::vector<SocialUser>&) {};
    for (const SocialNetworkName network : GetConnectedNetworksSorted()) {
        Manager(network).AskForPlayer(nothing);
        for (const bool whoPlay : {true, false}) Manager(network).AskForFriends(whoPlay, nothing);
    }
    for (const SocialNetworkGroup& group : AvailableGroups())
        if (InfoOf(group.Network).PageUrl.empty())  // whoever likes a page tells nobody
            Manager(group.Network).AskWhetherInGroup(group.Id, [](const std::string&, bool) {});
}

void SocialConnections::RefreshFriendsStats() {
    if (!HasConnectedSocialNetworks() || !statsRequest_.expired()) return;
    const auto request = component_.GetFriendsStats();
    statsRequest_ = request;
    Ask(answers_, request, [this](const std::vector<PlayerStats>& friends) {
        friendsStats_.Take(friends);
        FriendsStatsRefreshed.Raise();
    });
}
std::vector<PlayerStats> SocialConnections::GetFriendsStats() {
    const std::vector<SocialNetworkName> networks = GetConnectedNetworksSorted();
    if (networks.empty()) return {};
    if (!friendsStats_.IsFresh()) RefreshFriendsStats();
    std::vector<PlayerStats> known = friendsStats_.Value;
    std::erase_if(known, [&](const PlayerStats& each) {
        return std::ranges::none_of(networks, [&](SocialNetworkName network) {
            return std::ranges::count(Manager(network).GetFriendsInApp(),
                                      each.PlayerSocialIdentity.*InfoOf(network).Id, &SocialUser::Id) > 0;
        });
    });
    return known;
}

void SocialConnections::LoadFriendArmy(const std::string& friendGameId) {
    const auto known = friendsArmies_.try_emplace(friendGameId, friendsLifetime).first;
    if (known->second.IsFresh())
        return FriendArmyLoaded.Raise(friendGameId, std::vector(known->second.Value));
    Ask(answers_, component_.GetFriendArmy(friendGameId),
        [this, friendGameId](const FriendSoldiersData& army) {
            friendsArmies_.try_emplace(friendGameId, friendsLifetime).first->second.Take(army.Soldiers);
            FriendArmyLoaded.Raise(friendGameId, army.Soldiers);
        });
}

void SocialConnections::NotifyUserAboutHelp(const PlayerSocialIdentity& who,
                                            const std::string& message) const {
    for (const SocialNetworkName network : GetConnectedNetworksSorted()) {
        const std::string& id = who.*InfoOf(network).Id;
        if (std::ranges::count(Manager(network).GetFriendsInApp(), id, &SocialUser::Id))
            return Manager(network).Notify(id, message);
    }
    Logger::LogWarning(
        Format("Can't find friend with social id = {0} for sending notification about help.", ToText(who)),
        DebugGroup::SOCIAL);
}

std::vector<SocialNetworkName> SocialConnections::GetNetworksForInvites() const {
    std::vector<SocialNetworkName> networks = GetAvailableNetworks();
    std::erase_if(networks, [this](SocialNetworkName network) {
        return !IsConnected(network) || InfoOf(network).Invites == FriendInviteType::NotAvailable;
    });
    return networks;
}
void SocialConnections::Invite(SocialNetworkName network, const std::string& message,
                               const std::vector<std::string>& friends) {
    for (std::size_t each = 0; each < friends.size(); ++each) AnalyticLogger::LogInviteFriend();
    Manager(network).Invite(
        message, friends,
        [isOwnWindow = friends.empty()](const std::string& problem, const std::vector<SocialUser>& invited) {
            if (!problem.empty())
                Logger::LogWarning("Friends were not invited. " + problem, DebugGroup::SOCIAL);
            else if (isOwnWindow && !invited.empty())
                AnalyticLogger::LogFacebookFriendsInvite(int(invited.size()));
        });
}

Money SocialConnections::JoinGroupReward() const {
    return configuration::ClientConfig::Current()->SocialConfig->GroupJoinReward;
}
std::vector<SocialNetworkGroup> SocialConnections::AvailableGroups() const {
    const configuration::SocialConfig& config = *configuration::ClientConfig::Current()->SocialConfig;
    std::vector<SocialNetworkGroup> groups;
    for (const SocialNetworkName network : GetAvailableNetworks()) {
        const SocialNetworkInfo& info = InfoOf(network);
        if (!info.GroupsToJoin || (config.*info.GroupsToJoin).empty() || !IsConnected(network)) continue;
        const std::string& id = (config.*info.GroupsToJoin).front();  // the official one
        const std::optional<SocialConnectionData>& known = data_.*info.Connection;
        if (Manager(network).IsGroupMember(id) || (known && std::ranges::count(known->JoinedGroups, id)))
            continue;
        groups.push_back({network, id});
    }
    return groups;
}

void SocialConnections::Join(const SocialNetworkGroup& group) {
    const std::string& page = InfoOf(group.Network).PageUrl;
    if (!page.empty()) Platform::Get().OpenLink(page + group.Id);
    Manager(group.Network)
        .JoinGroup(group.Id, [this, group, alive = std::weak_ptr(alive_)](const std::string& problem) {
            if (alive.expired()) return;
            if (problem.empty()) return JoinOnServer(group);
            Logger::LogWarning("A group was not joined. " + problem, DebugGroup::SOCIAL);
            JoinFailed.Raise(group);
        });
}
void SocialConnections::JoinOnServer(const SocialNetworkGroup& group) {
    Ask(answers_, component_.JoinGroup(group.Network, group.Id),
        [this, group](const JoinGroupEventArgs& answer) { TakeReward(group, answer); });
}
void SocialConnections::TakeReward(const SocialNetworkGroup& group, const JoinGroupEventArgs& answer) {
    using namespace AnalyticLogger;
    const int gold = answer.Money.Real - resources_.Money().Real;
    resources_.SetMoney(answer.Money);
    if (std::optional<SocialConnectionData>& known = data_.*InfoOf(group.Network).Connection)
        known->JoinedGroups.push_back(answer.GroupId);
    Joined.Raise(group);
    if (gold <= 0) return;
    LogCoinsIncome(CoinsIncomeType::JoinCommunity, gold);
    LogHardCurrency(EnumName(CurrencySourceItemId::JoinCommunity), gold, CurrencySourceCategory::Social,
                    Screen::Settings);
}

}  // namespace kestrova::model

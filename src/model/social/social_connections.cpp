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

using platform::SocialNetworkManager, platform::SocialNetworkUser;

static SocialNetworkManager& Manager(SocialNetworkName network) {
    return Platform::Get().SocialNetwork(EnumName(network));
}

SocialConnections::SocialConnections(PlayerResources& resources,
                                     networking::SocialConnectionComponent& component)
    : resources_(resources), component_(component) {
    for (const SocialNetworkName network : EnumValues<SocialNetworkName>()) {
        networks_ += Manager(network).UsersUpdated.Connect([this] { FriendsUpdated.Raise(); });
        networks_ += Manager(network).GroupsUpdated.Connect([this] { GroupsChanged.Raise(); });
    }
    networks_ += ConnectSucceeded.Connect([this] {
        RefreshFriends();
        RefreshFriendsStats();
        GroupsChanged.Raise();
    });
    networks_ += DisconnectSucceeded.Connect([this] {
        GroupsChanged.Raise();
        if (HasConnectedSocialNetworks()) return;
        friendsStats_.Clear();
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
bool SocialConnections::IsSocialNetworkAvailable(SocialNetworkName network) {
    const Platform& platform = Platform::Get();
    return AppConfiguration::Get().IsSocialNetworkAvailable(network, platform.Device.CountryOrDefault(),
                                                            platform.Device.OperatingSystem, platform.Kind);
}
std::vector<SocialNetworkName> SocialConnections::GetAvailableNetworks() const {
    using enum SocialNetworkName;
    std::vector available{VK, Facebook, GameCenter, GooglePlay, AppleSignIn};
    std::erase_if(available, [](SocialNetworkName network) { return !IsSocialNetworkAvailable(network); });
    return available;
}

/// Whether the player is logged in to the network on this device, and the network is available in his country.
bool SocialConnections::IsConnected(SocialNetworkName network) {
    return Manager(network).IsLoggedIn() && IsSocialNetworkAvailable(network);
}
std::vector<SocialNetworkName> SocialConnections::GetConnectedNetworksSorted() const {
    std::vector<SocialNetworkName> connected = GetAvailableNetworks();
    std::erase_if(connected, [](SocialNetworkName network) { return !IsConnected(network); });
    std::ranges::sort(connected);
    return connected;
}

PlayerSocialIdentity SocialConnections::SocialIdentity() const {
    PlayerSocialIdentity player;
    for (const SocialNetworkName network : EnumValues<SocialNetworkName>())
        if (IsExists(network) && IsConnected(network)) player.*InfoOf(network).Id = Manager(network).UserId();
    return player;
}
const SocialNetworkUser* SocialConnections::GetSocialUser(const PlayerSocialIdentity& who) const {
    for (const SocialNetworkName network : GetConnectedNetworksSorted())
        if (const SocialNetworkUser* user = Manager(network).FindFriend(who.*InfoOf(network).Id)) return user;
    return nullptr;
}

void SocialConnections::RefreshFriends() const {
    using enum platform::SocialNetworkErrorType;
    const auto reportAs = [](platform::SocialNetworkErrorType type) {
        return [type](const std::string& problem, const std::vector<SocialNetworkUser>&) {
            if (!problem.empty()) LogNetworkError(type, problem);
        };
    };
    for (const SocialNetworkName network : GetConnectedNetworksSorted()) {
        Manager(network).AskForPlayer(reportAs(CantReceiveUsers));
        for (const bool whoPlay : {true, false})
            Manager(network).AskForFriends(whoPlay, reportAs(CantReceiveFriendsList));
    }
    for (const SocialNetworkGroup& group : AvailableGroups())
        if (!InfoOf(group.Network).IsGroupAPage)
            Manager(group.Network).CheckGroupMembership(group.Id, [](const std::string& problem, bool) {
                if (!problem.empty()) LogNetworkError(CantGetInfoAboutGroupMembership, problem);
            });
}

void SocialConnections::RefreshFriendsStats() {
    if (!HasConnectedSocialNetworks() || !statsRequest_.expired()) return;
    const auto request = component_.GetFriendsStats();
    statsRequest_ = request;
    Ask(answers_, request, [this](const std::vector<PlayerStats>& friends) {
        friendsStats_.Store(friends);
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
                                      each.PlayerSocialIdentity.*InfoOf(network).Id,
                                      &SocialNetworkUser::Id) > 0;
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
            friendsArmies_.try_emplace(friendGameId, friendsLifetime).first->second.Store(army.Soldiers);
            FriendArmyLoaded.Raise(friendGameId, army.Soldiers);
        });
}

void SocialConnections::NotifyUserAboutHelp(const PlayerSocialIdentity& who,
                                            const std::string& message) const {
    for (const SocialNetworkName network : GetConnectedNetworksSorted()) {
        const std::string& id = who.*InfoOf(network).Id;
        if (std::ranges::count(Manager(network).GetFriendsInApp(), id, &SocialNetworkUser::Id))
            return Manager(network).Notify(id, message);
    }
    Logger::LogWarning(
        Format("Can't find friend with social id = {0} for sending notification about help.", ToText(who)),
        DebugGroup::SOCIAL);
}

std::vector<SocialNetworkName> SocialConnections::GetNetworksForInvites() const {
    std::vector<SocialNetworkName> networks = GetAvailableNetworks();
    std::erase_if(networks, [](SocialNetworkName network) {
        return !IsConnected(network) || InfoOf(network).Invites == FriendInviteType::NotAvailable;
    });
    return networks;
}
void SocialConnections::Invite(SocialNetworkName network, const platform::Invitation& invitation,
                               std::function<void()> sent) {
    for (std::size_t each = 0; each < invitation.Friends.size(); ++each) AnalyticLogger::LogInviteFriend();
    Manager(network).Invite(
        invitation, [isOwnWindow = invitation.Friends.empty(), sent = std::move(sent)](
                        const std::string& problem, const std::vector<SocialNetworkUser>& invited) {
            if (!problem.empty())
                return LogNetworkError(platform::SocialNetworkErrorType::CantSendAppRequest, problem);
            if (invited.empty()) return;
            if (isOwnWindow) AnalyticLogger::LogFacebookFriendsInvite(int(invited.size()));
            sent();
        });
}

Money SocialConnections::JoinGroupReward() const {
    return configuration::ClientConfig::Current()->SocialConfig->GroupJoinReward;
}
std::vector<SocialNetworkGroup> SocialConnections::Groups() const {
    const configuration::SocialConfig& config = *configuration::ClientConfig::Current()->SocialConfig;
    std::vector<SocialNetworkGroup> groups;
    for (const SocialNetworkName network : GetAvailableNetworks()) {
        const SocialNetworkInfo& info = InfoOf(network);
        if (info.GroupsToJoin && !(config.*info.GroupsToJoin).empty() && IsConnected(network))
            // The first group is the game's official one
            groups.push_back({network, (config.*info.GroupsToJoin).front()});
    }
    return groups;
}
/// Whether the player would get a reward for joining the group. The server gives it only once, and only if it knows the
/// player's account in this network: being logged in on the device is not enough.
bool SocialConnections::CanJoinGroup(const SocialNetworkGroup& group) const {
    const SocialNetworkInfo& info = InfoOf(group.Network);
    const std::optional<SocialConnectionData>& known = data_.*info.Connection;
    return IsConnected(group.Network) && known && !known->PlayerSocialId.empty() &&
           (info.IsGroupAPage || !Manager(group.Network).IsGroupMember(group.Id)) &&
           std::ranges::count(known->JoinedGroups, group.Id) == 0;
}
std::vector<SocialNetworkGroup> SocialConnections::AvailableGroups() const {
    std::vector<SocialNetworkGroup> groups = Groups();
    std::erase_if(groups, [this](const SocialNetworkGroup& each) { return !CanJoinGroup(each); });
    return groups;
}
void SocialConnections::OpenPage(const SocialNetworkGroup& group) const {
    Platform::Get().OpenLink(InfoOf(group.Network).GroupUrl + group.Id);
}

void SocialConnections::Join(const SocialNetworkGroup& group) {
    if (InfoOf(group.Network).IsGroupAPage) OpenPage(group);
    joining_.push_back(group);
    Manager(group.Network)
        .JoinGroup(group.Id, [this, group, alive = std::weak_ptr(alive_)](const std::string& problem) {
            if (alive.expired()) return;
            if (!problem.empty()) {
                LogNetworkError(platform::SocialNetworkErrorType::CantJoinGroup, problem);
                return JoinFailed.Raise(group);
            }
            // If the player taps Join again before a slow network has answered, there are two answers. Only the first
            // may lead to a reward.
            if (std::erase(joining_, group) > 0) JoinOnServer(group);
        });
}
void SocialConnections::JoinOnServer(const SocialNetworkGroup& group) {
    Ask(answers_, component_.JoinGroup(group.Network, group.Id),
        [this, group](const JoinGroupEventArgs& answer) { ApplyReward(group, answer); });
}
void SocialConnections::ApplyReward(const SocialNetworkGroup& group, const JoinGroupEventArgs& answer) {
    using namespace AnalyticLogger;
    const int gold = answer.Money.Real - resources_.Money().Real;
    resources_.SetMoney(answer.Money);
    if (std::optional<SocialConnectionData>& known = data_.*InfoOf(group.Network).Connection)
        known->JoinedGroups.push_back(answer.GroupId);
    Joined.Raise(group);
    GroupsChanged.Raise();
    if (gold <= 0) return;
    LogCoinsIncome(CoinsIncomeType::JoinCommunity, gold);
    LogHardCurrency(EnumName(CurrencySourceItemId::JoinCommunity), gold, CurrencySourceCategory::Social,
                    Screen::Settings);
}

void SocialConnections::LogNetworkError(platform::SocialNetworkErrorType type, const std::string& message) {
    const bool isOurs = type == platform::SocialNetworkErrorType::ApplicationError;
    Logger::LogWarning(
        isOurs
            ? Format("An application error has occurred during social network operations. ErrorMessage: {0}",
                     message)
            : Format("A social network error has occurred. ErrorType: {0}, ErrorMessage: {1}", type, message),
        DebugGroup::SOCIAL);
}

}  // namespace kestrova::model

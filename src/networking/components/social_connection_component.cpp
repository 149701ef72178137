#include "networking/components/social_connection_component.h"

#include "networking/mapping/results_mapping.h"

namespace kestrova::networking {

using enum RequestType;

/// The server's number for a social network.
static int ToSocialConnectionName(SocialNetworkName network) {
    switch (network) {
        case SocialNetworkName::Facebook: return 0;
        case SocialNetworkName::VK: return 1;
        case SocialNetworkName::GameCenter: return 2;
        case SocialNetworkName::GooglePlay: return 3;
        case SocialNetworkName::AppleSignIn: return 5;
    }
    throw ArgumentError(Format("There is no social network with name {0}", network));
}

Request<std::vector<model::PlayerStats>> SocialConnectionComponent::GetFriendsStats() {
    using Stats = std::vector<Ref<PlayerStatsDTO>>;
    return MakeOperation<Stats>(server_, GET, "/api/social/friends/stats",
                                [](const Stats& dtos) { return ToEntities(dtos); });
}
Request<model::FriendSoldiersData> SocialConnectionComponent::GetFriendArmy(const std::string& friendId) {
    return MakeOperation<FriendSoldiersDTO>(server_, GET, MakePath("/api/social/friends/{0}", friendId));
}
Request<std::vector<model::FriendSoldierHelpData>> SocialConnectionComponent::GetFriendsSoldiersHelp(
    const std::vector<SocialNetworkName>& requiredNetworkNames) {
    std::vector<std::string> numbers;
    for (const auto network : requiredNetworkNames)
        numbers.push_back(std::to_string(ToSocialConnectionName(network)));
    const std::string pattern = "/api/battles/friends/soldiershelp?requiredConnections={0}";
    const std::string list = Join(numbers, ",");
    using Helps = std::vector<FriendSoldierHelpDTO>;
    return MakeOperation<Helps>(server_, GET, RequestPath(Format(pattern, list), pattern, {list}),
                                [](const Helps& dtos) {
                                    std::vector<model::FriendSoldierHelpData> soldiers;
                                    for (const auto& dto : dtos) soldiers.push_back(ToEntity(dto));
                                    return soldiers;
                                });
}
Request<Ref<SoldierInfo>> SocialConnectionComponent::UseFriendSoldierHelp(const std::string& friendId,
                                                                          int soldierId) {
    return MakeOperation<Ref<SoldierInfo>>(
        server_, PUT, MakePath("/api/battles/friends/soldierhelp/{0}/{1}", friendId, soldierId),
        [](const Ref<SoldierInfo>& soldier) {
            Need(soldier);
            return soldier;
        });
}
Request<model::JoinGroupEventArgs> SocialConnectionComponent::JoinGroup(SocialNetworkName network,
                                                                        const std::string& groupId) {
    if (network != SocialNetworkName::VK && network != SocialNetworkName::Facebook)
        throw InvalidOperationError(
            Format("Cannot find URL for joining to a group in social network {0}", network));
    const char* path = network == SocialNetworkName::VK ? "/api/social/joinVkGroup/{0}"
                                                        : "/api/social/joinFacebookGroup/{0}";
    return MakeOperation<PlayerResourcesDTO>(
        server_, PUT, MakePath(path, groupId),
        [groupId](const PlayerResourcesDTO& dto) { return model::JoinGroupEventArgs{groupId, dto.Balance}; });
}

}  // namespace kestrova::networking

#pragma once

#include "foundation/battle/battle_info.h"
#include "records/social_data.h"
#include "networking/game_operation.h"

namespace kestrova::networking {

/// Creates the requests about friends, their armies and their help. The caller sends them.
class SocialConnectionComponent {
public:
    explicit SocialConnectionComponent(ServerAccess& server) : server_(server) {}

    Request<std::vector<model::PlayerStats>> GetFriendsStats();
    Request<model::FriendSoldiersData> GetFriendArmy(const std::string& friendId);
    Request<std::vector<model::FriendSoldierHelpData>> GetFriendsSoldiersHelp(
        const std::vector<SocialNetworkName>& requiredNetworkNames);
    Request<Ref<SoldierInfo>> UseFriendSoldierHelp(const std::string& friendId, int soldierId);
    /// Only for VK and Facebook. Throws InvalidOperationError for other networks.
    Request<model::JoinGroupEventArgs> JoinGroup(SocialNetworkName network, const std::string& groupId);

private:
    ServerAccess& server_;
};

}  // namespace kestrova::networking

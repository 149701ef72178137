#pragma once

#include "battle/squads/battle_squad.h"
#include "records/social_data.h"

namespace kestrova::model {
class SocialConnections;
}

namespace kestrova::battle {

/// The soldiers whom friends lend for this battle, at most one from each friend.
class FriendsBattleHelpManager {
public:
    FriendsBattleHelpManager(model::SocialConnections& connections, BattleSquad& squad)
        : connections_(connections), squad_(squad) {}

    Event<> FriendsSoldiersReceived;
    Event<const std::shared_ptr<BattleSoldier>&> HelpApplied;  // the friend's soldier has joined the squad

    /// Raises FriendsSoldiersReceived, after the server's answer if they are not known yet
    void RequestFriendsSoldiers();
    bool AreSoldiersKnown() const { return offers_.has_value(); }
    /// Only soldiers of friends who are known in a connected social network.
    std::vector<model::FriendSoldierHelpData> AvailableSoldiers() const;
    bool CanUseHelp() const;  // whether the squad has a free place
    void UseHelp(const model::FriendSoldierHelpData& offer);

private:
    void Apply(const model::FriendSoldierHelpData& offer, const Ref<SoldierInfo>& soldier);

    model::SocialConnections& connections_;
    BattleSquad& squad_;
    std::optional<std::vector<model::FriendSoldierHelpData>> offers_;  // none before the server's answer
    Connection answers_;
};

}  // namespace kestrova::battle

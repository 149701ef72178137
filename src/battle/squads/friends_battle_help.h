#pragma once

#include "battle/squads/battle_squad.h"
#include "records/social_data.h"

namespace kestrova::model {
class SocialConnections;
}

namespace kestrova::battle {

/// The soldiers whom friends would lend for this battle. Each friend helps once.
class FriendsBattleHelpManager {
public:
    FriendsBattleHelpManager(model::SocialConnections& connections, BattleSquad& squad)
        : connections_(connections), squad_(squad) {}

    Event<> FriendsSoldiersReceived;
    Event<const std::shared_ptr<BattleSoldier>&> HelpApplied;  // he is in the squad

    void RequestFriendsSoldiers();  // the server is asked once; FriendsSoldiersReceived follows in any case
    bool AreSoldiersKnown() const { return offers_.has_value(); }
    /// Of friends whom a connected network knows.
    std::vector<model::FriendSoldierHelpData> AvailableSoldiers() const;
    bool CanUseHelp() const;  // whether the squad has a place for him
    void UseHelp(const model::FriendSoldierHelpData& offer);

private:
    void Apply(const model::FriendSoldierHelpData& offer, const Ref<SoldierInfo>& soldier);

    model::SocialConnections& connections_;
    BattleSquad& squad_;
    std::optional<std::vector<model::FriendSoldierHelpData>> offers_;  // none: not asked yet
    Connection answers_;
};

}  // namespace kestrova::battle

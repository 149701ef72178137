#pragma once

#include "records/army_results.h"
#include "records/player_data.h"
#include "networking/game_operation.h"

namespace kestrova::networking {

/// The requests about the base's rooms and the strongbox.
class MilitaryBaseComponent {
public:
    explicit MilitaryBaseComponent(ServerAccess& server) : server_(server) {}

    Request<model::PlayerProfile> UpgradeRoomImprovement(RoomImprovementName improvement);
    Request<model::CleanStrongBoxEventArgs> CleanStrongBox();

private:
    ServerAccess& server_;
};

/// The requests about recruits.
class RecruitmentFieldComponent {
public:
    explicit RecruitmentFieldComponent(ServerAccess& server) : server_(server) {}

    Request<model::SoldierOperationEventArgs> RecruitSoldier(int index);
    Request<model::RecruitmentFieldEventArgs> GenerateRookies(RookiesGenerationType type);
    Request<model::TrainingFieldData> SynchronizeRookies();

private:
    ServerAccess& server_;
};

}  // namespace kestrova::networking

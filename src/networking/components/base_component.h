#pragma once

#include "records/army_results.h"
#include "records/player_data.h"
#include "networking/game_operation.h"

namespace kestrova::networking {

/// Creates the requests about the base's rooms and the strongbox. The caller sends them.
class MilitaryBaseComponent {
public:
    explicit MilitaryBaseComponent(ServerAccess& server) : server_(server) {}

    Request<model::PlayerProfile> UpgradeRoomImprovement(RoomImprovementName improvement);
    Request<model::CleanStrongBoxEventArgs> CleanStrongBox();

private:
    ServerAccess& server_;
};

/// Creates the requests about recruits. The caller sends them.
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

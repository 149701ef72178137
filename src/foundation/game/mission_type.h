#pragma once

#include "foundation/enum.h"

namespace kestrova {

/// The kinds of missions, which can be joined: Boss and Farm are 5.
ENUM(MissionType, Boss = 1, Campaign = 2, Farm = 4, Ladder = 8, Pvp = 16, VipCampaign = 32, DailyBoss = 64,
     All = -1)

/// At least one kind of `flag` is among `flags`.
constexpr bool IsAllFlagsSet(MissionType flags, MissionType flag) { return (int(flags) & int(flag)) != 0; }

/// The kind of a battle. There is no 7.
ENUM(BattleType, Simple = 1, Revenge, CampaignMission, FarmMission, BossMission, LadderMission,
     VipCampaignMission = 8, DailyBossMission)

/// Mission ids carry their kind inside: "CampaignMission_Campaign1_Mission1_1". Every other id is a raid's.
MissionType GetMissionTypeById(std::string_view missionId);

}  // namespace kestrova

#pragma once

#include "foundation/enum.h"

namespace kestrova {

/// The kinds of missions, as flags: Boss | Farm is 5.
ENUM(MissionType, Boss = 1, Campaign = 2, Farm = 4, Ladder = 8, Pvp = 16, VipCampaign = 32, DailyBoss = 64,
     All = -1)

/// Whether `flags` and `flag` have at least one kind in common, despite the name.
constexpr bool IsAllFlagsSet(MissionType flags, MissionType flag) { return (int(flags) & int(flag)) != 0; }

/// The kinds of battles. The value 7 is not used.
ENUM(BattleType, Simple = 1, Revenge, CampaignMission, FarmMission, BossMission, LadderMission,
     VipCampaignMission = 8, DailyBossMission)

/// Finds the kind of mission by a word in its id, such as "CampaignMission_Campaign1_Mission1_1". Without a known word
/// it is a raid.
MissionType GetMissionTypeById(std::string_view missionId);

}  // namespace kestrova

#pragma once

#include "foundation/enum.h"

namespace kestrova {

/// The kinds of missions, as flags: Boss | Farm is 5.
ENUM(MissionType, Boss = 1, Campaign = 2, Farm = 4, Ladder = 8, Pvp = 16, VipCampaign = 32, DailyBoss = 64,
     All = -1)

/// Despite its name: whether `flags` and `flag` have at least one kind in common.
constexpr bool IsAllFlagsSet(MissionType flags, MissionType flag) { return (int(flags) & int(flag)) != 0; }

/// The kinds of battles. The value 7 is not used.
ENUM(BattleType, Simple = 1, Revenge, CampaignMission, FarmMission, BossMission, LadderMission,
     VipCampaignMission = 8, DailyBossMission)

/// Finds the kind of a mission by a word in its id: "CampaignMission_Campaign1_Mission1_1" is Campaign. Returns Pvp if
/// the id contains no known word.
MissionType GetMissionTypeById(std::string_view missionId);

}  // namespace kestrova

#include "networking/dto/mission_dto.h"

#include "foundation/json/register_record.h"
#include "networking/record_space.h"

namespace kestrova::networking {

REGISTER_RECORD(InitMissionConditionDTO)
REGISTER_RECORD(MissionEnemySummaryDTO)
REGISTER_RECORD(MissionSummaryDTO)
REGISTER_RECORD(CampaignProgressDTO)
REGISTER_RECORD(FarmProgressDTO)
REGISTER_RECORD(BossOpponentDTO)
REGISTER_RECORD(BossProgressDTO)
REGISTER_RECORD(DailyBossOpponentStageStateDTO)
REGISTER_RECORD(DailyBossOpponentDTO)
REGISTER_RECORD(DailyBossStageResultDTO)
REGISTER_RECORD(DailyBossProgressDTO)
REGISTER_RECORD(LadderOpponentDTO)
REGISTER_RECORD(LadderProgressDTO)
REGISTER_RECORD(VipCampaignMissionDTO)
REGISTER_RECORD(VipCampaignStageDTO)
REGISTER_RECORD(VipCampaignDTO)
REGISTER_RECORD(VipCampaignMissionsInfoDTO)
REGISTER_RECORD(VipCampaignProgressDTO)
REGISTER_RECORD(RaidProgressDTO)
REGISTER_RECORD(RaidOpponentDTO)

}  // namespace kestrova::networking

#include "configuration/document/mission_config.h"

#include "configuration/document/record_space.h"
#include "foundation/json/register_record.h"

namespace kestrova::configuration {

REGISTER_RECORD(CampaignStageConfig)
REGISTER_RECORD(CampaignConfig)
REGISTER_RECORD(BossMissionConfig)
REGISTER_RECORD(DailyBossStageConfig)
REGISTER_RECORD(DailyBossOpponentConfig)
REGISTER_RECORD(DailyBossMissionsConfig)
REGISTER_RECORD(VipCampaignStagePresentationConfig)
REGISTER_RECORD(RankConfig)

}  // namespace kestrova::configuration

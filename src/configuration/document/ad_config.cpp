#include "configuration/document/ad_config.h"

#include "configuration/document/record_space.h"
#include "foundation/json/register_record.h"

namespace kestrova::configuration {

REGISTER_RECORD(AdRewardConfig)
REGISTER_RECORD(BattleBonusAdRewardConfig)
REGISTER_RECORD(BattleConsumableAdRewardConfig)
REGISTER_RECORD(ResourceAdRewardConfig)
REGISTER_RECORD(TimeAdRewardConfig)
REGISTER_RECORD(VipSubscriptionAdRewardConfig)
REGISTER_RECORD(ForcedAdConfig)
REGISTER_RECORD(AdConfig)

}  // namespace kestrova::configuration

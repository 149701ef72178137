#include "configuration/document/chest_config.h"

#include "configuration/document/record_space.h"
#include "foundation/json/register_record.h"

namespace kestrova::configuration {

REGISTER_RECORD(ChestProviderConfig)
REGISTER_RECORD(LimitedFreeChestProviderConfig)
REGISTER_RECORD(DailyLimitedFreeChestProviderConfig)
REGISTER_RECORD(LimitedPaidChestProviderConfig)
REGISTER_RECORD(ChestProvidersConfig)
REGISTER_RECORD(ChestQualityConfig)
REGISTER_RECORD(ChestConfig)
REGISTER_RECORD(SkillRewardConfig)
REGISTER_RECORD(SkillRewardsPackConfig)
REGISTER_RECORD(ResourceRewardConfig)
REGISTER_RECORD(ResourceRewardsPackConfig)
REGISTER_RECORD(VipSubscriptionRewardsPackConfig)

}  // namespace kestrova::configuration

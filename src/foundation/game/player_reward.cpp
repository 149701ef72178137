#include "foundation/game/player_reward.h"

#include "foundation/game/record_spaces.h"
#include "foundation/json/register_record.h"

namespace kestrova {

REGISTER_RECORD_IN(CommonSpace, PlayerRewardBonus)
REGISTER_RECORD_IN(CommonSpace, GoldMultiplierRewardBonus)
REGISTER_RECORD_IN(CommonSpace, SoldierClassRewardBonus)
REGISTER_RECORD_IN(CommonSpace, PlayerRankRewardBonus)
REGISTER_RECORD_IN(CommonSpace, VideoAdRewardBonus)
REGISTER_RECORD_IN(CommonSpace, PlayerRewardMeta)
REGISTER_RECORD_IN(ConfigurationSpace, SoldierCustomParams)
REGISTER_RECORD_IN(CommonSpace, PlayerReward)
REGISTER_RECORD_IN(CommonSpace, IngameTimeReward)

}  // namespace kestrova

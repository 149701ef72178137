#include "foundation/game/player_records.h"

#include "foundation/game/record_spaces.h"
#include "foundation/json/register_record.h"

namespace kestrova {

REGISTER_RECORD_IN(CommonSpace, BattleReport)
REGISTER_RECORD_IN(CommonSpace, LadderParticipantStats)
REGISTER_RECORD_IN(CommonSpace, LadderLeaderboard)
REGISTER_RECORD_IN(CommonSpace, ValidateNameResult)
REGISTER_RECORD_IN(CommonSpace, IInAppPurchaseContext)
REGISTER_RECORD_IN(CommonSpace, InAppPurchaseRookieContext)

}  // namespace kestrova

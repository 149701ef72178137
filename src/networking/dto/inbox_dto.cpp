#include "networking/dto/inbox_dto.h"

#include "foundation/json/register_record.h"
#include "networking/record_space.h"

namespace kestrova::networking {

REGISTER_RECORD(NotificationDTO)
REGISTER_RECORD(CollectableNotificationDTO)
REGISTER_RECORD(TextNotificationDTO)
REGISTER_RECORD(LadderResultNotificationDTO)
REGISTER_RECORD(SupplyPackPartNotificationDTO)
REGISTER_RECORD(FriendSoldierHelpNotificationDTO)
REGISTER_RECORD(GirlCharactersUnlockedNotificationDTO)
REGISTER_RECORD(GrantVipSubscriptionNotificationDTO)
REGISTER_RECORD(VipCampaignAutoCollectedRewardNotificationDTO)
REGISTER_RECORD(VipCampaignStageUnlockedNotificationDTO)
REGISTER_RECORD(CollectNotificationResponseDTO)

}  // namespace kestrova::networking

#include "configuration/document/social_config.h"

#include "configuration/document/record_space.h"
#include "foundation/json/register_record.h"

namespace kestrova::configuration {

REGISTER_RECORD(FriendsSoldiersHelpCountConfig)
REGISTER_RECORD(SocialConfig)
REGISTER_RECORD(LinksConfig)
REGISTER_RECORD(LocalizationConfig)
REGISTER_RECORD(NotificationSettings)
REGISTER_RECORD(NotificationsConfig)

}  // namespace kestrova::configuration

#include "networking/dto/social_dto.h"

#include "foundation/json/register_record.h"
#include "networking/record_space.h"

namespace kestrova::networking {

REGISTER_RECORD(SocialConnectionDTO)
REGISTER_RECORD(SocialConnectionsDTO)
REGISTER_RECORD(SocialConnectResponseDTO)
REGISTER_RECORD(SocialConnectRequestDTO)
REGISTER_RECORD(OAuthConnectRequestDTO)
REGISTER_RECORD(GameCenterConnectRequestDTO)
REGISTER_RECORD(FriendSoldierHelpDTO)
REGISTER_RECORD(FriendSoldiersDTO)
REGISTER_RECORD(PlayerStatsDTO)
REGISTER_RECORD(LeaderboardsDTO)

}  // namespace kestrova::networking

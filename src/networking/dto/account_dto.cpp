#include "networking/dto/account_dto.h"

#include "foundation/format.h"
#include "foundation/json/register_record.h"
#include "networking/record_space.h"

namespace kestrova::networking {

REGISTER_RECORD(LoginRequestDTO)
REGISTER_RECORD(RegisterRequestDTO)
REGISTER_RECORD(SocialLoginRequestDTO)
REGISTER_RECORD(OAuthLoginRequestDTO)
REGISTER_RECORD(GameCenterLoginRequestDTO)
REGISTER_RECORD(RegistrationResponseDTO)
REGISTER_RECORD(LoginResponseDTO)

std::string LoginRequestDTO::Data() const {
    return Format("{0};{1};{2};{3};{4};{5};{6}", DeviceId, ClientConfigVersion, CampaignMissionsVersion,
                  FarmMissionsVersion, BossMissionsVersion, LadderMissionVersion,
                  PushWooshHardwareId.value_or(""));
}

std::string RegisterRequestDTO::Data() const {
    return Format("{0};{1};{2}", ArmyName, Country, LoginRequestDTO::Data());
}

}  // namespace kestrova::networking

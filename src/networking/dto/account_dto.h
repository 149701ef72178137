#pragma once

#include "configuration/document/client_config.h"
#include "networking/dto/player_dto.h"

#include <optional>

namespace kestrova::networking {

// Records for logins and registrations.

/// A login request with the device's identity and the versions of the data that the client has.
struct LoginRequestDTO {
    RECORD(LoginRequestDTO)
    FIELD(std::string, Signature)
    FIELD(std::string, DeviceId)
    FIELD(std::string, ClientConfigVersion)
    FIELD(int, CampaignMissionsVersion)
    FIELD(std::int64_t, FarmMissionsVersion)
    FIELD(std::int64_t, BossMissionsVersion)
    FIELD(std::int64_t, LadderMissionVersion)
    FIELD(std::int64_t, VipCampaignMissionVersion)
    FIELD(std::int64_t, DailyBossMissionsVersion)
    FIELD(std::optional<std::string>, PushWooshHardwareId)
    FIELD(std::string, BundleId)
    FIELD(std::string, ClientVersion)
    FIELD(std::string, ServerName)

    std::string Data() const;  // the text to sign
};
struct RegisterRequestDTO : LoginRequestDTO {
    RECORD(RegisterRequestDTO, LoginRequestDTO)
    FIELD(std::string, ArmyName)
    FIELD(std::string, Country)

    std::string Data() const;  // the text to sign
};
struct SocialLoginRequestDTO : LoginRequestDTO {
    RECORD(SocialLoginRequestDTO, LoginRequestDTO)
    FIELD(std::string, SocialId)
    FIELD(std::optional<std::vector<std::string>>, Friends)
};
struct OAuthLoginRequestDTO : SocialLoginRequestDTO {
    RECORD(OAuthLoginRequestDTO, SocialLoginRequestDTO)
    FIELD(std::string, ClientAccessToken)
};
struct GameCenterLoginRequestDTO : SocialLoginRequestDTO {
    RECORD(GameCenterLoginRequestDTO, SocialLoginRequestDTO)
    FIELD(std::string, GameCenterSignature)
    FIELD(std::string, PublicKeyUrl)
    FIELD(std::string, Salt)
    FIELD(std::uint64_t, SignatureTimestamp)
};

struct RegistrationResponseDTO {
    RECORD(RegistrationResponseDTO)
    FIELD(Ref<PlayerDTO>, Player)
    FIELD(Ref<configuration::ClientConfig>, Config)  // null if the client's document is up to date
    FIELD(std::string, ServerName)
};
struct LoginResponseDTO : RegistrationResponseDTO {
    RECORD(LoginResponseDTO, RegistrationResponseDTO)
    FIELD(bool, IsAccountChanged)
    FIELD(int, AttackedNotifications)
    /// Number of new messages. Those without a reward are new until the client requests the inbox.
    FIELD(int, InboxNotifications)
    FIELD(int, SocialInboxNotifications)
};

}  // namespace kestrova::networking

#pragma once

#include "foundation/enum.h"
#include "foundation/event.h"
#include "records/player_data.h"

namespace kestrova::model {

ENUM(AuthorizationFailureReason, NotSpecified, PlayerNotFound, InvalidRequestSignature,
     SocialAccountSkipOrRelink, InvalidSocialCredentials, DeviceAlreadyExist, SocialAccountSwitchOrRelink,
     SocialAccountCanNotBeDisconnected, InvalidRequestDTO, SocialAccountRelinkLimitExceeded,
     PlayerRedirectedToAnotherServer)

struct RegistrationSucceededEventArgs {
    PlayerProfile ProfileData;
};
struct LoginSucceededEventArgs : RegistrationSucceededEventArgs {
    bool IsAccountChanged = false;
    int AttackedNotifications = 0;
    int InboxNotifications = 0;
    int SocialInboxNotifications = 0;
};
struct AuthorizationFailedEventArgs {
    AuthorizationFailureReason FailureReason{};
    std::string ErrorMessage;  // the server's own
    // In a conflict between the accounts of the device and of a social network.
    std::string DeviceArmyName, SocialAccountArmyName;
};

/// How logins end. Everybody who waits for an answer may learn here that it will not come.
struct AuthorizationEvents {
    Event<const LoginSucceededEventArgs&> LoginSucceeded;
    Event<const AuthorizationFailedEventArgs&> LoginFailed;
    Event<const RegistrationSucceededEventArgs&> RegistrationSucceeded;
    Event<const AuthorizationFailedEventArgs&> RegistrationFailed;
};

}  // namespace kestrova::model

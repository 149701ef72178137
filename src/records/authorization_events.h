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
    int NewReportsCount = 0;
    int InboxNotifications = 0;
    int SocialInboxNotifications = 0;
};
struct AuthorizationResponseErrorEventArgs {
    AuthorizationFailureReason FailureReason{};
    std::string ErrorMessage;  // from the server
    // Set if the device and the social network belong to different accounts.
    std::string DeviceArmyName, SocialAccountArmyName;
};

/// The results of logins and registrations. A login drops all pending requests: subscribe if your code waits for
/// answers.
struct AuthorizationEvents {
    Event<const LoginSucceededEventArgs&> LoginSucceeded;
    Event<const AuthorizationResponseErrorEventArgs&> LoginFailed;
    Event<const RegistrationSucceededEventArgs&> RegistrationSucceeded;
    Event<const AuthorizationResponseErrorEventArgs&> RegistrationFailed;
};

}  // namespace kestrova::model

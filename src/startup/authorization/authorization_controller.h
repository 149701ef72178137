#pragma once

#include "records/authorization_events.h"
#include "foundation/random.h"
#include "social/authorization/social_network_authorization_controller.h"

namespace kestrova::startup {

/// Logs the player in or registers him, with this device or a social network. Raises the events of
/// model::AuthorizationEvents with the result.
class AuthorizationController : public model::AuthorizationEvents {
public:
    /// `describe` fills each login request with data about this device and the versions of its stored configurations.
    using Describe = std::function<void(networking::LoginRequestDTO&)>;
    AuthorizationController(networking::ServerAccess& server, networking::LoginStorages storages,
                            Describe describe);

    Random Random;

    /// Logs in with a random one of the social networks to which the player is connected. Without any, logs in with the
    /// device.
    void ReLogin();
    void LoginWithDevice();
    void RegisterWithDevice(const std::string& armyName);
    /// True while a login or a registration has no answer yet.
    bool IsAuthorizationInProgress() const;
    social::SocialNetworkAuthorizationController& Social(SocialNetworkName network) const;

private:
    template <class Request, class Succeeded, class Failed>
    void SendRequest(const Request& request, Succeeded succeeded, Failed failed);
    void Device_LoginFailed(const model::AuthorizationResponseErrorEventArgs& failure);
    void TellLoginSucceeded(const model::LoginSucceededEventArgs& result);
    void TellLoginFailed(const model::AuthorizationResponseErrorEventArgs& failure);
    void Add(std::unique_ptr<social::SocialNetworkAuthorizationController> network);
    void LogoutOthers(SocialNetworkName network);

    networking::RestClient& restClient_;
    networking::AuthorizationComponent device_;
    Describe describe_;
    bool isInProgress_ = false;
    std::vector<std::unique_ptr<social::SocialNetworkAuthorizationController>> networks_;
    /// Waits for the answer to the latest request; answers to earlier requests are ignored
    Connection answers_;
    Connection links_;
};

}  // namespace kestrova::startup

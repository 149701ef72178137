#pragma once

#include "records/authorization_events.h"
#include "foundation/random.h"
#include "social/authorization/social_network_authorization_controller.h"

namespace kestrova::startup {

/// Logs the player in and registers him. How it ends, everybody hears from here.
class AuthorizationController : public model::AuthorizationEvents {
public:
    /// `describe` fills in what every login tells of this device and its stored data.
    using Describe = std::function<void(networking::LoginRequestDTO&)>;
    AuthorizationController(networking::ServerAccess& server, networking::LoginStorages storages,
                            Describe describe);

    Event<> SocialNetworkErrorOccurred;
    Random Random;

    /// With a social network where the player is logged in, any of them; else with the device.
    void ReLogin();
    void LoginWithDevice();
    void RegisterWithDevice(const std::string& armyName);
    /// An answer is still awaited.
    bool IsAuthorizationInProgress() const;
    social::SocialNetworkAuthorizationController& Social(SocialNetworkName network) const;

private:
    template <class Request, class Succeeded, class Failed>
    void Await(const Request& request, Succeeded succeeded, Failed failed);
    void Device_LoginFailed(const model::AuthorizationFailedEventArgs& failure);
    void TellLoginSucceeded(const model::LoginSucceededEventArgs& result);
    void TellLoginFailed(const model::AuthorizationFailedEventArgs& failure);
    void Add(std::unique_ptr<social::SocialNetworkAuthorizationController> network);
    void LogoutOthers(SocialNetworkName network);

    networking::AuthorizationComponent device_;
    Describe describe_;
    bool isInProgress_ = false;
    std::vector<std::unique_ptr<social::SocialNetworkAuthorizationController>> networks_;
    Connection answers_;  // of the latest request; earlier ones are forgotten
    Connection links_;
};

}  // namespace kestrova::startup

#pragma once

#include "model/data/authorization_events.h"
#include "networking/components/authorization_component.h"

namespace kestrova::startup {

/// Logs the player in and registers him. How it ends, everybody hears from here.
class AuthorizationController : public model::AuthorizationEvents {
public:
    /// `describe` fills in what every login tells of this device and its stored data.
    using Describe = std::function<void(networking::LoginRequestDTO&)>;
    AuthorizationController(networking::AuthorizationComponent& device, Describe describe)
        : device_(device), describe_(std::move(describe)) {}

    /// With the account that the player uses.
    void ReLogin() { LoginWithDevice(); }
    void LoginWithDevice();
    void RegisterWithDevice(const std::string& armyName);
    /// An answer is still awaited.
    bool IsAuthorizationInProgress() const { return isInProgress_; }

private:
    template <class Request, class Succeeded, class Failed>
    void Await(const Request& request, Succeeded succeeded, Failed failed);
    void Device_LoginFailed(const model::AuthorizationFailedEventArgs& failure);

    networking::AuthorizationComponent& device_;
    Describe describe_;
    bool isInProgress_ = false;
    Connection answers_;  // of the latest request; earlier ones are forgotten
};

}  // namespace kestrova::startup

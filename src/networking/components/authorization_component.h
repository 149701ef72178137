#pragma once

#include "configuration/game_configuration_storage.h"
#include "foundation/game/social_network_name.h"
#include "records/authorization_events.h"
#include "networking/dto/account_dto.h"
#include "networking/game_operation.h"

namespace kestrova::networking {

/// A request about accounts. Its sender hears why it was refused.
template <class T>
class IAccountOperation : public IAsyncOperation<T> {
public:
    Event<const model::AuthorizationFailedEventArgs&> Failed;
};
template <class T>
using AccountRequest = std::shared_ptr<IAccountOperation<T>>;

/// What logins bring for later runs.
struct LoginStorages {
    GameConfigurationStorage& GameConfiguration;
    ServerConfigurationStorage& ServerConfiguration;
};

/// One way to a player's account: with this device or with a social network.
class AuthorizationComponent {
public:
    /// No network: the device.
    AuthorizationComponent(ServerAccess& server, LoginStorages storages,
                           std::optional<SocialNetworkName> network = {})
        : server_(server), storages_(storages), network_(network) {}

    // These requests are signed here. When they succeed, the session has begun: everything that is asked from then on
    // carries its token.
    AccountRequest<model::LoginSucceededEventArgs> Login(const Ref<LoginRequestDTO>& login);
    /// Only devices register; networks are a NotSupportedError.
    AccountRequest<model::RegistrationSucceededEventArgs> Registration(
        const Ref<RegisterRequestDTO>& registration);

    // Only networks can be connected; the device is a NotSupportedError.
    using ConnectRequest = AccountRequest<model::SocialNetworkConnectEventArgs>;
    ConnectRequest ConnectToSocialNetwork(const Ref<SocialConnectRequestDTO>& account);
    /// Takes the network's account away from the player who had it.
    ConnectRequest RelinkSocialNetworkAccount(const Ref<SocialConnectRequestDTO>& account);

private:
    std::string Path(std::string_view deed) const;
    void CheckIsNetwork() const;

    ServerAccess& server_;
    LoginStorages storages_;
    std::optional<SocialNetworkName> network_;
};

}  // namespace kestrova::networking

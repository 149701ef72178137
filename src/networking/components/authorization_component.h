#pragma once

#include "configuration/game_configuration_storage.h"
#include "foundation/game/social_network_name.h"
#include "records/authorization_events.h"
#include "networking/dto/account_dto.h"
#include "networking/game_operation.h"

namespace kestrova::networking {

/// A request about accounts. Failed tells its sender why the server refused it.
template <class T>
class IAccountOperation : public IAsyncOperation<T> {
public:
    Event<const model::AuthorizationFailedEventArgs&> Failed;
};
template <class T>
using AccountRequest = std::shared_ptr<IAccountOperation<T>>;

/// The storages for data that a login returns.
struct LoginStorages {
    GameConfigurationStorage& GameConfiguration;
    ServerConfigurationStorage& ServerConfiguration;
};

/// Requests for logging in with this device or with a social network.
class AuthorizationComponent {
public:
    /// Without a `network` it logs in with the device.
    AuthorizationComponent(ServerAccess& server, LoginStorages storages,
                           std::optional<SocialNetworkName> network = {})
        : server_(server), storages_(storages), network_(network) {}

    // These requests are signed here. Their success begins a session: all later requests contain its token.
    AccountRequest<model::LoginSucceededEventArgs> Login(const Ref<LoginRequestDTO>& login);
    /// Only for the device. Throws NotSupportedError for a social network.
    AccountRequest<model::RegistrationSucceededEventArgs> Registration(
        const Ref<RegisterRequestDTO>& registration);

    // Only for social networks. They throw NotSupportedError for the device.
    using ConnectRequest = AccountRequest<model::SocialNetworkConnectEventArgs>;
    ConnectRequest ConnectToSocialNetwork(const Ref<SocialConnectRequestDTO>& account);
    /// Connects the social account to this player, even if it belongs to another one until now.
    ConnectRequest RelinkSocialNetworkAccount(const Ref<SocialConnectRequestDTO>& account);

private:
    std::string Path(std::string_view deed) const;
    void CheckIsNetwork() const;

    ServerAccess& server_;
    LoginStorages storages_;
    std::optional<SocialNetworkName> network_;
};

}  // namespace kestrova::networking

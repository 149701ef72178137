#pragma once

#include "configuration/game_configuration_storage.h"
#include "foundation/game/social_network_name.h"
#include "records/authorization_events.h"
#include "networking/dto/account_dto.h"
#include "networking/game_operation.h"

namespace kestrova::networking {

/// A request about the player's account. Failed is raised with the reason if the server refuses it.
template <class T>
class IAccountOperation : public IAsyncOperation<T> {
public:
    Event<const model::AuthorizationResponseErrorEventArgs&> Failed;
};
template <class T>
using AccountRequest = std::shared_ptr<IAccountOperation<T>>;

/// The storages for data that a login returns.
struct LoginStorages {
    GameConfigurationStorage& GameConfiguration;
    ServerConfigurationStorage& ServerConfiguration;
};

/// Creates the requests for logging in with this device or with a social network. The caller sends them.
class AuthorizationComponent {
public:
    /// If `network` is empty, the requests log in with the device.
    AuthorizationComponent(ServerAccess& server, LoginStorages storages,
                           std::optional<SocialNetworkName> network = {})
        : server_(server), storages_(storages), network_(network) {}

    // These functions sign the requests. If a request succeeds, a session begins, and all later requests contain its
    // token.
    AccountRequest<model::LoginSucceededEventArgs> Login(const Ref<LoginRequestDTO>& login);
    /// Registers a new player with the device. Throws NotSupportedError for a social network.
    AccountRequest<model::RegistrationSucceededEventArgs> Registration(
        const Ref<RegisterRequestDTO>& registration);

    // Only for social networks. Without a `network` they throw NotSupportedError.
    using ConnectRequest = AccountRequest<model::SocialNetworkConnectEventArgs>;
    ConnectRequest ConnectToSocialNetwork(const Ref<SocialConnectRequestDTO>& account);
    /// Connects the account in the social network to this player, even if it is still connected to another player.
    ConnectRequest RelinkSocialNetworkAccount(const Ref<SocialConnectRequestDTO>& account);

private:
    std::string Path(std::string_view deed) const;
    void CheckIsNetwork() const;

    ServerAccess& server_;
    LoginStorages storages_;
    std::optional<SocialNetworkName> network_;
};

}  // namespace kestrova::networking

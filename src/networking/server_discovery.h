#pragma once

#include "networking/dto/server_url.h"
#include "networking/operation.h"

namespace kestrova::networking {

/// Creates a request for the game server's address. The discovery service that answers it does not use the game
/// server's protocol. Web servers log the request's query, so `deviceId` must be a shortened one.
std::shared_ptr<IAsyncOperation<ServerUrlData>> GetServerUrl(
    RestClient& restClient, IKestrovaOperationsFailureHandler& failureHandler, const std::string& service,
    const std::string& version, const std::string& deviceId);

}  // namespace kestrova::networking

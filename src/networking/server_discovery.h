#pragma once

#include "networking/dto/server_url.h"
#include "networking/operation.h"

namespace kestrova::networking {

/// Asks the discovery service, which has no protocol of its own.
std::shared_ptr<IAsyncOperation<ServerUrlData>> GetServerUrl(
    RestClient& restClient, IKestrovaOperationsFailureHandler& failureHandler, const std::string& service,
    const std::string& version, const std::string& deviceId);

}  // namespace kestrova::networking

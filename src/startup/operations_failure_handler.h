#pragma once

#include "networking/operation.h"

namespace kestrova::startup {

/// What the player sees when the server does not answer as it should, and how the game goes on then.
class KestrovaOperationsFailureHandler : public networking::IKestrovaOperationsFailureHandler {
public:
    explicit KestrovaOperationsFailureHandler(networking::RestClient& restClient) : restClient_(restClient) {}

    void HandleInternalServerError() override;
    void HandleServiceUnavailable(const std::shared_ptr<networking::Operation>& operation) override;
    void HandleInvalidResponseDataFormat() override;
    void HandleNewClientVersionIsAvailable() override;
    void HandleUnauthorizedError() override;
    void HandleUnkownApiError() override;

    void HandleLostConnection(const std::shared_ptr<networking::Operation>& operation);
    void HandleServerMaintanace(DateTime finishUtcTime, std::function<void()> onClose);

private:
    std::function<void()> SendAgain(const std::shared_ptr<networking::Operation>& operation);

    networking::RestClient& restClient_;
};

}  // namespace kestrova::startup

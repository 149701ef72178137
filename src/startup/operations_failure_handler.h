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
    /// Nothing to send: the player hears then that it did not work.
    void SendAfterLogin(std::function<void()> send) override {
        if (send) waiting_.push_back(std::move(send));
        else hasRefused_ = true;
    }
    /// The player is logged in again: what he had asked for happens now, or he hears that it did not. True: something was
    /// sent once more.
    bool Resume();
    void Forget();  // another player begins

    void HandleLostConnection(const std::shared_ptr<networking::Operation>& operation);
    void HandleServerMaintanace(DateTime finishUtcTime, std::function<void()> onClose);

private:
    std::function<void()> SendAgain(const std::shared_ptr<networking::Operation>& operation);

    networking::RestClient& restClient_;
    std::vector<std::function<void()>> waiting_;  // for the next session
    bool hasRefused_ = false;
};

}  // namespace kestrova::startup

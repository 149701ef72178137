#pragma once

#include "networking/operation.h"

namespace kestrova::startup {

/// Handles failed requests: tells the player what has happened, and then logs in again, repeats the request or closes
/// the game.
class KestrovaOperationsFailureHandler : public networking::IKestrovaOperationsFailureHandler {
public:
    explicit KestrovaOperationsFailureHandler(networking::RestClient& restClient) : restClient_(restClient) {}

    bool IsServerInGame = false;  // true: the game server stores on the player's own disk

    void HandleInternalServerError() override;
    void HandleServiceUnavailable(const std::shared_ptr<networking::Operation>& operation,
                                  const networking::ResponseError* error) override;
    void HandleInvalidResponseDataFormat() override;
    void HandleNewClientVersionIsAvailable() override;
    void HandleUnauthorizedError() override;
    void HandleUnkownApiError() override;
    /// Stores a function that sends a request again after the next login. An empty `send` means that a change was lost:
    /// the player is told after the login.
    void SendAfterLogin(std::function<void()> send) override {
        if (send) waiting_.push_back(std::move(send));
        else hasRefused_ = true;
    }
    /// Call it after a login. Sends the stored requests, and tells the player if a change was lost. Returns true if any
    /// request was sent.
    bool SendStoredRequests();
    /// Drops the stored requests and those that are still queued, so that they can't reach another player's account.
    void DropAllRequests();

    void HandleLostConnection(const std::shared_ptr<networking::Operation>& operation);
    void HandleServerMaintanace(DateTime finishUtcTime, std::function<void()> onClose);

private:
    std::function<void()> SendAgain(const std::shared_ptr<networking::Operation>& operation);

    networking::RestClient& restClient_;
    std::vector<std::function<void()>> waiting_;  // functions that send requests again after the next login
    bool hasRefused_ = false;
};

}  // namespace kestrova::startup

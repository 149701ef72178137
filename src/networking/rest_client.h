#pragma once

#include "networking/operation.h"

#include <deque>

namespace kestrova::networking {

/// Sends all requests to servers. They are queued and sent one at a time, each after the previous answer was handled.
/// Create it after the HTTP client.
class RestClient {
public:
    static constexpr std::size_t MAX_OPERATIONS_IN_QUEUE = 20;
    static constexpr double TimeoutSeconds = 20;

    explicit RestClient(platform::IHttpClient& http);
    RestClient(const RestClient&) = delete;
    RestClient& operator=(const RestClient&) = delete;

    /// Called for each request without an answer. The queue is paused until the request is sent again.
    std::function<void(const std::shared_ptr<Operation>&)> HandleLostConnection;
    std::int64_t CompressRequestContentSizeThreshold = 0;  // bytes; larger bodies are compressed; 0: none
    bool ShouldCompressRequest = true;
    double DebugLagSeconds = 0;  // seconds of game time before a request is queued, for tests

    bool IsFull() const { return requestsQueue_.size() >= MAX_OPERATIONS_IN_QUEUE; }
    bool SendRequest(const std::shared_ptr<Operation>& operation);       // false: the queue is full
    void ForceSendRequest(const std::shared_ptr<Operation>& operation);  // sends it now, without queueing
    /// Requests made inside `send` are put first in the queue
    void SendFirst(const std::function<void()>& send);
    void ClearOperationsQueue();
    bool IsWaiting() const;  // for the server's answer, not for the player's decision to retry
    /// The number of the latest request. Pass it to IsOver to learn whether all requests up to now have been answered or
    /// dropped.
    std::uint64_t NewestRequest() const { return newestRequest_; }
    bool AreDoneUpTo(std::uint64_t request) const;
    /// Drops the answers to all earlier requests, since the login may be for another account.
    void BeginLogin();
    /// Replaces a header in all queued requests. Used after a login to give them the new session's token.
    void ReplaceHeader(const std::string& name, const std::string& value);
    bool IsFromCurrentLogin(const Operation& operation) const { return operation.login_ == login_; }

private:
    struct DelayedRequest {
        double At;
        std::shared_ptr<Operation> Operation;
    };
    void Frame();
    bool CanProcessNextRequest() const;
    void Enqueue(const std::shared_ptr<Operation>& operation, std::string_view how);
    void SendToServer(const std::shared_ptr<Operation>& operation);
    void CompressIfLarge(platform::HttpRequest& request, const Operation& operation) const;
    void HandleAnswer(const std::shared_ptr<Operation>& operation, const platform::HttpAnswer& answer);

    platform::IHttpClient& http_;
    std::deque<std::shared_ptr<Operation>> requestsQueue_;
    std::vector<DelayedRequest> late_;
    std::shared_ptr<Operation> lastOperationFromQueue_, forcedOperation_;
    bool isPaused_ = false;
    std::uint64_t login_ = 1, newestRequest_ = 0;
    std::shared_ptr<bool> isAlive_ = std::make_shared<bool>(true);  // answers may arrive after the destructor
    Connection frame_;
};

}  // namespace kestrova::networking

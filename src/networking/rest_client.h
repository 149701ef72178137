#pragma once

#include "networking/operation.h"

#include <deque>

namespace kestrova::networking {

/// The one way to the servers. Requests wait in a queue and leave one at a time, each when the answer before it has been
/// handled. Make it after the HTTP client.
class RestClient {
public:
    static constexpr std::size_t MAX_OPERATIONS_IN_QUEUE = 20;
    static constexpr double TimeoutSeconds = 20;

    explicit RestClient(platform::IHttpClient& http);
    RestClient(const RestClient&) = delete;
    RestClient& operator=(const RestClient&) = delete;

    /// Told of every request without an answer. The queue stands still until it is sent again.
    std::function<void(const std::shared_ptr<Operation>&)> HandleLostConnection;
    std::int64_t CompressRequestContentSizeThreshold = 0;  // larger bodies are packed; 0: none
    bool ShouldCompressRequest = true;
    double DebugLagSeconds = 0;  // of the game, before a request enters the queue

    bool IsFull() const { return requestsQueue_.size() >= MAX_OPERATIONS_IN_QUEUE; }
    bool SendRequest(const std::shared_ptr<Operation>& operation);       // false: the queue is full
    void ForceSendRequest(const std::shared_ptr<Operation>& operation);  // at once, past the queue
    void SendFirst(const std::function<void()>& send);  // what it asks leaves before all that waits
    void ClearOperationsQueue();
    bool IsWaiting() const;  // for the server, not for the player
    /// Whether the last answer said that the server's disk is full.
    bool HasNoStorage() const { return hasNoStorage_; }
    /// Whoever has asked something keeps this number, and knows by it when all that was asked so far is over: answered, or
    /// dropped for good.
    std::uint64_t NewestRequest() const { return newestRequest_; }
    bool IsOver(std::uint64_t request) const;
    /// What was asked before belongs to somebody else from now on: its answers are dropped.
    void BeginLogin();
    /// A login has succeeded: what waits behind it leaves in the new session, and not with what was known when it was asked.
    void ReplaceHeader(const std::string& name, const std::string& value);
    bool IsCurrent(const Operation& operation) const { return operation.login_ == login_; }

private:
    struct Late {
        double At;
        std::shared_ptr<Operation> Operation;
    };
    void Frame();
    bool CanProcessNextRequest() const;
    void Enqueue(const std::shared_ptr<Operation>& operation, std::string_view how);
    void SendToServer(const std::shared_ptr<Operation>& operation);
    void Pack(platform::HttpRequest& request, const Operation& operation) const;
    void HandleAnswer(const std::shared_ptr<Operation>& operation, const platform::HttpAnswer& answer);

    platform::IHttpClient& http_;
    std::deque<std::shared_ptr<Operation>> requestsQueue_;
    std::vector<Late> late_;
    std::shared_ptr<Operation> lastOperationFromQueue_, forcedOperation_;
    bool isPaused_ = false;
    bool hasNoStorage_ = false;
    std::uint64_t login_ = 1, newestRequest_ = 0;
    std::shared_ptr<bool> isAlive_ = std::make_shared<bool>(true);  // answers may come after the end
    Connection frame_;
};

}  // namespace kestrova::networking

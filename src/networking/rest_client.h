#pragma once

#include "networking/operation.h"

#include <deque>

namespace kestrova::networking {

/// Sends all requests to servers. It puts them into a queue and sends each one after the answer to the previous one was
/// handled. Create it after the HTTP client, so that it is destroyed before it.
class RestClient {
public:
    static constexpr std::size_t MAX_OPERATIONS_IN_QUEUE = 20;
    static constexpr double TimeoutSeconds = 20;

    explicit RestClient(platform::IHttpClient& http);
    RestClient(const RestClient&) = delete;
    RestClient& operator=(const RestClient&) = delete;

    /// Called if a request gets no answer, for example because the connection is lost. The queue is paused until the
    /// request is sent again.
    std::function<void(const std::shared_ptr<Operation>&)> HandleLostConnection;
    /// Bodies with more bytes are compressed; 0: none are
    std::int64_t CompressRequestContentSizeThreshold = 0;
    bool ShouldCompressRequest = true;
    double DebugLagSeconds = 0;  // for tests: how long each request waits before it is queued, in game time

    bool IsFull() const { return requestsQueue_.size() >= MAX_OPERATIONS_IN_QUEUE; }
    bool SendRequest(const std::shared_ptr<Operation>& operation);  // false: the queue is full
    /// Sends it immediately, without the queue
    void ForceSendRequest(const std::shared_ptr<Operation>& operation);
    /// Calls `send` and puts all requests that it sends at the beginning of the queue.
    void SendFirst(const std::function<void()>& send);
    void ClearOperationsQueue();
    bool IsWaiting() const;  // for the server's answer, not for the player's decision to retry
    /// The number of the latest request. Pass it to AreDoneUpTo to learn whether all requests up to now have been
    /// answered or dropped.
    std::uint64_t NewestRequest() const { return newestRequest_; }
    bool AreDoneUpTo(std::uint64_t request) const;
    /// Drops all earlier requests and ignores their answers, because the login may be for another account. Calls
    /// HandleDropped for those that have no answer yet.
    void BeginLogin();
    /// Sends no requests until SendLogin, because they would have no valid session. Used while the game asks a social
    /// network for the data of the login. Meanwhile AreDoneUpTo returns false.
    void AwaitLogin() { isLoginAwaited_ = true; }
    /// Calls `send`, whose request is sent before all others, and ends AwaitLogin.
    void SendLogin(const std::function<void()>& send);
    /// Sets a header in all queued requests. Used after a login, so that they contain the token of the new session.
    void ReplaceHeader(const std::string& name, const std::string& value);
    bool IsFromCurrentLogin(const Operation& operation) const { return operation.login_ == login_; }

private:
    struct DelayedRequest {
        double At;
        std::shared_ptr<Operation> Operation;
    };
    void ProcessQueue();
    bool CanProcessNextRequest() const;
    void Enqueue(const std::shared_ptr<Operation>& operation, std::string_view how);
    void SendToServer(const std::shared_ptr<Operation>& operation);
    void CompressIfLarge(platform::HttpRequest& request, const Operation& operation) const;
    void HandleAnswer(const std::shared_ptr<Operation>& operation, const platform::HttpAnswer& answer);
    static void TellDropped(const std::deque<std::shared_ptr<Operation>>& dropped);

    platform::IHttpClient& http_;
    std::deque<std::shared_ptr<Operation>> requestsQueue_;
    std::vector<DelayedRequest> late_;
    std::shared_ptr<Operation> lastOperationFromQueue_, forcedOperation_;
    bool isPaused_ = false, isLoginAwaited_ = false;
    std::uint64_t login_ = 1, newestRequest_ = 0;
    /// Callbacks check this, because answers may arrive after the destructor
    std::shared_ptr<bool> isAlive_ = std::make_shared<bool>(true);
    Connection frame_;
};

}  // namespace kestrova::networking

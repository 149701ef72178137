#include "networking/rest_client.h"

#include "engine/engine.h"
#include "foundation/gzip.h"
#include "foundation/format.h"
#include "foundation/json/json.h"
#include "foundation/logger.h"

namespace kestrova::networking {

template <class... Args>
static void Log(std::string_view pattern, const Args&... arguments) {
    Logger::Log(Format(pattern, arguments...), DebugGroup::REST_CLIENT);
}

RestClient::RestClient(platform::IHttpClient& http) : http_(http) {
    frame_ = Engine::Get().Input.Connect([this] { ProcessQueue(); });
}

bool RestClient::SendRequest(const std::shared_ptr<Operation>& operation) {
    if (IsFull()) {
        Logger::LogWarning(
            Format("Request's queue has reached its maximum size of {0}. Do not sent operation {1}.",
                   requestsQueue_.size(), operation->Name()),
            DebugGroup::REST_CLIENT);
        return false;
    }
    operation->login_ = login_;
    operation->number_ = ++newestRequest_;
    Log("Create an operation request of type {0}. Full Uri: {1}", operation->Name(), operation->Uri);
    if (DebugLagSeconds > 0) late_.push_back({GameClock().Now + DebugLagSeconds, operation});
    else Enqueue(operation, "ENQUEUE");
    return true;
}

void RestClient::Enqueue(const std::shared_ptr<Operation>& operation, std::string_view how) {
    requestsQueue_.push_back(operation);
    Log("{0} the request {1}, Uri: {2} to position {3}", how, operation->Name(), operation->Uri,
        requestsQueue_.size());
}

void RestClient::SendFirst(const std::function<void()>& send) {
    const auto later = std::exchange(requestsQueue_, {});
    send();
    requestsQueue_.insert(requestsQueue_.end(), later.begin(), later.end());
}

void RestClient::SendLogin(const std::function<void()>& send) {
    isLoginAwaited_ = false;
    SendFirst(send);
}

bool RestClient::CanProcessNextRequest() const {
    return !requestsQueue_.empty() && !isPaused_ && !isLoginAwaited_ &&
           (!lastOperationFromQueue_ || lastOperationFromQueue_->IsResponseHandled());
}

void RestClient::ProcessQueue() {
    for (std::size_t i = 0; i < late_.size();) {
        if (late_[i].At > GameClock().Now) {
            ++i;
            continue;
        }
        Enqueue(late_[i].Operation, "WAIT AND ENQUEUE");
        late_.erase(late_.begin() + std::ptrdiff_t(i));
    }
    if (!CanProcessNextRequest()) return;
    lastOperationFromQueue_ = requestsQueue_.front();
    requestsQueue_.pop_front();
    // Reset, because the request may be sent for the second time
    lastOperationFromQueue_->isResponseHandled_ = false;
    SendToServer(lastOperationFromQueue_);
}

void RestClient::ForceSendRequest(const std::shared_ptr<Operation>& operation) {
    Log("Force Send Request: {0}", operation->Name());
    if (!IsFromCurrentLogin(*operation)) return;
    operation->isResponseHandled_ = false;
    forcedOperation_ = operation;
    SendToServer(operation);
}

/// Sends a request. If that throws an exception, the request ends with an error, and the next one can be sent.
void RestClient::SendToServer(const std::shared_ptr<Operation>& operation) {
    operation->sendTime_ = UtcNow();
    const bool isSent = RunGuarded(
        [&] {
            const auto isNeeded = [this, login = login_, isAlive = std::weak_ptr(isAlive_)] {
                return !isAlive.expired() && login == login_;
            };
            platform::HttpRequest request{.Verb = EnumName(operation->RestRequestType),
                                          .Url = operation->Uri,
                                          .Headers = operation->Headers(),
                                          .Body = operation->Body(),
                                          .ConnectSeconds = TimeoutSeconds,
                                          .TotalSeconds = TimeoutSeconds,
                                          .IsNeeded = isNeeded};
            if (!request.Body.empty()) CompressIfLarge(request, *operation);
            Log("SEND the request of type {0}, Uri: {1}. Current queue length: {2}", operation->Name(),
                operation->Uri, requestsQueue_.size());
            // A weak pointer, so that a login can drop the running request: it is then destroyed immediately, with all
            // its handlers.
            http_.Send(std::move(request),
                       [this, sent = std::weak_ptr(operation), isNeeded](const platform::HttpAnswer& answer) {
                           const auto operation = isNeeded() ? sent.lock() : nullptr;
                           if (operation) HandleAnswer(operation, answer);
                       });
        },
        [&] { return operation->Name(); });
    if (!isSent) operation->HandleUnsent();
}

void RestClient::CompressIfLarge(platform::HttpRequest& request, const Operation& operation) const {
    Log("Sets a body for operation request of type {0} before sending. Uri: {1}, Body: {2}", operation.Name(),
        operation.Uri, MaskCredentials(request.Body));
    const auto length = std::int64_t(request.Body.size());
    const std::int64_t threshold = CompressRequestContentSizeThreshold;
    if (!ShouldCompressRequest || threshold < 1 || length <= threshold) return;
    request.Body = GzipCompress(request.Body);
    request.Headers.push_back({"Content-Encoding", "gzip"});
    Log("COMPRESS the request body. Request type: {0}, Uri: {1}, Original Length: {2}, Compressed Length: "
        "{3}.",
        operation.Name(), operation.Uri, length, request.Body.size());
}

void RestClient::HandleAnswer(const std::shared_ptr<Operation>& operation,
                              const platform::HttpAnswer& answer) {
    if (answer.End != platform::HttpEnd::Finished) {
        Logger::LogWarning(
            Format("A request for operation {0} has been lost. Request Uri {1}. Notify the player about "
                   "current problem.",
                   operation->Name(), operation->Uri),
            DebugGroup::REST_CLIENT);
        operation->LogNoAnswer(answer.Problem);
        isPaused_ = true;
        if (HandleLostConnection) HandleLostConnection(operation);
        return;
    }
    const HttpResponse response{HttpStatusCode(answer.Status), answer.Body};
    isPaused_ =
        response.StatusCode == HttpStatusCode::ServiceUnavailable;  // until it is sent again, as above
    std::deque<std::shared_ptr<Operation>> waiting;
    if (response.StatusCode != HttpStatusCode::OK && !isPaused_) {
        waiting.swap(requestsQueue_);
        ClearOperationsQueue();  // the queued requests may depend on the refused one, so don't send them now
    }
    Log("Handling response. Operation type: {0}; StatusCode: {1}; URI: {2}", operation->Name(),
        response.StatusCode, operation->Uri);
    operation->HandleResponse(response);
    // All queued requests have the same expired session
    if (response.StatusCode == HttpStatusCode::Unauthorized)
        for (const auto& each : waiting) each->HandleExpiredSession();
    // If the refusal did not lead to a new login, send the queued requests after all.
    else if (response.StatusCode == HttpStatusCode::Conflict && IsFromCurrentLogin(*operation))
        requestsQueue_.insert(requestsQueue_.begin(), waiting.begin(), waiting.end());
    else TellDropped(waiting);
}

bool RestClient::IsWaiting() const {
    const auto awaits = [](const std::shared_ptr<Operation>& sent) {
        return sent && !sent->IsResponseHandled();
    };
    return !isPaused_ && !isLoginAwaited_ &&
           (!requestsQueue_.empty() || awaits(lastOperationFromQueue_) || awaits(forcedOperation_));
}

bool RestClient::AreDoneUpTo(std::uint64_t request) const {
    const auto isAsked = [request](const std::shared_ptr<Operation>& sent) {
        return sent && sent->number_ <= request;
    };
    const auto isAwaited = [&](const std::shared_ptr<Operation>& sent) {
        return isAsked(sent) && !sent->IsResponseHandled();
    };
    return !isLoginAwaited_ && !isAwaited(lastOperationFromQueue_) && !isAwaited(forcedOperation_) &&
           std::ranges::none_of(requestsQueue_, isAsked) &&
           std::ranges::none_of(late_, isAsked, &DelayedRequest::Operation);
}

void RestClient::ClearOperationsQueue() {
    isPaused_ = false;
    lastOperationFromQueue_.reset();
    forcedOperation_.reset();
    requestsQueue_.clear();
    late_.clear();
}

void RestClient::TellDropped(const std::deque<std::shared_ptr<Operation>>& dropped) {
    for (const auto& each : dropped) each->HandleDropped();
}

void RestClient::BeginLogin() {
    ++login_;
    isLoginAwaited_ = false;
    auto dropped = std::exchange(requestsQueue_, {});
    // While the queue is paused, the last request waits until it is sent again
    if (lastOperationFromQueue_ && (isPaused_ || !lastOperationFromQueue_->IsResponseHandled()))
        dropped.push_front(lastOperationFromQueue_);
    ClearOperationsQueue();
    TellDropped(dropped);
}

void RestClient::ReplaceHeader(const std::string& name, const std::string& value) {
    for (const auto& each : requestsQueue_) each->AddHeader(name, value);
}

}  // namespace kestrova::networking

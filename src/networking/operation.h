#pragma once

#include "foundation/device_clock.h"
#include "foundation/event.h"
#include "networking/dto/answer.h"
#include "networking/http_response.h"

#include <memory>

namespace kestrova::networking {

class Operation;
class RestClient;

/// Handles failed requests. The implementation shows messages to the player.
class IKestrovaOperationsFailureHandler {
public:
    virtual ~IKestrovaOperationsFailureHandler() = default;
    virtual void HandleInternalServerError() = 0;
    // Must send the operation again later.
    // `error` is null if the answer has none.
    virtual void HandleServiceUnavailable(const std::shared_ptr<Operation>& operation,
                                          const ResponseError* error) = 0;
    virtual void HandleInvalidResponseDataFormat() = 0;
    virtual void HandleNewClientVersionIsAvailable() = 0;
    virtual void HandleUnauthorizedError() = 0;
    /// Called before HandleUnauthorizedError: `send` repeats a request in the next session. An empty `send` means that a change
    /// was lost.
    virtual void SendAfterLogin(std::function<void()>) {}
    virtual void HandleUnkownApiError() = 0;
};

/// A request with its events. Subscribe, then call Send. The answer never arrives inside Send.
template <class T>
class IAsyncOperation {
public:
    virtual ~IAsyncOperation() = default;
    Event<const T&> Succeeded;
    /// False if the request queue is full. Then nothing is sent.
    virtual bool Send() = 0;
};

/// The result of requests whose answers have no content.
struct EventArgs {};

/// A request to a server. Create it with make_shared: the request queue and the parsing thread share its ownership.
class Operation : public std::enable_shared_from_this<Operation> {
public:
    Operation(RestClient& restClient, IKestrovaOperationsFailureHandler& failureHandler, RequestType verb,
              std::string uri)
        : RestRequestType(verb),
          Uri(std::move(uri)),
          restClient_(restClient),
          failureHandler_(failureHandler) {}
    Operation(const Operation&) = delete;
    Operation& operator=(const Operation&) = delete;
    virtual ~Operation() = default;

    const RequestType RestRequestType;
    const std::string Uri;

    virtual std::string Name() const;                // the class's name, for the log
    virtual std::string Body() const { return ""; }  // called each time the request is sent
    const std::vector<Header>& Headers() const { return headers_; }
    bool IsResponseHandled() const { return isResponseHandled_; }
    void HandleResponse(const HttpResponse& response);
    /// Called if the session has expired. Requests that are still needed arrange to be sent again after the login.
    virtual void HandleExpiredSession() {}

protected:
    /// Parses a body on another thread and returns a function that passes the result to the receivers on the main thread.
    using Reader = std::function<std::function<void()>(const std::string& body)>;
    virtual Reader MakeReader() = 0;
    virtual void ProcessResponseError(const HttpResponse& response, const ResponseError* error);
    // Whether the body of an error answer contains a ResponseError.
    virtual bool HasErrorData(const HttpResponse& response) const;

    /// Logs an error, which also appears in the terminal, where operators of a server look.
    void LogNoAnswer(std::string_view problem) const;
    /// Logs the address and tells the player that the answer is unreadable or comes from another server.
    void RejectAnswer(std::string_view problem) const;

    bool SendToClient();
    /// Appends a header and removes an earlier one with the same name.
    void AddHeader(const std::string& name, const std::string& value);
    void DropHeader(const std::string& name);
    IKestrovaOperationsFailureHandler& FailureHandler() const { return failureHandler_; }
    TimeSpan RoundTripTime() const { return receiveTime_ - sendTime_; }

private:
    friend class RestClient;
    void HandleOk(const std::string& body);
    void HandleRefusal(const HttpResponse& response);
    void Finish(const std::function<void()>& telling, const std::exception_ptr& error);
    void HandleUnsent();  // called if the request could not be written

    RestClient& restClient_;
    IKestrovaOperationsFailureHandler& failureHandler_;
    std::vector<Header> headers_;
    DateTime sendTime_, receiveTime_;
    std::uint64_t login_ = 0;   // RestClient's login number when the request was queued
    std::uint64_t number_ = 0;  // sequence number in the order of the calls to Send
    bool isResponseHandled_ = false;
};

}  // namespace kestrova::networking

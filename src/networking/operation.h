#pragma once

#include "foundation/device_clock.h"
#include "foundation/event.h"
#include "networking/dto/answer.h"
#include "networking/http_response.h"

#include <memory>

namespace kestrova::networking {

class Operation;
class RestClient;

/// Is informed of failed requests. The game's implementation shows messages to the player.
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
    /// Called before HandleUnauthorizedError if the session has expired. The implementation must call the function
    /// after the next login, which sends the request again. If the function is empty, the request is lost, and the
    /// player should see a message.
    virtual void SendAfterLogin(std::function<void()>) {}
    virtual void HandleUnkownApiError() = 0;
};

/// A request as its sender sees it. First connect to its events, then call Send. The server's answer never arrives
/// before Send returns.
template <class T>
class IAsyncOperation {
public:
    virtual ~IAsyncOperation() = default;
    Event<const T&> Succeeded;
    /// Returns false if the request queue is full. The request is then not sent.
    virtual bool Send() = 0;
};

/// The result of requests whose answers have no content.
struct EventArgs {};

/// A request to a server. Create it with make_shared, because the request queue shares its ownership.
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

    virtual std::string Name() const;                // for the log; by default the name of the class
    virtual std::string Body() const { return ""; }  // called each time the request is sent
    const std::vector<Header>& Headers() const { return headers_; }
    bool IsResponseHandled() const { return isResponseHandled_; }
    void HandleResponse(const HttpResponse& response);
    /// Called if the request failed because the session has expired. Requests that are still needed must arrange here
    /// that they are sent again after the next login.
    virtual void HandleExpiredSession() {}
    /// Called if a login drops the request before its answer. Requests that must not get lost arrange here that they are
    /// sent again after the login.
    virtual void HandleDropped() {}

protected:
    /// Called on another thread to parse the body of the answer. The returned function is then called on the main
    /// thread, and raises Succeeded with the result.
    using Reader = std::function<std::function<void()>(const std::string& body)>;
    virtual Reader MakeReader() = 0;
    virtual void ProcessResponseError(const HttpResponse& response, const ResponseError* error);

    /// Logs an error, which also appears in the terminal, where operators of a server look.
    void LogNoAnswer(std::string_view problem) const;
    /// Logs the address and tells the player that the answer is unreadable or comes from another server.
    void RejectAnswer(std::string_view problem) const;

    bool SendToClient();
    /// Appends a header and removes an earlier one with the same name.
    void AddHeader(const std::string& name, const std::string& value);
    void RemoveHeader(const std::string& name);
    IKestrovaOperationsFailureHandler& FailureHandler() const { return failureHandler_; }
    TimeSpan RoundTripTime() const { return receiveTime_ - sendTime_; }

private:
    friend class RestClient;
    void HandleOk(const std::string& body);
    void HandleRefusal(const HttpResponse& response);
    void Finish(const std::function<void()>& telling, const std::exception_ptr& error);
    void HandleUnsent();  // called if the request could not be created or sent

    RestClient& restClient_;
    IKestrovaOperationsFailureHandler& failureHandler_;
    std::vector<Header> headers_;
    DateTime sendTime_, receiveTime_;
    std::uint64_t login_ = 0;   // RestClient's login number when the request was queued
    std::uint64_t number_ = 0;  // sequence number in the order of the calls to Send
    bool isResponseHandled_ = false;
};

}  // namespace kestrova::networking

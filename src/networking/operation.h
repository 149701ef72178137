#pragma once

#include "foundation/device_clock.h"
#include "foundation/event.h"
#include "networking/dto/answer.h"
#include "networking/http_response.h"

#include <memory>

namespace kestrova::networking {

class Operation;
class RestClient;

/// What happens when the server refuses or cannot answer. The players' screens are behind it.
class IKestrovaOperationsFailureHandler {
public:
    virtual ~IKestrovaOperationsFailureHandler() = default;
    virtual void HandleInternalServerError() = 0;
    // The operation is to be sent again.
    virtual void HandleServiceUnavailable(const std::shared_ptr<Operation>& operation) = 0;
    virtual void HandleInvalidResponseDataFormat() = 0;
    virtual void HandleNewClientVersionIsAvailable() = 0;
    virtual void HandleUnauthorizedError() = 0;
    /// Told before that: the player still waits for this request, and it can be sent with the next session.
    virtual void SendAfterLogin(std::function<void()>) {}
    virtual void HandleUnkownApiError() = 0;
};

/// A request that somebody may wait for. Nothing is sent before Send, and no answer arrives inside it.
template <class T>
class IAsyncOperation {
public:
    virtual ~IAsyncOperation() = default;
    Event<const T&> Succeeded;
    /// False: too much waits already, and nothing changes.
    virtual bool Send() = 0;
};

/// For answers that say nothing but yes.
struct EventArgs {};

/// One request on its way to the server and back. Make it with make_shared; whoever works on it keeps it alive.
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

    virtual std::string Name() const;                // of its class, for logs
    virtual std::string Body() const { return ""; }  // asked each time it is sent
    const std::vector<Header>& Headers() const { return headers_; }
    bool IsResponseHandled() const { return isResponseHandled_; }
    void HandleResponse(const HttpResponse& response);
    /// The session has expired. Whatever the player still waits for is sent with the next one.
    virtual void WaitForLogin() {}

protected:
    /// Reads a body on another thread. What it gives runs on the main thread and tells the receivers.
    using Reader = std::function<std::function<void()>(const std::string& body)>;
    virtual Reader MakeReader() = 0;
    virtual void ProcessResponseError(const HttpResponse& response, const ResponseError* error);
    // Whether a refusal said something readable.
    virtual bool HasErrorData(const HttpResponse& response) const;

    bool SendToClient();
    /// In place of one with this name, at the end.
    void AddHeader(const std::string& name, const std::string& value);
    void DropHeader(const std::string& name);
    IKestrovaOperationsFailureHandler& FailureHandler() const { return failureHandler_; }
    TimeSpan RoundTripTime() const { return receiveTime_ - sendTime_; }

private:
    friend class RestClient;
    void HandleOk(const std::string& body);
    void HandleRefusal(const HttpResponse& response);
    void Finish(const std::function<void()>& telling, const std::exception_ptr& error);
    void HandleUnsent();  // it could not even be written

    RestClient& restClient_;
    IKestrovaOperationsFailureHandler& failureHandler_;
    std::vector<Header> headers_;
    DateTime sendTime_, receiveTime_;
    std::uint64_t login_ = 0;   // under which it was queued
    std::uint64_t number_ = 0;  // in the order of asking
    bool isResponseHandled_ = false;
};

}  // namespace kestrova::networking

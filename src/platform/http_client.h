#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace kestrova::platform {

struct HttpRequest {
    struct Header {
        std::string Name;
        std::string Value;
    };
    std::string Verb = "GET";
    std::string Url;
    std::vector<Header> Headers;  // sent in this order
    std::string Body;
    double ConnectSeconds = 20;
    double TotalSeconds = 20;
    bool FollowsRedirects = false;
    /// Asked before the request is sent again because the device was asleep. False: the answer no longer matters, and
    /// Receiver is not called. If it is empty, the request is always sent again.
    std::function<bool()> IsNeeded;
};

/// How a request ended. Only Finished has a status and a body.
enum class HttpEnd { Finished, Error, Aborted, ConnectTimedOut, TimedOut };

struct HttpAnswer {
    HttpEnd End = HttpEnd::Finished;
    int Status = 0;
    std::string Body;
    std::string Problem;  // the error message if the answer is missing or incomplete
};

/// Sends HTTP requests without blocking. Answers arrive in the input step of a later frame.
class IHttpClient {
public:
    using Receiver = std::function<void(const HttpAnswer&)>;
    virtual ~IHttpClient() = default;
    /// Throws ArgumentError if the URL is not http or https.
    virtual void Send(HttpRequest request, Receiver receiver) = 0;
};

/// An HTTP client with libcurl, which runs in the engine's frames. Create it after the engine. `certificates` is a file
/// with the authorities that https trusts; if it is empty, those of the system.
std::unique_ptr<IHttpClient> MakeHttpClient(const std::string& certificates = {});

}  // namespace kestrova::platform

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
};

/// How a request ended. Only a finished one has a status and a body.
enum class HttpEnd { Finished, Error, Aborted, ConnectTimedOut, TimedOut };

struct HttpAnswer {
    HttpEnd End = HttpEnd::Finished;
    int Status = 0;
    std::string Body;
    std::string Problem;  // why no whole answer came
};

/// Talks to servers without keeping the game waiting. Answers arrive in the input step of a later frame.
class IHttpClient {
public:
    using Receiver = std::function<void(const HttpAnswer&)>;
    virtual ~IHttpClient() = default;
    /// An address that is no http or https one is an ArgumentError.
    virtual void Send(HttpRequest request, Receiver receiver) = 0;
};

/// libcurl, moved on by the engine. Make it after the engine.
std::unique_ptr<IHttpClient> MakeHttpClient();

}  // namespace kestrova::platform

#pragma once

#include "platform/http_client.h"

namespace kestrova::platform {

/// An HTTP client that stores its requests; the test answers them.
struct ScriptedHttp : IHttpClient {
    void Send(HttpRequest request, Receiver receiver) override {
        Requests.push_back(std::move(request));
        receivers_.push_back(std::move(receiver));
    }
    /// Answers the oldest waiting request.
    void Answer(const HttpAnswer& answer) {
        const Receiver receiver = std::move(receivers_.at(0));
        receivers_.erase(receivers_.begin());
        receiver(answer);
    }
    void Answer(int status, const std::string& body) { Answer({.Status = status, .Body = body}); }
    std::size_t Waiting() const { return receivers_.size(); }

    std::vector<HttpRequest> Requests;

private:
    std::vector<Receiver> receivers_;
};

}  // namespace kestrova::platform

#include "engine/engine.h"
#include "platform/http_client.h"

#include <curl/curl.h>

#include <array>
#include <map>

namespace kestrova::platform {

namespace {

bool HasLineBreak(std::string_view text) { return text.find_first_of("\r\n") != text.npos; }

/// The hosts that requests reach without the player's proxy: this machine, and the player's own exceptions. A proxy
/// would look for the local server on its own machine.
std::string HostsWithoutProxy() {
    const std::string exceptions = ReadEnvironment({"no_proxy", "NO_PROXY"});
    if (exceptions == "*") return exceptions;  // means all hosts, but only if it stands alone
    return "localhost,127.0.0.0/8,::1," + exceptions;
}

/// A running request. It owns all data that libcurl needs until the request ends.
class Transfer {
public:
    Transfer(HttpRequest request, IHttpClient::Receiver receiver, const std::string& certificates)
        : Receive(std::move(receiver)),
          request_(std::move(request)),
          handle_(curl_easy_init(), &curl_easy_cleanup) {
        SetAddress();
        SetHeaders();
        SetBody();
        Set(CURLOPT_CONNECTTIMEOUT_MS, long(request_.ConnectSeconds * 1000));
        Set(CURLOPT_TIMEOUT_MS, long(request_.TotalSeconds * 1000));
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_ACCEPT_ENCODING, "");  // accept all compressions that libcurl supports
        Set(CURLOPT_WRITEFUNCTION, &Transfer::AppendToBody);
        Set(CURLOPT_WRITEDATA, this);
        Set(CURLOPT_ERRORBUFFER, problem_.data());
        if (!certificates.empty()) Set(CURLOPT_CAINFO, certificates.c_str());
    }
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;

    CURL* Handle() const { return handle_.get(); }

    bool IsNeeded() const { return !request_.IsNeeded || request_.IsNeeded(); }
    /// Forgets what has arrived, so that the request can be sent again.
    void Reset() {
        body_.clear();
        problem_ = {};
    }

    HttpAnswer Finish(CURLcode result) {
        HttpAnswer answer{.End = EndFor(result)};
        if (answer.End == HttpEnd::Finished) {
            long status = 0;
            curl_easy_getinfo(handle_.get(), CURLINFO_RESPONSE_CODE, &status);
            answer.Status = int(status);
            answer.Body = std::move(body_);
        } else {
            answer.Problem = problem_.front() ? problem_.data() : curl_easy_strerror(result);
        }
        return answer;
    }

    IHttpClient::Receiver Receive;

private:
    template <class T>
    void Set(CURLoption option, T value) {
        if (curl_easy_setopt(handle_.get(), option, value) != CURLE_OK)
            throw ArgumentError("A request cannot be sent so.");
    }

    void SetAddress() {
        const std::string& url = request_.Url;
        if (!url.starts_with("http://") && !url.starts_with("https://"))
            throw ArgumentError(url + " is no address of a server.", "url");
        Set(CURLOPT_URL, url.c_str());
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_NOPROXY, HostsWithoutProxy().c_str());
        constexpr long mostRedirects = 10;
        Set(CURLOPT_FOLLOWLOCATION, request_.FollowsRedirects ? 1L : 0L);
        Set(CURLOPT_MAXREDIRS, mostRedirects);
        // An encrypted request stays encrypted
        Set(CURLOPT_REDIR_PROTOCOLS_STR, url.starts_with("https://") ? "https" : "http,https");
        // libcurl repeats a request if a reused connection turns out to be dead. A purchase could be made twice, so
        // only GET requests reuse connections.
        const bool isHarmless = request_.Verb == "GET";
        Set(CURLOPT_FRESH_CONNECT, isHarmless ? 0L : 1L);
        Set(CURLOPT_FORBID_REUSE, isHarmless ? 0L : 1L);
        // Always HTTP/1.1: with HTTP/2, libcurl doesn't repeat a GET request that the server missed because it was just
        // closing the idle connection. The player would read that there is no connection.
        Set(CURLOPT_HTTP_VERSION, long(CURL_HTTP_VERSION_1_1));
    }

    void SetHeaders() {
        bool saysType = false;
        for (const auto& [name, value] : request_.Headers) {
            if (HasLineBreak(name) || HasLineBreak(value))
                throw ArgumentError("A header is one line.", "headers");
            saysType |= name == "Content-Type";
            // libcurl sends a header without a value only if it is written with a semicolon.
            AddHeader(value.empty() ? name + ";" : name + ": " + value);
        }
        if (!saysType) AddHeader("Content-Type:");
        AddHeader("Expect:");  // removes this header, which would cost another round trip
        Set(CURLOPT_HTTPHEADER, headers_.get());
    }
    void AddHeader(const std::string& line) {
        headers_.reset(curl_slist_append(headers_.release(), line.c_str()));
    }

    void SetBody() {
        if (request_.Verb == "HEAD") Set(CURLOPT_NOBODY, 1L);
        if (request_.Verb == "GET" || request_.Verb == "HEAD") return;
        Set(CURLOPT_POSTFIELDS, request_.Body.c_str());
        // Sends a Content-Length of 0, too
        Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request_.Body.size()));
        Set(CURLOPT_CUSTOMREQUEST, request_.Verb.c_str());
    }

    HttpEnd EndFor(CURLcode result) const {
        if (result == CURLE_OK) return HttpEnd::Finished;
        if (result == CURLE_ABORTED_BY_CALLBACK) return HttpEnd::Aborted;
        if (result != CURLE_OPERATION_TIMEDOUT) return HttpEnd::Error;
        curl_off_t connected = 0;
        curl_easy_getinfo(handle_.get(), CURLINFO_CONNECT_TIME_T, &connected);
        return connected ? HttpEnd::TimedOut : HttpEnd::ConnectTimedOut;
    }

    /// Appends received data to the body. The limit protects against a small compressed answer that expands without
    /// end.
    static std::size_t AppendToBody(const char* text, std::size_t, std::size_t size, void* self) {
        constexpr std::size_t longestBody = 32 << 20;
        std::string& body = static_cast<Transfer*>(self)->body_;
        if (body.size() + size > longestBody) return 0;  // makes libcurl end the request with an error
        body.append(text, size);
        return size;
    }

    HttpRequest request_;
    std::array<char, CURL_ERROR_SIZE> problem_{};  // libcurl's detailed error message
    std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> headers_{nullptr, &curl_slist_free_all};
    std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> handle_;
    std::string body_;
};

class CurlHttpClient : public IHttpClient {
public:
    explicit CurlHttpClient(std::string certificates)
        : certificates_(std::move(certificates)), all_(curl_multi_init()) {
        frame_ = Engine::Get().Input.Connect([this] { Advance(); });
    }
    ~CurlHttpClient() override {
        for (const auto& [handle, transfer] : running_) curl_multi_remove_handle(all_, handle);
        running_.clear();
        curl_multi_cleanup(all_);
    }

    void Send(HttpRequest request, Receiver receiver) override {
        auto transfer = std::make_unique<Transfer>(std::move(request), std::move(receiver), certificates_);
        curl_multi_add_handle(all_, transfer->Handle());
        running_[transfer->Handle()] = std::move(transfer);
        // Send the request now instead of in the next frame. The first step connects, the second one sends.
        for (int step = 0, count = 0; step < 2; ++step) curl_multi_perform(all_, &count);
    }

private:
    void Advance() {
        SendInterrupted();
        if (!running_.empty()) ReceiveAnswers();
        if (WasAsleep()) CloseConnections();
    }

    static bool WasAsleep() {
        constexpr float longestWait = 20;  // seconds
        return GameClock().RealDelta > longestWait;
    }

    void ReceiveAnswers() {
        int count = 0;
        curl_multi_perform(all_, &count);
        while (const CURLMsg* const message = curl_multi_info_read(all_, &count)) {
            if (message->msg != CURLMSG_DONE) continue;
            CURL* const handle = message->easy_handle;
            const CURLcode result = message->data.result;
            if (result != CURLE_OK && WasAsleep()) continue;  // SendInterrupted sends the request again
            curl_multi_remove_handle(all_, handle);
            const std::unique_ptr<Transfer> transfer = std::move(running_.extract(handle).mapped());
            End(*transfer, result);
        }
    }

    static void End(Transfer& transfer, CURLcode result) {
        RunGuarded([&] { transfer.Receive(transfer.Finish(result)); }, [] { return "HTTP answer"; });
    }

    /// Closes all connections after the device was asleep. The servers have given them up, but libcurl would still use
    /// them and wait for its timeout.
    void CloseConnections() {
        for (const auto& [handle, transfer] : running_) curl_multi_remove_handle(all_, handle);
        curl_multi_cleanup(std::exchange(all_, curl_multi_init()));
        interrupted_ = std::exchange(running_, {});
    }

    /// Sends the requests again that were running when the device fell asleep. This happens one frame after its end: if
    /// the game logs in again in that frame, they are no longer needed. The game server recognises a repeated request by
    /// its Request-Id.
    void SendInterrupted() {
        for (auto& [handle, transfer] : std::exchange(interrupted_, {})) {
            if (!transfer->IsNeeded()) continue;
            transfer->Reset();
            curl_multi_add_handle(all_, handle);
            running_[handle] = std::move(transfer);
        }
    }

    std::string certificates_;
    CURLM* all_;
    std::map<CURL*, std::unique_ptr<Transfer>> running_, interrupted_;
    Connection frame_;
};

}  // namespace

std::unique_ptr<IHttpClient> MakeHttpClient(const std::string& certificates) {
    return std::make_unique<CurlHttpClient>(certificates);
}

}  // namespace kestrova::platform

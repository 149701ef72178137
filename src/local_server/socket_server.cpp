#include "local_server/socket_server.h"

#include "foundation/assets.h"
#include "local_server/endpoint.h"

#include <httplib.h>

namespace kestrova::local_server {

class HttpServer : public httplib::Server {
public:
    /// Raises the library's limit of five waiting connections. A refused connection tries again only after a second.
    void LetConnectionsWait() { ::listen(svr_sock_, SOMAXCONN); }
    /// Unlike stop, may be called at any time.
    void End() {
        if (svr_sock_ != INVALID_SOCKET) stop();
    }
};

namespace {

constexpr std::size_t longestBody = 1 << 20;

/// Handles each connection in a thread of its own, so that a silent connection does not block the others.
class ThreadPerConnection : public httplib::TaskQueue {
public:
    using IsTaken = decltype(std::declval<TaskQueue>().enqueue({}));  // void in older versions of the library
    IsTaken enqueue(std::function<void()> serve) override {
        const auto run = [this, serve = std::move(serve)] {
            serve();
            const std::lock_guard lock(mutex_);
            if (--running_ == 0) isIdle_.notify_all();
        };
        {
            const std::lock_guard lock(mutex_);
            ++running_;
        }
        try {
            std::thread(run).detach();
        } catch (const std::system_error&) {  // the system allows no more threads: the next connections wait
            run();
        }
        return IsTaken(true);
    }
    void shutdown() override {
        std::unique_lock lock(mutex_);
        isIdle_.wait(lock, [this] { return running_ == 0; });
    }

private:
    std::mutex mutex_;
    std::condition_variable isIdle_;
    int running_ = 0;
};

std::string ReadToken(const httplib::Request& request, const char* header) {
    constexpr std::string_view bearer = "Bearer ";
    const std::string value = request.get_header_value(header);
    return value.starts_with(bearer) ? value.substr(bearer.size()) : "";
}

Question ReadQuestion(const httplib::Request& request, const std::string& body = {}) {
    const std::size_t end = request.target.find('?');
    // A proxy in front of the server sets this header for https. The server then gives clients an https address, too.
    const bool isEncrypted = request.get_header_value("X-Forwarded-Proto") == "https";
    return {.Verb = request.method,
            .Path = request.target.substr(0, end),  // still escaped, since a part may contain a slash
            .Query = end == std::string::npos ? "" : request.target.substr(end + 1),
            .Token = ReadToken(request, "Authorization"),
            .Body = body,
            .Id = request.get_header_value("Request-Id"),
            .Address = (isEncrypted ? "https://" : "http://") + request.get_header_value("Host"),
            .EarlierToken = ReadToken(request, "Earlier-Authorization")};
}

/// Closes the connection that comes from this remote port, before any answer is sent.
void CloseConnection(int remotePort) {
    constexpr int highest = 1'024;
    for (int socket = 0; socket < highest; ++socket) {
        sockaddr_in other{};
        socklen_t size = sizeof other;
        if (getpeername(socket, reinterpret_cast<sockaddr*>(&other), &size) == 0 &&
            ntohs(other.sin_port) == remotePort)
            shutdown(socket, SHUT_RDWR);
    }
}

void SendHalfAnswer(const std::string& body, httplib::Response& response) {
    response.set_content_provider(body.size() + 1, "application/json",
                                  [body](std::size_t, std::size_t, httplib::DataSink& sink) {
                                      sink.write(body.data(), body.size() / 2);
                                      return false;
                                  });
}

void Serve(Server& server, const httplib::Request& request, httplib::Response& response,
           const std::string& body = {}) {
    const Answer answer = server.Handle(ReadQuestion(request, body));
    if (answer.Delay > TimeSpan{})
        std::this_thread::sleep_for(
            std::chrono::milliseconds(std::int64_t(answer.Delay.TotalMilliseconds())));
    if (answer.Loss == Loss::Reset) return CloseConnection(request.remote_port);
    response.status = answer.Status;
    if (answer.Loss == Loss::Drop) SendHalfAnswer(answer.Body, response);
    else response.set_content(answer.Body, answer.IsHtml ? "text/html" : "application/json; charset=utf-8");
}

/// Refuses a request whose body was not read. A proxy must not send other players' requests over this connection, since
/// the server would take the rest of the body for a request.
void Refuse(httplib::Response& response, int status) {
    response.status = status;
    response.set_header("Connection", "close");
}

/// Reads the body and handles the request. The size limit is checked during decompression, as a small compressed body
/// may become huge.
void ReadAndServe(Server& server, const httplib::Request& request, httplib::Response& response,
                  const httplib::ContentReader& read) {
    std::string body;
    const bool isRead = read([&](const char* part, std::size_t size) {
        if (body.size() + size > longestBody) return false;
        body.append(part, size);
        return true;
    });
    constexpr int tooLarge = 413;
    if (isRead) Serve(server, request, response, body);
    else Refuse(response, tooLarge);
}

/// The HTTP status with which a request is refused before its body is read, or 0.
int FindProblem(const httplib::Request& request) {
    constexpr int badRequest = 400, forbidden = 403, unknownMethod = 405, unsatisfiableRange = 416;
    if (request.has_header("Origin"))
        return forbidden;  // only browsers send it: web pages must not use the server
    // For other methods, the library would decompress the body in memory without any limit.
    if (request.method != "GET" && request.method != "POST" && request.method != "PUT") return unknownMethod;
    const std::string length = request.get_header_value("Content-Length");
    const bool isEmpty = (length.empty() || length == "0") && !request.has_header("Transfer-Encoding");
    if (request.method == "GET" && !isEmpty) return badRequest;
    if (request.ranges.size() > 1) return unsatisfiableRange;  // each would be a copy of the answer
    return 0;
}

}  // namespace

SocketServer::SocketServer(Server& server, int port) : server_(server), port_(port) {
    Endpoint::CheckAll();
    if (!server.ChecksSignatures())
        std::fputs("server: There is no public key: signatures are not checked.\n", stderr);
    Open();
    listening_ = std::async(std::launch::async, [this] { Listen(); });
}

SocketServer::~SocketServer() {
    isEnding_ = true;
    while (listening_.wait_for(std::chrono::milliseconds(1)) != std::future_status::ready) {
        const std::lock_guard lock(mutex_);
        sockets_->End();
    }
}

/// Handles connections until the destructor runs. Phones close the socket while the player uses another app. Then the
/// server listens anew at the same port, whose address the game knows. It does so at once: the game logs in when the
/// player comes back, and would tell him that there is no connection.
void SocketServer::Listen() {
    sockets_->listen_after_bind();
    while (!isEnding_) {
        try {
            Open();
            sockets_->listen_after_bind();
        } catch (const InputOutputError&) {
            constexpr std::chrono::milliseconds pause(100);  // another program has taken the port
            std::this_thread::sleep_for(pause);
        }
    }
}

void SocketServer::Open() {
    constexpr const char* onlyThisMachine = "127.0.0.1";
    {
        const std::lock_guard lock(mutex_);
        sockets_ = std::make_unique<HttpServer>();
    }
    const auto serve = [&server = server_](const httplib::Request& request, httplib::Response& response) {
        Serve(server, request, response);
    };
    const auto readAndServe = [&server = server_](const httplib::Request& request,
                                                  httplib::Response& response,
                                                  const httplib::ContentReader& read) {
        ReadAndServe(server, request, response, read);
    };
    sockets_->new_task_queue = [] { return new ThreadPerConnection; };
    constexpr int longestSilence = 2;  // seconds
    sockets_->set_read_timeout(longestSilence);
    sockets_->set_payload_max_length(longestBody);
    sockets_->set_tcp_nodelay(true);                               // a request takes 0.9 ms instead of 27 ms
    sockets_->set_mount_point("/people", Assets::File("people"));  // the friends' pictures
    sockets_->Get(".*", serve).Post(".*", readAndServe).Put(".*", readAndServe);
    sockets_->set_pre_routing_handler([serve](const httplib::Request& request, httplib::Response& response) {
        // A request without a length has no body, but the library would wait for one.
        const bool hasBody = request.has_header("Content-Length") || request.has_header("Transfer-Encoding");
        if (const int problem = FindProblem(request)) Refuse(response, problem);
        else if (request.method == "GET" || hasBody) return httplib::Server::HandlerResponse::Unhandled;
        else serve(request, response);
        return httplib::Server::HandlerResponse::Handled;
    });
    // The library's default would share the port with other programs
    sockets_->set_socket_options([](socket_t socket) {
        const int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    if (port_ == 0) port_ = sockets_->bind_to_any_port(onlyThisMachine);
    else if (!sockets_->bind_to_port(onlyThisMachine, port_))
        throw InputOutputError(Format("Port {0} is not free.", port_));
    if (port_ < 0) throw InputOutputError("The local server finds no free port.");
    sockets_->LetConnectionsWait();
}

}  // namespace kestrova::local_server

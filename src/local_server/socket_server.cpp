#include "local_server/socket_server.h"

#include "foundation/assets.h"

#include <httplib.h>

namespace kestrova::local_server {

namespace {

constexpr std::size_t longestBody = 1 << 20;

/// A thread for each connection: whoever connects and says nothing keeps nobody else waiting.
class ThreadPerConnection : public httplib::TaskQueue {
public:
    using IsTaken = decltype(std::declval<TaskQueue>().enqueue({}));  // void in older libraries
    IsTaken enqueue(std::function<void()> serve) override {
        const std::lock_guard lock(mutex_);
        ++running_;
        std::thread([this, serve = std::move(serve)] {
            serve();
            const std::lock_guard end(mutex_);
            if (--running_ == 0) isIdle_.notify_all();
        }).detach();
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

Question Read(const httplib::Request& request, const std::string& body = {}) {
    constexpr std::string_view bearer = "Bearer ";
    std::string token = request.get_header_value("Authorization");
    token = token.starts_with(bearer) ? token.substr(bearer.size()) : "";
    const std::size_t end = request.target.find('?');
    // A proxy in front of it says so. Clients go on with the address that they are told.
    const bool isEncrypted = request.get_header_value("X-Forwarded-Proto") == "https";
    return {.Verb = request.method,
            .Path = request.target.substr(0, end),  // still escaped: a part may contain a slash
            .Query = end == std::string::npos ? "" : request.target.substr(end + 1),
            .Token = token,
            .Body = body,
            .Id = request.get_header_value("Request-Id"),
            .Address = (isEncrypted ? "https://" : "http://") + request.get_header_value("Host")};
}

/// Ends the connection from the other side's port before anything is written to it.
void HangUp(int remotePort) {
    constexpr int highest = 1'024;
    for (int socket = 0; socket < highest; ++socket) {
        sockaddr_in other{};
        socklen_t size = sizeof other;
        if (getpeername(socket, reinterpret_cast<sockaddr*>(&other), &size) == 0 &&
            ntohs(other.sin_port) == remotePort)
            shutdown(socket, SHUT_RDWR);
    }
}

void BreakOff(const std::string& body, httplib::Response& response) {
    response.set_content_provider(body.size() + 1, "application/json",
                                  [body](std::size_t, std::size_t, httplib::DataSink& sink) {
                                      sink.write(body.data(), body.size() / 2);
                                      return false;
                                  });
}

void Serve(Server& server, const httplib::Request& request, httplib::Response& response,
           const std::string& body = {}) {
    const Answer answer = server.Handle(Read(request, body));
    if (answer.Delay > TimeSpan{})
        std::this_thread::sleep_for(
            std::chrono::milliseconds(std::int64_t(answer.Delay.TotalMilliseconds())));
    if (answer.Loss == Loss::Reset) return HangUp(request.remote_port);
    response.status = answer.Status;
    if (answer.Loss == Loss::Drop) BreakOff(answer.Body, response);
    else response.set_content(answer.Body, answer.IsHtml ? "text/html" : "application/json; charset=utf-8");
}

/// A small packed body may become a huge one: it is counted as it unpacks.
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
    else response.status = tooLarge;
}

}  // namespace

SocketServer::SocketServer(Server& server, int port)
    : sockets_(std::make_unique<httplib::Server>()), port_(port) {
    constexpr const char* onlyThisMachine = "127.0.0.1";
    if (!server.ChecksSignatures())
        std::fputs("server: There is no public key: signatures are not checked.\n", stderr);
    const auto serve = [&server](const httplib::Request& request, httplib::Response& response) {
        Serve(server, request, response);
    };
    const auto readAndServe = [&server](const httplib::Request& request, httplib::Response& response,
                                        const httplib::ContentReader& read) {
        ReadAndServe(server, request, response, read);
    };
    sockets_->new_task_queue = [] { return new ThreadPerConnection; };
    constexpr int longestSilence = 2;  // seconds
    sockets_->set_read_timeout(longestSilence);
    sockets_->set_payload_max_length(longestBody);
    sockets_->set_tcp_nodelay(true);                               // 0.9 ms for a request instead of 27
    sockets_->set_mount_point("/people", Assets::File("people"));  // the faces of friends
    sockets_->Get(".*", serve).Post(".*", readAndServe).Put(".*", readAndServe);
    sockets_->set_pre_routing_handler([serve](const httplib::Request& request, httplib::Response& response) {
        constexpr int forbidden = 403;
        if (request.has_header("Origin")) {  // a web page that the player visits; the game names none
            response.status = forbidden;
            return httplib::Server::HandlerResponse::Handled;
        }
        // Of a request that names no length the library would wait for a body that never comes.
        const bool hasBody = request.has_header("Content-Length") || request.has_header("Transfer-Encoding");
        if (request.method == "GET" || hasBody) return httplib::Server::HandlerResponse::Unhandled;
        serve(request, response);
        return httplib::Server::HandlerResponse::Handled;
    });
    sockets_->set_socket_options([](socket_t socket) {  // the library's own would share the port with others
        const int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    if (port_ == 0) port_ = sockets_->bind_to_any_port(onlyThisMachine);
    else if (!sockets_->bind_to_port(onlyThisMachine, port_)) port_ = -1;
    if (port_ < 0)
        throw InputOutputError(port ? Format("Port {0} is not free.", port)
                                    : "The local server finds no free port.");
    thread_ = std::thread([this] { sockets_->listen_after_bind(); });
    while (!sockets_->is_running()) std::this_thread::yield();
}

SocketServer::~SocketServer() {
    sockets_->stop();
    thread_.join();
}

}  // namespace kestrova::local_server

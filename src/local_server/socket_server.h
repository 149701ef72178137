#pragma once

#include "local_server/server.h"

#include <atomic>
#include <future>
#include <mutex>

namespace kestrova::local_server {

class HttpServer;

/// Offers a Server over HTTP on a port of this machine, in threads of its own. The destructor stops it.
class SocketServer {
public:
    explicit SocketServer(Server& server, int port = 0);  // 0: any free port
    ~SocketServer();
    SocketServer(const SocketServer&) = delete;
    SocketServer& operator=(const SocketServer&) = delete;

    std::string Url() const { return "http://127.0.0.1:" + std::to_string(port_); }

private:
    void Open();
    void Listen();

    Server& server_;
    std::mutex mutex_;  // guards the pointer sockets_
    std::unique_ptr<HttpServer> sockets_;
    int port_;
    std::atomic<bool> isEnding_ = false;
    std::future<void> listening_;
};

}  // namespace kestrova::local_server

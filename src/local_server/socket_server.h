#pragma once

#include "local_server/server.h"

#include <thread>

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
    std::unique_ptr<HttpServer> sockets_;
    int port_;
    std::thread thread_;
};

}  // namespace kestrova::local_server

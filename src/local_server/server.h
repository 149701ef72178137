#pragma once

#include "foundation/date_time.h"
#include "foundation/enum.h"
#include "foundation/json/record.h"

#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace kestrova::configuration {
struct ClientConfig;
}

namespace kestrova::local_server {

struct Endpoint;
struct Realm;

struct Question {
    std::string Verb;
    std::string Path;
    std::string Query = {};
    std::string Token = {};  // of the session
    std::string Body = {};
    std::string Id = {};       // the same when a player asks again; empty: it is not recognized
    std::string Address = {};  // under which the server was asked: "http://127.0.0.1:8080"
};

/// How an answer gets lost: on its way, or before its first byte.
enum class Loss { None, Drop, Reset };

struct Answer {
    int Status = 200;
    std::string Body = {};
    TimeSpan Delay = {};
    local_server::Loss Loss = Loss::None;
    bool IsHtml = false;

    bool IsLost() const { return Loss != Loss::None; }
};

ENUM(FaultKind, Drop, Reset, Delay, Code, Status, Html, Maintenance, FullDisk)

/// Something that goes wrong with the next request that matches.
struct Fault {
    RECORD(Fault)
    FIELD(std::string, Match)  // how it begins: "POST /api/shop"; empty: any
    FIELD(FaultKind, Kind)
    FIELD(int, Value)     // milliseconds, a code, a status or minutes
    FIELD(int, Skip)      // so many get through first
    FIELD(int, Times, 1)  // and so many meet it
};

/// What a new player owns: hardly anything, six soldiers, or everything that there is.
ENUM(StartPreset, Fresh, Army, Late)

struct ServerOptions {
    std::filesystem::path Store = {};        // a file; empty: in memory, gone at the end
    std::string PublicKey = {};              // PEM; empty: signatures are not checked, and the log says so
    StartPreset Start = StartPreset::Fresh;  // for new players
    std::function<DateTime()> Clock = {};    // UTC; none: the device's
    Ref<configuration::ClientConfig> Document = {};  // the server's own; none: that of the game
    std::string LogLevel = {};      // of clients: Info, Warnings, Errors or Off; empty: they decide
    bool HasDeveloperDoor = false;  // answers /local/…, which sets faults, clock and profile
};

/// A game server for the players of this machine, without a socket.
class Server {
public:
    explicit Server(ServerOptions options = {});
    ~Server();
    Server(const Server&) = delete;
    Server& operator=(const Server&) = delete;

    Answer Handle(const Question& question);  // from any thread; one request at a time
    void Add(Fault fault);
    bool ChecksSignatures() const;
    void Advance(TimeSpan time);  // the server's clock; the client learns it with the next answer

private:
    Answer OpenDeveloperDoor(const Question& question);
    Answer Reply(const Question& question);
    Answer RunEndpoint(const Question& question, const Endpoint& endpoint,
                       const std::vector<std::string>& parts);
    const Fault* TakeFault(const Question& question);

    std::mutex mutex_;
    std::unique_ptr<Realm> realm_;
    std::vector<Fault> faults_;
    Fault current_;
};

}  // namespace kestrova::local_server

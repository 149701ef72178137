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
    std::string Token = {};  // identifies the session
    std::string Body = {};
    std::string Id = {};       // equal if a request is repeated; empty: repetitions are not recognised
    std::string Address = {};  // of the server, as the client sees it: "http://127.0.0.1:8080"
    /// If the client repeats a request after a login: the token of the session in which the player gave the order
    std::string EarlierToken = {};
};

/// How an answer is lost for a simulated fault: Drop breaks the connection within the answer, Reset before its first
/// byte.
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

/// A simulated fault for the next requests that match.
struct Fault {
    RECORD(Fault)
    FIELD(std::string, Match)  // the start of the request: "POST /api/shop"; empty: any
    FIELD(FaultKind, Kind)
    FIELD(int, Value)     // ms of delay, error code, HTTP status or minutes of maintenance
    FIELD(int, Skip)      // how many matching requests succeed first
    FIELD(int, Times, 1)  // how many matching requests have the fault after the skipped ones
};

/// What a new player owns: almost nothing, an army of six soldiers, or everything.
ENUM(StartPreset, Fresh, Army, Late)

struct ServerOptions {
    std::filesystem::path Store = {};        // the database file; empty: only in memory
    std::string PublicKey = {};              // the clients' key as PEM; empty: signatures are not checked
    StartPreset Start = StartPreset::Fresh;  // what new players own
    std::function<DateTime()> Clock = {};    // returns the time in UTC; not set: the device's clock
    Ref<configuration::ClientConfig> Document = {};  // the game's rules; null: those in the assets
    /// What clients log: Info, Warnings, Errors or Off; empty: their own setting
    std::string LogLevel = {};
    /// Whether to accept requests to /local/…, which set faults, the clock and profiles
    bool AcceptsDeveloperRequests = false;
    /// Whether the server is a program of its own. It then keeps damaged data for the person who runs it, instead of
    /// letting players begin anew, and also logs refused requests and leaps of its clock.
    bool IsStandalone = false;

    /// Whether strangers play here. The accounts of the emulated social networks are refused then, since all players share
    /// them, and so are test battles, which need no session.
    bool IsPublic() const { return IsStandalone && !AcceptsDeveloperRequests; }
};

/// A game server for the players of this machine, called directly. SocketServer offers it over HTTP.
class Server {
public:
    explicit Server(ServerOptions options = {});
    ~Server();
    Server(const Server&) = delete;
    Server& operator=(const Server&) = delete;

    Answer Handle(const Question& question);  // thread-safe: requests wait for each other
    void AddFault(Fault fault);
    bool ChecksSignatures() const;
    void AdvanceClock(TimeSpan time);  // moves the server's clock forward; answers contain the new time

private:
    Answer HandleDeveloperRequest(const Question& question);
    Answer Reply(const Question& question);
    void LogLastLogin();
    void LogProblem(const Question& question, const Answer& answer);
    Answer RunEndpoint(const Question& question, const Endpoint& endpoint,
                       const std::vector<std::string>& parts);
    const Fault* TakeFault(const Question& question);

    std::mutex mutex_;
    std::unique_ptr<Realm> realm_;
    std::vector<Fault> faults_;
    Fault current_;
};

}  // namespace kestrova::local_server

#include "configuration/authored_document.h"
#include "foundation/assets.h"
#include "foundation/built_commit.h"
#include "foundation/device_clock.h"
#include "foundation/errors.h"
#include "foundation/format.h"
#include "foundation/log/log_level.h"
#include "local_server/socket_server.h"
#include "local_server/story.h"
#include "startup/crash_handler.h"

#include <charconv>
#include <csignal>
#include <cstdio>
#include <cstring>

using namespace kestrova;
using namespace kestrova::local_server;

namespace {

constexpr const char* help =
    "local-server [options]: the game server as a program of its own\n"
    "Players never meet: rivals, leagues and friends are invented.\n"
    "  --port NUMBER   the port on which it listens (8080)\n"
    "  --store FILE    the database with all players; without it they are lost when the server ends\n"
    "  --start WHAT    what a new player owns: fresh, army or late\n"
    "  --log LEVEL     what clients log: info, warnings, errors or off. Their screens then have a button\n"
    "                  with which players report problems\n"
    "  --key FILE      the public key (PEM) of the clients; without it signatures are not checked\n"
    "  --maintenance MINUTES  for so long, players who start the game read when the maintenance ends\n"
    "  --developer     accepts requests to /local/…, with which anybody can read and change all players,\n"
    "                  test battles, and the emulated social networks, where all players have the same\n"
    "                  account: one who connects to it may get another player's army\n"
    "  --write-story FOLDER   writes the battles of the opening to this folder, and ends\n";

struct Options {
    ServerOptions Server{.IsStandalone = true};
    int Port = 8'080;
    int MaintenanceMinutes = 0;
};

/// The enum value with this name: "errors" and "Errors" are LogLevel::Errors. Throws ArgumentError with the text
/// `known`.
template <class E>
E ReadEnum(std::string name, const char* known) {
    if (!name.empty()) name[0] = char(std::toupper(name[0]));
    if (const auto value = FindEnum<E>(name)) return *value;
    throw ArgumentError(known);
}

/// The number from 0 to `most` in this text. `what` names it in the message of the error.
int ReadNumber(const std::string& text, int most, const char* what) {
    int number = 0;
    const char* end = text.data() + text.size();
    if (std::from_chars(text.data(), end, number).ptr != end || number < 0 || number > most)
        throw ArgumentError(text + " is no " + what + ".");
    return number;
}

Options ReadArguments(const std::vector<std::string>& words) {
    Options options;
    for (std::size_t i = 0; i < words.size(); ++i) {
        const std::string& name = words[i];
        if (name == "--developer") {
            options.Server.AcceptsDeveloperRequests = true;
            continue;
        }
        if (++i == words.size()) throw ArgumentError(name + " needs a value.\n" + help);
        const std::string& value = words[i];
        if (name == "--port") options.Port = ReadNumber(value, 65'535, "port");
        else if (name == "--store") options.Server.Store = value;
        else if (name == "--start")
            options.Server.Start = ReadEnum<StartPreset>(value, "--start knows fresh, army and late.");
        else if (name == "--log")
            options.Server.LogLevel =
                EnumName(ReadEnum<LogLevel>(value, "--log knows info, warnings, errors and off."));
        else if (name == "--key") options.Server.PublicKey = ReadTextFile(value);
        else if (name == "--maintenance")
            options.MaintenanceMinutes = ReadNumber(value, 100'000, "number of minutes");
        else throw ArgumentError("There is no option " + name + ".\n" + help);
    }
    return options;
}

}  // namespace

int main(int count, char** words) try {
    startup::InstallCrashHandler();
    const std::vector<std::string> arguments(words + 1, words + count);
    if (arguments == std::vector<std::string>{"--help"}) return std::fputs(help, stdout) < 0;
    if (arguments.size() == 2 && arguments[0] == "--write-story") {
        WriteStoryBattles(arguments[1], GameConfigProvider(configuration::ReadAuthoredDocument()));
        return EXIT_SUCCESS;
    }
    const Options options = ReadArguments(arguments);
    std::fprintf(stderr, "server: %s built from commit %s\n", ToText(UtcNow()).c_str(),
                 BuiltCommit().c_str());
    sigset_t ends;  // blocked before other threads start, so that only sigwait below gets these signals
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);
    Server server(options.Server);
    if (options.MaintenanceMinutes > 0)
        server.AddFault({.Kind = FaultKind::Maintenance, .Value = options.MaintenanceMinutes});
    const SocketServer sockets(server, options.Port);
    std::printf("The server listens at %s\n", sockets.Url().c_str());
    std::fflush(stdout);
    int signal = 0;
    sigwait(&ends, &signal);
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return EXIT_FAILURE;
}

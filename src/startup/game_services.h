#pragma once

#include "configuration/game_configuration_storage.h"
#include "model/game_context.h"
#include "networking/game_operation.h"
#include "networking/rest_client.h"
#include "platform/log/bug_reporter.h"
#include "startup/analytic_services.h"
#include "startup/operations_failure_handler.h"
#include "startup/translations_refresher.h"

namespace kestrova::startup {

class Game;

/// Services that live as long as the program. They outlast the Game object, which StartGame replaces. Create them after
/// the engine and the platform's HTTP client.
class GameServices {
public:
    GameServices();
    GameServices(const GameServices&) = delete;
    GameServices& operator=(const GameServices&) = delete;
    ~GameServices();
    static GameServices& Get();

    AnalyticServices Analytics;
    networking::RestClient RestClient;
    KestrovaOperationsFailureHandler FailureHandler{RestClient};
    networking::ServerAccess Server{.Client = RestClient, .FailureHandler = FailureHandler};
    configuration::GameConfigurationStorage GameConfiguration;
    configuration::ServerConfigurationStorage ServerConfiguration;
    TranslationsRefresher Translations{GameConfiguration};

    /// Shows a new player the opening before he registers. If empty, he registers at once.
    std::function<void()> ShowGameOpening;

    /// Replaces the current Game, with its player and all pending requests, by a new one.
    Game& StartGame();
    /// Starts to write the log to a file and, if an API key is configured, to the remote log service. Errors also go to
    /// the terminal.
    void StartLogCollector();
    platform::BugReporter* LogCollector() const { return logCollector_.get(); }

private:
    model::GameContext::Entry<networking::RestClient> restClientEntry_{RestClient};
    std::unique_ptr<platform::BugReporter> logCollector_;
    std::unique_ptr<Game> game_;
    static inline GameServices* current_ = nullptr;
};

}  // namespace kestrova::startup

#include "startup/game_services.h"

#include "configuration/app_configuration.h"
#include "configuration/feature_configuration.h"
#include "foundation/built_commit.h"
#include "foundation/control_characters.h"
#include "platform/identity.h"
#include "platform/log/datadog_log_writer.h"
#include "platform/log/file_log_writer.h"
#include "platform/platform.h"
#include "startup/crash_handler.h"
#include "startup/game.h"

namespace kestrova::startup {

GameServices::GameServices() : RestClient(*Platform::Get().Http) {
    current_ = this;
    Server.ClientVersion = AppConfiguration::Get().Version;
    RestClient.ShouldCompressRequest = DebugConfiguration::ShouldCompressRequest;
    RestClient.DebugLagSeconds =
        DebugConfiguration::EmulateServerRequestLag ? DebugConfiguration::RequestLagSeconds : 0;
    RestClient.HandleLostConnection = [this](const std::shared_ptr<networking::Operation>& operation) {
        FailureHandler.HandleLostConnection(operation);
    };
}

GameServices::~GameServices() { current_ = nullptr; }

GameServices& GameServices::Get() {
    if (!current_) throw InvalidOperationError("There are no game services.");
    return *current_;
}

Game& GameServices::StartGame() {
    game_.reset();
    game_ = std::make_unique<Game>(*this);
    GameContext::GameChanged.Raise();
    return *game_;
}

static platform::BugReporter::Facts GetReportFacts() {
    const auto* const player = GameContext::Find<model::Player>();
    const bool isKnown = player && player->IsLoggedIn();
    const platform::Device& device = Platform::Get().Device;
    return {.DeviceId = platform::ShortenDeviceId(Platform::Get().GetDeviceId()),
            .PlayerId = isKnown ? player->Id() : "N/A",
            .PlayerName = isKnown ? player->Name.Value() : "N/A",
            .ClientVersion = AppConfiguration::Get().Version,
            .DeviceModel = device.Model,
            .EngineVersion = BuiltCommit() + ", " + device.OperatingSystem,
            .Scene = Engine::Get().SceneName()};
}

/// Writes errors to the terminal from which the game was started.
class TerminalLogWriter : public platform::ILogWriter {
public:
    void SetConfiguration(LogLevel) override {}
    void WriteLog(const platform::LogObject& logObject) override {
        if (logObject.Level() < LogLevel::Errors) return;
        const std::string trace = logObject.Text("stackTrace");
        std::fprintf(stderr, "%s\n",
                     ReplaceControls(logObject.Message() + (trace.empty() ? "" : " | ") + trace).c_str());
    }
};

void GameServices::StartLogCollector() {
    if (logCollector_) return;
    const AppConfiguration& app = AppConfiguration::Get();
    const platform::Files& files = *Platform::Get().Files;
    logCollector_ = std::make_unique<platform::BugReporter>(GetReportFacts);
    logCollector_->AddLocalWriter(std::make_unique<platform::FileLogWriter>(files));
    logCollector_->AddLocalWriter(std::make_unique<TerminalLogWriter>());
    // The first call of GetDeviceId logs whether this is a new installation. If the log collector made this call,
    // while it writes another line, the new line would be dropped. So make it here.
    Platform::Get().GetDeviceId();
    if (!app.Credentials.DatadogApiKey.empty())
        logCollector_->AddRemoteWriter(std::make_unique<platform::DatadogLogWriter>(
            platform::DatadogLogWriter::Settings{.Host = app.Credentials.DatadogHost,
                                                 .ApiKey = app.Credentials.DatadogApiKey,
                                                 .ClientVersion = app.Version},
            files, *Platform::Get().Http));
    logCollector_->ConfigureLocalLogging(LogLevel::Info);
    logCollector_->ConfigureRemoteLogging(LogLevel::Warnings);
    LogLastCrash(files);
}

}  // namespace kestrova::startup

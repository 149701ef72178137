#include "startup/game.h"

#include "analytics/analytic_events.h"
#include "configuration/app_configuration.h"
#include "engine/metronome.h"
#include "foundation/constants.h"
#include "foundation/logger.h"
#include "model/player/authorized_player_prefs.h"
#include "networking/components/mission_component.h"
#include "networking/components/player_component.h"
#include "networking/components/social_connection_component.h"
#include "networking/components/register_components.h"
#include "networking/server_discovery.h"
#include "platform/identity.h"
#include "platform/platform.h"
#include "scene/scene_loading_controller.h"
#include "startup/battle_entrances.h"
#include "startup/game_services.h"
#include "startup/unauthorized_location.h"
#include "ui/overlays/loading_screen.h"
#include "ui/overlays/progress_hud.h"
#include "ui/popups/common_popup_manager.h"
#include "ui/popups/popup_confirm.h"

namespace kestrova::startup {

using networking::ServerUrlData;

static networking::ComponentContainer MakeComponents(networking::ServerAccess& server) {
    networking::ComponentContainer components;
    networking::RegisterComponents(components, server);
    return components;
}

Game::Game(GameServices& services)
    : services_(services),
      components_(MakeComponents(services.Server)),
      missionStorages_(components_.Get<networking::LadderComponent>()),
      authorization_(services.Server, {services.GameConfiguration, services.ServerConfiguration},
                     [this](networking::LoginRequestDTO& login) { FillLoginRequestDTO(login); }),
      authorizationLinks_(ListenToAuthorization()),
      player_({.Components = components_,
               .Authorization = authorization_,
               .MissionStorages = missionStorages_,
               .Metronome = *Metronome::Instance(),
               .ServerName = [&services] { return services.ServerConfiguration.Entity(); }}),
      battlesHistory_(player_, components_.Get<networking::BattlesHistoryComponent>(), authorization_),
      leaderboards_({&player_.Arena, &battlesHistory_}, components_.Get<networking::PlayerComponent>(),
                    authorization_, player_),
      shop_({.Player = player_,
             .Components = components_,
             .ServerName = [&services] { return services.ServerConfiguration.Entity(); },
             .IsProduction = [this] { return serverFacts_.IsProduction; }}),
      scheduler_(*Metronome::Instance()) {
    services_.Server.ServerUrl.clear();
    services_.Server.AuthToken.clear();
    services_.Server.StoreMissions = [this](const networking::PlayerDTO& dto) {
        missionStorages_.Receive(dto);
    };
    services_.Server.SynchronizeOffers = [this] { player_.Offers.Synchronize(); };
    scheduler_.Register(*this);
    links_ = scene::SceneLoadingController::Instance()->SceneLoaded.Connect([this] {
        if (location_) location_->OnEntered();
    });
    ListenToPlayer();
    SetUpBattleEntrances(*this, player_, components_.Get<networking::IBattlePreparationComponent>());
}

/// Drops all pending requests, so that their answers can't reach the next player.
Game::~Game() {
    services_.FailureHandler.DropAllRequests();
    services_.Server.StoreMissions = [](const networking::PlayerDTO&) {};
    services_.Server.SynchronizeOffers = [] {};
}

void Game::FillLoginRequestDTO(networking::LoginRequestDTO& login) const {
    const AppConfiguration& app = AppConfiguration::Get();
    login.DeviceId = Platform::Get().GetDeviceId();
    login.BundleId = app.Credentials.BundleIdentifier;
    login.ClientVersion = app.Version;
    login.ClientConfigVersion = services_.GameConfiguration.ConfigVersion();
    login.ServerName = services_.ServerConfiguration.ConfigVersion();
    login.CampaignMissionsVersion = int(missionStorages_.CampaignSummaryStorage.ConfigVersion());
    login.FarmMissionsVersion = missionStorages_.FarmSummaryStorage.ConfigVersion();
    login.BossMissionsVersion = missionStorages_.BossesSummaryStorage.ConfigVersion();
    login.LadderMissionVersion = missionStorages_.LadderSummaryStorage.ConfigVersion();
    login.VipCampaignMissionVersion = missionStorages_.VipCampaignSummaryStorage.ConfigVersion();
    login.DailyBossMissionsVersion = missionStorages_.DailyBossSummaryStorage.ConfigVersion();
}

Connection Game::ListenToAuthorization() {
    Connection links;
    links += authorization_.LoginSucceeded.Connect([this](const model::LoginSucceededEventArgs& login) {
        ui::ProgressHUD::Instance()->Hide();
        if (login.ProfileData->Id != player_.Id())
            services_.FailureHandler.DropAllRequests();  // they belong to another player
        if (login.ProfileData->IsAnalyticsDisabled) AnalyticLogger::Disable();
        else AnalyticLogger::Enable();
    });
    links +=
        authorization_.RegistrationSucceeded.Connect([this] { services_.FailureHandler.DropAllRequests(); });
    links +=
        authorization_.LoginFailed.Connect([this](const model::AuthorizationResponseErrorEventArgs& failure) {
            Logger::LogWarning(Format("Can't refresh game state. API Failure Reason: {0} Message: {1}.",
                                      failure.FailureReason, failure.ErrorMessage));
            ui::ProgressHUD::Instance()->Hide();
            ui::LoadingScreen::Instance()->Hide();
            ReturnToStartIfNeeded();
        });
    return links;
}

/// After a failed login, returns to the start scene. Stays in the start and registration scenes, where the player can
/// try again or register.
void Game::ReturnToStartIfNeeded() {
    const SceneName here = scene::SceneLoadingController::Instance()->LoadedScene();
    if (here != SceneName::Start && here != SceneName::Registration) ReturnToStart();
}

void Game::ListenToPlayer() {
    links_ += authorization_.LoginSucceeded.Connect(this, &Game::CountSession);
    links_ += authorization_.RegistrationSucceeded.Connect(this, &Game::CountSession);
    links_ += player_.ProgressReset.Connect([this] { ReturnToStart(); });
    // The login's profile doesn't include the changes of the requests that are sent again now, so the army is loaded
    // once more.
    links_ += authorization_.LoginSucceeded.Connect([this](const auto&) {
        if (services_.FailureHandler.SendStoredRequests()) player_.Army.Synchronize();
    });
}

/// Counts the player's sessions. Each answer of the discovery service begins a new session, but only the login tells to
/// which player the session belongs.
void Game::CountSession() {
    if (!std::exchange(isNewSession_, false)) return;
    Platform::Get().Preferences->SetInt(
        model::AuthorizedPlayerPrefs::Key(Constants::PlayerPrefsKeys::SESSION_NUMBER), SessionNumber() + 1);
}

int Game::SessionNumber() const {
    return Platform::Get().Preferences->GetInt(
        model::AuthorizedPlayerPrefs::Key(Constants::PlayerPrefsKeys::SESSION_NUMBER));
}

void Game::InitializeCommunicationWithServer() {
    AnalyticLogger::LogGameInitializationStep("initialize_communication_with_server");
    const AppConfiguration& app = AppConfiguration::Get();
    AskForServer(networking::GetServerUrl(services_.RestClient, services_.FailureHandler,
                                          app.WebApiConnections.GetActiveUrl(), app.Version,
                                          platform::ShortenDeviceId(Platform::Get().GetDeviceId())));
}

void Game::AskForServer(const networking::Request<ServerUrlData>& question) {
    serverLink_ =
        question->Succeeded.Once([this, asked = std::weak_ptr(question)](const ServerUrlData& answer) {
            ServerUrl_Received(asked.lock(), answer);
        });
    question->Send();
}

static void ConfigureLogging(GameServices& services, const networking::LoggerData& data) {
    const LogLevel local = ParseLogLevel(data.FileLoggerLevelMin),
                   remote = ParseLogLevel(data.RemoteLoggerLevelMin);
    if (platform::BugReporter* const collector = services.LogCollector()) {
        collector->ConfigureLocalLogging(local);
        collector->ConfigureRemoteLogging(remote);
    }
    LoggerConfiguration configuration = Logger::Configuration();
    configuration.MinDebugLevel = std::min(local, remote);
    if (data.LoggerGroups) configuration.UpdateLogGroups(*data.LoggerGroups);
    Logger::Configure(std::move(configuration));
}

void Game::ServerUrl_Received(const networking::Request<ServerUrlData>& question,
                              const ServerUrlData& answer) {
    if (answer.Maintenance)
        return services_.FailureHandler.HandleServerMaintanace(answer.MaintenanceFinishUtcTime,
                                                               [this, question] {
                                                                   ui::ProgressHUD::Instance()->Show();
                                                                   AskForServer(question);
                                                               });
    serverFacts_ = answer;
    if (answer.LoggingData)  // an unknown log level must not prevent the login
        RunGuarded([&] { ConfigureLogging(services_, *answer.LoggingData); },
                   [] { return "Logging levels"; });
    AnalyticLogger::SetIsProduction(answer.IsProduction, answer.AnalyticsTag);
    services_.Server.ServerUrl = answer.Uri;
    services_.RestClient.CompressRequestContentSizeThreshold = answer.CompressRequestContentSizeThreshold;
    isNewSession_ = true;
    AnalyticLogger::LogGameInitializationStep("communication_with_server_initialized");
    CommunicationInitialized.Raise();
}

void Game::RefreshState() {
    if (!player_.IsConsistent()) return ReturnToStart();
    ui::ProgressHUD::Instance()->Show();
    Logger::Log("Token has expired.");
    services_.Server.AuthToken.clear();
    services_.RestClient.BeginLogin();
    ui::CommonPopupManager::Instance()->CloseActivePopups();
    ui::PopupConfirm::DropQuestions();  // they refer to the state before the login
    if (services_.Server.ServerUrl.empty()) InitializeCommunicationWithServer();  // no server is known yet
    else authorization_.ReLogin();
}

/// The player's processes with a timer. None before the login: at the end of a timer they send requests, which would
/// only delay the login, and the login updates the whole state anyway.
Runnables Game::GetRunnables() const {
    return services_.Server.AuthToken.empty() ? Runnables() : player_.GetRunnables();
}

bool Game::CanChangeTo(const model::Location& newLocation, bool isForced) const {
    const std::string name = ClassName(typeid(newLocation));
    const model::Location* const current = location_.get();
    if (current && typeid(*current) == typeid(newLocation)) {
        Logger::LogWarning("Skip to change current location to " + name +
                           ". Reason: current location is the same.");
        if (!isForced) return false;
    }
    Logger::Log("Game.ChangeLocation() Changing location to the " + name);
    return true;
}

void Game::Enter(std::unique_ptr<model::Location> newLocation) {
    LocationWillChanged.Raise();
    if (location_) location_->OnExit();
    location_ = std::move(newLocation);
    location_->OnEntering();
}

void Game::ChangeLocation(std::unique_ptr<model::Location> newLocation) {
    if (!CanChangeTo(*newLocation, false)) return;
    Enter(std::move(newLocation));
    location_->OnEntered();
}

void Game::ChangeLocation(std::unique_ptr<model::Location> newLocation, SceneName scene,
                          model::LocationChange how) {
    if (!CanChangeTo(*newLocation, how.IsForced)) return;
    Enter(std::move(newLocation));
    LoadScene(scene);
}

void Game::ReturnToStart() {
    services_.RestClient.BeginLogin();
    ui::CommonPopupManager::Instance()->CloseActivePopups();  // their requests would have no session
    ChangeLocation(std::make_unique<UnauthorizedLocation>(*this), SceneName::Start, {.IsForced = true});
}

void Game::LoadScene(SceneName scene) {
    LocationWillChanged.Raise();
    scene::SceneLoadingController::Instance()->LoadScene(scene);
}

}  // namespace kestrova::startup

#include "startup/analytic_services.h"

#include "analytics/analytic_systems.h"
#include "configuration/app_configuration.h"
#include "foundation/logger.h"
#include "platform/platform.h"
#include "soldier_ui/skills/popup_arsenal.h"
#include "soldier_ui/soldier_parameters_screen.h"
#include "soldier_ui/troopers/troopers_list_screen.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"

namespace kestrova::startup {

/// The screen that analytics reports together with the player's trainings, healings and purchases of cards.
static AnalyticLogger::Screen FindScreen() {
    using AnalyticLogger::Screen, ui::MenuScreensController, ui::PopupManager;
    if (MenuScreensController::IsCurrent<soldier_ui::SoldierParametersScreen>())
        return Screen::TrooperDetails;
    if (MenuScreensController::IsCurrent<soldier_ui::TroopersListScreen>()) return Screen::TrooperList;
    const bool isArsenal =
        PopupManager::Instance() && PopupManager::IsPopupActive<soldier_ui::PopupArsenal>();
    return isArsenal ? Screen::Arsenal : Screen::Unknown;
}

template <class System>
void AnalyticServices::Add(const std::string& name, platform::IAnalyticsKit::Settings settings) {
    const AppConfiguration& app = AppConfiguration::Get();
    settings.Application = app.Credentials.BundleIdentifier;
    settings.Version = app.Version;
    kits_.push_back(Platform::Get().MakeAnalytics(name));
    kits_.back()->Activate(settings);
    AnalyticLogger::AddSystem(std::make_shared<System>(*kits_.back()));
}

AnalyticServices::AnalyticServices() {
    Logger::Log("Initializing analytics logger for country: " + Platform::Get().Device.Country,
                DebugGroup::ANALYTIC_SYSTEM);
    const configuration::AppCredentials& keys = AppConfiguration::Get().Credentials;
    Add<AnalyticLogger::AppsFlyerLogger>("AppsFlyer", {.Key = keys.AppsFlyerDevKey});
    Add<AnalyticLogger::AppMetricaLogger>(
        "AppMetrica",
        {.Key = keys.AppMetricaApiKey, .SessionTimeout = 300, .TracksLocation = true, .WritesLog = true});
    Add<AnalyticLogger::FacebookLogger>("Facebook", {});
    AnalyticLogger::SetScreenContext(FindScreen);
}

AnalyticServices::~AnalyticServices() {
    AnalyticLogger::RemoveSystems();
    AnalyticLogger::SetScreenContext([] { return AnalyticLogger::Screen::Unknown; });
}

}  // namespace kestrova::startup

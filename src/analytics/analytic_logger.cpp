#include "analytics/analytic_logger.h"

#include "engine/clock.h"
#include "foundation/format.h"
#include "foundation/logger.h"

#include <memory>
#include <vector>

namespace kestrova::AnalyticLogger {
namespace {

struct State {
    std::vector<std::shared_ptr<IAnalyticSystem>> Systems;
    PlayerFacts Player;
    std::function<Screen()> ScreenContext = [] { return Screen::Unknown; };
    std::string Tag;
    bool IsInProduction = true;
    bool IsEnabled = true;
};
State& Get() {
    static State state;
    return state;
}

void LogLine(std::string_view text) { Logger::Log(text, DebugGroup::ANALYTIC_SYSTEM); }

void SetEnabled(bool isEnabled, std::string_view word) {
    if (Get().IsEnabled == isEnabled) return;
    Get().IsEnabled = isEnabled;
    LogLine(Format("Analytics logger is {0}", word));
}

}  // namespace

void SetPlayerFacts(PlayerFacts facts) { Get().Player = std::move(facts); }
void SetScreenContext(std::function<Screen()> screenContext) {
    Get().ScreenContext = std::move(screenContext);
}
Screen GetScreenContext() { return Get().ScreenContext(); }
void AddSystem(std::shared_ptr<IAnalyticSystem> system) { Get().Systems.push_back(std::move(system)); }
void RemoveSystems() { Get().Systems.clear(); }

void SetIsProduction(bool isProduction, const std::string& analyticsTag) {
    Get().IsInProduction = isProduction;
    Get().Tag = analyticsTag;
    LogLine(Format("Analytics logger is initialized with is production: {0}, analyticsTag: {1}", isProduction,
                   analyticsTag));
}
void Enable() { SetEnabled(true, "enabled"); }
void Disable() { SetEnabled(false, "disabled"); }

Parameters CreatePlayerParameters() { return Get().Player.Parameters(); }

void LogEvent(const std::string& eventName, Parameters parameters) {
    const State& state = Get();
    if (!state.IsEnabled)
        return LogLine(Format("Skipping event {0}. Analytics logger is disabled", eventName));
    if (!state.Tag.empty()) parameters.Add("Server", state.Tag);
    for (const auto& system : state.Systems) system->LogEventWithParameters(eventName, parameters);
}

void LogMilestone(Milestone milestone) {
    for (const auto& system : Get().Systems) system->LogMilestone(milestone);
}

void LogInAppPurchase(const Purchase& purchase) {
    const State& state = Get();
    if (!state.IsInProduction)
        return Logger::LogWarning(
            "Skipping event In-app Purchase. Application is not in the production mode.",
            DebugGroup::ANALYTIC_SYSTEM);
    if (!state.IsEnabled) return LogLine("Skipping event In-app Purchase. Analytics logger is disabled");
    LogLine("In-app Purchase: " + purchase.ProductName);
    Parameters parameters = CreatePlayerParameters();
    if (!state.Tag.empty()) parameters.Add("Server", state.Tag);
    for (const auto& system : state.Systems) system->LogPurchase(purchase, parameters);
    UpdateAppMetricaProfile();
}

bool HasListeners() { return Get().IsEnabled && !Get().Systems.empty(); }

void UpdateAppMetricaProfile() {
    if (Get().Systems.empty()) return;
    const Parameters profile = Get().Player.Profile();
    if (profile.empty()) return;
    for (const auto& system : Get().Systems) system->UpdateProfile(profile);
}

bool LogCollapser::IsNewLog(const std::string& message) {
    const auto frame = std::int64_t(GameClock().Frame);
    const bool isRepeated = frame - lastLogFrameCount_ < 2 && message == lastLog_;
    lastLog_ = message;
    lastLogFrameCount_ = frame;
    return !isRepeated;
}

}  // namespace kestrova::AnalyticLogger

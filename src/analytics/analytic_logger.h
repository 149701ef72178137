#pragma once

#include "analytics/analytic_values.h"
#include "foundation/dictionary.h"
#include "foundation/json/value.h"

#include <functional>
#include <memory>
#include <string>

/// Sends analytics events to all registered services. To log an event of the game, call its function in
/// analytic_events.h.
namespace kestrova::AnalyticLogger {

/// The parameters of an event: bools, numbers and strings.
using Parameters = Dictionary<std::string, Value>;

/// A purchase with real money.
struct Purchase {
    std::string ProductName;  // as shown in the shop
    std::string ProductType;
    std::string StoreId;
    std::string TransactionId;
    std::string Receipt;  // a secret
    std::string Currency;
    double LocalPrice = 0;
    double PriceUSD = 0;
};

ENUM(Milestone, ActivateApp, TutorialComplete, InAppPurchase, Engaged)

/// An analytics service.
class IAnalyticSystem {
public:
    virtual ~IAnalyticSystem() = default;
    virtual void LogEventWithParameters(const std::string& eventName, const Parameters& parameters) = 0;
    virtual void LogPurchase(const Purchase& purchase, const Parameters& parameters) = 0;
    virtual void LogMilestone(Milestone) {}
    virtual void UpdateProfile(const Parameters&) {}  // properties of the player that the service stores
};

/// Facts about the player for the parameters of most events and for his profile. Empty before the login.
struct PlayerFacts {
    std::function<Parameters()> Parameters = [] { return AnalyticLogger::Parameters(); };
    std::function<AnalyticLogger::Parameters()> Profile = [] { return AnalyticLogger::Parameters(); };
};
void SetPlayerFacts(PlayerFacts facts);
/// Sets the function that tells on which screen the player buys or sells.
void SetScreenContext(std::function<Screen()> screenContext);
Screen GetScreenContext();
/// Registers a service. Events are sent to the services in the order of registration.
void AddSystem(std::shared_ptr<IAnalyticSystem> system);
void RemoveSystems();

/// The tag is added to every event. Purchases are sent in production only.
void SetIsProduction(bool isProduction, const std::string& analyticsTag);
// Switch analytics on or off, depending on the player's profile from the server.
void Enable();
void Disable();

void LogEvent(const std::string& eventName, Parameters parameters = {});
void LogMilestone(Milestone milestone);
/// Does nothing outside production.
void LogInAppPurchase(const Purchase& purchase);
bool HasListeners();  // whether any service would receive an event
Parameters CreatePlayerParameters();
void UpdateAppMetricaProfile();

/// Filters repeated messages. IsNewLog is false if the last message was the same, and was logged in this frame or the
/// previous frame.
class LogCollapser {
public:
    bool IsNewLog(const std::string& message);

private:
    std::string lastLog_;
    std::int64_t lastLogFrameCount_ = -1;
};

}  // namespace kestrova::AnalyticLogger

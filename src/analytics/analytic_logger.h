#pragma once

#include "analytics/analytic_values.h"
#include "foundation/dictionary.h"
#include "foundation/json/value.h"

#include <functional>
#include <memory>
#include <string>

/// Tells the analytics services what happens in the game. Everybody may call it at any time; its events are in
/// analytic_events.h.
namespace kestrova::AnalyticLogger {

/// Flags and numbers keep their types; texts are sent as they are.
using Parameters = Dictionary<std::string, Value>;

/// Something that was bought for real money.
struct Purchase {
    std::string ProductName;  // as the shop calls it
    std::string ProductType;
    std::string StoreId;
    std::string TransactionId;
    std::string Receipt;  // a secret
    std::string Currency;
    double LocalPrice = 0;
    double PriceUSD = 0;
};

ENUM(Milestone, ActivateApp, TutorialComplete, InAppPurchase, Engaged)

/// One of the services.
class IAnalyticSystem {
public:
    virtual ~IAnalyticSystem() = default;
    virtual void LogEventWithParameters(const std::string& eventName, const Parameters& parameters) = 0;
    virtual void LogPurchase(const Purchase& purchase, const Parameters& parameters) = 0;
    virtual void LogMilestone(Milestone) {}
    virtual void UpdateProfile(const Parameters&) {}  // what the service remembers of this player
};

/// What is told of the player with nearly every event and in his profile. Empty while nobody is logged in.
struct PlayerFacts {
    std::function<Parameters()> Parameters = [] { return AnalyticLogger::Parameters(); };
    std::function<AnalyticLogger::Parameters()> Profile = [] { return AnalyticLogger::Parameters(); };
};
void SetPlayerFacts(PlayerFacts facts);
/// On which screen something is bought or sold. The screens say it.
void SetScreenContext(std::function<Screen()> screenContext);
Screen GetScreenContext();
/// Each event goes to the services in the order in which they were added.
void AddSystem(std::shared_ptr<IAnalyticSystem> system);
void RemoveSystems();

/// The tag goes with every event from now on. Purchases are told in production only.
void SetIsProduction(bool isProduction, const std::string& analyticsTag);
bool IsInProduction();
// As the player's profile says.
void Enable();
void Disable();

void LogEvent(const std::string& eventName, Parameters parameters = {});
void LogMilestone(Milestone milestone);
/// Revenue counts in production only.
void LogInAppPurchase(const Purchase& purchase);
bool HasListeners();  // false: whatever is told is lost
Parameters CreatePlayerParameters();
void UpdateAppMetricaProfile();

/// False for what was said in this frame or the last one.
class LogCollapser {
public:
    bool IsNewLog(const std::string& message);

private:
    std::string lastLog_;
    std::int64_t lastLogFrameCount_ = -1;
};

}  // namespace kestrova::AnalyticLogger

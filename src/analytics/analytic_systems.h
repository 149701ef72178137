#pragma once

#include "analytics/analytic_logger.h"
#include "platform/analytics.h"

/// Adapters that send the game's events to the analytics services, to each in the form that this service expects.
namespace kestrova::AnalyticLogger {

class AppMetricaLogger : public IAnalyticSystem {
public:
    explicit AppMetricaLogger(platform::IAnalyticsKit& metrica) : metrica_(metrica) {}

    void LogEventWithParameters(const std::string& eventName, const Parameters& parameters) override;
    void LogPurchase(const Purchase& purchase, const Parameters& parameters) override;
    void UpdateProfile(const Parameters& profile) override;

private:
    platform::IAnalyticsKit& metrica_;
};

/// AppsFlyer only accepts text parameters.
class AppsFlyerLogger : public IAnalyticSystem {
public:
    explicit AppsFlyerLogger(platform::IAnalyticsKit& appsFlyer) : appsFlyer_(appsFlyer) {}

    void LogEventWithParameters(const std::string& eventName, const Parameters& parameters) override;
    void LogPurchase(const Purchase& purchase, const Parameters& parameters) override;

private:
    platform::IAnalyticsKit& appsFlyer_;
};

/// Facebook only gets milestones and purchases.
class FacebookLogger : public IAnalyticSystem {
public:
    explicit FacebookLogger(platform::IAnalyticsKit& facebook) : facebook_(facebook) {}

    void LogEventWithParameters(const std::string&, const Parameters&) override {}
    void LogPurchase(const Purchase&, const Parameters&) override {}
    void LogMilestone(Milestone milestone) override;

private:
    platform::IAnalyticsKit& facebook_;
};

}  // namespace kestrova::AnalyticLogger

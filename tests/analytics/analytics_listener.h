#pragma once

#include "analytics/analytic_logger.h"

namespace kestrova {

/// A service that hears what the game tells about its player, as long as it lives.
class AnalyticsListener : public AnalyticLogger::IAnalyticSystem {
public:
    using Parameters = AnalyticLogger::Parameters;
    using Event = std::function<void(const std::string& name, const Parameters& parameters)>;

    explicit AnalyticsListener(Event heard = [](const auto&, const auto&) {}) : heard_(std::move(heard)) {
        AnalyticLogger::SetIsProduction(true, "");  // else no purchase is told
        AnalyticLogger::AddSystem({std::shared_ptr<void>(), this});
    }
    ~AnalyticsListener() override { AnalyticLogger::RemoveSystems(); }
    AnalyticsListener(const AnalyticsListener&) = delete;
    AnalyticsListener& operator=(const AnalyticsListener&) = delete;

    std::vector<std::string> Paid;  // transactions

private:
    void LogEventWithParameters(const std::string& name, const Parameters& parameters) override {
        heard_(name, parameters);
    }
    void LogPurchase(const AnalyticLogger::Purchase& purchase, const Parameters&) override {
        Paid.push_back(purchase.TransactionId);
    }

    Event heard_;
};

}  // namespace kestrova

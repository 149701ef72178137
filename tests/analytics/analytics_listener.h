#pragma once

#include "analytics/analytic_logger.h"

namespace kestrova {

/// An analytics service that passes each event to a callback while it exists.
class AnalyticsListener : public AnalyticLogger::IAnalyticSystem {
public:
    using Parameters = AnalyticLogger::Parameters;
    using Event = std::function<void(const std::string& name, const Parameters& parameters)>;

    explicit AnalyticsListener(Event heard = [](const auto&, const auto&) {}) : heard_(std::move(heard)) {
        AnalyticLogger::SetIsProduction(true, "");  // purchases are only logged in production
        AnalyticLogger::AddSystem({std::shared_ptr<void>(), this});
    }
    ~AnalyticsListener() override { AnalyticLogger::RemoveSystems(); }
    AnalyticsListener(const AnalyticsListener&) = delete;
    AnalyticsListener& operator=(const AnalyticsListener&) = delete;

    std::vector<std::string> Paid;  // transaction ids of logged purchases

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

#pragma once

#include "platform/analytics.h"

#include <memory>
#include <vector>

namespace kestrova::startup {

/// Sends the game's events to the analytics services while this object exists. Create it after the platform.
class AnalyticServices {
public:
    AnalyticServices();
    AnalyticServices(const AnalyticServices&) = delete;
    AnalyticServices& operator=(const AnalyticServices&) = delete;
    ~AnalyticServices();

private:
    template <class System>
    void Add(const std::string& name, platform::IAnalyticsKit::Settings settings);

    std::vector<std::unique_ptr<platform::IAnalyticsKit>> kits_;
};

}  // namespace kestrova::startup

#pragma once

#include "foundation/dictionary.h"
#include "foundation/json/value.h"

#include <string>

namespace kestrova::platform {

/// A payment of the player, with the store's receipt.
struct Revenue {
    std::string ProductId;
    double Price = 0;
    std::string Currency;
    int Quantity = 1;
    std::string Receipt{}, Signature{};
};

/// The SDK of an analytics service.
class IAnalyticsKit {
public:
    using Values = Dictionary<std::string, Value>;
    struct Settings {
        std::string Key;  // a secret
        std::string Application;
        std::string Version;
        /// Seconds in the background after which a new session begins. 0: the SDK's default.
        int SessionTimeout = 0;
        bool TracksLocation = false;
        bool WritesLog = false;
    };

    virtual ~IAnalyticsKit() = default;
    virtual void Activate(const Settings& settings) = 0;
    virtual void ReportEvent(const std::string& name, const Values& values) = 0;
    virtual void ReportUserProfile(const Values& values) = 0;
    virtual void ReportRevenue(const Revenue& revenue) = 0;  // only called if the server is in production
};

}  // namespace kestrova::platform

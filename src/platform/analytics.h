#pragma once

#include "foundation/dictionary.h"
#include "foundation/json/value.h"

#include <string>

namespace kestrova::platform {

/// What a player has paid, and how the store proves it.
struct Revenue {
    std::string ProductId;
    double Price = 0;
    std::string Currency;
    int Quantity = 1;
    std::string Receipt{}, Signature{};
};

/// The kit of a company that counts what happens in games.
class IAnalyticsKit {
public:
    using Values = Dictionary<std::string, Value>;
    struct Settings {
        std::string Key;  // a secret
        std::string Application;
        std::string Version;
        /// Seconds in the background after which a new session begins. 0: as the kit likes.
        int SessionTimeout = 0;
        bool TracksLocation = false;
        bool WritesLog = false;
    };

    virtual ~IAnalyticsKit() = default;
    virtual void Activate(const Settings& settings) = 0;
    virtual void ReportEvent(const std::string& name, const Values& values) = 0;
    virtual void ReportUserProfile(const Values& values) = 0;
    virtual void ReportRevenue(const Revenue& revenue) = 0;  // where the server says that it is in production
};

}  // namespace kestrova::platform

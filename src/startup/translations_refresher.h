#pragma once

#include "foundation/event.h"
#include "platform/http_client.h"

namespace kestrova::configuration {
class GameConfigurationStorage;
}

namespace kestrova::startup {

/// Fetches newer texts when the server announces them, and keeps them for the next start.
class TranslationsRefresher {
public:
    explicit TranslationsRefresher(configuration::GameConfigurationStorage& storage);

private:
    void UseWhatWasKept();
    void LoadIfNewer();
    void Take(const std::string& version, const platform::HttpAnswer& answer);

    Connection announced_;
    std::shared_ptr<TranslationsRefresher*> self_ = std::make_shared<TranslationsRefresher*>(this);
    std::string loading_;  // the version that is on its way
};

}  // namespace kestrova::startup

#pragma once

#include "foundation/event.h"
#include "platform/http_client.h"

namespace kestrova::configuration {
class GameConfigurationStorage;
}

namespace kestrova::startup {

/// Downloads new translations when the server's configuration has a new version of them, and stores them on the device.
class TranslationsRefresher {
public:
    explicit TranslationsRefresher(configuration::GameConfigurationStorage& storage);

private:
    void LoadStoredTexts();
    void LoadIfNewer();
    void ReceiveTexts(const std::string& version, const platform::HttpAnswer& answer);

    Connection announced_;
    std::shared_ptr<TranslationsRefresher*> self_ = std::make_shared<TranslationsRefresher*>(this);
    std::string loading_;  // version that is being downloaded; empty if none
};

}  // namespace kestrova::startup

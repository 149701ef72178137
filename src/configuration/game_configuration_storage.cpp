#include "configuration/game_configuration_storage.h"

#include "configuration/authored_document.h"
#include "foundation/constants.h"

namespace kestrova::configuration {

GameConfigurationStorage::GameConfigurationStorage()
    : ConfigurationStorage("GameConfigurationStorage", Constants::Common::CONFIGURATION_NAME,
                           INVALID_CONFIG_VERSION) {}

Ref<ClientConfig> GameConfigurationStorage::ReadEmbedded(const std::string&) {
    return ReadAuthoredDocument();
}

Ref<ClientConfig> GameConfigurationStorage::InitializeEntity(const Ref<ClientConfig>* source) {
    if (!source) return {};
    ClientConfig::SetCurrent(*source);
    return *source;
}

ServerConfigurationStorage::ServerConfigurationStorage()
    : ConfigurationStorage("ServerConfigurationStorage", Constants::Common::CONFIGURATION_SERVER_NAME,
                           INVALID_CONFIG_VERSION) {}

}  // namespace kestrova::configuration

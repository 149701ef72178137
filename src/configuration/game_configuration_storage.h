#pragma once

#include "configuration/configuration_storage.h"
#include "configuration/document/client_config.h"

namespace kestrova::configuration {

/// Stores the configuration document from the server. After SetAsReadyToUse, it is available as
/// ClientConfig::Current().
class GameConfigurationStorage
    : public ConfigurationStorage<Ref<ClientConfig>, Ref<ClientConfig>, std::string> {
public:
    static constexpr const char* INVALID_CONFIG_VERSION = "INVALID";
    GameConfigurationStorage();

private:
    Ref<ClientConfig> ReadEmbedded(const std::string& name) override;
    void Check(const Ref<ClientConfig>& source) const override;
    Ref<ClientConfig> InitializeEntity(const Ref<ClientConfig>* source) override;
    std::string GetSourceVersion(const Ref<ClientConfig>& source) const override { return source->Version; }
};

/// Stores the name of the game server on which the player has his account.
class ServerConfigurationStorage : public ConfigurationStorage<std::string, std::string, std::string> {
public:
    static constexpr const char* INVALID_CONFIG_VERSION = "INVALID";
    ServerConfigurationStorage();

private:
    std::string InitializeEntity(const std::string* source) override { return source ? *source : ""; }
    std::string GetSourceVersion(const std::string& source) const override { return source; }
};

}  // namespace kestrova::configuration

namespace kestrova {
using configuration::GameConfigurationStorage;
using configuration::ServerConfigurationStorage;
}  // namespace kestrova

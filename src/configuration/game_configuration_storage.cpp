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

/// Throws an error if a section or one of the level tables is missing in the document, because no screen could open
/// without them.
void GameConfigurationStorage::Check(const Ref<ClientConfig>& source) const {
    const ClientConfig& all = *source;
    const auto isThere = [](const auto&... sections) { return (bool(sections) && ...); };
    const auto isFilled = [](const auto&... tables) { return (!tables.empty() && ...); };
    if (!isThere(all.GameConfig, all.GenomeConfig, all.ArmyConfig, all.RecruitingFieldConfig,
                 all.MilitaryBaseConfig, all.Links, all.BasicPricesConfig, all.SocialConfig,
                 all.BossMissionConfig, all.ChestProvidersConfig, all.ShopProductsPresentationConfig,
                 all.ContextAdvicesConfig, all.AdConfig, all.DailyBossMissionsConfig, all.LocalizationConfig,
                 all.NotificationsConfig) ||
        !isFilled(all.SoldierLevelsConfig, all.SoldierGradesConfig, all.SkillLevelsConfig,
                  all.TrainingNumbersConfig))
        throw SerializationError("The configuration is incomplete.");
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

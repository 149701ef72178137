#include "configuration/app_configuration.h"

#include "configuration/authored_file.h"
#include "configuration/lookup.h"
#include "foundation/json/register_record.h"
#include "foundation/logger.h"

namespace kestrova::configuration {

REGISTER_RECORD(ConnectionData)
REGISTER_RECORD(ConnectionsConfiguration)
REGISTER_RECORD(AdditionalNetworks)
REGISTER_RECORD(SocialNetworksConfiguration)
REGISTER_RECORD(AnalyticSystemsConfiguration)
REGISTER_RECORD(MaxSdkSettings)
REGISTER_RECORD(AppCredentials)
REGISTER_RECORD(AppConfiguration)

std::string ConnectionsConfiguration::GetActiveUrl() const {
    if (const ConnectionData* connection = Find(Connections, &ConnectionData::Name, ReleaseConnectionName))
        return connection->Url;
    Logger::LogError("Can't find release connection with name: " + ReleaseConnectionName);
    return {};
}

AppConfiguration& AppConfiguration::Get() {
    static AppConfiguration configuration = [] {
        try {
            return ReadAuthored<AppConfiguration>("AppConfiguration");
        } catch (const SerializationError& error) {  // the start screen shows this message
            throw Error(Format("Error deserializing configuration data: {0}.", error.what()));
        }
    }();
    return configuration;
}

bool AppConfiguration::IsSocialNetworkAvailable(SocialNetworkName network, std::string_view countryCode,
                                                std::string_view operatingSystem,
                                                PlatformKind platform) const {
    switch (network) {
        case SocialNetworkName::GameCenter:
            return platform == PlatformKind::IPhone && operatingSystem.find("OS 9.0") == operatingSystem.npos;
        case SocialNetworkName::AppleSignIn: return platform == PlatformKind::IPhone;
        case SocialNetworkName::GooglePlay: return platform == PlatformKind::Android;
        default: break;
    }
    const configuration::SocialNetworksConfiguration& networks = SocialNetworksConfiguration;
    if (std::ranges::count(networks.DefaultNetworks, network) > 0) return true;
    const auto& entry =
        Require(networks.AdditionalNetworks, &configuration::AdditionalNetworks::SocialNetworkName, network,
                "Can't find social network {0} in configuration.");
    return std::ranges::count(entry.Countries, countryCode) > 0;
}

bool AppConfiguration::IsLocalyticsAvailableForCountry(std::string_view countryCode) const {
    return std::ranges::count(AnalyticSystemsConfiguration.LocalyticsCountriesWhiteList, countryCode) > 0;
}

}  // namespace kestrova::configuration

#pragma once

#include "foundation/game/social_network_name.h"
#include "foundation/json/record.h"
#include "platform/platform.h"

namespace kestrova::configuration {

struct ConnectionData {
    RECORD(ConnectionData)
    FIELD(std::string, Name)
    FIELD(std::string, Url)
};
/// The addresses of the discovery service, which returns the game server's address. "local" is the server inside the
/// game.
struct ConnectionsConfiguration {
    RECORD(ConnectionsConfiguration)
    FIELD(std::vector<ConnectionData>, Connections)
    FIELD(std::string, ActiveConnectionName)
    FIELD(std::string, ReleaseConnectionName)

    std::string GetActiveUrl() const;  // the address of ReleaseConnectionName; empty if there is none
};

struct AdditionalNetworks {
    RECORD(AdditionalNetworks)
    FIELD(kestrova::SocialNetworkName, SocialNetworkName)
    FIELD(std::vector<std::string>, Countries)
};
struct SocialNetworksConfiguration {
    RECORD(SocialNetworksConfiguration)
    FIELD(std::vector<SocialNetworkName>, DefaultNetworks, SocialNetworkName::Facebook)
    FIELD(std::vector<configuration::AdditionalNetworks>, AdditionalNetworks)
};

struct AnalyticSystemsConfiguration {
    RECORD(AnalyticSystemsConfiguration)
    FIELD(std::vector<std::string>, LocalyticsCountriesWhiteList)
};

struct MaxSdkSettings {
    RECORD(MaxSdkSettings)
    FIELD(std::string, SdkKey)
    FIELD(std::string, AdMobAppIdAndroid)
    FIELD(bool, HasUserConsent)
    FIELD(bool, DoNotSell)
    FIELD(bool, IsAgeRestrictedUser)
    FIELD(std::string, AdMobAppIdIos)
    FIELD(std::string, RewardAdUnitId)
    FIELD(std::string, EditorRewardAdUnitId)
};
/// The game's ids and keys for external services. Keys belong to a deployment, never to the sources.
struct AppCredentials {
    RECORD(AppCredentials)
    FIELD(std::string, LocalizationServiceUrl)
    FIELD(std::string, LocalizationSpreadsheetKey)
    FIELD(std::string, LocalizationSpreadsheetName)
    FIELD(std::string, BundleIdentifier)
    FIELD(std::string, StoreLink)
    FIELD(std::string, VkAppId)
    FIELD(std::string, GooglePlayLeaderboard)  // id of the rating's leaderboard
    /// An achievement's id for each rank, from the second rank on
    FIELD(std::vector<std::string>, GooglePlayRankAchievements)
    FIELD(std::string, AppMetricaApiKey)
    FIELD(std::string, AppsFlyerDevKey)
    FIELD(std::string, DatadogHost)  // the server that receives the log's warnings and errors
    FIELD(std::string, DatadogApiKey)
    FIELD(configuration::MaxSdkSettings, MaxSdkSettings)
    FIELD(std::string, RequestSigningKey)  // empty: the game creates its own key, see security_helper.h

    // Unused. They exist because older deployment files contain them, and a member that is unknown here is an error.
    FIELD(std::string, AndroidBase64ApiPublicKey)
    FIELD(std::string, BundleVersion)
    FIELD(std::string, FlurryId)
    FIELD(std::string, GoogleAnalyticsId)
    FIELD(std::string, LocalyticsId)
    FIELD(std::string, MatAdviserId)
    FIELD(std::string, MatConversionKey)
    FIELD(std::string, ProductName)
    FIELD(std::string, PushwooshId)
    FIELD(std::string, PushwooshProjectId)
    FIELD(std::string, FyberAppId)
    FIELD(std::string, FyberSecurityToken)
    FIELD(std::string, UnityAdsAppId)
    FIELD(std::string, UnityAdsPlacementId)
    FIELD(bool, IsUnityAdsTestModeEnabled)
};

/// The version of this build and its external services, from assets/configuration/AppConfiguration.json.
struct AppConfiguration {
    RECORD(AppConfiguration)
    FIELD(AppCredentials, Credentials)
    FIELD(std::string, Version)
    FIELD(ConnectionsConfiguration, WebApiConnections)
    FIELD(configuration::SocialNetworksConfiguration, SocialNetworksConfiguration)
    FIELD(configuration::AnalyticSystemsConfiguration, AnalyticSystemsConfiguration)

    /// Loads the file on first use. Mutable for the game's start-up and for tests.
    static AppConfiguration& Get();

    bool IsSocialNetworkAvailable(SocialNetworkName network, std::string_view countryCode,
                                  std::string_view operatingSystem, PlatformKind platform) const;
    bool IsLocalyticsAvailableForCountry(std::string_view countryCode) const;
};

}  // namespace kestrova::configuration

namespace kestrova {
using configuration::AppConfiguration;
}  // namespace kestrova

#include "startup/translations_refresher.h"

#include "configuration/app_configuration.h"
#include "configuration/game_config_provider.h"
#include "configuration/game_configuration_storage.h"
#include "foundation/logger.h"
#include "foundation/text_utils.h"
#include "platform/platform.h"
#include "ui/text/loc.h"

namespace kestrova::startup {

constexpr const char *savedVersionKey = "localizationVersion", *fileName = "translations.json";

TranslationsRefresher::TranslationsRefresher(configuration::GameConfigurationStorage& storage)
    : announced_(storage.DataChanged.Connect([this] { LoadIfNewer(); })) {
    LoadStoredTexts();
}

void TranslationsRefresher::LoadStoredTexts() {
    const Platform& platform = Platform::Get();
    try {
        if (const auto kept = platform.Files->Read(fileName)) ui::Loc::Import(*kept);
    } catch (const std::exception& error) {
        Logger::LogWarning(Format("The downloaded texts cannot be read: {0}", error.what()),
                           DebugGroup::CONTROLLERS);
        platform.Preferences->DeleteKey(savedVersionKey);  // so that the texts are downloaded again
    }
}

void TranslationsRefresher::LoadIfNewer() {
    const configuration::AppCredentials& source = AppConfiguration::Get().Credentials;
    const std::string version = GameConfigProvider().GetLocalizationVersion();
    if (source.LocalizationServiceUrl.empty() || version == loading_ ||
        version == Platform::Get().Preferences->GetString(savedVersionKey))
        return;
    loading_ = version;
    Platform::Get().Http->Send({.Url = Format("{0}?key={1}&name={2}", source.LocalizationServiceUrl,
                                              UrlEncode(source.LocalizationSpreadsheetKey),
                                              UrlEncode(source.LocalizationSpreadsheetName)),
                                .FollowsRedirects = true},
                               [self = std::weak_ptr(self_), version](const platform::HttpAnswer& answer) {
                                   if (const auto there = self.lock())
                                       (*there)->ReceiveTexts(version, answer);
                               });
}

void TranslationsRefresher::ReceiveTexts(const std::string& version, const platform::HttpAnswer& answer) {
    if (version != loading_) return;  // a newer version is being downloaded
    loading_.clear();
    if (answer.End != platform::HttpEnd::Finished || answer.Status != 200)
        return Logger::LogError(Format("New texts cannot be loaded: {0} {1}", answer.Status, answer.Problem),
                                DebugGroup::CONTROLLERS);
    try {
        ui::Loc::Import(answer.Body);
        Platform::Get().Files->Write(fileName, answer.Body);
        // Save the version last: if saving the texts fails, the texts are downloaded again later.
        Platform::Get().Preferences->SetString(savedVersionKey, version);
    } catch (const std::exception& error) {
        Logger::LogError(Format("New texts are refused: {0}", error.what()), DebugGroup::CONTROLLERS);
    }
}

}  // namespace kestrova::startup

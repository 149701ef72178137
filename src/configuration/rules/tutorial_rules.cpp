#include "configuration/document/client_config.h"
#include "configuration/game_config_provider.h"
#include "configuration/lookup.h"
#include "foundation/game/player_reward.h"

namespace kestrova::configuration {

const std::vector<TutorialPartConfig>& GameConfigProvider::GetTutorialConfig() const {
    return config_->TutorialConfig;
}
const std::vector<TutorialPartConfig>& GameConfigProvider::GetContextTutorialConfig() const {
    return config_->ContextTutorialConfig;
}

std::vector<std::string> GameConfigProvider::GetTutorialParts(
    const std::vector<TutorialPartConfig>& tutorialSteps) {
    std::vector<std::string> names;
    for (const TutorialPartConfig& part : tutorialSteps) names.push_back(part.Name);
    return names;
}

const std::vector<ContextAdviceConfig>& GameConfigProvider::GetContextAdvices() const {
    return config_->ContextAdvicesConfig->ContextAdvices;
}

TimeSpan GameConfigProvider::GetScheduledTimeForContextAdvice(int playedBattlesCount) const {
    const ContextAdvicesConfig& advices = *config_->ContextAdvicesConfig;
    return playedBattlesCount < advices.LongScheduleTime.RequiredPlayedBattlesCount
               ? advices.ShortScheduleTime.SheduledTime
               : advices.LongScheduleTime.SheduledTime;
}

bool GameConfigProvider::IsGDPRCountry(std::string_view countryCode) const {
    return std::ranges::count(config_->GDPRCountries, countryCode) > 0;
}

std::string GameConfigProvider::GetLocalizationVersion() const {
    return config_->LocalizationConfig->Version;
}

const std::vector<std::string>& GameConfigProvider::GetNotificationMessages(NotificationType type) const {
    return Require(config_->NotificationsConfig->NotificationsSettings, &NotificationSettings::Type, type)
        .Messages;
}
int GameConfigProvider::GetNotificationsSilentStartHour() const {
    return config_->NotificationsConfig->SilentIntervalHourStart;
}
int GameConfigProvider::GetNotificationsSilentEndHour() const {
    return config_->NotificationsConfig->SilentIntervalHourEnd;
}
TimeSpan GameConfigProvider::GetMinimalNotificationInterval() const {
    return config_->NotificationsConfig->MinNotificationInterval;
}

std::vector<Ref<IIngameTimeRewardConfig>> GameConfigProvider::GetIngameTimeRewardsVisualizationData(
    const std::vector<IngameTimeReward>& rewards) const {
    const auto& shown = config_->IngameTimeRewardsPresentationConfig;
    std::vector<Ref<IIngameTimeRewardConfig>> looks;
    for (const IngameTimeReward& reward : rewards) {
        const auto look = std::ranges::find_if(
            shown, [&](const auto& each) { return each->IngameTimeRewardId == reward.Id; });
        if (look == shown.end())
            throw InvalidOperationError("There is no look for the play time reward " + reward.Id + ".");
        looks.push_back(*look);
    }
    return looks;
}

}  // namespace kestrova::configuration

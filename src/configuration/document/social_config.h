#pragma once

#include "foundation/date_time.h"
#include "foundation/game/mission_type.h"
#include "foundation/money.h"

namespace kestrova::configuration {

struct FriendsSoldiersHelpCountConfig {
    RECORD(FriendsSoldiersHelpCountConfig)
    FIELD(kestrova::BattleType, BattleType)
    FIELD(int, Count)
};
struct SocialConfig {
    RECORD(SocialConfig)
    FIELD(std::vector<std::string>, VkGroupsToJoin)
    FIELD(std::vector<std::string>, FacebookGroupsToJoin)
    FIELD(Money, GroupJoinReward)
    FIELD(Money, ConnectReward)
    FIELD(TimeSpan, FriendSoldierHelpInterval)
    FIELD(std::vector<FriendsSoldiersHelpCountConfig>, FriendsSoldiersHelpCountsConfig)
    FIELD(int, FriendsSoldierHelpSkillPointsReward)
    FIELD(int, MaxRelinksCount)
};

/// The addresses of web pages that the game opens, and the support's e-mail address.
struct LinksConfig {
    RECORD(LinksConfig)
    FIELD(std::string, AppStore)
    FIELD(std::string, GooglePlayStore)
    FIELD(std::string, AmazonStore)
    FIELD(std::string, Facebook)
    FIELD(std::string, Twitter)
    FIELD(std::string, VKontakte)
    FIELD(std::string, Feedback)
};

struct LocalizationConfig {
    RECORD(LocalizationConfig)
    FIELD(std::string, Version)
};

ENUM(NotificationType, ComeBack1Day, ComeBack3Day, ComeBack7Day, ComeBack14Day, TroopersHealed,
     TroopersTrained)
struct NotificationSettings {
    RECORD(NotificationSettings)
    FIELD(NotificationType, Type)
    FIELD(std::vector<std::string>, Messages)  // one is chosen at random
};
struct NotificationsConfig {
    RECORD(NotificationsConfig)
    FIELD(TimeSpan, MinNotificationInterval)
    FIELD(int, SilentIntervalHourStart)
    FIELD(int, SilentIntervalHourEnd)
    FIELD(std::vector<NotificationSettings>, NotificationsSettings)
};

}  // namespace kestrova::configuration

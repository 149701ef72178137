#pragma once

#include "foundation/date_time.h"

// Like asset_names.h, an agreed list: the server and other tools rely on these names and values, so none may change,
// not even those that the game itself does not use.

namespace kestrova::Constants {

// Numbers of the game's rules, the same on the server.
inline constexpr int SoldierCommonSlotsCount = 12;
inline constexpr int SoldierActiveSlotsCount = 4;
inline constexpr int SoldierActiveSlotsStartIndex = 100;
inline constexpr int ArsenalSlotsStartIndex = 200;
inline constexpr int DefaultArenaWidth = 10;
inline constexpr int DefaultArenaDepth = 6;
inline constexpr const char* PurchaseRequestKeyReceiptData = "receiptData";
inline constexpr const char* PurchaseRequestKeySignature = "signature";
inline constexpr int SimulationRoundsMax = 20;
// The format in which ToText writes a DateTime.
inline constexpr const char* DateTimeFormat = "yyyy'-'MM'-'dd'T'HH':'mm':'ss.fffffffK";
inline constexpr int WeaponSkillBaseValue = 100;
inline constexpr int AbilitySkillBaseValue = 200;
inline constexpr int PlayerSoldierClassBaseValue = 0;
inline constexpr int PlayerSoldierClassGirlBaseValue = 50;
inline constexpr int EnemySoldierClassBaseValue = 100;
inline constexpr int BossSoldierClassBaseValue = 200;
inline constexpr int DailyBossSoldierClassBaseValue = 250;
inline constexpr int LegendarySoldierClassBaseValue = 300;
inline constexpr int LegendarySoldierClassGirlBaseValue = 350;

namespace Common {
inline constexpr const char* ENEMY_WEAPON_NAME_PREFIX = "Enemy";
inline constexpr const char* BOSS_SKILL_NAME_PREFIX = "Boss";
inline constexpr const char* VK_DEFINE_SYMBOL = "VK";  // defined in builds for the social network VK
inline constexpr const char* SERVER_API_VERSION = "1";
inline constexpr const char* LOG_FILE_NAME = "log.txt";
inline constexpr const char* CONFIGURATION_STORAGE_PATH = "Configuration/GameConfiguration";
inline constexpr const char* CONFIGURATION_NAME = "GameConfiguration";
inline constexpr const char* CONFIGURATION_SERVER_NAME = "ServerConfiguration";
inline constexpr const char* CAMPAIGN_SUMMARY_NAME = "CampaignMissionsSummary";
inline constexpr const char* VIP_CAMPAIGN_SUMMARY_NAME = "VipCampaignMissionsSummary";
inline constexpr const char* FARM_SUMMARY_NAME = "FarmMissionsSummary";
inline constexpr const char* BOSS_SUMMARY_NAME = "BossMissionsSummary";
inline constexpr const char* LADDER_SUMMARY_NAME = "LadderMissionsSummary";
inline constexpr const char* VIP_MISSIONS_SUMMARY_NAME = "VipMissionsSummary";
inline constexpr const char* DAILY_BOSS_SUMMARY_NAME = "DailyBossMissionsSummary";
inline constexpr const char* NOTIFICATION_SUMMARY_NAME = "NotificationsSummary";
inline constexpr int NAME_LENGTH_LIMIT = 13;
inline constexpr int MAX_SOLDIERS_COUNT = 18;
inline constexpr int MAX_SUPERSTARS_COUNT = 6;
inline constexpr int MAX_SOLDIERS_IN_FIGHTING_SQUAD = 6;
inline constexpr float SOLDIER_HEIGHT = 0.8f;
inline constexpr float GYM_SOLDIER_HEIGHT = 0.4f;
inline constexpr float GLOW_INDICATOR_FX_DURATION = 0.6f;
inline constexpr float SCALE_INDICATOR_FX_DURATION = 0.08f;
inline constexpr int MAX_NUMBER_OF_RECEIVED_OPPONENTS = 5;
/// Seconds that the game may spend in the background before the session ends
inline constexpr double SESSION_TIMEOUT = 150.0;
inline constexpr float TOKEN_RECEIVE_TIMEOUT = 2.0f;
inline constexpr int BATTLES_COUNT_FOR_ENGAGED_EVENT = 25;
inline constexpr int DAYS_BEFORE_VIP_EXPIRES_NOTIFICATION = 1;
inline constexpr int MIN_SOLDIER_PARAMETER_VALUE = 1;
inline constexpr int SLOTS_IN_ARSENAL_ROW = 4;
inline constexpr float STRONG_PRESS_TRESHOLD = 0.8f;
/// {0} is the name of the room's scene object
inline constexpr const char* IS_ROOM_UNLOCKED_KEY = "IsRoom{0}Unlocked";
}  // namespace Common

/// Names of stored preferences. Preferences of an account also end in "_" and the player's id.
namespace PlayerPrefsKeys {
inline constexpr const char* PLAYER_PREFS_RATE_US_POPUP_SHOWN = "RateMeWasShown";
inline constexpr const char* SHOP_NEW_ARRIVALS_PLAYER_PREFS = "ShopNewArrivals";
inline constexpr const char* IS_WORKBENCH_UNLOCKED = "IsWorkbenchUnlocked";
inline constexpr const char* IS_SARNETH_STORE_PAGE_VIEWED = "IsSarnethStorePageViewed";
inline constexpr const char* IS_VIP_CAMPAIGN_OPTIONAL_REWARD_HIDDEN = "IsVipCampaignOptionalRewardHidden";
inline constexpr const char* ARSENAL_NEW_SKILLS = "ArsenalNewSkills";
inline constexpr const char* VIEWED_MISSIONS = "ViewedMissions";
inline constexpr const char* LAST_VIP_OFFER_DATE = "LastVIPOfferDate";
inline constexpr const char* FIRST_TRAIN_RESET = "FirstTrainReset";
inline constexpr const char* MULTIPLIER_LAST_OFFER_DATE = "MultiplierLastOfferDate";
inline constexpr const char* MULTIPLIER_LAST_SPECIAL_CASE_OFFER_DATE = "MultiplierLastOfferDate";
inline constexpr const char* MULTIPLIER_CONTEXT_ADS_COUNT = "MultiplierContextAdsCount";
inline constexpr const char* IS_SECOND_CHEST_ADVERT_SHOWED = "IsSecondChestAdvertShowed";
inline constexpr const char* IS_XMAS_PACK_ADVERT_SHOWED = "IsXmasPackAdvertShowed";
inline constexpr const char* IS_SPRING_PACK_ADVERT_SHOWED = "IsSpringPackAdvertShowed";
inline constexpr const char* AUSTRIAN_SUPPLY_PACK_UNLOCK_DATE = "AustrianSupplyPackUnlockDate";
inline constexpr const char* IS_OFFICER_PACK_UNLOCKED = "IsOfficerPackUnlocked";
inline constexpr const char* IS_STARTER_PACK_UNLOCKED = "IsStarterPackUnlocked";
inline constexpr const char* CONTENT_OFFER_DATE = "ContentOfferDate";
inline constexpr const char* RESOURCE_OFFER_DATE = "ResourceOfferDate";
inline constexpr const char* WAS_OFFER_SHOW = "WasOfferShow";
inline constexpr const char* CURRENT_LANGUAGE = "CurrentLanguage";
inline constexpr const char* DISMISS_RARE_RECRUIT_WARNING_FORMAT = "DismissWarningsForGrade{0}";
inline constexpr const char* SESSION_NUMBER = "SessionNumber";
inline constexpr const char* BATTLE_SPEED_MULTIPLIER_INDEX = "BattleSpeedMultiplierIndex";
inline constexpr const char* IS_AUTO_BATTLE = "IsAutoBattle";
inline constexpr const char* NOTIFICATIONS_DISABLED = "NotificationsDisabled";
inline constexpr const char* MUSIC_ENABLED_KEY = "Music";
inline constexpr const char* SFX_ENABLED_KEY = "Sfx";
}  // namespace PlayerPrefsKeys

namespace ComponentKeys {
inline constexpr const char* DEVICE_COMPONENT = "DEVICE_COMPONENT";
inline constexpr const char* FACEBOOK_COMPONENT = "FACEBOOK_COMPONENT";
inline constexpr const char* GAMECENTER_COMPONENT = "GAMECENTER_COMPONENT";
inline constexpr const char* VK_COMPONENT = "VK_COMPONENT";
inline constexpr const char* GOOGLE_PLAY_COMPONENT = "GOOGLE_PLAY_COMPONENT";
}  // namespace ComponentKeys

/// The popup with the highest priority is shown first.
namespace PopupsPriorities {
inline constexpr int SPECIAL_OFFER_POPUP = 100;
inline constexpr int OFFER_POPUP = 99;
inline constexpr int SUPPLY_PACK_POPUP = 91;
inline constexpr int ADVERTISMENT_POPUP = 90;
inline constexpr int INBOX_POPUP = 10;
}  // namespace PopupsPriorities

namespace Workbench {
inline constexpr int GOLD_REWARD_AMOUNT_FOR_AWESOMENESS = 500;
inline constexpr int SKILL_POINTS_REWARD_AMOUNT_FOR_AWESOMENESS = 500;
inline constexpr int CASH_REWARD_AMOUNT_FOR_AWESOMENESS = 100000;
inline constexpr int SOLDIER_EXPERIENCE_REWARD_AMOUNT_FOR_AWESOMENESS = 500;
inline constexpr TimeSpan VIP_REWARD_DURATION_FOR_DISAPOINTNESS = TimeSpan::Days(1);
inline constexpr const char* VFX_GREEN = "#002900";
inline constexpr const char* VFX_ORANGE = "#FFA733";
inline constexpr const char* VFX_PURPLE = "#50007E";
inline constexpr const char* VFX_SCARLET = "#850006";
}  // namespace Workbench

namespace ActionsContext {
inline constexpr float MAX_ACTION_EXECUTION_DELAY = 0.5f;
}  // namespace ActionsContext

/// Aspect ratios: width divided by height.
namespace Ratios {
inline constexpr float A4x3 = 4 / 3.f, A3x2 = 1.5f, A16x9 = 16 / 9.f;
}  // namespace Ratios

/// Known messages of the engine and the store that the log service does not get.
namespace Log {
inline constexpr const char* EGL_ERROR = "[EGL] Unable to acquire context";
inline constexpr const char* UNAVAILABLE_PRODUCT = "Unavailable product";
inline constexpr const char* GLSL_UNSUPPORTED_ARRAY_PARAMETER = "GLSL: unsupported array parameter";
}  // namespace Log

/// The names of VK's requests to friends.
namespace VKRequestNames {
inline constexpr const char* MESSAGE_TO_FRIEND = "MessageToFriend";
}  // namespace VKRequestNames

}  // namespace kestrova::Constants

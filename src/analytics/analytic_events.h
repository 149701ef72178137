#pragma once

#include "analytics/analytic_logger.h"
#include "analytics/analytic_values.h"
#include "foundation/game/mission_type.h"
#include "foundation/game/player_reward.h"
#include "foundation/game/price.h"
#include "foundation/game/room.h"
#include "foundation/game/social_network_name.h"

namespace kestrova {
enum class BattleResult : std::int32_t;
}

/// The game's analytics events, one function each.
namespace kestrova::AnalyticLogger {

// Ids of purchased or earned items, such as "TrainingSpeedup/Sniper".
std::string GetItemIdForSoldier(CurrencySourceItemId item, SoldierClass soldierClass);
std::string GetItemIdForSkill(CurrencySourceItemId item, SkillName skill);
std::string GetCurrencyItemIdByGoldPurchaseName(const std::string& goldPurchaseName);     // unknown: empty
std::string GetVipSubscriptionItemIdBySubscriptionId(const std::string& subscriptionId);  // unknown: empty

// Start, account and settings.
void LogGameInitializationStep(const std::string& stepName, const std::string& reason = {});
void LogEndLoading(bool isFirstLoading);
void LogLogin();
void LogLogin(bool success);
void LogProfileCreation(bool success);
void LogSuccessfulRegistration();
void LogActivateApp();
void LogMusicOff();
void LogSoundFxOff();
void LogNotificationsOff();
void LogPushNotification(const std::string& pushAction, const std::string& pushId);
void LogSceneLoaded(const std::string& sceneName);
void LogError(const std::string& logString, const std::string& stackTrace);  // ignores repeated errors

// Friends.
void LogSocialNetworkConnected(SocialNetworkName network);
void LogInviteFriend();
void LogFacebookFriendsInvite(int invitedFriendsCount);
void LogLeaderboard(LeaderboardTab tab);
void LogUseFriendHelp();
void LogFriendHelpReward(int starsAmount);

// Battles, missions and the story.
void LogBattle(BattleType type, BattleResult result);
void LogCampaignMissionPassed(int missionNumber);
struct DailyBossBattle {
    std::string BossId;
    /// The stage that was fought, and the number of attempts at it, including this battle
    int Stage = 0, Attempts = 0;
    int HealthBefore = 0, HealthAfter = 0;
    std::vector<std::pair<SoldierClass, int>> Troopers;  // class and level of each soldier
    int BossesCount = 0;                                 // number of bosses today
    BattleResult Result{};
};
void LogDailyBoss(const DailyBossBattle& battle);
void TryLogEngaged(int battlesCount);
void LogInBattleSkill(const std::string& mode);
void LogInBattleSkillRefresh(const std::string& mode);
void LogReplay(ReplaySource source);
void LogTauntPlay(const std::string& taunt);
void LogTauntSkip(const std::string& taunt);
void LogCutScenePlayed(int sceneIndex);
void LogDemoBattlePassed();
/// Reports a step of the tutorial. Ignores steps that are not in tutorialSteps
void LogTutorialStep(const std::string& partName, int stepIndex);
void LogTutorialCompleted(const std::string& playerName);  // sent once for each player on this device

// Soldiers. Grades are counted from 1.
void LogLevelUp(SoldierClass soldierClass, int level);
void LogTrooperLevelup(int nextTrainingLevel, SoldierClass type, int level);
void LogTrooperTraining(int nextTrainingLevel, SoldierClass type, const Dictionary<BaseParameter, int>& stats,
                        TrooperTrainingEndType end, int secondsFromStart, int coinsPrice);
void LogTrooperHealing(SoldierClass type, int healingDuration, int secondsFromStart, int coinsPrice,
                       TrooperTrainingEndType end);
void LogTrooperEvolution(int nextTrainingLevel, SoldierClass type, SoldierGrade grade,
                         TrooperTrainingEndType end, int secondsFromStart);
void LogTrooperPurchase(int level, int trainingLevel, SoldierGrade grade, SoldierClass type,
                        const Price& price, bool isOffer);
void LogTrooperDismissal(int level, int trainingLevel, SoldierGrade grade, SoldierClass type,
                         const Price& price);
void LogStartTraining(int trainingStep, int equivCostInCoins);
void LogTrainingsReset(int price, int trainingsCount);
void LogSpeedUpPurchase(SpeedupType type, int cost);

// Skill cards.
void LogSkillLevelUp(SkillGrade grade, SkillName skill, int cost);
void LogSkillMerged(int mergedSkillLevel);
void LogSkillSold(int skillLevel, SkillName skill);
void LogSkillAdded();
void LogEquipmentUpgrade(SkillGrade grade, SkillName skill, int level, bool isMerge);
void LogEquipmentEvolution(SkillGrade grade, SkillName skill, TrooperTrainingEndType end);

// Currencies. Income is positive, expenses are negative.
void LogHardCurrency(const std::string& itemId, int value, CurrencySourceCategory category, Screen screen);
void LogSoftCurrency(const std::string& itemId, int value, CurrencySourceCategory category, Screen screen);
void LogStarCurrency(const std::string& itemId, int value, CurrencySourceCategory category, Screen screen);
void LogExperienceCurrency(const std::string& itemId, int value, CurrencySourceCategory category,
                           Screen screen);
void LogCoinsIncome(CoinsIncomeType type, int amount);
void LogStarsIncome(StarsIncomeType type, int amount);
void LogCashIncome(CashIncomeType type, int amount, int equivInCoins);
void LogCoinsSpent(CoinsSpentReason reason, int amount);
void LogStarsSpent(StarsSpentReason reason, int amount);
void LogCashSpent(CashSpentReason reason, int amount, int equivCostInCoins);

// The shop and rewards.
void LogProductPurchase(const std::string& productType, const std::string& productName, int productLevel,
                        int originalCost, int costInCoins);
void LogUpgradePurchase(RoomImprovementName upgrade, int level, RoomName room, int costInCash,
                        int costInCoins);
void LogChestPurchase(const std::string& chestId, const Decimal& price);
void LogChestOpened(ChestQuality quality, const std::vector<PlayerReward>& rewards);
void LogOfferStarted(OfferName offer);
void LogOfferPurchased(OfferName offer);
void LogVipSubscription(TimeSpan duration, VipSubscriptionActivationSource source);
void LogBankOpen(const std::string& sourceScreen);
void LogVideoAdsWatch(const std::string& placement, const std::string& result);
void LogGoldMultiplierAdvertisementAccept(const std::string& context, int contextAdvertisementsCount);
void LogRecruitRefresh();
void LogRecruitFieldRefresh(int value);
void LogArmyRename(RenameType type, int coinsCost);
void LogCollectIngameTimeReward(int minutesToCollect, IngameTimeRewardName name, int value);
void LogCollectLadderReward(const std::string& finishedAtTime, const std::string& name, int level,
                            int position, int awardedGroupIndex);

}  // namespace kestrova::AnalyticLogger

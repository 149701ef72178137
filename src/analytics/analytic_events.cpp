#include "analytics/analytic_events.h"

#include "analytics/tutorial_steps.h"
#include "engine/clock.h"
#include "foundation/assert_utils.h"
#include "foundation/battle/battle_info.h"
#include "foundation/constants.h"
#include "foundation/format.h"
#include "foundation/game/reward_utils.h"
#include "foundation/logger.h"
#include "foundation/text_utils.h"
#include "platform/platform.h"

#include <algorithm>
#include <cmath>

namespace kestrova::AnalyticLogger {
namespace {

std::string Text(int number) { return std::to_string(number); }
template <NamedEnum E>
std::string Name(E value) {
    return EnumName(value);
}
template <NamedEnum E>
std::string LowerName(E value) {
    return ToLower(EnumName(value));
}
template <class Grade>
int GradeNumber(Grade grade) {
    return int(grade) + 1;
}

void LogLine(std::string_view line) { Logger::Log(line, DebugGroup::ANALYTIC_SYSTEM); }

/// Logs a line, and sends an event with the facts about the player and the event's own values.
void Send(const std::string& event, std::string_view line, const Parameters& own = {}) {
    LogLine(line);
    if (!HasListeners()) return LogEvent(event);
    Parameters all = CreatePlayerParameters();
    for (const auto& [key, value] : own) all.Add(key, value);
    LogEvent(event, std::move(all));
}

}  // namespace

std::string GetItemIdForSoldier(CurrencySourceItemId item, SoldierClass soldierClass) {
    return Format("{0}/{1}", item, soldierClass);
}
std::string GetItemIdForSkill(CurrencySourceItemId item, SkillName skill) {
    return Format("{0}/{1}", item, skill);
}

using Names = Dictionary<std::string, std::string>;
static std::string FindItemId(const Names& names, const std::string& id, const char* argument) {
    AssertUtils::NotEmpty(id, argument);
    const std::string* name = names.Find(id);
    return name ? *name : "";
}
std::string GetCurrencyItemIdByGoldPurchaseName(const std::string& goldPurchaseName) {
    static const Names names{{"somecoins", "Some"}, {"bunchofcoins", "Bunch"}, {"pileofcoins", "Pile"},
                             {"boxofcoins", "Box"}, {"chestofcoins", "Chest"}, {"tonsofcoins", "Tons"}};
    return FindItemId(names, goldPurchaseName, "goldPurchaseName");
}
std::string GetVipSubscriptionItemIdBySubscriptionId(const std::string& subscriptionId) {
    static const Names names{
        {"VipSubscription1", "1day"}, {"VipSubscription2", "5day"}, {"VipSubscription3", "14day"}};
    return FindItemId(names, subscriptionId, "subscriptionId");
}

void LogGameInitializationStep(const std::string& stepName, const std::string& reason) {
    Parameters own{{"initialization_step", stepName}};
    if (!reason.empty()) own.Add("reason", reason);
    Send("game_initialization", "initialization_step " + stepName, own);
}
void LogEndLoading(bool isFirstLoading) {
    Send("end_loading", "end application loading",
         {{"isFirstLoading", isFirstLoading}, {"time_loading", GameClock().RealNow}});
}
void LogLogin() {
    Send("Login", "Login");
    UpdateAppMetricaProfile();
}
void LogLogin(bool success) { Send("login", "login", {{"success", success}}); }
void LogProfileCreation(bool success) {
    Send("profile_creation", "profile_creation", {{"success", success}});
}
void LogSuccessfulRegistration() {
    Send("Registration", "Successful Registration");
    UpdateAppMetricaProfile();
}
void LogActivateApp() {
    LogLine("First App Launch");
    LogMilestone(Milestone::ActivateApp);
    LogEvent("First App Launch", {{"ApplicationType", "Default"}});
}
void LogMusicOff() { Send("MusicOff", "MusicOff"); }
void LogSoundFxOff() { Send("SoundFXOff", "SoundFXOff"); }
void LogNotificationsOff() { Send("NotificationsOff", "NotificationsOff"); }
void LogPushNotification(const std::string& pushAction, const std::string& pushId) {
    Send("push_notification", "push notification", {{"push_action", pushAction}, {"push_id", pushId}});
}
void LogSceneLoaded(const std::string& sceneName) {
    static Dictionary<std::string, int> scenesLoadedCount;
    Send("Scene Loaded " + sceneName, "Scene Loaded",
         {{"Number of loads", Text(++scenesLoadedCount[sceneName])}});
}
void LogError(const std::string& logString, const std::string& stackTrace) {
    static LogCollapser errors;
    if (!errors.IsNewLog(logString + stackTrace)) return;
    Send("Error", Format("Error: {0}, stack trace: {1}", logString, stackTrace),
         {{"logString", logString}, {"stackTrace", stackTrace}});
}

void LogSocialNetworkConnected(SocialNetworkName network) {
    static const Dictionary<SocialNetworkName, std::string> events{
        {SocialNetworkName::Facebook, "facebook_connect"},
        {SocialNetworkName::VK, "vk_connect"},
        {SocialNetworkName::GooglePlay, "play_games_accept"},
        {SocialNetworkName::AppleSignIn, "apple_sign_in_connect"}};
    if (const std::string* event = events.Find(network))
        Send(*event, network == SocialNetworkName::AppleSignIn ? "Apple Sign In" : *event);
}
void LogInviteFriend() { Send("Invite Friend", "Invite Friend"); }
void LogFacebookFriendsInvite(int invitedFriendsCount) {
    Send("Facebook friends invite", Format("LogFacebookFriendsInvite count: {0}", invitedFriendsCount),
         {{"Number of invited friends", Text(invitedFriendsCount)}});
}
void LogLeaderboard(LeaderboardTab tab) { Send("Leaderboard", "Leaderboard", {{"TabName", Name(tab)}}); }
void LogUseFriendHelp() { Send("Friends help Use", "Friends help Use"); }
void LogFriendHelpReward(int starsAmount) {
    Send("Friend Help Reward", Format("LogFriendHelpReward starsAmount: {0}", starsAmount),
         {{"Amount", Text(starsAmount)}});
}

void LogBattle(BattleType type, BattleResult result) {
    Send("Battle", Format("Battle result {0}", result),
         {{"battleType", Name(type)}, {"battleResult", Name(result)}});
}
void LogCampaignMissionPassed(int missionNumber) {
    const std::string event = Format("PvE_C1M{0}_Passed", missionNumber);
    Send(event, event);
}
void LogDailyBoss(const DailyBossBattle& battle) {
    std::string classes, levels;
    for (const auto& [soldierClass, level] : battle.Troopers) {
        const char* const between = classes.empty() ? "" : "/";
        classes += between + EnumName(soldierClass);
        levels += between + Text(level);
    }
    Send("daily_boss", "daily_boss",
         {{"boss_type", battle.BossId},
          {"boss_difficulty_level", battle.Stage},
          {"boss_health", battle.HealthBefore},
          {"boss_battle_number", battle.Attempts},
          {"troopers_list", classes},
          {"troopers_levels", levels},
          {"boss_total_count", battle.BossesCount},
          {"boss_battle_result", LowerName(battle.Result)},
          {"boss_damage", battle.HealthBefore - battle.HealthAfter}});
}
void TryLogEngaged(int battlesCount) {
    if (battlesCount == Constants::Common::BATTLES_COUNT_FOR_ENGAGED_EVENT)
        Send("Engaged", Format("Log Engaged: battles count = {0}", battlesCount));
}
void LogInBattleSkill(const std::string& mode) {
    Send("Battle skill used", "Battle skill used  " + mode, {{"Used skill", mode}});
}
void LogInBattleSkillRefresh(const std::string& mode) {
    Send("Battle skill refresh", "Battle skill refresh  " + mode, {{"Refreshed skill", mode}});
}
void LogReplay(ReplaySource source) { Send("Replay", "Replay", {{"source", Name(source)}}); }
void LogTauntPlay(const std::string& taunt) { Send("TauntPlay", "TauntPlay", {{"taunt", taunt}}); }
void LogTauntSkip(const std::string& taunt) { Send("TauntSkip", "TauntSkip", {{"taunt", taunt}}); }
void LogCutScenePlayed(int sceneIndex) {
    LogLine("Cut Sceme Played");
    LogEvent("Cut Sceme Played", {{"CutScene index", Text(sceneIndex)}, {"ApplicationType", "Default"}});
}
void LogDemoBattlePassed() {
    LogLine("Demo battle passed");
    LogEvent("Demo battle passed", {{"ApplicationType", "Default"}});
}
void LogTutorialStep(const std::string& partName, int stepIndex) {
    const std::string key = Format("{0}_{1}", partName, stepIndex);
    const auto* const found = std::ranges::find(tutorialSteps, std::string_view(key),
                                                &std::pair<std::string_view, std::string_view>::first);
    if (found == std::end(tutorialSteps)) return;
    const std::string step(found->second);
    Send("tutorial", "Tutorial step: " + step, {{"step", step}});
}
void LogTutorialCompleted(const std::string& playerName) {
    const std::string key = Format("TutorialCompeted_{0}", playerName.empty() ? "N/A" : playerName);
    platform::Preferences& preferences = *Platform::Get().Preferences;
    if (preferences.HasKey(key)) return;
    preferences.SetInt(key, 1);
    LogMilestone(Milestone::TutorialComplete);
    Send("Tutorial Complete", "Tutorial Complete", {});
}

void LogLevelUp(SoldierClass soldierClass, int level) {
    Send("LevelUp", "LevelUp", {{"class", Name(soldierClass)}, {"level", Text(level)}});
}
void LogTrooperLevelup(int nextTrainingLevel, SoldierClass type, int level) {
    Send("trooper_level_up", "trooper_level_up",
         {{"trooper_type", LowerName(type)}, {"new_level", level}, {"training_level", nextTrainingLevel}});
}
void LogTrooperTraining(int nextTrainingLevel, SoldierClass type, const Dictionary<BaseParameter, int>& stats,
                        TrooperTrainingEndType end, int secondsFromStart, int coinsPrice) {
    const auto of = [&](BaseParameter parameter) {
        const int* value = stats.Find(parameter);
        return value ? *value : 0;
    };
    Send("trooper_training", "trooper_training",
         {{"training_level", nextTrainingLevel},
          {"trooper_type", LowerName(type)},
          {"training_stats",
           Format("{0}/{1}/{2}/{3}", of(BaseParameter::HealthPoints), of(BaseParameter::Defense),
                  of(BaseParameter::Accuracy), of(BaseParameter::Attack))},
          {"training_end", Name(end)},
          {"training_time", secondsFromStart},
          {"training_hard_spend", coinsPrice}});
}
void LogTrooperHealing(SoldierClass type, int healingDuration, int secondsFromStart, int coinsPrice,
                       TrooperTrainingEndType end) {
    Send("trooper_healing", "trooper_healing",
         {{"trooper_type", LowerName(type)},
          {"healing_time", healingDuration},
          {"healing_time_end", secondsFromStart},
          {"healing_hard_spend", coinsPrice},
          {"healing_end", Name(end)}});
}
void LogTrooperEvolution(int nextTrainingLevel, SoldierClass type, SoldierGrade grade,
                         TrooperTrainingEndType end, int secondsFromStart) {
    Send("trooper_evolution", "trooper_evolution",
         {{"trooper_type", LowerName(type)},
          {"trooper_evolution_level", GradeNumber(grade)},
          {"trooper_evolution_finished", Name(end)},
          {"trooper_training_level", nextTrainingLevel},
          {"trooper_evolution_time", secondsFromStart}});
}
void LogTrooperPurchase(int level, int trainingLevel, SoldierGrade grade, SoldierClass type,
                        const Price& price, bool isOffer) {
    Send("trooper_purchase", Format("LogTrooperPurchase: {0}", type),
         {{"trooper_level", level},
          {"trooper_type", LowerName(type)},
          {"currency_name", LowerName(price.Type)},
          {"value", int(std::ceil(price.Amount.ToDouble()))},
          {"training_level", trainingLevel},
          {"trooper_evolution_level", GradeNumber(grade)},
          {"purchase_source", isOffer ? "offer" : "hire_menu"}});
}
void LogTrooperDismissal(int level, int trainingLevel, SoldierGrade grade, SoldierClass type,
                         const Price& price) {
    Send("trooper_dismissal", "trooper_dismissal",
         {{"trooper_evolution_level", GradeNumber(grade)},
          {"training_level", trainingLevel},
          {"trooper_level", level},
          {"trooper_type", LowerName(type)},
          {"currency_name", LowerName(price.Type)},
          {"value", int(std::ceil(price.Amount.ToDouble()))}});
}
void LogStartTraining(int trainingStep, int equivCostInCoins) {
    Send("Start training", "Start training",
         {{"Training step", Text(trainingStep)}, {"EquivCostInCoins", Text(equivCostInCoins)}});
}
void LogTrainingsReset(int price, int trainingsCount) {
    Send("Trainings Reset",
         Format("LogTrainingsReset price: {0}  trainingsCount : {1}", price, trainingsCount),
         {{"Price", Text(price)}, {"Trainings count", Text(trainingsCount)}});
}
void LogSpeedUpPurchase(SpeedupType type, int cost) {
    Send("Speed Up Purchase", Format("Speed Up Purchase  {0}", type),
         {{"SpeedUp type", Name(type)}, {"Cost", Text(cost)}});
}

void LogSkillLevelUp(SkillGrade grade, SkillName skill, int cost) {
    Send("Skill level-up", Format("Log Skill level up  type: {0} name: {1} cost: {2} ", grade, skill, cost),
         {{"Skill Name", Name(skill)}, {"Skill Type", Name(grade)}, {"Levelup cost", Text(cost)}});
}
void LogSkillMerged(int mergedSkillLevel) {
    Send("Skills Merged", "Skill Merged", {{"skillLevel", Text(mergedSkillLevel)}});
}
void LogSkillSold(int skillLevel, SkillName skill) {
    Send("Skill Sold", "Skill Sold", {{"skillLevel", Text(skillLevel)}, {"skillName", Name(skill)}});
}
void LogSkillAdded() { Send("Skill Added", "Skill Added"); }
void LogEquipmentUpgrade(SkillGrade grade, SkillName skill, int level, bool isMerge) {
    Send("upgrade_equip", Format("LogEquipmentUpgrade name: {0}", skill),
         {{"item_id", LowerName(skill)},
          {"upgrade_type", isMerge ? "merge" : "star"},
          {"item_level", Format("{0}/{1}", grade, level)}});
}
void LogEquipmentEvolution(SkillGrade grade, SkillName skill, TrooperTrainingEndType end) {
    Send("equip_evolution", Format("equip_evolution name: {0}", skill),
         {{"item_id", LowerName(skill)},
          {"equip_evolution_level", GradeNumber(grade)},
          {"equip_evolution_finished", Name(end)}});
}

static void LogCurrency(const std::string& event, std::string_view currency, const std::string& itemId,
                        int value, CurrencySourceCategory category, Screen screen, bool tellsScreen = true) {
    Parameters own{{"item_id", Format("{0}/{1}", category, itemId)},
                   {"value", Text(value)},
                   {"category", Name(category)}};
    if (tellsScreen) own.Add("screen", Name(screen));
    Send(event,
         Format("Log {0}Currency itemId: {1} value : {2} category : {3} screen : {4}", currency, itemId,
                value, category, screen),
         own);
}
void LogHardCurrency(const std::string& itemId, int value, CurrencySourceCategory category, Screen screen) {
    LogCurrency("hard_currency", "Hard", itemId, value, category, screen);
    UpdateAppMetricaProfile();
}
void LogSoftCurrency(const std::string& itemId, int value, CurrencySourceCategory category, Screen screen) {
    LogCurrency("soft_currency", "Soft", itemId, value, category, screen);
    UpdateAppMetricaProfile();
}
void LogStarCurrency(const std::string& itemId, int value, CurrencySourceCategory category, Screen screen) {
    LogCurrency("star_currency", "Star", itemId, value, category, screen);
}
void LogExperienceCurrency(const std::string& itemId, int value, CurrencySourceCategory category,
                           Screen screen) {
    LogCurrency("experience_currency", "Experience", itemId, value, category, screen, false);
}
void LogCoinsIncome(CoinsIncomeType type, int amount) {
    Send("Coins income", Format("LogCoinsIncome coinsIncomeType: {0}  amount : {1}", type, amount),
         {{"Type", Name(type)}, {"Amount", Text(amount)}});
}
void LogStarsIncome(StarsIncomeType type, int amount) {
    Send("Stars income", Format("LogStarsIncome starsIncomeType: {0}  amount : {1}", type, amount),
         {{"Type", Name(type)}, {"Amount", Text(amount)}});
}
void LogCashIncome(CashIncomeType type, int amount, int equivInCoins) {
    Send("Cash income", Format("LogCashIncome cashIncomeType: {0}  amount : {1}", type, amount),
         {{"Type", Name(type)}, {"Amount", Text(amount)}, {"Equiv. in coins", Text(equivInCoins)}});
}
void LogCoinsSpent(CoinsSpentReason reason, int amount) {
    Send("Coins Spent", Format("LogCoinsSpent  {0} {1}", amount, reason),
         {{"Spent reason", Name(reason)}, {"Amount", Text(amount)}});
}
void LogStarsSpent(StarsSpentReason reason, int amount) {
    Send("Stars Spent", Format("LogStarsSpent  {0} {1}", amount, reason),
         {{"Spent reason", Name(reason)}, {"Amount", Text(amount)}});
}
void LogCashSpent(CashSpentReason reason, int amount, int equivCostInCoins) {
    Send("Cash Spent",
         Format("Log Cash Spent. Amount: {0} reason: {1} cost in coins: {2}", amount, reason,
                equivCostInCoins),
         {{"Spent reason", Name(reason)},
          {"Amount", Text(amount)},
          {"EquivCostInCoins", Text(equivCostInCoins)}});
}

void LogProductPurchase(const std::string& productType, const std::string& productName, int productLevel,
                        int originalCost, int costInCoins) {
    Send("ShopPurchase",
         Format("LogProductPurchase ShopProductType: {0} {1} {2}", productType, productName, productLevel),
         {{"productType", productType},
          {"productName", productName},
          {"productLevel", Text(productLevel)},
          {"productOriginalCost", Text(originalCost)},
          {"productEquivCostInCoins", Text(costInCoins)}});
}
void LogUpgradePurchase(RoomImprovementName upgrade, int level, RoomName room, int costInCash,
                        int costInCoins) {
    Send("UpgradePurchase", Format("LogUpgradePurchase ShopProductType: Upgrade {0} {1}", upgrade, level),
         {{"upgradeType", Name(room)},
          {"upgradeName", Name(upgrade)},
          {"upgradeLevel", Text(level)},
          {"upgradeCostInCash", Text(costInCash)},
          {"upgradeEquivCostInCoins", Text(costInCoins)}});
}
void LogChestPurchase(const std::string& chestId, const Decimal& price) {
    Send("Chest Purchase", Format("LogChestPurchase chestId: {0}  price : {1}", chestId, price),
         {{"Chests ID", chestId}, {"Price", ToText(price)}});
}

/// Appends the parts of a reward as texts: "knife", "cash_50", "vipsubscription1".
static void AppendRewardTexts(const PlayerReward& reward, std::vector<std::string>& texts) {
    for (const SkillData& skill : GetUnwrappedSkills(reward)) texts.push_back(LowerName(skill.Name));
    const auto add = [&](const char* pattern, int amount) {
        if (amount) texts.push_back(Format(pattern, amount));
    };
    add("cash_{0}", reward.Money.Virtual);
    add("stars_{0}", reward.SkillPoints);
    add("gold_{0}", reward.Money.Real);
    add("experience_{0}", reward.SoldierXP);
    if (HasVipSubscription(reward)) texts.push_back(ToLower(*reward.VipSubscriptionId));
}
void LogChestOpened(ChestQuality quality, const std::vector<PlayerReward>& rewards) {
    std::vector<std::string> texts;
    for (const PlayerReward& reward : rewards) AppendRewardTexts(reward, texts);
    Send("chest_open", Format("LogChestOpened name: {0}", quality),
         {{"type", LowerName(quality)}, {"reward", Join(texts, "/")}});
}

void LogOfferStarted(OfferName offer) {
    Send("OfferStarted", Format("LogOfferStarted OfferName: {0}", offer), {{"offerName", Name(offer)}});
}
void LogOfferPurchased(OfferName offer) {
    Send("OfferPurchased", Format("LogOfferPurchased OfferName: {0}", offer), {{"offerName", Name(offer)}});
}
void LogVipSubscription(TimeSpan duration, VipSubscriptionActivationSource source) {
    Send("premium_activation", "LogVipSubscription",
         {{"bonus_time", int(duration.TotalDays())}, {"source", Name(source)}});
}
void LogBankOpen(const std::string& sourceScreen) {
    Send("bank_open", "bank_open with source " + sourceScreen, {{"source", sourceScreen}});
}
void LogVideoAdsWatch(const std::string& placement, const std::string& result) {
    Send("video_ads_watch", Format("video_ads_watch with placement {0} and result {1}", placement, result),
         {{"placement", placement}, {"result", result}});
}
void LogGoldMultiplierAdvertisementAccept(const std::string& context, int contextAdvertisementsCount) {
    Parameters all = CreatePlayerParameters();
    all.Add("AdsContext", context);
    all.Add("ContextAdsCount", Text(contextAdvertisementsCount));
    LogEvent("GoldMultiplierAds", std::move(all));
}
void LogRecruitRefresh() { Send("Refresh recruits", "Refresh recruits"); }
void LogRecruitFieldRefresh(int value) {
    Send("recruit_field_refresh", "recruit_field_refresh",
         {{"value", value}, {"currency", value ? "hard_currency" : "free"}});
}
void LogArmyRename(RenameType type, int coinsCost) {
    Send("Army Rename", Format("Log Army rename {0} {1}", type, coinsCost),
         {{"Rename type", Name(type)}, {"Cost", Text(coinsCost)}});
}
void LogCollectIngameTimeReward(int minutesToCollect, IngameTimeRewardName name, int value) {
    Send("time_reward", "Collect ingame time reward",
         {{"time", Text(minutesToCollect)}, {"reward_type", LowerName(name)}, {"value", value}});
}
void LogCollectLadderReward(const std::string& finishedAtTime, const std::string& name, int level,
                            int position, int awardedGroupIndex) {
    Send("collect_ladder_reward", "collect ladder reward",
         {{"ladder_name", name},
          {"ladder_level", level},
          {"finished_at_time", finishedAtTime},
          {"result_position", position},
          {"awarded_group_index", awardedGroupIndex}});
}

}  // namespace kestrova::AnalyticLogger

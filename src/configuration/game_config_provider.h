#pragma once

#include "configuration/improvement_requirement.h"
#include "foundation/date_time.h"
#include "foundation/dictionary.h"
#include "foundation/game/chest_quality.h"
#include "foundation/game/mission_type.h"
#include "foundation/game/player_rank.h"
#include "foundation/game/price.h"
#include "foundation/game/room.h"
#include "foundation/game/skill_name.h"
#include "foundation/game/soldier.h"
#include "foundation/game/soldier_class.h"

#include <functional>
#include <optional>

namespace kestrova {
struct Color;
struct IngameTimeReward;
struct PlayerReward;
}  // namespace kestrova

namespace kestrova::configuration {

struct AttackSkillConfig;
struct BasicPricesConfig;
struct CampaignConfig;
struct ClientConfig;
struct ContextAdviceConfig;
struct GameConfig;
struct GenomeConfig;
struct IIngameTimeRewardConfig;
struct InAppPurchase;
struct InAppPurchasePresentationConfig;
struct LinksConfig;
struct RankConfig;
struct RecruitingFieldConfig;
struct ResourceProduct;
struct RoomImprovementConfig;
struct ShopProductsPresentationConfig;
struct SkillPresentationConfig;
struct SoldierClassConfig;
struct SoldierProfile;
struct SpecialOfferPresentationConfig;
struct StarterPackPresentationConfig;
struct SupplyPackPresentationConfig;
struct TutorialPartConfig;
struct VipSubscriptionConfig;
enum class AdRewardName : std::int32_t;
enum class NotificationType : std::int32_t;
enum class ShopLabels : std::int32_t;
enum class VipCampaignStageRewardType : std::int32_t;

using BaseParameters = Dictionary<BaseParameter, int>;

/// A rank with its range of ratings.
struct RankData {
    PlayerRank Rank;
    int GameRatingMin;
    int GameRatingMax;
    Money MoneyRewardWin;
};

/// The player's present stage in the VIP campaigns.
struct VipCampaignPlace {
    int CampaignIndex;
    std::string CampaignId;
    std::string StageId;
    bool IsStageCompleted;
};

/// The levels that a new recruit can have, which are equally likely, and his lowest grade. He has a higher grade if his
/// level needs it.
struct RecruitRange {
    static constexpr double BetterChance = 0.15;
    SoldierGrade Grade;
    int LowestLevel, HighestLevel;
};

/// The rules of the game: calculates prices, levels and unlocked features from the configuration document. Create it
/// wherever you need it, because that costs nearly nothing. `dayIncomeCash` is the daily income of the player's
/// strongbox. If the document has no entry for an argument, the functions throw InvalidOperationError unless stated
/// otherwise.
class GameConfigProvider {
public:
    GameConfigProvider();  // uses ClientConfig::Current()
    explicit GameConfigProvider(Ref<ClientConfig> config);

    const configuration::GameConfig& GameConfig() const;
    const configuration::GenomeConfig& GenomeConfig() const;
    const configuration::LinksConfig& LinksConfig() const;
    const configuration::BasicPricesConfig& BasicPricesConfig() const;
    const configuration::RecruitingFieldConfig& RecruitingFieldConfig() const;
    const configuration::ShopProductsPresentationConfig& ShopProductsPresentationConfig() const;
    const std::vector<CampaignConfig>& CampaignsConfig() const;

    // Soldiers: levels, grades and parameters.
    int MaxSoldierLevel() const;
    int GetLevel(int experience) const;
    int GetExperience(int soldierLevel) const;  // needed for this level; at most that of the last level
    int GetMaxHealth(int healthPoints) const;
    int GetActiveSkillSlotUnlockLevel(int slotIndex) const;  // `slotIndex` from 0
    int GetMaxTrainingNumber(int soldierLevel) const;
    int GetMaxLevelForGrade(SoldierGrade grade) const;
    /// Returns `grade` if it allows this level, otherwise the next higher grade that does.
    SoldierGrade GetGradeForLevel(int soldierLevel, SoldierGrade grade) const;
    bool IsGradeUpAvailable(SoldierGrade grade) const;
    Money GetGradeUpPrice(SoldierGrade currentGrade) const;
    TimeSpan GetSoldierGradeUpTime(SoldierGrade currentGrade) const;
    /// Throws ArgumentError for an unknown class.
    const SoldierClassConfig& GetSoldierClassConfig(SoldierClass soldierClass) const;
    bool CanAssignSkill(SoldierClass soldierClass, int soldierLevel, SkillName skill) const;
    BaseParameters GetBaseParameters(SoldierClass soldierClass, SoldierGrade grade, int soldierLevel) const;
    BaseParameters GetTrainingParametersDistribution(SoldierClass soldierClass) const;
    /// Creates a legendary soldier who suits the army. The arguments are the highest level and the highest number of
    /// trainings in the army.
    SoldierProfile GenerateLegendarySoldierProfile(SoldierClass legendaryClass, int maxSoldierLevel,
                                                   int maxTrainingNumber) const;
    SoldierProfile GenerateCustomLegendarySoldierProfile(SoldierClass legendaryClass, int soldierLevel,
                                                         int trainingNumber) const;
    Money GetSoldierRecruitPrice(SoldierGrade grade, int level, int trainingsCount, int dayIncomeCash) const;
    Money GetSoldierSellRefund(SoldierGrade grade, int level, int trainingsCount, int dayIncomeCash) const;
    double GetLegendarySoldierDiscount(std::string_view productId) const;  // 0 if there is none

    // The army, its training and its recruits.
    int FightingSquadLimit() const;
    int FreeTrainingResetsCount() const;
    int GetArsenalExtraSlotsCount() const;
    Money GetArsenalExtraSlotsPrice() const;
    Money GetEvolutionCompletePrice(TimeSpan remainingTime) const;
    Price GetTrainingPrice(int trainingNumber) const;
    TimeSpan GetTrainingTimeBase(int trainingNumber) const;
    int GetTrainingPointAvailable(int trainingNumber) const;  // points to distribute in this training
    Price GetTrainingResetPrice(int trainingNumber) const;
    TimeSpan GetHealingTimeBase(WoundName wound) const;
    Money GetRookieGenerationCost(RookiesGenerationType type) const;
    TimeSpan FreeGenerationCountRefreshInterval() const;
    int FreeGenerationCountLimit() const;
    /// `bestLevel` is that of the army's best soldier. `isBetter` is true with the chance RecruitRange::BetterChance.
    RecruitRange GetRecruitRange(RookiesGenerationType type, int bestLevel, bool isFirst,
                                 bool isBetter) const;

    // Skill cards. The numbers of their levels continue from one grade to the next.
    int NewSkillPrice() const;  // in stars
    int MaxLevel() const;
    int MaxPoints() const;
    int GetLevel(SkillGrade grade, int points) const;
    int GetLevelInGrade(SkillGrade grade, int points) const;  // 1 is the grade's first level
    int GetMinLevelForGrade(SkillGrade grade) const;
    int GetMaxLevelForGrade(SkillGrade grade) const;
    SkillGrade GetGrade(int skillLevel) const;
    int GetPoints(int skillLevel) const;
    int GetMinPointsForGrade(SkillGrade grade) const;
    int GetMaxPointsForGrade(SkillGrade grade) const;
    SkillGrade GetMaxGradeForPoints(int points) const;
    int GetPointsRequiredForNextLevel(SkillGrade grade, int points) const;  // 0 at the last level
    int GetSellPrice(SkillGrade grade, int points) const;
    int GetLevelUpPrice(SkillGrade grade, int points) const;
    Money GetGradeUpPrice(SkillGrade grade) const;
    TimeSpan GetGradeUpTime(SkillGrade grade) const;
    const configuration::AttackSkillConfig& AttackSkillConfig() const;
    const SkillPresentationConfig& GetSkillPresentationConfig(SkillName skill) const;
    static std::string GetSkillBackgroundSpriteName(SkillGrade grade);
    static std::string GetSkillBackgroundColorCode(SkillGrade grade);
    static Color GetSkillColor(SkillGrade grade);

    // The rooms of the base. An unknown improvement throws ArgumentError.
    const std::vector<RoomImprovementConfig>& GetRoomImprovementConfigs(RoomName room) const;
    const RoomImprovementConfig& GetRoomImprovementConfig(RoomImprovementName improvement) const;
    ImprovementUpgadeRequirement GetUpgradeToLevelRequirement(RoomImprovementName improvement,
                                                              int level) const;
    int GetImprovementMaxLevel(RoomImprovementName improvement) const;
    int GetImprovementInitialLevel(RoomImprovementName improvement) const;
    Money GetImprovementUpgradeCost(RoomImprovementName improvement, int currentLevel) const;
    double GetImprovementParameter(RoomImprovementName improvement, RoomImprovementParameterName parameter,
                                   int level) const;
    bool GetImprovementVisibleState(RoomImprovementName improvement) const;  // whether the shop shows it

    // The campaign and the features that it unlocks. Missions are numbered from 0, through all stages.
    std::vector<MissionType> GetNewAvailableMissionTypes(const std::string& missionId) const;
    std::vector<MissionType> GetLockedMissionTypes(const std::string& missionId) const;
    bool IsMissionTypeUnlocked(MissionType type, int currentMissionIndex) const;
    std::string GetMissionTypeUnlockMissionId(MissionType type) const;
    bool IsRerollRecruitsFunctionallityUnlocked(const std::string& currentMissionId) const;
    /// The chance that one of the new recruits is a hero, in the last place. 0 before the campaign has unlocked heroes.
    double GetHeroRecruitChance(RookiesGenerationType type, const std::string& currentMissionId) const;
    bool AreChestsUnlocked(const std::string& currentMissionId) const;
    /// The soldier classes that the player can recruit for the first time after winning this mission. `place` is only
    /// needed for missions of a VIP campaign.
    std::vector<SoldierClass> GetNewAvailableSoldierClasses(
        const std::string& missionId, const std::optional<VipCampaignPlace>& place = {}) const;
    int GetMissionIndex(int stageIndex, int missionIndexInStage) const;
    int GetMissionIndex(const std::string& missionId) const;  // -1 for an unknown mission
    int GetMissionIndexInsideCamapaignStage(const std::string& missionId) const;
    std::string GetMissionId(int stageIndex, int missionIndexInStage) const;  // empty after the last stage
    ChestQuality GetCampaignStageReward(int stageIndex) const;
    /// The text key of the campaign's name at this stage.
    const std::string& GetCampaignName(int stageIndex) const;
    std::string GetCampaignCutsceneId(std::string_view missionId) const;  // empty if the mission has none
    VipCampaignStageRewardType GetVipCampaignRewardType(std::string_view campaignId,
                                                        std::string_view stageId) const;
    bool IsVipCampaignUnlockRavolt(std::string_view campaignId, std::string_view stageId, int count) const;

    // Ranks and bosses.
    PlayerRank GetPlayerRank(int gameRating) const;
    const RankConfig& GetRankConfig(PlayerRank rank) const;
    RankData GetPlayerRankData(PlayerRank rank) const;
    int GetBossWonAttacksCondition() const;  // how many attacks the player must win before a boss appears
    std::vector<std::string> GetDailyBossMissionIds(std::string_view bossId) const;
    std::string GetDailyBossMissionId(std::string_view bossId, int stageIndex) const;
    int GetDailyBossStagesCount(std::string_view bossId) const;
    int GetRequiredDailyBossRatingToUnlockNextStage() const;

    // The shop. For an unknown product, the discount is 0 and there are no labels.
    Money GetResourcePrice(ResourceType type, int amount, int dayIncomeCash) const;
    int GetGoldInCash(int goldAmount, int dayIncomeCash) const;
    int GetProductResourceAmount(const ResourceProduct& product, int dayIncomeCash) const;
    Price GetTimerPriceToComplete(TimeSpan timeRemaining) const;
    Money GetPlayerRenamePrice(int renameNumber) const;
    Money GetPurchaseConfirmationLimit() const;
    const std::vector<ResourceProduct>& GetShopResourceProducts() const;
    std::vector<ResourceProduct> GetShopResourceProducts(
        const std::function<bool(const ResourceProduct&)>& match) const;
    /// Finds a product by its id, ignoring case. Null if there is none.
    const ResourceProduct* GetResourceProduct(std::string_view productId) const;
    std::vector<ShopLabels> GetResourceProductLabels(std::string_view productId) const;
    bool IsPurchaseExists(std::string_view purchaseId) const;
    const InAppPurchase& GetPurchase(std::string_view purchaseId) const;
    const std::vector<InAppPurchase>& GetPurchases() const;
    std::vector<InAppPurchase> GetPurchases(const std::function<bool(const InAppPurchase&)>& match) const;
    std::vector<const InAppPurchasePresentationConfig*> GetInAppPurchasesPresentationConfig() const;
    double GetInAppPurchaseDiscountValue(std::string_view productId) const;
    std::vector<ShopLabels> GetInAppPurchaseLabels(std::string_view productId) const;
    const StarterPackPresentationConfig& GetStarterPackPresentationConfig(std::string_view productId) const;
    const SupplyPackPresentationConfig& GetSupplyPackPresentationConfig(std::string_view productId) const;
    bool IsStarterPackVisible(std::string_view productId, const std::string& campaignMissionId) const;
    bool IsSupplyPackVisible(std::string_view productId, const std::string& campaignMissionId) const;
    const SpecialOfferPresentationConfig* GetSpecialOfferConfig(std::string_view offerId) const;

    // VIP subscriptions.
    const std::vector<VipSubscriptionConfig>& GetVipSubscriptionConfigs() const;
    const VipSubscriptionConfig& GetVipSubscriptionConfigById(std::string_view id) const;
    Money GetVipSubscriptionRegularPrice(std::string_view id) const;
    Money GetVipSubscriptionDiscountPrice(std::string_view id) const;
    TimeSpan GetVipSudscriptionDuration(std::string_view id) const;
    float GetVipSubscriptionDiscountValue(std::string_view id) const;
    int GetVipSubscriptionGymExtraCapacity(std::string_view id) const;
    bool GetVipSubscriptionAutoBattleAvailability(std::string_view id) const;

    // Chests and their providers. An empty id throws ArgumentError.
    int GetChestCount(const std::string& chestProviderId) const;
    PlayerResource GetPaidChestPrice(const std::string& chestProviderId) const;
    TimeSpan GetLimitedPaidChestAvailabilityInterval(const std::string& chestProviderId) const;
    TimeSpan GetLimitedFreeChestPaidTimeout(const std::string& chestProviderId) const;
    int GetDailyLimitForFreeChest(const std::string& chestProviderId) const;
    ChestQuality GetChestQuality(const std::string& chestProviderId) const;
    double GetChestDiscount(std::string_view chestProviderId) const;
    std::vector<ShopLabels> GetShopLabels(std::string_view chestProviderId) const;
    bool IsChestProductVisible(std::string_view chestProviderId, const std::string& campaignMissionId) const;
    /// All rewards that a chest may contain, without duplicates. `multiplyGold` must apply the player's gold
    /// multiplier.
    std::vector<PlayerReward> GetPossiblePlayerRewardsForChest(ChestQuality quality,
                                                               const std::function<int(int)>& multiplyGold,
                                                               int dayIncomeCash) const;

    // Video ads. ...DontShowInterval: no ad is offered if fewer seconds than this remain. ...Reduction: seconds that an
    // ad saves.
    int GetAdTicketsDayLimit() const;
    int GetAdTicketsForBattle() const;
    int GetAdPrice() const;
    int GetBattleConsumableAdLimit() const;
    /// `state` must be Healing or Training. Throws ArgumentError for other states.
    float GetVideoAdDontShowIntervalByState(SoldierState state) const;
    float GetStateReductionForVideoAdWatching(SoldierState state) const;
    float GetEvolutionDontShowInterval() const;
    float GetEvolutionTimeReduction() const;
    float GetRecruitDontShowInterval() const;
    float GetRecruitReduction() const;
    TimeSpan GetTimeRewardIntervalMin(AdRewardName name) const;  // no ad is offered if less time remains
    TimeSpan GetTimeRewardIntervalMax(AdRewardName name) const;  // the time that an ad saves
    TimeSpan GetVipSubscriptionRewardTime() const;  // by how long watching an ad extends the subscription
    int GetShopGoldReward() const;
    int GetShopCashReward(int dayIncomeCash) const;
    int GetShopStarsReward() const;
    int GetShopSoldierExperienceReward() const;
    PlayerReward GetResourceReward(ResourceType type, int requestAmount, int dayIncomeCash) const;
    bool IsForceAdsCountry(std::string_view country) const;
    int GetForcedAdOnFightWinShowChance() const;  // percent
    int GetForcedAdOnFightFailShowChance() const;
    int GetForcedAdDisabledAfterMaxTrooperLevel() const;
    int GetForcedAdDisabledAfterFightCount() const;
    int GetForcedAdDisabledAfterTransactionCount() const;

    // Tutorial, advice, notifications and rewards for play time.
    const std::vector<TutorialPartConfig>& GetTutorialConfig() const;
    const std::vector<TutorialPartConfig>& GetContextTutorialConfig() const;
    static std::vector<std::string> GetTutorialParts(const std::vector<TutorialPartConfig>& tutorialSteps);
    const std::vector<ContextAdviceConfig>& GetContextAdvices() const;
    TimeSpan GetScheduledTimeForContextAdvice(int playedBattlesCount) const;
    bool IsGDPRCountry(std::string_view countryCode) const;
    std::string GetLocalizationVersion() const;
    const std::vector<std::string>& GetNotificationMessages(NotificationType type) const;
    int GetNotificationsSilentStartHour() const;
    int GetNotificationsSilentEndHour() const;
    TimeSpan GetMinimalNotificationInterval() const;
    /// Returns for each reward how to show it, in the order of `rewards`.
    std::vector<Ref<IIngameTimeRewardConfig>> GetIngameTimeRewardsVisualizationData(
        const std::vector<IngameTimeReward>& rewards) const;

private:
    bool IsSpecifiedMissionCompleted(const std::string& currentMissionId,
                                     std::string_view specifiedMissionId) const;

    Ref<ClientConfig> config_;
};

}  // namespace kestrova::configuration

namespace kestrova {
using configuration::GameConfigProvider;
}  // namespace kestrova

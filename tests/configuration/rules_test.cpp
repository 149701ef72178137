#include "configuration/document/client_config.h"
#include "configuration/game_config_provider.h"
#include "foundation/errors.h"
#include "foundation/game/chest_qualities.h"
#include "foundation/game/player_reward.h"
#include "foundation/game/skill_names.h"
#include "foundation/game/soldier_classes.h"
#include "foundation/json/json.h"

#include <gmock/gmock.h>

namespace kestrova::configuration {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

GameConfigProvider RulesOf(std::string_view document) {
    return GameConfigProvider(New(FromJson<ClientConfig>(document)));
}

template <class Call>
std::string ErrorOf(Call call) {
    try {
        call();
    } catch (const Error& error) { return error.what(); }
    return "no error";
}

TEST(SoldierRules, ASoldierHasTheHighestLevelThatHisExperienceReaches) {
    const GameConfigProvider rules = RulesOf(R"({"SoldierLevelsConfig":[
        {"Level":1,"ExperienceRequired":10,"ActiveSkillsLimit":1},
        {"Level":2,"ExperienceRequired":50,"ActiveSkillsLimit":1},
        {"Level":3,"ExperienceRequired":50,"ActiveSkillsLimit":2}]})");
    EXPECT_EQ(rules.GetLevel(10), 1);
    EXPECT_EQ(rules.GetLevel(50), 3) << "of equal ones the later";
    EXPECT_THROW(rules.GetLevel(9), InvalidOperationError);
    EXPECT_EQ(rules.GetExperience(2), 50);
    EXPECT_EQ(rules.GetExperience(99), 50);
    EXPECT_EQ(rules.GetActiveSkillSlotUnlockLevel(1), 3);
    EXPECT_EQ(ErrorOf([&] { rules.GetActiveSkillSlotUnlockLevel(2); }),
              "Slot index 2 greater than total count of supported slots.");
}

constexpr std::string_view army = R"({
    "SoldierLevelsConfig":[{"Level":1,"ExperienceRequired":0,"MaxTrainingNumber":1,"RecruitPriceReal":1},
                           {"Level":2,"ExperienceRequired":10,"MaxTrainingNumber":2,"RecruitPriceReal":2},
                           {"Level":3,"ExperienceRequired":20,"MaxTrainingNumber":9,"RecruitPriceReal":3}],
    "SoldierGradesConfig":[{"Grade":1,"RecruitPriceReal":10},{"Grade":2,"RecruitPriceReal":20},
                           {"Grade":4,"MaxLevel":3}],
    "SoldierGradeImpactsConfig":[
        {"SoldierClass":301,"Grade":4,"BaseParametersImpact":[{"BaseParameter":6,"Value":2}]}],
    "SoldierClassesConfig":[{"SoldierClass":301,
        "AvailableSkills":[{"Skill":101,"SoldierLevelRequired":2}],
        "BaseParameters":[{"BaseParameter":2,"Value":3},{"BaseParameter":3,"Value":1},
            {"BaseParameter":4,"Value":1},{"BaseParameter":5,"Value":1},{"BaseParameter":6,"Value":5}],
        "TrainingParametersDistribution":[{"BaseParameter":2,"Value":10},{"BaseParameter":3,"Value":0},
            {"BaseParameter":4,"Value":0},{"BaseParameter":5,"Value":0}]}],
    "LegendarySoldiersConfigs":[{"SoldierClass":301,"MinLevel":2,"MaxLevel":9,"MaxTrainingNumber":9,
        "FixedName":{"FirstName":"Ravolt"}}],
    "TrainingNumbersConfig":[{"Number":0,"RecruitPriceReal":4}],
    "BasicPricesConfig":{"DayExpenseGold":100,"SoldierSellPriceReturnRate":0.5,
        "SoldierSellRefundLimitInGold":12,
        "CashGoldConfigs":[{"RealMoneyMin":1,"RealMoneyMax":100}]}})";

TEST(SoldierRules, LevelsRaiseEverythingButSpeed) {
    const BaseParameters at3 =
        RulesOf(army).GetBaseParameters(SoldierClass::Ravolt, SoldierGrade::Legendary, 3);
    EXPECT_EQ(at3.At(BaseParameter::Attack), 9);
    EXPECT_EQ(at3.At(BaseParameter::Speed), 7) << "a grade adds to it";
}

TEST(SoldierRules, ALegendGetsTheLevelAndTrainingsOfTheArmyWithinHisLimits) {
    const GameConfigProvider rules = RulesOf(army);
    const auto stats = [&](int level, int trainings) {
        const SoldierProfile profile =
            rules.GenerateLegendarySoldierProfile(SoldierClass::Ravolt, level, trainings);
        EXPECT_EQ(profile.FullName.FirstName, "Ravolt");
        return std::tuple(profile.InitialStats.Experience, profile.InitialStats.TrainingsCount,
                          profile.InitialStats.Attack, profile.InitialStats.Speed);
    };
    EXPECT_EQ(stats(1, 0), std::tuple(10, 0, 6, 7)) << "the legend's lowest level";
    EXPECT_EQ(stats(50, 5), std::tuple(20, 4, 49, 7)) << "the grade's last level; 4.5 trainings are 4";
    EXPECT_EQ(ErrorOf([&] { rules.GenerateLegendarySoldierProfile(SoldierClass::Sniper, 1, 1); }),
              "Invalid value of argument");
}

TEST(SoldierRules, BetterRecruitsCostGoldAndRefundsAreCash) {
    const GameConfigProvider rules = RulesOf(army);
    EXPECT_EQ(rules.GetSoldierRecruitPrice(SoldierGrade::Rare, 3, 0, 100), (Money{27, 0}));
    EXPECT_EQ(rules.GetSoldierRecruitPrice(SoldierGrade::Uncommon, 3, 0, 100), (Money{0, 17}));
    EXPECT_EQ(rules.GetSoldierSellRefund(SoldierGrade::Rare, 2, 0, 100), (Money{0, 12})) << "the limit";
    EXPECT_EQ(rules.GetSoldierSellRefund(SoldierGrade::Uncommon, 1, 0, 100), (Money{0, 7})) << "7.5";
    EXPECT_THROW(rules.GetSoldierRecruitPrice(SoldierGrade::Rare, 3, 1, 100), InvalidOperationError);
}

TEST(SoldierRules, ASkillCanBeUsedFromItsSoldierLevelOn) {
    const GameConfigProvider rules = RulesOf(army);
    EXPECT_FALSE(rules.CanAssignSkill(SoldierClass::Ravolt, 1, SkillName::WeaponAssaultRifle1));
    EXPECT_TRUE(rules.CanAssignSkill(SoldierClass::Ravolt, 2, SkillName::WeaponAssaultRifle1));
    EXPECT_FALSE(rules.CanAssignSkill(SoldierClass::Ravolt, 9, SkillName::WeaponKnife));
}

TEST(SkillRules, LevelsFollowFromGradeAndPoints) {
    const GameConfigProvider rules = RulesOf(R"({
        "SkillLevelsConfig":[{"Level":1,"Points":0},{"Level":2,"Points":10,"SellingPriceFactor":0.5},
            {"Level":3,"Points":30},{"Level":4,"Grade":1,"Points":60},{"Level":5,"Grade":2,"Points":100},
            {"Level":6,"Grade":3,"Points":200},{"Level":7,"Grade":4,"Points":400}],
        "SkillGradesConfig":[{"Grade":0,"LevelUpPriceFactor":1.25}]})");
    const auto level = [&](int points) { return rules.GetLevel(SkillGrade::Common, points); };
    EXPECT_THAT((std::array{level(0), level(9), level(10), level(1000)}), ElementsAre(1, 1, 2, 3));
    EXPECT_EQ(ErrorOf([&] { level(-1); }),
              "Can't find skill level config for skill grade Common and skill points -1");
    EXPECT_EQ(rules.GetPointsRequiredForNextLevel(SkillGrade::Common, 12), 18);
    EXPECT_EQ(rules.GetPointsRequiredForNextLevel(SkillGrade::Legendary, 500), 0);
    EXPECT_EQ(rules.GetSellPrice(SkillGrade::Common, 15), 7) << "7.5";
    EXPECT_EQ(rules.GetLevelUpPrice(SkillGrade::Common, 12), 22) << "22.5";
    EXPECT_EQ(rules.GetMaxGradeForPoints(200), SkillGrade::Epic);
    EXPECT_EQ(rules.GetMaxGradeForPoints(199), SkillGrade::Rare);
    EXPECT_EQ(rules.GetMaxGradeForPoints(-5), SkillGrade::Common);
    EXPECT_EQ(rules.GetLevelInGrade(SkillGrade::Uncommon, 60), 1);
    EXPECT_EQ(GameConfigProvider::GetSkillBackgroundColorCode(SkillGrade(7)), "[ffffff]");
}

constexpr std::string_view campaign = R"({
    "CampaignsConfig":[{"UnlockBossMissionId":"CampaignMission_3","UnlockRerollRecruitsMissionId":"",
        "UnlockDailyBossMissionId":"CampaignMission_3","UnlockFarmMissionId":"CampaignMission_1",
        "StagesConfig":[{"StageIndex":0,"Missions":["CampaignMission_1","CampaignMission_2"],"Reward":[3,1]},
                        {"StageIndex":1,"Missions":["CampaignMission_3"],"Reward":[1]}]}],
    "RecruitingFieldConfig":{
        "CampaignClasses":[{"MissionId":"CampaignMission_2","SoldierClasses":[4]},
                           {"MissionId":"CampaignMission_2","SoldierClasses":[5,6]}],
        "VipCampaignClasses":[{"VipCampaignCount":2,"VipCampaignId":"A","VipCampaignStageId":"B",
                               "SoldierClasses":[301]}]}})";

TEST(CampaignRules, MissionTypesUnlockWhenTheirMissionBecomesTheNextOne) {
    const GameConfigProvider rules = RulesOf(campaign);
    EXPECT_THAT(rules.GetNewAvailableMissionTypes("CampaignMission_1"), IsEmpty());
    EXPECT_THAT(rules.GetNewAvailableMissionTypes("CampaignMission_2"),
                ElementsAre(MissionType::Boss, MissionType::DailyBoss));
    EXPECT_THAT(rules.GetNewAvailableMissionTypes("CampaignMission_3"), IsEmpty());
    EXPECT_FALSE(rules.IsMissionTypeUnlocked(MissionType::Boss, 1));
    EXPECT_TRUE(rules.IsMissionTypeUnlocked(MissionType::Boss, 2));
    EXPECT_FALSE(rules.IsMissionTypeUnlocked(MissionType::Farm, 2)) << "nothing comes before the first";
    EXPECT_THAT(rules.GetLockedMissionTypes("CampaignMission_2"),
                ElementsAre(MissionType::Boss, MissionType::DailyBoss));
    EXPECT_THAT(rules.GetLockedMissionTypes("CampaignMission_3"), IsEmpty());
    EXPECT_EQ(rules.GetMissionTypeUnlockMissionId(MissionType::Campaign), "");
    EXPECT_TRUE(rules.IsRerollRecruitsFunctionallityUnlocked("CampaignMission_1"));
    EXPECT_TRUE(rules.AreChestsUnlocked(""));
    EXPECT_FALSE(RulesOf("{}").AreChestsUnlocked(""));
}

TEST(CampaignRules, SoldierClassesUnlockWithTheNextMissionOrVipStage) {
    const GameConfigProvider rules = RulesOf(campaign);
    EXPECT_THAT(rules.GetNewAvailableSoldierClasses("CampaignMission_1"),
                ElementsAre(SoldierClass::Sniper, SoldierClass::Spy, SoldierClass::Trooper));
    EXPECT_THAT(rules.GetNewAvailableSoldierClasses("CampaignMission_3"), IsEmpty());
    const auto vip = [&](int count, bool isCompleted) {
        return rules.GetNewAvailableSoldierClasses("VipCampaignMission_1",
                                                   VipCampaignPlace{count, "A", "B", isCompleted});
    };
    EXPECT_THAT(vip(2, false), ElementsAre(SoldierClass::Ravolt));
    EXPECT_THAT(vip(2, true), IsEmpty());
    EXPECT_THAT(vip(1, false), IsEmpty());
}

TEST(CampaignRules, MissionsAreCountedThroughAllStages) {
    const GameConfigProvider rules = RulesOf(campaign);
    EXPECT_EQ(rules.GetMissionIndex(1, 0), 2);
    EXPECT_EQ(rules.GetMissionIndex("CampaignMission_3"), 2);
    EXPECT_EQ(rules.GetMissionIndex("none"), -1);
    EXPECT_EQ(rules.GetMissionIndexInsideCamapaignStage("CampaignMission_3"), 0);
    EXPECT_EQ(rules.GetMissionId(0, 1), "CampaignMission_2");
    EXPECT_EQ(rules.GetMissionId(2, 0), "") << "beyond the last stage, with an error in the log";
    EXPECT_THROW(rules.GetMissionId(1, 1), ArgumentOutOfRangeError);
    EXPECT_EQ(rules.GetCampaignStageReward(1), ChestQuality::Advanced);
    EXPECT_EQ(rules.GetCampaignStageReward(2), ChestQuality::Elite);
}

TEST(BaseRules, AnUpgradeKnowsItsRequirementsAndThereIsNoneBeyondTheLastLevel) {
    const GameConfigProvider rules =
        RulesOf(R"({"MilitaryBaseConfig":{"Rooms":[{"Name":1,"ImprovementsConfig":[
        {"Name":3,"LevelConfigs":[{"Level":0},{"Level":1,"RequiredImprovementName":7,"RequiredImprovementLevel":2}],
         "Parameters":[{"Name":0,"Values":[5,6]}]}]}]}})");
    const auto required = rules.GetUpgradeToLevelRequirement(RoomImprovementName::StrongBox, 1);
    EXPECT_EQ(required.RequiredImprovement, RoomImprovementName::TrainingSpace);
    EXPECT_EQ(required.RequiredImprovementLevel, 2);
    for (const int level : {-1, 0, 2})
        EXPECT_FALSE(
            rules.GetUpgradeToLevelRequirement(RoomImprovementName::StrongBox, level).RequiredImprovement);
    const auto capacity = [&](int level) {
        return rules.GetImprovementParameter(RoomImprovementName::StrongBox,
                                             RoomImprovementParameterName::Capacity, level);
    };
    EXPECT_EQ(capacity(1), 6);
    EXPECT_EQ(ErrorOf([&] { capacity(2); }), "Can't find parameter value for the level 2.");
    EXPECT_EQ(ErrorOf([&] { rules.GetImprovementMaxLevel(RoomImprovementName::Arsenal); }),
              "There is no configuration for the room improvement with name Arsenal");
    EXPECT_TRUE(rules.GetImprovementVisibleState(RoomImprovementName::StrongBox));
}

TEST(RankRules, ARankEndsWhereTheNextBegins) {
    const GameConfigProvider rules = RulesOf(R"({"RanksConfig":[{"Rank":11,"GameRating":900},
        {"Rank":10,"GameRating":500},{"Rank":9,"GameRating":100}]})");
    EXPECT_EQ(rules.GetPlayerRank(99), PlayerRank::Private);
    EXPECT_EQ(rules.GetPlayerRank(500), PlayerRank::General);
    EXPECT_EQ(rules.GetPlayerRankData(PlayerRank::General).GameRatingMax, 899);
    EXPECT_EQ(rules.GetPlayerRankData(PlayerRank::FieldMarshal).GameRatingMax, 900);
    EXPECT_EQ(ErrorOf([&] { rules.GetPlayerRankData(PlayerRank::Major); }),
              "There is no config data which relates to Major rank.");
}

TEST(ChestRules, EachPossibleRewardIsShownOnce) {
    const GameConfigProvider rules = RulesOf(R"({
        "ChestsQualityConfig":[{"ChestQuality":1,"ChestsConfig":["A","B"]}],
        "ChestsConfig":[{"Id":"A","RewardsPacksConfig":["Resources","Cards"]},
                        {"Id":"B","RewardsPacksConfig":["Resources","Vip","nothing"]}],
        "ResourceRewardsPacksConfig":[{"Id":"Resources","ResourceRewardsConfig":[
            {"Gold":7,"CashInGold":7,"SkillPoints":7,"SoldierXPInGold":7},{"Gold":7,"SkillPoints":8}]}],
        "SkillRewardsPacksConfig":[{"Id":"Cards","SkillRewardsConfig":[
            {"SkillName":101,"SkillLevel":1},{"SkillName":101,"SkillLevel":1},{"SkillName":101,"SkillLevel":2}]}],
        "VipSubscriptionRewardsPacksConfig":[{"Id":"Vip","VipSubscriptionId":"Week"}],
        "SkillLevelsConfig":[{"Level":1,"Points":1},{"Level":2,"Points":5}],
        "BasicPricesConfig":{"DayExpenseGold":100,"CashGoldConfigs":[{"RealMoneyMin":7,"RealMoneyMax":100}],
            "GoldSoldierXPConfigs":[{"Gold":0,"Rate":10}]}})");
    const auto rewards = rules.GetPossiblePlayerRewardsForChest(
        ChestQuality::Advanced, [](int gold) { return gold * 2; }, 100);
    ASSERT_EQ(rewards.size(), 8u);
    EXPECT_EQ(rewards[0].SoldierXP, 70);
    EXPECT_EQ(rewards[1].SkillPoints, 7);
    EXPECT_EQ(rewards[2].Money, (Money{14, 0}));
    EXPECT_EQ(rewards[3].Money, (Money{0, 7}));
    EXPECT_EQ(rewards[4].SkillPoints, 8);
    EXPECT_EQ(rewards[5].Skills[0][0].Value, 1);
    EXPECT_EQ(rewards[6].Skills[0][0].Value, 5);
    EXPECT_EQ(rewards[7].VipSubscriptionId, "Week");
    EXPECT_THROW(rules.GetPossiblePlayerRewardsForChest(ChestQuality::Basic, {}, 1), InvalidOperationError);
}

TEST(ChestRules, AskingAProviderOfAnotherTypeThrows) {
    const GameConfigProvider rules = RulesOf(R"({"ChestProvidersConfig":{
        "DailyLimitedFreeChestProviders":[{"Id":"Daily","PaidTimeout":"04:00:00","ChestLimit":3}],
        "UnlimitedPaidChestProviders":[{"Id":"Shop","ChestCount":5,"ChestPrice":{"SkillPoints":40}}]}})");
    EXPECT_EQ(rules.GetLimitedFreeChestPaidTimeout("Daily"), TimeSpan::Hours(4));
    EXPECT_EQ(rules.GetPaidChestPrice("Shop").SkillPoints, 40);
    EXPECT_THROW(rules.GetLimitedPaidChestAvailabilityInterval("Shop"), InvalidOperationError);
    EXPECT_THROW(rules.GetChestCount(""), ArgumentError);
}

TEST(ShopRules, ProductIdsIgnoreCaseButPurchaseIdsDoNot) {
    const GameConfigProvider rules =
        RulesOf(R"({"BasicPricesConfig":{},"Purchases":[{"ProductId":"com.gold"}],
        "ResourceProducts":[{"Id":"Salary","Labels":[2]}],
        "ShopProductsPresentationConfig":{
            "GoldPresentationConfig":[{"ProductId":"com.gold","DiscountValuePercent":10}],
            "OffersPresentationConfig":[{"ProductId":"com.gold","DiscountValuePercent":50}]}})");
    EXPECT_THAT(rules.GetResourceProductLabels("SALARY"), ElementsAre(ShopLabels::Hot));
    EXPECT_EQ(rules.GetInAppPurchaseDiscountValue("com.gold"), 10);
    EXPECT_EQ(rules.GetInAppPurchaseDiscountValue("other"), 0);
    EXPECT_EQ(ErrorOf([&] { rules.GetPurchase("COM.gold"); }),
              "There is no purchase with id COM.gold in configuration");
    EXPECT_EQ(ErrorOf([&] { rules.GetResourcePrice(ResourceType::Gold, 1, 1); }),
              "The resource type Gold is not supported.");
}

TEST(AdRules, AVideoRewardIsLimited) {
    const GameConfigProvider rules = RulesOf(R"({
        "BasicPricesConfig":{"SkillPointsGoldConfigs":[{"SkillPointsMax":100,"PriceMax":50}]},
        "AdConfig":{"AdRewardsConfig":[{"Name":1},
            {"$type":"Lumbrook.Kestrova.Common.Configuration.TimeAdRewardConfig, Lumbrook.Kestrova.Common",
             "Name":1,"RewardIntervalMin":"00:10:00","RewardIntervalMax":"01:30:00"},
            {"$type":"Lumbrook.Kestrova.Common.Configuration.ResourceAdRewardConfig, Lumbrook.Kestrova.Common",
             "Name":0,"RewardInGoldMax":10}]}})");
    EXPECT_EQ(rules.GetResourceReward(ResourceType::Gold, 15, 1).Money.Real, 10);
    EXPECT_EQ(rules.GetResourceReward(ResourceType::Gold, 3, 1).Money.Real, 3);
    EXPECT_EQ(rules.GetResourceReward(ResourceType::SkillPoints, 99, 1).SkillPoints, 20);
    EXPECT_EQ(rules.GetStateReductionForVideoAdWatching(SoldierState::Training), 5400.f);
    EXPECT_THROW(rules.GetStateReductionForVideoAdWatching(SoldierState::Healing), InvalidOperationError);
    EXPECT_EQ(ErrorOf([&] { rules.GetVideoAdDontShowIntervalByState(SoldierState::InSquad); }),
              "There is no configuration for not showing interval for soldier state InSquad");
}

}  // namespace
}  // namespace kestrova::configuration

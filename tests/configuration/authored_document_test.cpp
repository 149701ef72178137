#include "configuration/authored_document.h"
#include "configuration/authored_skills.h"
#include "configuration/document/client_config.h"
#include "configuration/game_config_provider.h"
#include "foundation/constants.h"
#include "foundation/errors.h"
#include "foundation/game/player_reward.h"
#include "foundation/json/json.h"

#include <gtest/gtest.h>

#include <map>
#include <set>

namespace kestrova::configuration {
namespace {

constexpr int dayIncome = 2400;

/// Asks each rule for each key: a missing entry would throw in the middle of the game.
class AuthoredDocument : public testing::Test {
protected:
    static Ref<ClientConfig> Read() {
        static const Ref<ClientConfig> config = ReadAuthoredDocument();
        return config;
    }
    const ClientConfig& Config = *Read();
    const GameConfigProvider Rules{Read()};
};

TEST_F(AuthoredDocument, SurvivesWritingAndReadingAsJson) {
    const std::string text = ToJson(Config);
    EXPECT_EQ(ToJson(FromJson<ClientConfig>(text)), text);
}

TEST_F(AuthoredDocument, HasSkillsAndParametersForEverySoldierClass) {
    for (const SoldierClass type : EnumValues<SoldierClass>()) {
        SCOPED_TRACE(EnumName(type));
        EXPECT_FALSE(Rules.GetSoldierClassConfig(type).AvailableSkills.empty());
        for (const SoldierGrade grade : EnumValues<SoldierGrade>())
            EXPECT_GT(Rules.GetBaseParameters(type, grade, 1).At(BaseParameter::HealthPoints), 0);
        for (const InitialSkillConfig& skill : Rules.GetSoldierClassConfig(type).InitialSkills)
            EXPECT_TRUE(Rules.CanAssignSkill(type, Rules.MaxSoldierLevel(), skill.Skill));
        if (IsLegendarySoldier(type)) {
            const SoldierProfile legend = Rules.GenerateLegendarySoldierProfile(type, 20, 10);
            EXPECT_EQ(Rules.GetLevel(legend.InitialStats.Experience), 18);
            EXPECT_GT(legend.InitialStats.Attack, 0);
        }
    }
}

TEST_F(AuthoredDocument, HasPricesForEveryRecruitLevelAndTraining) {
    for (int level = 1; level <= Rules.MaxSoldierLevel(); ++level) {
        SCOPED_TRACE(level);
        EXPECT_EQ(Rules.GetLevel(Rules.GetExperience(level)), level);
        if (level > 2)
            EXPECT_GT(Rules.GetExperience(level) - Rules.GetExperience(level - 1),
                      Rules.GetExperience(level - 1) - Rules.GetExperience(level - 2))
                << "each level takes longer than the one before";
        for (int training = 0; training <= Rules.GetMaxTrainingNumber(level); ++training)
            for (const SoldierGrade grade : EnumValues<SoldierGrade>()) {
                const Money price = Rules.GetSoldierRecruitPrice(grade, level, training, dayIncome);
                const Money refund = Rules.GetSoldierSellRefund(grade, level, training, dayIncome);
                EXPECT_GT(price.Real + price.Virtual, 0);
                EXPECT_GT(refund.Virtual, 0);
                if (price.Virtual > 0)
                    EXPECT_LT(refund.Virtual, price.Virtual)
                        << "selling a soldier must not bring more than his price";
            }
    }
    for (int training = 1; training <= Rules.GetMaxTrainingNumber(Rules.MaxSoldierLevel()); ++training) {
        EXPECT_FALSE(Rules.GetTrainingPrice(training).IsZero());
        EXPECT_GT(Rules.GetTrainingTimeBase(training), TimeSpan());
        EXPECT_GT(Rules.GetTrainingPointAvailable(training), 0);
        EXPECT_FALSE(Rules.GetTrainingResetPrice(training).IsZero());
    }
    for (const SoldierGrade grade : EnumValues<SoldierGrade>())
        EXPECT_EQ(Rules.IsGradeUpAvailable(grade), !IsLast(grade) && Rules.GetGradeUpPrice(grade).Real > 0);
    EXPECT_EQ(Rules.GetMaxLevelForGrade(SoldierGrade::Legendary), Rules.MaxSoldierLevel());
    for (int slot = 0; slot < Constants::SoldierActiveSlotsCount; ++slot)
        EXPECT_LE(Rules.GetActiveSkillSlotUnlockLevel(slot), Rules.MaxSoldierLevel());
    for (const WoundName wound : EnumValues<WoundName>())
        EXPECT_GE(Rules.GetHealingTimeBase(wound), TimeSpan());
}

TEST_F(AuthoredDocument, DescribesAndPricesEverySkillAtEveryLevel) {
    std::set<std::string> modifiers;
    for (const BaseParameter parameter : EnumValues<BaseParameter>()) {
        modifiers.insert(GetParameterModifierKey(parameter));
        modifiers.insert(GetAllyParameterModifierKey(parameter));
    }
    std::set<SkillName> cards;
    for (const SkillPresentationConfig& each : Config.SkillsPresentationConfig)
        EXPECT_TRUE(cards.insert(each.Skill).second) << each.Name << " has the number of another card";
    for (const SkillName skill : EnumValues<SkillName>()) {
        SCOPED_TRACE(EnumName(skill));
        const SkillPresentationConfig& shown = Rules.GetSkillPresentationConfig(skill);
        EXPECT_FALSE(shown.Name.empty());
        EXPECT_EQ(shown.MaxLevel(), Rules.MaxLevel());
        for (int level = 1; level <= Rules.MaxLevel(); ++level) {
            EXPECT_EQ(shown.GetDamage(level) > 0, IsWeapon(skill))
                << "In Skills.json, weapons need a \"Weapon\" with its damage, and abilities have none.";
            EXPECT_LE(shown.GetDamage(level), Rules.AttackSkillConfig().MaxDamage);
            for (const auto& [parameter, value] : shown.GetSkillLevelConfig(level)->Parameters)
                EXPECT_TRUE(modifiers.contains(parameter)) << parameter << " does nothing";
            for (const SkillImprovementConfig& improvement : shown.ImprovementsConfig)
                EXPECT_FALSE(improvement.GetDescription(level).empty());
        }
    }
    for (int level = 1; level <= Rules.MaxLevel(); ++level) {
        const SkillGrade grade = Rules.GetGrade(level);
        const int points = Rules.GetPoints(level);
        EXPECT_EQ(Rules.GetLevel(grade, points), level);
        EXPECT_GT(Rules.GetSellPrice(grade, points), 0);
        EXPECT_LT(Rules.GetSellPrice(grade, 1 + points), Rules.NewSkillPrice() * (1 + points))
            << "selling a card must not bring more than its price";
        if (level < Rules.MaxLevel()) EXPECT_GT(Rules.GetLevelUpPrice(grade, points), 0);
        EXPECT_GE(Rules.GetGradeUpTime(grade), TimeSpan());
        EXPECT_EQ(Rules.GetGradeUpPrice(grade).Real > 0, !IsLast(grade));
    }
}

TEST_F(AuthoredDocument, ChestsContainEveryCardThatSoldiersFind) {
    std::set<SkillName> found, inChests;
    for (const SoldierClassConfig& type : Config.SoldierClassesConfig)
        for (const SkillDropConfig& each : type.AvailableSkills)
            if (each.DropWeight > 0) found.insert(each.Skill);
    for (const SkillRewardsPackConfig& pack : Config.SkillRewardsPacksConfig)
        for (const SkillRewardConfig& each : pack.SkillRewardsConfig) inChests.insert(each.SkillName);
    for (const SkillName each : found)
        EXPECT_TRUE(inChests.contains(each))
            << "SkillRewardsPacksConfig.json: no chest contains " << EnumName(each) << ".";
}

/// All numbers that a card shows or adds to its soldier at a level.
std::vector<int> PromisesOf(const SkillPresentationConfig& card, int level) {
    std::vector<int> numbers{card.GetDamage(level), card.GetRange(level), card.GetAccuracy(level),
                             card.GetAmmo(level)};
    for (const auto& [parameter, gift] : card.GetSkillLevelConfig(level)->Parameters)
        numbers.push_back(parameter.starts_with("Ally") ? gift.To<Ref<AllyParameterBonusConfig>>()->Amount
                                                        : gift.To<int>());
    for (const SkillImprovementConfig& improvement : card.ImprovementsConfig)
        numbers.push_back(improvement.GetAmount(level));
    return numbers;
}

TEST_F(AuthoredDocument, ACardImprovesWithEachLevelAndNeverGetsWorse) {
    // All cards that players can find, with the grade in which they are found.
    std::map<SkillName, SkillGrade> cards;
    for (const SoldierClassConfig& type : Config.SoldierClassesConfig)
        for (const SkillDropConfig& each : type.AvailableSkills)
            if (each.DropWeight > 0) cards.emplace(each.Skill, each.Grade);
    for (const auto& [skill, grade] : cards) {
        const SkillPresentationConfig& card = Rules.GetSkillPresentationConfig(skill);
        for (int level = Rules.GetMinLevelForGrade(grade) + 1; level <= Rules.MaxLevel(); ++level) {
            const std::vector<int> before = PromisesOf(card, level - 1), now = PromisesOf(card, level);
            EXPECT_NE(now, before) << EnumName(skill) << " brings nothing new at level " << level;
            EXPECT_TRUE(std::ranges::equal(now, before, std::greater_equal()))
                << EnumName(skill) << " brings less at level " << level;
        }
    }
}

TEST(AuthoredSkills, ValuesBetweenTheNamedLevelsAreInterpolated) {
    const auto improvement = [](std::vector<int> levels, std::vector<std::string> values) {
        AuthoredSkill skill;
        skill.Improvements = {{SkillImprovementName::Burst, std::move(levels), std::move(values)}};
        AuthoredSkills authored;
        authored.Improvements.Add(SkillImprovementName::Burst, {"Burst", "{0}"});
        authored.Skills = {skill};
        ClientConfig config;
        config.SkillLevelsConfig = {{.Level = 25}};
        AddSkills(config, authored);
        return config.SkillsPresentationConfig.at(0).ImprovementsConfig.at(0);
    };
    const auto told = [](const SkillImprovementConfig& its, std::vector<int> levels) {
        std::vector<std::string> texts;
        for (const int level : levels) texts.push_back(its.GetDescription(level));
        return texts;
    };
    using Texts = std::vector<std::string>;
    const SkillImprovementConfig eachLevel = improvement({2, 25}, {"6%", "29%"});
    EXPECT_EQ(told(eachLevel, {2, 3, 14, 24, 25}), (Texts{"6%", "7%", "18%", "28%", "29%"}));
    EXPECT_EQ(eachLevel.MaxValue(), 24);
    const SkillImprovementConfig twice = improvement({7, 17}, {"1", "2"});
    EXPECT_EQ(told(twice, {7, 16, 17}), (Texts{"1", "1", "2"})) << "there is no half a shot";
    EXPECT_EQ(twice.MaxValue(), 2) << "a level that brings nothing is no step";
    EXPECT_EQ(told(improvement({3, 11, 19}, {"10%", "15%", "20%"}), {3, 7, 11, 12, 19}),
              (Texts{"10%", "12%", "15%", "15%", "20%"}));

    EXPECT_THROW(improvement({}, {}), SerializationError);
    EXPECT_THROW(improvement({2, 25}, {"6%"}), SerializationError);
    EXPECT_THROW(improvement({25, 2}, {"6%", "29%"}), SerializationError) << "it would stay locked";
    EXPECT_THROW(improvement({2, 2'000'000'000}, {"6%", "29%"}), SerializationError)
        << "no card reaches this level";
    EXPECT_THROW(improvement({2, 25}, {"+6%", "+29%"}), SerializationError) << "it would do nothing";
}

TEST_F(AuthoredDocument, EveryRoomImprovementHasPricesAndReachableRequirements) {
    for (const RoomImprovementName name : EnumValues<RoomImprovementName>()) {
        SCOPED_TRACE(EnumName(name));
        const RoomImprovementConfig& improvement = Rules.GetRoomImprovementConfig(name);
        for (int level = 0; level <= improvement.MaxLevel(); ++level) {
            EXPECT_FALSE(improvement.GetLevelConfiguration(level).IconId.empty());
            for (const RoomImprovementParameter& parameter : improvement.Parameters)
                EXPECT_GE(parameter.GetValue(level), 0);
            const ImprovementUpgadeRequirement needed = Rules.GetUpgradeToLevelRequirement(name, level);
            if (needed.RequiredImprovement)
                EXPECT_LE(needed.RequiredImprovementLevel,
                          Rules.GetImprovementMaxLevel(*needed.RequiredImprovement));
            if (level >= improvement.InitialLevel && level < improvement.MaxLevel())
                EXPECT_GT(Rules.GetImprovementUpgradeCost(name, level).Virtual, 0);
        }
        for (const RoomImprovementParameter& parameter : improvement.Parameters)
            EXPECT_EQ(int(parameter.Values.size()), 1 + improvement.MaxLevel())
                << "the server takes missing levels from their owners, for good";
    }
    constexpr auto beds = RoomImprovementName::LivingSpace;
    EXPECT_EQ(Rules.GetImprovementParameter(beds, RoomImprovementParameterName::Capacity,
                                            Rules.GetImprovementMaxLevel(beds)),
              Constants::Common::MAX_SOLDIERS_COUNT)
        << "the army's list promises them";
    EXPECT_EQ(Rules.GetImprovementParameter(
                  RoomImprovementName::StrongBox, RoomImprovementParameterName::SpeedFactor,
                  Rules.GetImprovementInitialLevel(RoomImprovementName::StrongBox)) *
                  24,
              dayIncome);
    for (const RookiesGenerationType type : EnumValues<RookiesGenerationType>())
        Rules.GetRookieGenerationCost(type);
}

TEST_F(AuthoredDocument, EveryProductHasAPriceAndResourcesAreNotCheaperThanTheRulesSay) {
    for (const ResourceProduct& product : Rules.GetShopResourceProducts()) {
        SCOPED_TRACE(product.Id);
        const int amount = Rules.GetProductResourceAmount(product, dayIncome);
        EXPECT_NEAR(Rules.GetResourcePrice(product.ResourceType, amount, dayIncome).Real, product.Price.Real,
                    1 + product.Price.Real * 0.08);
    }
    for (const InAppPurchase& purchase : Rules.GetPurchases()) {
        SCOPED_TRACE(purchase.ProductId);
        EXPECT_GT(purchase.PriceUSD, Decimal(0));
        using enum InAppPurchaseContentType;
        const auto content = purchase.ContentType;
        if (content == StarterPack || content == OfficerPack || content == XmasPack || content == SpringPack)
            Rules.GetStarterPackPresentationConfig(purchase.ProductId);
        if (content == SupplyPack) Rules.GetSupplyPackPresentationConfig(purchase.ProductId);
    }
    for (const VipSubscriptionConfig& vip : Rules.GetVipSubscriptionConfigs())
        EXPECT_TRUE(vip.RegularPrice.IsEnough(vip.DiscountPrice));
}

TEST_F(AuthoredDocument, EveryChestHasContents) {
    for (const ChestQuality quality : EnumValues<ChestQuality>())
        EXPECT_GT(Rules.GetPossiblePlayerRewardsForChest(quality, std::identity(), dayIncome).size(), 5u)
            << EnumName(quality);
    for (const VipSubscriptionRewardsPackConfig& pack : Config.VipSubscriptionRewardsPacksConfig)
        Rules.GetVipSubscriptionConfigById(pack.VipSubscriptionId);
    for (const ChestProviderPresentationConfig& provider :
         Rules.ShopProductsPresentationConfig().ChestProvidersPresentationConfig)
        EXPECT_EQ(Rules.GetChestCount(provider.ProviderId) == 5, provider.ProviderId.starts_with("Five"));
}

TEST_F(AuthoredDocument, CampaignMissionsAreNumberedInOrderAndUnlockOtherMissions) {
    const CampaignConfig& campaign = Rules.CampaignsConfig().at(0);
    int index = 0;
    for (const CampaignStageConfig& stage : campaign.StagesConfig) {
        EXPECT_EQ(stage.Missions.size(), campaign.StagesConfig[0].Missions.size())
            << "stage " << stage.StageIndex
            << " of CampaignsConfig.json: all stages have equally many missions";
        for (const std::string& mission : stage.Missions) {
            EXPECT_EQ(GetMissionTypeById(mission), MissionType::Campaign);
            EXPECT_EQ(Rules.GetMissionIndex(mission), index++) << mission;
        }
        Rules.GetCampaignStageReward(stage.StageIndex);
    }
    for (const MissionType type : EnumValues<MissionType>())
        EXPECT_EQ(Rules.IsMissionTypeUnlocked(type, index),
                  type != MissionType::Campaign && type != MissionType::All)
            << EnumName(type);
    // These missions unlock features of the game.
    for (const char* mission :
         {"Campaign0_Mission1_1", "Campaign0_Mission3_1", "Campaign0_Mission4_1", "Campaign0_Mission5_1",
          "Campaign1_Mission1_1", "Campaign1A_Mission3_5", "Campaign1A_Mission4_7", "Campaign1A_Mission5_9",
          "Campaign1A_Mission9_17", "Campaign1A_Mission12_23"})
        EXPECT_GE(Rules.GetMissionIndex("CampaignMission_" + std::string(mission)), 0) << mission;
    for (const CampaignDependentClassConfig& each : Rules.RecruitingFieldConfig().CampaignClasses)
        EXPECT_GT(Rules.GetMissionIndex(each.MissionId), 0);
}

TEST_F(AuthoredDocument, EveryRankHasARatingAndEachDayHasABoss) {
    for (const PlayerRank rank : EnumValues<PlayerRank>()) {
        const RankData data = Rules.GetPlayerRankData(rank);
        EXPECT_EQ(Rules.GetPlayerRank(data.GameRatingMin), rank);
        EXPECT_EQ(Rules.GetPlayerRank(data.GameRatingMax), rank);
    }
    std::vector<int> bosses(7);
    for (const DailyBossOpponentConfig& boss : Config.DailyBossMissionsConfig->OpponentsConfig) {
        EXPECT_TRUE(FindEnum<SoldierClass>(boss.BossId));
        for (const DailyBossStageConfig& stage : boss.StagesConfig)
            EXPECT_EQ(stage.MissionId, Format("DailyBossMission_{0}_{1}", boss.BossId, stage.StageIndex + 1));
        for (const auto day : boss.Schedule.DaysOfWeek) ++bosses[std::size_t(day)];
    }
    EXPECT_GT(std::ranges::min(bosses), 0);
}

TEST_F(AuthoredDocument, EveryVideoAdHasAReward) {
    for (const SoldierState state : {SoldierState::Healing, SoldierState::Training})
        EXPECT_GT(Rules.GetStateReductionForVideoAdWatching(state),
                  Rules.GetVideoAdDontShowIntervalByState(state));
    for (const AdRewardName name : {AdRewardName::GradeUpSkill, AdRewardName::GradeUpSoldier,
                                    AdRewardName::GenerateRookies, AdRewardName::TrainSoldier})
        EXPECT_GT(Rules.GetTimeRewardIntervalMax(name), TimeSpan());
    for (const ResourceType type : EnumValues<ResourceType>()) {
        constexpr int wanted = 1'000'000;
        const PlayerReward reward = Rules.GetResourceReward(type, wanted, dayIncome);
        const int all = reward.Money.Real + reward.Money.Virtual + reward.SkillPoints + reward.SoldierXP;
        EXPECT_GT(all, 0);
        EXPECT_LT(all, wanted) << "it does not bring all that the player lacks";
    }
    EXPECT_GT(Rules.GetVipSubscriptionRewardTime(), TimeSpan());
    EXPECT_GT(Rules.GetBattleConsumableAdLimit(), 0);
}

TEST_F(AuthoredDocument, TutorialPartsOnlyDependOnEarlierParts) {
    std::vector<std::string> known;
    const std::function<void(const TutorialActionCondition&)> check =
        [&](const TutorialActionCondition& condition) {
            if (condition.Name == TutorialConditionName::TutorialCondition) {
                const std::string part =
                    condition.GetStringParameter(TutorialParameterName::TutorialPartName);
                EXPECT_EQ(std::ranges::count(known, part), 1) << part << " comes later or never";
            }
            if (condition.HasParameter(TutorialParameterName::CampaignMissionId))
                EXPECT_GE(Rules.GetMissionIndex(
                              condition.GetStringParameter(TutorialParameterName::CampaignMissionId)),
                          0);
            for (const TutorialActionCondition& inner : condition.InnerConditions) check(inner);
        };
    for (const TutorialPartConfig& part : Rules.GetTutorialConfig()) {
        SCOPED_TRACE(part.Name);
        check(part.StartCondition);
        check(part.SkipCondition);
        EXPECT_FALSE(part.SkipCondition.Name == TutorialConditionName::AndCondition) << "always skipped";
        EXPECT_FALSE(part.Steps.empty());
        known.push_back(part.Name);
    }
    for (const NotificationType type : EnumValues<NotificationType>())
        EXPECT_FALSE(Rules.GetNotificationMessages(type).empty());
}

}  // namespace
}  // namespace kestrova::configuration

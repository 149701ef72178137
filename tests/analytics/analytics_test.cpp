#include "analytics/analytic_events.h"
#include "analytics/analytic_systems.h"
#include "foundation/battle/battle_info.h"
#include "foundation/format.h"
#include "foundation/game/chest_qualities.h"
#include "foundation/game/skill_names.h"
#include "foundation/game/soldier_classes.h"
#include "foundation/json/json.h"
#include "platform/platform.h"
#include "tests/engine/core_fixture.h"
#include "tests/temp_folder.h"

#include <gmock/gmock.h>

#include <regex>

namespace kestrova::AnalyticLogger {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

/// An analytics service that records each event as a line of text: Battle | battleType: "Simple"
class Witness : public platform::IAnalyticsKit {
public:
    void Activate(const Settings&) override {}
    void ReportEvent(const std::string& name, const Values& values) override {
        std::string text;
        for (const auto& [key, value] : values)
            text += (text.empty() ? "" : ", ") + key + ": " + ToJson(value);
        Heard.push_back(name + (text.empty() ? "" : " | ") + text);
    }
    void ReportUserProfile(const Values& values) override { ReportEvent("(profile)", values); }
    void ReportRevenue(const platform::Revenue& revenue) override {
        Heard.push_back(Format("(revenue) {0} {1} {2} {3} {4}", revenue.ProductId, revenue.Price,
                               revenue.Currency, revenue.Receipt, revenue.Signature));
    }
    Lines Heard;
};

class AnalyticsTest : public CoreTest {
protected:
    AnalyticsTest() {
        SetIsProduction(true, "");  // an earlier test may have changed it
        AddSystem(std::make_shared<AppsFlyerLogger>(AppsFlyer));
        AddSystem(std::make_shared<AppMetricaLogger>(AppMetrica));
        AddSystem(std::make_shared<FacebookLogger>(Facebook));
    }
    ~AnalyticsTest() override {
        RemoveSystems();
        SetPlayerFacts({});
        SetIsProduction(true, "");
        Enable();
    }
    static Lines Take(Witness& service) { return std::exchange(service.Heard, {}); }

    TempFolder Folder;
    Platform ThisPlatform{Folder.Path};
    Witness AppsFlyer, AppMetrica, Facebook;
};

using enum SoldierClass;
constexpr auto Bought = CurrencySourceCategory::PurchaseForGold;
const Price Cash = Price::FromMoney({.Virtual = 1500});

/// An action in the game and the analytics event that it must log.
struct Case {
    std::function<void()> Happens;
    std::string Told;
};
const Case cases[] = {
    {[] { LogGameInitializationStep("start_game"); },
     R"(game_initialization | initialization_step: "start_game")"},
    {[] { LogGameInitializationStep("login_failed", "PlayerNotFound"); },
     R"(game_initialization | initialization_step: "login_failed", reason: "PlayerNotFound")"},
    {[] { LogEndLoading(true); }, "end_loading | isFirstLoading: true, time_loading: 0.0"},
    {[] { LogLogin(); }, "Login"},
    {[] { LogLogin(true); }, "login | success: true"},
    {[] { LogProfileCreation(false); }, "profile_creation | success: false"},
    {[] { LogSuccessfulRegistration(); }, "Registration"},
    {[] { LogActivateApp(); }, R"(First App Launch | ApplicationType: "Default")"},
    {[] { LogMusicOff(); }, "MusicOff"},
    {[] { LogSoundFxOff(); }, "SoundFXOff"},
    {[] { LogNotificationsOff(); }, "NotificationsOff"},
    {[] { LogPushNotification("open", "Boss"); },
     R"(push_notification | push_action: "open", push_id: "Boss")"},
    {[] { LogSocialNetworkConnected(SocialNetworkName::VK); }, "vk_connect"},
    {[] { LogInviteFriend(); }, "Invite Friend"},
    {[] { LogFacebookFriendsInvite(2); }, R"(Facebook friends invite | Number of invited friends: "2")"},
    {[] { LogLeaderboard(LeaderboardTab::Friends); }, R"(Leaderboard | TabName: "Friends")"},
    {[] { LogUseFriendHelp(); }, "Friends help Use"},
    {[] { LogFriendHelpReward(5); }, R"(Friend Help Reward | Amount: "5")"},

    {[] { LogBattle(BattleType::FarmMission, BattleResult::Lost); },
     R"(Battle | battleType: "FarmMission", battleResult: "Lost")"},
    {[] { LogCampaignMissionPassed(3); }, "PvE_C1M3_Passed"},
    {[] { TryLogEngaged(25); }, "Engaged"},
    {[] { LogInBattleSkill("Healing"); }, R"(Battle skill used | Used skill: "Healing")"},
    {[] { LogInBattleSkillRefresh("AirStrike"); }, R"(Battle skill refresh | Refreshed skill: "AirStrike")"},
    {[] { LogReplay(ReplaySource::AfterAttack); }, R"(Replay | source: "AfterAttack")"},
    {[] { LogTauntPlay("Rocket"); }, R"(TauntPlay | taunt: "Rocket")"},
    {[] { LogTauntSkip("Rocket"); }, R"(TauntSkip | taunt: "Rocket")"},
    {[] { LogCutScenePlayed(1); }, R"(Cut Sceme Played | CutScene index: "1", ApplicationType: "Default")"},
    {[] { LogDemoBattlePassed(); }, R"(Demo battle passed | ApplicationType: "Default")"},
    {[] { LogTutorialStep("Battle1AirStrike", 2); }, R"(tutorial | step: "05_AirstrikeButton")"},

    {[] { LogLevelUp(Sniper, 4); }, R"(LevelUp | class: "Sniper", level: "4")"},
    {[] { LogTrooperLevelup(3, Sniper, 4); },
     R"(trooper_level_up | trooper_type: "sniper", new_level: 4, training_level: 3)"},
    {[] {
         using enum BaseParameter;
         LogTrooperTraining(2, Scout, {{Attack, 7}, {HealthPoints, 10}, {Accuracy, 3}, {Defense, 5}},
                            TrooperTrainingEndType::time, 60, 0);
     },
     R"(trooper_training | training_level: 2, trooper_type: "scout", training_stats: "10/5/3/7", )"
     R"(training_end: "time", training_time: 60, training_hard_spend: 0)"},
    {[] { LogTrooperHealing(Spy, 300, 120, 4, TrooperTrainingEndType::hard_currency); },
     R"(trooper_healing | trooper_type: "spy", healing_time: 300, healing_time_end: 120, )"
     R"(healing_hard_spend: 4, healing_end: "hard_currency")"},
    {[] { LogTrooperEvolution(2, Spy, SoldierGrade::Legendary, TrooperTrainingEndType::time, 60); },
     R"(trooper_evolution | trooper_type: "spy", trooper_evolution_level: 5, )"
     R"(trooper_evolution_finished: "time", trooper_training_level: 2, trooper_evolution_time: 60)"},
    {[] { LogTrooperPurchase(1, 2, SoldierGrade::Common, Trooper, Cash, true); },
     R"(trooper_purchase | trooper_level: 1, trooper_type: "trooper", currency_name: "cash", value: 1500, )"
     R"(training_level: 2, trooper_evolution_level: 1, purchase_source: "offer")"},
    {[] { LogTrooperDismissal(1, 2, SoldierGrade::Common, Trooper, Cash); },
     R"(trooper_dismissal | trooper_evolution_level: 1, training_level: 2, trooper_level: 1, )"
     R"(trooper_type: "trooper", currency_name: "cash", value: 1500)"},
    {[] { LogStartTraining(2, 6); }, R"(Start training | Training step: "2", EquivCostInCoins: "6")"},
    {[] { LogTrainingsReset(30, 2); }, R"(Trainings Reset | Price: "30", Trainings count: "2")"},
    {[] { LogSpeedUpPurchase(SpeedupType::Healing, 4); },
     R"(Speed Up Purchase | SpeedUp type: "Healing", Cost: "4")"},

    {[] { LogSkillLevelUp(SkillGrade::Rare, SkillName::WeaponKnife, 9); },
     R"(Skill level-up | Skill Name: "WeaponKnife", Skill Type: "Rare", Levelup cost: "9")"},
    {[] { LogSkillMerged(3); }, R"(Skills Merged | skillLevel: "3")"},
    {[] { LogSkillSold(3, SkillName::WeaponKnife); },
     R"(Skill Sold | skillLevel: "3", skillName: "WeaponKnife")"},
    {[] { LogSkillAdded(); }, "Skill Added"},
    {[] { LogEquipmentUpgrade(SkillGrade::Rare, SkillName::WeaponKnife, 3, true); },
     R"(upgrade_equip | item_id: "weaponknife", upgrade_type: "merge", item_level: "Rare/3")"},
    {[] { LogEquipmentEvolution(SkillGrade::Rare, SkillName::WeaponKnife, TrooperTrainingEndType::time); },
     R"(equip_evolution | item_id: "weaponknife", equip_evolution_level: 3, equip_evolution_finished: "time")"},

    {[] {
         LogHardCurrency(GetItemIdForSoldier(CurrencySourceItemId::TrainingSpeedup, Sniper), -12,
                         CurrencySourceCategory::Trooper, Screen::TrooperDetails);
     },
     R"(hard_currency | item_id: "Trooper/TrainingSpeedup/Sniper", value: "-12", category: "Trooper", )"
     R"(screen: "TrooperDetails")"},
    {[] { LogSoftCurrency("ExtraCash", 9, Bought, Screen::ExtraCash); },
     R"(soft_currency | item_id: "PurchaseForGold/ExtraCash", value: "9", category: "PurchaseForGold", )"
     R"(screen: "ExtraCash")"},
    {[] { LogStarCurrency("ExtraStars", 9, Bought, Screen::ExtraStars); },
     R"(star_currency | item_id: "PurchaseForGold/ExtraStars", value: "9", category: "PurchaseForGold", )"
     R"(screen: "ExtraStars")"},
    {[] { LogExperienceCurrency("X", 9, Bought, Screen::ExtraSoldierExperience); },
     R"(experience_currency | item_id: "PurchaseForGold/X", value: "9", category: "PurchaseForGold")"},
    {[] { LogCoinsIncome(CoinsIncomeType::Defence, 3); }, R"(Coins income | Type: "Defence", Amount: "3")"},
    {[] { LogStarsIncome(StarsIncomeType::SkillSold, 3); },
     R"(Stars income | Type: "SkillSold", Amount: "3")"},
    {[] { LogCashIncome(CashIncomeType::CashMachine, 300, 2); },
     R"(Cash income | Type: "CashMachine", Amount: "300", Equiv. in coins: "2")"},
    {[] { LogCoinsSpent(CoinsSpentReason::TrainingSpeedup, 12); },
     R"(Coins Spent | Spent reason: "TrainingSpeedup", Amount: "12")"},
    {[] { LogStarsSpent(StarsSpentReason::SkillAdd, 3); },
     R"(Stars Spent | Spent reason: "SkillAdd", Amount: "3")"},
    {[] { LogCashSpent(CashSpentReason::Recruit, 300, 2); },
     R"(Cash Spent | Spent reason: "Recruit", Amount: "300", EquivCostInCoins: "2")"},

    {[] { LogProductPurchase("VIP", "A week", 0, 0, 50); },
     R"(ShopPurchase | productType: "VIP", productName: "A week", productLevel: "0", )"
     R"(productOriginalCost: "0", productEquivCostInCoins: "50")"},
    {[] { LogUpgradePurchase(RoomImprovementName::StrongBox, 2, RoomName::Headquarters, 900, 6); },
     R"(UpgradePurchase | upgradeType: "Headquarters", upgradeName: "StrongBox", upgradeLevel: "2", )"
     R"(upgradeCostInCash: "900", upgradeEquivCostInCoins: "6")"},
    {[] { LogChestPurchase("Elite", 40); }, R"(Chest Purchase | Chests ID: "Elite", Price: "40")"},
    {[] {
         PlayerReward reward;
         reward.Money.Virtual = 50;
         reward.VipSubscriptionId = "VipSubscription1";
         LogChestOpened(ChestQuality::Elite, {reward});
     },
     R"(chest_open | type: "elite", reward: "cash_50/vipsubscription1")"},
    {[] { LogOfferStarted(OfferName::StarterPack); }, R"(OfferStarted | offerName: "StarterPack")"},
    {[] { LogOfferPurchased(OfferName::LegendaryPack); }, R"(OfferPurchased | offerName: "LegendaryPack")"},
    {[] { LogVipSubscription(TimeSpan::Days(5), VipSubscriptionActivationSource::chest); },
     R"(premium_activation | bonus_time: 5, source: "chest")"},
    {[] { LogBankOpen("RoomScreen"); }, R"(bank_open | source: "RoomScreen")"},
    {[] { LogVideoAdsWatch("VIPInShop", "Finished"); },
     R"(video_ads_watch | placement: "VIPInShop", result: "Finished")"},
    {[] { LogGoldMultiplierAdvertisementAccept("Shop", 2); },
     R"(GoldMultiplierAds | AdsContext: "Shop", ContextAdsCount: "2")"},
    {[] { LogRecruitRefresh(); }, "Refresh recruits"},
    {[] { LogRecruitFieldRefresh(0); }, R"(recruit_field_refresh | value: 0, currency: "free")"},
    {[] { LogArmyRename(RenameType::Paid, 20); }, R"(Army Rename | Rename type: "Paid", Cost: "20")"},
    {[] { LogCollectIngameTimeReward(15, IngameTimeRewardName::stars, 4); },
     R"(time_reward | time: "15", reward_type: "stars", value: 4)"},
    {[] { LogCollectLadderReward("12/24/2026", "Lions", 2, 7, 1); },
     R"(collect_ladder_reward | ladder_name: "Lions", ladder_level: 2, finished_at_time: "12/24/2026", )"
     R"(result_position: 7, awarded_group_index: 1)"},
};

/// AppsFlyer gets all values as text: 3 becomes "3", true becomes "True".
std::string InTexts(const std::string& told) {
    std::string text = std::regex_replace(told, std::regex(R"((: )(-?[0-9.]+))"), R"($1"$2")");
    text = std::regex_replace(text, std::regex(": true"), R"(: "True")");
    return std::regex_replace(text, std::regex(": false"), R"(: "False")");
}

TEST_F(AnalyticsTest, EveryEventReachesTheServicesOnceWithItsValues) {
    for (const Case& each : cases) {
        each.Happens();
        EXPECT_THAT(Take(AppMetrica), ElementsAre(each.Told));
        EXPECT_THAT(Take(AppsFlyer), ElementsAre(InTexts(each.Told)));
    }
    EXPECT_THAT(Take(Facebook), ElementsAre("fb_mobile_activate_app"));
}

TEST_F(AnalyticsTest, LoadingASceneLogsHowOftenItWasLoaded) {
    // The logger counts loads until the program ends, so a repeated test needs a new scene name.
    static int number = 0;
    const std::string scene = Format("Somewhere{0}", ++number);
    for (const int loads : {1, 2}) {
        LogSceneLoaded(scene);
        EXPECT_THAT(Take(AppMetrica),
                    ElementsAre(Format(R"(Scene Loaded {0} | Number of loads: "{1}")", scene, loads)));
    }
}

TEST_F(AnalyticsTest, TheEndOfTheTutorialIsLoggedOncePerPlayer) {
    LogTutorialCompleted("Ann");
    LogTutorialCompleted("Ann");
    EXPECT_THAT(Take(AppMetrica), ElementsAre("Tutorial Complete"));
    EXPECT_THAT(Take(Facebook), ElementsAre("fb_mobile_tutorial_completion"));
}

TEST_F(AnalyticsTest, EventsCarryThePlayersFactsAndTheServer) {
    SetPlayerFacts({.Parameters = [] { return Parameters{{"battles", "7"}}; },
                    .Profile = [] { return Parameters{{"payer", true}}; }});
    SetIsProduction(true, "EU");
    LogLogin();
    EXPECT_THAT(Take(AppMetrica),
                ElementsAre(R"(Login | battles: "7", Server: "EU")", "(profile) | payer: true"));
    Disable();
    LogSkillAdded();
    EXPECT_THAT(Take(AppMetrica), IsEmpty());
}

const Purchase Pile{.ProductName = "A pile of gold",
                    .ProductType = "Gold",
                    .StoreId = "a.b.pileofcoins",
                    .TransactionId = "T1",
                    .Currency = "EUR",
                    .LocalPrice = 0.99,
                    .PriceUSD = 0.125};

TEST_F(AnalyticsTest, APurchaseIsLoggedAsPaymentAndRevenue) {
    SetIsProduction(true, "EU");
    Purchase purchase = Pile;
    purchase.Receipt =
        R"({"Store":"S","TransactionID":"T1","Payload":"{\"Json\":\"J\",\"Signature\":\"G\"}"})";
    LogInAppPurchase(purchase);
    EXPECT_THAT(
        Take(AppMetrica),
        ElementsAre(R"(payment_succeed | Server: "EU", inapp_id: "pileofcoins", transaction_id: "T1", )"
                    R"(productID: "a.b.pileofcoins", dollar_price: "0.12", productType: "Gold", )"
                    R"(currency: "EUR", price: 0.99)",
                    "(revenue) a.b.pileofcoins 0.125 USD J G"));
    EXPECT_THAT(Take(AppsFlyer),
                ElementsAre(R"(af_purchase | Server: "EU", af_order_id: "T1", af_currency: "USD", )"
                            R"(af_revenue: "0.125", af_quantity: "1", af_content: "A pile of gold", )"
                            R"(af_content_id: "a.b.pileofcoins", af_content_type: "Gold")",
                            R"(buy_pile_of_coins | Server: "EU")"));
}

TEST_F(AnalyticsTest, AnUnreadableReceiptStillCountsAsRevenueAndIsNotWrittenToTheLog) {
    for (const char* const receipt : {R"({"Payload": 7)", R"({"Payload":"MIIT")", R"({"Payload":"MIIT"})"}) {
        Purchase purchase = Pile;
        purchase.Receipt = receipt;
        LogInAppPurchase(purchase);
        EXPECT_EQ(Take(AppMetrica).back(), "(revenue) a.b.pileofcoins 0.125 USD  ");
    }
    EXPECT_THAT(Log, Not(Contains(HasSubstr("MIIT"))));
}

TEST_F(AnalyticsTest, PurchasesOutsideProductionAreNotLogged) {
    SetIsProduction(false, "");
    LogInAppPurchase(Pile);
    EXPECT_THAT(Take(AppMetrica), IsEmpty());
    EXPECT_THAT(Take(AppsFlyer), IsEmpty());
}

}  // namespace
}  // namespace kestrova::AnalyticLogger

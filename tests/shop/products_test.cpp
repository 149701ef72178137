#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "foundation/game/chest_qualities.h"
#include "foundation/game/soldier_classes.h"
#include "tests/analytics/analytics_listener.h"
#include "tests/shop/shop_fixture.h"
#include "foundation/assets.h"
#include "shop/products/chest_product.h"
#include "shop/products/product_pictures.h"
#include "shop/products/resource_products.h"
#include "shop/products/room_improvement_product.h"
#include "ui/show/shop.h"
#include "ui/text/loc.h"

#include <gmock/gmock.h>

namespace kestrova::shop {
namespace {

struct ProductsTest : ShopTest {
    ProductsTest() {
        Profile->Money = New(Money{1000, 1000000});
        Profile->SkillPoints = 500;
        // From this mission on, the shop sells chests.
        Profile->CampaignProgress->MissionId = "CampaignMission_Campaign0_Mission4_1";
    }
    const Ref<networking::PlayerDTO> Profile = networking::WirePlayer();
};

TEST_F(ProductsTest, APackageGivesTheAmountThatTheServerReturns) {
    LogIn(Profile);
    Buy(*Find(ShopProductType::Resource, "Salary"));
    networking::BuyResourceProductResponseDTO answer;
    answer.Balance = {950, 1234567};
    answer.ProductId = "Salary";
    EXPECT_EQ(Answer(answer), "PUT /api/shop/buy/resource/product/Salary");
    EXPECT_EQ(Player->Resources.Money(), (Money{950, 1234567}));
    EXPECT_EQ(Results, std::vector{true});
}

TEST_F(ProductsTest, ALoginCancelsAPendingPurchase) {
    LogIn(Profile);
    const auto extra = TheShop->GetResourceAcquiringProduct(ResourceType::SkillPoints, 20);
    Buy(*extra);
    Settle();
    EXPECT_EQ(Http.Requests.back().Url, "http://game/api/shop/buy/resource/2/20");
    LogIn(Profile);
    Step();
    EXPECT_EQ(Results, std::vector{false});
}

TEST_F(ProductsTest, OnlyANewSubscriptionCompletesItsPurchase) {
    LogIn(Profile);
    Buy(*Find(ShopProductType::PowerUp, "VipSubscription1"));
    Player->UpdateVipSubscription({});  // an answer from before the purchase
    EXPECT_TRUE(Results.empty());
    Player->SetAndUpdateVipSubscriptionFromReward("VipSubscription1");
    EXPECT_EQ(Results, std::vector{true});
}

/// The name in analytics must not depend on the player's language.
TEST_F(ProductsTest, AnalyticsCallASubscriptionByItsId) {
    std::vector<std::string> sold;
    const AnalyticsListener analytics([&](const std::string& event, const AnalyticLogger::Parameters& what) {
        if (event == "ShopPurchase") sold.push_back(what.At("productName").To<std::string>());
    });
    LogIn(Profile);
    Buy(*Find(ShopProductType::PowerUp, "VipSubscription1"));
    Player->SetAndUpdateVipSubscriptionFromReward("VipSubscription1");
    EXPECT_EQ(sold, std::vector<std::string>{"VipSubscription1"});
}

TEST_F(ProductsTest, TheTimeSinceASupplyPackCountsByTheServersClock) {
    using enum configuration::SupplyPackName;
    ServerTime::UpdateServerDeltaTime(UtcNow() - TimeSpan::Days(2), {});
    Player->SupplyPacks.UpdateData({{{.Name = Austria, .ActivatedAt = ServerTime::UtcNow()}}});
    EXPECT_TRUE(Player->SupplyPacks.IsSupplyPackActive(Austria, TimeSpan::Days(1)));
}

TEST_F(ProductsTest, TheCampaignDecidesWhichPacksAreSold) {
    ServerTime::UpdateServerDeltaTime(DateTime::Of(2026, 12, 24), {});
    const auto packs = [this](const char* mission) {
        Profile->CampaignProgress->MissionId = mission;
        LogIn(Profile);
        std::string names;
        for (const auto& each : TheShop->GetShopProducts(ShopProductType::Chest))
            if (each->Id.ends_with("pack")) names += each->Id.substr(each->Id.rfind('.'));
        return names;
    };
    EXPECT_EQ(packs("CampaignMission_Campaign0_Mission4_1"), "");
    EXPECT_EQ(packs("CampaignMission_Campaign0_Mission5_1"), ".starterpack");
    EXPECT_EQ(packs("CampaignMission_Campaign1A_Mission6_11"), ".starterpack.officerpack");
    EXPECT_EQ(packs("CampaignMission_Campaign1A_Mission7_13"), ".starterpack.xmaspack.officerpack");
}

TEST_F(ProductsTest, ASeasonBeginsAndEndsWhileTheGameIsOpen) {
    Profile->CampaignProgress->MissionId = "CampaignMission_Campaign1A_Mission7_13";
    LogIn(Profile);
    const auto isSold = [this](const char* pack, DateTime now) {
        ServerTime::UpdateServerDeltaTime(now, {});
        return Names(ShopProductType::Chest).find(pack) != std::string::npos;
    };
    EXPECT_FALSE(isSold("xmaspack", DateTime::Of(2026, 11, 30, 23, 59)));
    EXPECT_TRUE(isSold("xmaspack", DateTime::Of(2026, 12, 1)));
    EXPECT_FALSE(isSold("xmaspack", DateTime::Of(2027, 1, 1)));
    EXPECT_FALSE(isSold("springpack", DateTime::Of(2027, 1, 31, 23, 59)));
    EXPECT_TRUE(isSold("springpack", DateTime::Of(2027, 2, 1)));
    EXPECT_FALSE(isSold("springpack", DateTime::Of(2027, 6, 1)));
}

TEST_F(ProductsTest, APackWithoutItsEntryIsLoggedAndEverythingElseIsSold) {
    Profile->CampaignProgress->MissionId = "CampaignMission_Campaign1A_Mission7_13";
    const auto document = New(*configuration::ClientConfig::Current());
    document->ShopProductsPresentationConfig = New(*document->ShopProductsPresentationConfig);
    std::erase_if(document->ShopProductsPresentationConfig->StarterPacksPresentationConfig,
                  [](const auto& pack) { return pack.ProductId.ends_with("xmaspack"); });
    configuration::ClientConfig::SetCurrent(document);
    ServerTime::UpdateServerDeltaTime(DateTime::Of(2026, 12, 24), {});
    LogIn(Profile);
    const std::string sold = Names(ShopProductType::Chest);
    EXPECT_THAT(sold, testing::HasSubstr("starterpack"));
    EXPECT_THAT(sold, testing::HasSubstr("officerpack"));
    EXPECT_THAT(sold, testing::Not(testing::HasSubstr("xmaspack")));
    EXPECT_THAT(Log, testing::Contains(testing::HasSubstr("Can't find specified starter pack config")));
}

/// The store shows the name in its own dialog, and the message about a late payment uses it, too.
TEST_F(ProductsTest, EverythingForRealMoneyHasAName) {
    for (const auto& each : GameConfigProvider().GetPurchases())
        EXPECT_FALSE(each.ProductId.ends_with(GetPurchaseName(each.ProductId))) << each.ProductId;
}

TEST_F(ProductsTest, TextsThatTheRulesNameExist) {
    using namespace configuration;
    const auto expect = [](const char* group, const std::string& key) {
        EXPECT_TRUE(ui::Loc::IsKeyExists(group, key)) << "texts/en/" << group << ".json lacks " << key;
    };
    const auto expectOfChests = [&](const auto& providers, auto... texts) {
        for (const auto& each : providers) (expect("PopupShop", each.Id + texts), ...);
    };
    const ClientConfig& document = *ClientConfig::Current();
    const ChestProvidersConfig& chests = *document.ChestProvidersConfig;
    expectOfChests(chests.DailyLimitedFreeChestProviders, "ProductName", "TimerDescription",
                   "CountDescription");
    expectOfChests(chests.LimitedFreeChestProviders, "ProductName", "TimerDescription", "DefaultDescription");
    expectOfChests(chests.LimitedPaidChestProviders, "ProductName", "TimerDescription", "DefaultDescription");
    expectOfChests(chests.UnlimitedPaidChestProviders, "ProductName", "DefaultDescription");
    for (const InAppPurchase& each : document.Purchases)
        if (each.ContentType == InAppPurchaseContentType::Offer)
            for (const char* text : {"AdvertisementTitle", "AdvertisementSummary"})
                expect("PopupProductInfo", each.OfferContent + text);
    for (const SpecialOfferPresentationConfig& offer : document.SpecialOffersPresentationsConfig) {
        for (const std::string& key : {offer.Caption, offer.ShortDesription, offer.Description})
            expect("SpecialOffer", key);
        for (const Ref<SpecialOfferContentConfig>& each : offer.ContentsConfig) {
            if (const auto soldier = each.As<SoldierContentConfig>())
                expect("SpecialOffer", soldier->Description);
            if (const auto card = each.As<SkillContentConfig>()) expect("SpecialOffer", card->Description);
            if (const auto improvement = each.As<SkillImprovementContentConfig>())
                expect("SpecialOffer", improvement->Description);
        }
    }
    for (const ResourceProduct& each : document.ResourceProducts) expect("ProductInfo", each.Name);
    for (const NotificationSettings& each : document.NotificationsConfig->NotificationsSettings)
        for (const std::string& message : each.Messages) expect("Notifications", message);
    for (const CampaignConfig& campaign : document.CampaignsConfig)
        for (const CampaignStageConfig& stage : campaign.StagesConfig)
            expect("OpponentSelectionScreen", stage.Name.empty() ? campaign.Name : stage.Name);
}

/// A misspelt id would lose its discount and its label.
TEST_F(ProductsTest, DiscountsAndLabelsBelongToExistingProducts) {
    const GameConfigProvider rules;
    const auto& shop = rules.ShopProductsPresentationConfig();
    for (const auto* each : rules.GetInAppPurchasesPresentationConfig())
        EXPECT_TRUE(rules.IsPurchaseExists(each->ProductId)) << each->ProductId;
    for (const auto& each : shop.LegendarySoldiersPresentationConfig)
        EXPECT_TRUE(rules.IsPurchaseExists(each.ProductId)) << each.ProductId;
    for (const auto& each : shop.ChestProvidersPresentationConfig)
        EXPECT_NO_THROW(rules.GetChestQuality(each.ProviderId)) << each.ProviderId;
}

TEST_F(ProductsTest, RoomsOfferTheirNextLevelAndItsRequirements) {
    base::AddRooms(*Profile);
    auto& first = Profile->MilitaryBase->Rooms.front().Improvements.front();
    first.Level = GameConfigProvider().GetImprovementMaxLevel(first.Name);
    LogIn(Profile);
    const auto rooms = TheShop->GetShopProducts(ShopProductType::Upgrade);
    ASSERT_FALSE(rooms.empty());
    bool isAnyBlocked = false, isAnyComplete = false;
    for (const auto& each : rooms) {
        const auto& room = dynamic_cast<const RoomImprovementProduct&>(*each);
        const bool isForSale = !room.IsFullyUpgraded() && room.IsRequirementSatisfied();
        EXPECT_EQ(room.CanAcquire(), isForSale) << room.Name();
        EXPECT_EQ(room.Look().Obstacle.empty(), isForSale) << room.Name();
        EXPECT_EQ(room.Hint().empty(), isForSale) << room.Name();
        EXPECT_EQ(room.Look().Value.empty(), room.IsFullyUpgraded()) << room.Name();
        isAnyComplete |= room.IsFullyUpgraded();
        isAnyBlocked |= !isForSale;
    }
    EXPECT_TRUE(isAnyBlocked);
    EXPECT_TRUE(isAnyComplete);
}

TEST_F(ProductsTest, AFreeChestIsMarkedAsNewUntilItIsSeen) {
    const auto provider = New<networking::DailyLimitedFreeChestProviderDTO>();
    provider->Id = "DailyStarChest";
    Profile->ChestProgress->ChestProviders.push_back(provider);
    const auto isNew = [&] {
        LogIn(Profile);
        return std::ranges::any_of(TheShop->GetNewArrivals(),
                                   [](const auto& each) { return each->Type == ShopProductType::Chest; });
    };
    EXPECT_TRUE(isNew());
    EXPECT_TRUE(Find(ShopProductType::Chest, "DailyStarChest")->Price().IsZero());
    int updates = 0;
    const Connection updated = TheShop->NewArrivalsUpdated.Connect([&] { ++updates; });
    TheShop->ResetNewArrivals(ShopProductType::Upgrade);
    EXPECT_EQ(updates, 0);
    TheShop->ResetNewArrivals(ShopProductType::Chest);
    EXPECT_EQ(updates, 1);
    EXPECT_FALSE(isNew());

    const TimeSpan wait = GameConfigProvider().GetLimitedFreeChestPaidTimeout(provider->Id);
    provider->LastFreeCollectedAt = UtcNow() - wait - TimeSpan::Hours(1);
    EXPECT_TRUE(isNew());
    provider->LastFreeCollectedAt = UtcNow();
    EXPECT_FALSE(isNew()) << "the next one is not due yet";
}

TEST_F(ProductsTest, OnlyTheFirstStarChestsOfADayAreFree) {
    ManualClock clock(DateTime::Of(2026, 1, 1, 12));
    const auto provider = New<networking::DailyLimitedFreeChestProviderDTO>();
    provider->Id = "DailyStarChest";
    Profile->ChestProgress->ChestProviders.push_back(provider);
    const int limit = GameConfigProvider().GetDailyLimitForFreeChest(provider->Id);
    const TimeSpan wait = GameConfigProvider().GetLimitedFreeChestPaidTimeout(provider->Id);
    for (int taken = 0; taken <= limit; ++taken) {
        provider->FreeCollectedToday = taken;
        provider->LastFreeCollectedAt = clock.Now - wait - TimeSpan::Hours(1);
        LogIn(Profile);
        EXPECT_EQ(Find(ShopProductType::Chest, provider->Id)->Price().IsZero(), taken < limit) << taken;
    }
    clock.Now = clock.Now + TimeSpan::Hours(13);
    EXPECT_TRUE(Find(ShopProductType::Chest, provider->Id)->Price().IsZero()) << "a new day";
}

TEST_F(ProductsTest, ALegendAmongTheRecruitsHasHisDiscount) {
    const auto document = configuration::ReadAuthoredDocument();
    auto& legends = document->ShopProductsPresentationConfig->LegendarySoldiersPresentationConfig;
    std::ranges::find_if(legends, [](const auto& each) {
        return each.ProductId.ends_with("ravolt");
    })->DiscountValuePercent = 0.3;
    configuration::ClientConfig::SetCurrent(document);
    LogIn();
    const auto ravolt = ui::GetRookieOffer(SoldierClass::Ravolt),
               brumhal = ui::GetRookieOffer(SoldierClass::Brumhal);
    ASSERT_TRUE(ravolt && brumhal);
    EXPECT_DOUBLE_EQ(ravolt->Discount, 0.3);
    EXPECT_DOUBLE_EQ(brumhal->Discount, 0);
}

TEST_F(ProductsTest, AnAmountHasThePictureOfTheLargestProductItReaches) {
    const auto draw = [](int gold) { return GetFlooredProductPicture(ResourceType::Gold, gold, 0); };
    EXPECT_EQ(draw(0), "SomeCoins");
    EXPECT_EQ(draw(1'000'000), "TonsOfCoins");
    for (const auto& each : GameConfigProvider().GetPurchases())
        if (each.GoldContent > 0 && !each.ProductId.ends_with("tonsofcoins"))
            EXPECT_EQ(draw(each.GoldContent), GetResourceIconName(each.ProductId, ResourceType::Gold));
}

TEST_F(ProductsTest, CardsExplainAmountsThatDependOnTheStrongbox) {
    LogIn(Profile);
    const GameConfigProvider rules;
    for (const auto& each : rules.GetShopResourceProducts()) {
        const auto amount = [&](int dayIncome) { return rules.GetProductResourceAmount(each, dayIncome); };
        EXPECT_EQ(PlayerResourceProduct(each).Look().Back.empty(), amount(1'000) == amount(20'000))
            << each.Id;
    }
}

/// A product that is missing in one of these tables would have the picture or name of another.
TEST_F(ProductsTest, EveryResourceProductIsInTheTablesOfPicturesAndAnalytics) {
    const GameConfigProvider rules;
    Log.clear();
    for (const auto& each : rules.GetPurchases()) {
        const std::string name = each.ProductId.substr(each.ProductId.rfind('.') + 1);
        if (each.GoldMultiplierContent > 0) GetMultiplierIconName(each.ProductId);
        if (each.GoldContent == 0) continue;
        GetResourceIconName(each.ProductId, ResourceType::Gold);
        EXPECT_FALSE(AnalyticLogger::GetCurrencyItemIdByGoldPurchaseName(name).empty()) << name;
    }
    for (const auto& each : rules.GetShopResourceProducts()) GetResourceIconName(each.Id, each.ResourceType);
    EXPECT_EQ(Log, Lines());
}

TEST(ProductPictures, UnknownProductsHaveTheSmallestProductsPicture) {
    EXPECT_EQ(GetResourceIconName("com.pileofcoins", ResourceType::Gold), "PileOfCoins");
    EXPECT_EQ(GetResourceIconName("pileofcoins", ResourceType::Gold), "PileOfCoins");
    EXPECT_EQ(GetResourceIconName("salary", ResourceType::Cash), "Allowance");
    EXPECT_EQ(GetMultiplierIconName("x.goldcoin3"), "GoldMultiplier2");
    EXPECT_EQ(GetChestIconName(ChestQuality::TigerPink), "");
    EXPECT_EQ(GetSoldierIcon(SoldierClass::Brumhal), "QuelvinCharacter");
}

TEST(ProductPictures, EverySoldierClassHasAPicture) {
    for (const SoldierClass each : EnumValues<SoldierClass>())
        if (IsPlayerSoldier(each))
            EXPECT_TRUE(Assets::Exists("ui/sprites/" + GetSoldierIcon(each) + ".svg")) << EnumName(each);
}

}  // namespace
}  // namespace kestrova::shop

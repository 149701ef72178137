#include "tests/shop/shop_fixture.h"
#include "tests/analytics/analytics_listener.h"
#include "model/game.h"
#include "shop/products/in_app_catalogue.h"

namespace kestrova::shop {
namespace {

using networking::IAPPurchaseDTO;

IAPPurchaseDTO Delivered(int gold) {
    const auto player = networking::WirePlayer();
    IAPPurchaseDTO answer;
    answer.Balance = {gold, 0};
    answer.IAPCount = 1;
    answer.IAPTotalUSD = Decimal(5);
    answer.GoldMultiplier = 1;
    answer.Army = player->Army;
    answer.Arsenal = player->Arsenal;
    answer.SupplyPackProgress = player->SupplyPackProgress;
    answer.Inventory = player->Inventory;
    return answer;
}

struct PurchaseTest : ShopTest {
    PurchaseTest() {
        LogIn();
        Gold = Find(ShopProductType::Resource, ".somecoins");
    }
    std::shared_ptr<ShopProduct> Gold;
};

TEST_F(PurchaseTest, TheStoreGetsAConfirmationAfterTheServerHasDelivered) {
    Buy(*Gold);
    EXPECT_EQ(Store().Wanted, std::vector{Gold->Id});
    Store().Charge(Gold->Id, "t1");
    Settle();
    EXPECT_TRUE(Store().Confirmed.empty());
    EXPECT_EQ(Answer(Delivered(500)),
              R"(POST /api/shop/purchase {"PurchaseProperties":{"receiptData":"{\"ProductId\" : \")" +
                  Gold->Id + R"(\",\"Store\":\"Test\"}"},"Context":null})");
    EXPECT_EQ(Player->Resources.Money(), (Money{500, 0}));
    EXPECT_EQ(Store().Confirmed, std::vector<std::string>{"t1"});
    EXPECT_EQ(Results, std::vector{true});
}

/// A store fails, for example, if the game was started without a network.
TEST_F(PurchaseTest, AStoreThatHasFailedIsAskedAgainAfterEachLogin) {
    using enum platform::StoreProblem;
    for (const auto problem : {Unavailable, NoProducts, UnknownApplication}) {
        OpenShop(problem);
        EXPECT_FALSE(TheShop->Purchases.ArePurchasesSupported());
        Store().TimesAsked = 0;
        LogIn();
        EXPECT_EQ(Store().TimesAsked, 1);
        LogIn();
        EXPECT_EQ(Store().TimesAsked, 1) << "it has not answered yet";
        Store().NotInitialized.Raise(problem);
        EXPECT_EQ(Store().TimesAsked, 2);
        Store().Initialized.Raise();
        EXPECT_TRUE(TheShop->Purchases.ArePurchasesSupported());
        EXPECT_TRUE(Find(ShopProductType::Resource, ".somecoins"));
        LogIn();
        EXPECT_EQ(Store().TimesAsked, 2);
    }
}

TEST_F(PurchaseTest, APaymentThatTheServerDeliveredBeforeIsOnlyConfirmed) {
    Buy(*Gold);
    Store().Charge(Gold->Id, "t1");
    Refuse(int(networking::ApiErrorCode::PaymentTransactionExists));
    EXPECT_EQ(Store().Confirmed, std::vector<std::string>{"t1"});
    EXPECT_EQ(Results, std::vector{false});
    EXPECT_EQ(Player->Resources.Money(), Money());
}

TEST_F(PurchaseTest, EachPaymentIsLoggedOnceInAnalytics) {
    using enum networking::ApiErrorCode;
    const AnalyticsListener analytics;
    const auto pay = [&](const char* id) { Store().Charge(Gold->Id, id); };
    pay("delivered");
    Answer(Delivered(100));
    pay("doubted");
    Refuse(int(InvalidPaymentReceipt));
    pay("delivered before the game was killed");
    Refuse(int(PaymentTransactionExists));
    TheShop->Purchases.Restore([](bool) {});
    pay("bought on another device");
    Refuse(int(PaymentTransactionExists));
    pay("doubted");
    Refuse(int(PaymentTransactionExists));
    EXPECT_EQ(analytics.Paid,
              (std::vector<std::string>{"delivered", "delivered before the game was killed", "doubted"}));
}

/// A store that has not received the confirmation reports the payment again.
TEST_F(PurchaseTest, APaymentReportedAgainIsOnlyConfirmedAgain) {
    const AnalyticsListener analytics;
    const auto bring = [&] {
        for (int i = 0; i < 3; ++i) Store().Charge(Gold->Id, "t1");
    };
    Buy(*Gold);
    bring();
    Answer(Delivered(500));
    bring();
    Settle();
    EXPECT_EQ(Http.Requests.size(), 1u);
    EXPECT_EQ(Store().Confirmed, std::vector<std::string>(4, "t1"));
    OpenShop();
    bring();
    LogIn();
    Refuse(int(networking::ApiErrorCode::PaymentTransactionExists));
    bring();
    Settle();
    EXPECT_EQ(Http.Requests.size(), 2u) << "a new game asks once more: the server knows best";
    EXPECT_EQ(Store().Confirmed, std::vector<std::string>(8, "t1"));
    EXPECT_EQ(analytics.Paid, std::vector<std::string>{"t1"});
    EXPECT_FALSE(TheShop->PurchaseNews.ShowNews());
}

TEST_F(PurchaseTest, BuyingAProductAgainWaitsForItsNewPayment) {
    Buy(*Gold);
    Store().Charge(Gold->Id, "t1");
    Answer(Delivered(100));
    Buy(*Gold);
    Store().Charge(Gold->Id, "t1");
    EXPECT_EQ(Results, std::vector{true});
    Store().Charge(Gold->Id, "t2");
    Answer(Delivered(200));
    EXPECT_EQ(Results, (std::vector{true, true}));
    Buy(*Gold);
    Store().Charge(Gold->Id, "t2");
    for (int second = 0; second < 61; ++second) Step(1);
    EXPECT_EQ(Results, (std::vector{true, true, false})) << "it was all that the store had to say";
}

TEST_F(PurchaseTest, ARestoredPurchaseKnownToTheServerShowsNoMessage) {
    TheShop->Purchases.Restore([](bool) {});
    Store().Charge(Gold->Id, "bought on another device");
    Refuse(int(networking::ApiErrorCode::PaymentTransactionExists));
    EXPECT_FALSE(TheShop->PurchaseNews.ShowNews());
}

TEST_F(PurchaseTest, ADoubtedReceiptIsNotConfirmedAndSentAgainOnlyWhenRestored) {
    const int doubt = int(networking::ApiErrorCode::InvalidPaymentReceipt);
    Buy(*Gold);
    Store().Charge(Gold->Id, "t1");
    Refuse(doubt);
    EXPECT_EQ(Results, std::vector{false});
    Store().Charge(Gold->Id, "t1");
    Settle();
    EXPECT_EQ(Http.Requests.size(), 1u) << "each refusal would cause a new login";
    TheShop->Purchases.Restore([](bool) {});
    Store().Charge(Gold->Id, "t1");
    Refuse(doubt);
    EXPECT_TRUE(Store().Confirmed.empty());
}

TEST_F(PurchaseTest, BuyingAProductAgainSendsItsDoubtedReceiptAgain) {
    Buy(*Gold);
    Store().Charge(Gold->Id, "t1");
    Refuse(int(networking::ApiErrorCode::InvalidPaymentReceipt));
    Buy(*Gold);
    Store().Charge(Gold->Id, "t1");  // the store reports the open payment instead of charging again
    Answer(Delivered(100));
    EXPECT_EQ(Results, (std::vector{false, true}));
    EXPECT_EQ(Store().Confirmed, std::vector<std::string>{"t1"});
}

TEST_F(PurchaseTest, OnlyOnePurchaseCanRunAtATime) {
    const auto other = Find(ShopProductType::Resource, ".bunchofcoins");
    Buy(*Gold);
    Buy(*other);
    EXPECT_EQ(Results, std::vector{false});
    EXPECT_FALSE(TheShop->Purchases.Buy(Gold->Id, {}));
    EXPECT_EQ(Results.size(), 1u) << "the first one goes on";
    EXPECT_EQ(Store().Wanted.size(), 1u);
    Store().Refused.Raise(Gold->Id, platform::PurchaseProblem::UserCancelled);
    Buy(*other);
    EXPECT_EQ(Store().Wanted.back(), other->Id);
}

TEST_F(PurchaseTest, ALoginInBetweenSendsTheReceiptAgain) {
    Buy(*Gold);
    Store().Charge(Gold->Id, "t1");
    Settle();
    Client.BeginLogin();
    LogIn();
    Answer(Delivered(400));  // arrives after the login and is ignored
    EXPECT_TRUE(Results.empty());
    Answer(Delivered(500));
    EXPECT_EQ(Results, std::vector{true});
}

/// If the receipt were sent twice, the second answer would say that the payment is known already.
TEST_F(PurchaseTest, AReceiptThatWaitsBehindALoginIsSentOnce) {
    Buy(*Gold);
    Client.BeginLogin();
    Store().Charge(Gold->Id, "t1");
    LogIn();
    Answer(Delivered(500));
    EXPECT_EQ(Results, std::vector{true});
    EXPECT_EQ(Player->Resources.Money(), (Money{500, 0}));
    EXPECT_EQ(Http.Requests.size(), 1u);
}

TEST_F(PurchaseTest, AnOldPaymentOfTheSameProductDoesNotCompleteTheNewPurchase) {
    Store().Charge(Gold->Id, "left");
    Settle();
    const auto context = New<InAppPurchaseRookieContext>();
    context->RookieIndex = 3;
    dynamic_cast<InAppPurchaseProduct&>(*Gold).Context = context;
    Buy(*Gold);
    EXPECT_EQ(Answer(Delivered(100)).find("RookieIndex"), std::string::npos);
    EXPECT_TRUE(Results.empty()) << "the store has not even charged it";
    Store().Charge(Gold->Id, "bought");
    EXPECT_NE(Answer(Delivered(200)).find(R"("RookieIndex":3)"), std::string::npos);
    EXPECT_EQ(Results, std::vector{true});
    EXPECT_EQ(Store().Confirmed, (std::vector<std::string>{"left", "bought"}));
}

/// These payments were charged before the game ended.
TEST_F(ShopTest, PaymentsOfAnEarlierRunAreDeliveredOneByOneAfterTheLogin) {
    const std::string id = "com.lumbrook.kestrova.somecoins";
    Store().Charge("com.lumbrook.kestrova.soldnolonger", "t1");
    Store().Charge(id, "t2");
    Store().Charge("com.lumbrook.kestrova.soldnolonger", "t1");  // the store reports it twice
    Settle();
    EXPECT_TRUE(Http.Requests.empty());
    LogIn();
    Settle();
    EXPECT_EQ(Http.Requests.size(), 1u);
    Answer(Delivered(100));
    Answer(Delivered(200));
    EXPECT_EQ(Store().Confirmed, (std::vector<std::string>{"t1", "t2"}));
    EXPECT_EQ(Http.Requests.size(), 2u);
}

TEST(StoreListing, TitlesAndCurrenciesOnlyHaveLettersOfTheGamesFonts) {
    const PurchaseRepresentationData listed(
        {.Id = "a", .Title = "Gold Pack (Game)", .Price = Decimal(5), .Currency = "\u20BD"});
    EXPECT_EQ(listed.Title, "Gold Pack ");
    EXPECT_EQ(listed.FormatedPrice, "5 RUB");
}

/// Which gold multipliers and packages a player sees depends on what he has bought.
TEST_F(ShopTest, TheOfferedGoldDependsOnEarlierPurchases) {
    const auto visit = [&](int purchases, const char* dollars, double multiplier) {
        const auto dto = networking::WirePlayer();
        dto->IAPCount = purchases;
        Parse(dollars, dto->IAPTotalUSD);
        dto->GoldMultiplier = multiplier;
        LogIn(dto);
        return Names(ShopProductType::Resource);
    };
    const std::string
        gold = "bunchofcoins pileofcoins boxofcoins chestofcoins",
        rest =
            " - Allowance Salary SafeDeposit BankLoan - StarsPacket StarsBag StarsBox StarsChest "
            "TonsOfStars - SoldierExpPacket SoldierExpBag SoldierExpChest TonsOfSoldierExp -";
    const std::string all = "goldcoin1 goldcoin2 goldcoin3 ";
    EXPECT_EQ(visit(0, "0", 1), all + "somecoins " + gold + " tonsofcoins" + rest);
    IsProduction = true;
    EXPECT_EQ(visit(0, "0", 1), all + "somecoins " + gold + rest)
        << "the most expensive package appears only after a purchase";
    EXPECT_EQ(visit(1, "4.99", 1),
              all + "tonsofcoins chestofcoins boxofcoins pileofcoins bunchofcoins" + rest)
        << "payers see large packages first and no tiny ones";
    EXPECT_EQ(visit(1, "9.99", 2), "goldcoin3 somecoins " + gold + rest) << "only a multiplier was bought";
    EXPECT_EQ(visit(2, "14.98", 2), "goldcoin3 somecoins " + gold + rest) << "one after the other";
    EXPECT_EQ(visit(2, "11.98", 2),
              "goldcoin3 tonsofcoins chestofcoins boxofcoins pileofcoins bunchofcoins" + rest);
}

}  // namespace
}  // namespace kestrova::shop

#include "foundation/constants.h"
#include "foundation/game/chest_qualities.h"
#include "foundation/game/soldier_classes.h"
#include "model/player/player.h"
#include "networking/dto/shop_dto.h"
#include "platform/emulated.h"
#include "scene/scene_loading_controller.h"
#include "shop/information/popup_shop_product_info.h"
#include "shop/information/product_information.h"
#include "shop/shop.h"
#include "tests/analytics/analytics_listener.h"
#include "tests/shop/scripted_store.h"
#include "tests/startup/startup_fixture.h"
#include "ui/hints/ui_hint.h"
#include "ui/popups/open_popups.h"
#include "ui/popups/popup_confirm.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/videos.h"
#include "ui/text/loc.h"

namespace kestrova::shop {
namespace {

using configuration::InAppPurchaseContentType;
using local_server::FaultKind;

constexpr const char* confirmation = "POST /api/shop/purchase";

struct Mishap {
    const char* Name;
    local_server::Fault Fault;
};

/// The store has charged the player, and then the request that delivers the product fails in some way.
class PaymentsEndToEnd : public startup::StartupTest {
protected:
    PaymentsEndToEnd() : StartupTest(local_server::StartPreset::Late) {
        ThisPlatform.Store = platform::MakeEmulatedStore(*ThisPlatform.Files);
    }

    static int Count() {
        const auto& player = model::ThePlayer();
        const Money money = player.Resources.Money();
        return money.Real + money.Virtual + player.Resources.SkillPoints() +
               player.Inventory.GetItemsCount() + int(player.Army.Soldiers().size());
    }
    static std::shared_ptr<ShopProduct> Find(InAppPurchaseContentType content) {
        for (const auto type : {ShopProductType::Resource, ShopProductType::Chest, ShopProductType::Offer})
            for (const auto& each : TheShop().GetShopProducts(type))
                if (const auto* const product = dynamic_cast<const InAppPurchaseProduct*>(each.get());
                    product && product->Purchase.ContentType == content)
                    return each;
        return TheShop().GetRookieAcquiringProduct(SoldierClass::Ravolt);
    }
    static platform::StoreTransaction PaymentOf(const std::string& product, const std::string& id) {
        return {.ProductId = product,
                .Id = id,
                .Receipt =
                    R"({"Store":"Emulated","TransactionID":")" + id + R"(","Payload":")" + product + R"("})"};
    }
    static std::string Message() { return ui::PopupManager::GetPopup<ui::PopupConfirm>()->Message->Text; }
    bool End(const std::vector<bool>& ends) {
        return ConfirmsMessagesUntil([&] { return !ends.empty(); });
    }
};

TEST_F(PaymentsEndToEnd, BoughtGoldIsDeliveredEvenIfTheRequestQueueIsFull) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ASSERT_TRUE(RunsUntil([] { return TheShop().Purchases.ArePurchasesSupported(); }));
    auto& player = model::ThePlayer();
    const int before = player.Resources.Money().Real;
    Http->Delay = 5;
    player.StrongBox.Collect();
    Step();
    Http->Delay = 0;  // the requests after the first one are fast
    for (std::size_t i = 0; i < networking::RestClient::MAX_OPERATIONS_IN_QUEUE; ++i)
        player.StrongBox.Collect();
    std::vector<bool> ends;
    Find(InAppPurchaseContentType::Gold)->Acquire([&](bool isAcquired) { ends.push_back(isAcquired); });
    EXPECT_TRUE(End(ends));
    EXPECT_EQ(ends, std::vector{true});
    EXPECT_GT(player.Resources.Money().Real, before);
}

struct FaultyPaymentsEndToEnd : PaymentsEndToEnd, testing::WithParamInterface<Mishap> {};

TEST_P(FaultyPaymentsEndToEnd, ThePurchaseIsDeliveredOnceAndShown) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ASSERT_TRUE(RunsUntil([] { return TheShop().Purchases.ArePurchasesSupported(); }));
    using enum InAppPurchaseContentType;
    for (const auto content : {Gold, OfficerPack, SupplyPack, Offer, LegendarySoldier, GoldMultiplier}) {
        SCOPED_TRACE(EnumName(content));
        const auto product = Find(content);
        ASSERT_TRUE(product);
        const int before = Count();
        Server.AddFault(GetParam().Fault);
        std::vector<bool> ends;
        for (int taps = 0; taps < 2; ++taps)
            product->Acquire([&](bool isAcquired) { ends.push_back(isAcquired); });
        ASSERT_TRUE(End(ends));
        Step(1);
        EXPECT_EQ(ends, std::vector{true});
        const int after = Count();
        if (content == GoldMultiplier) EXPECT_TRUE(model::ThePlayer().RevenueMultiplier.IsMultiply());
        else EXPECT_GT(after, before);
        ASSERT_TRUE(LogsInAgain());
        EXPECT_EQ(Count(), after);
    }
    EXPECT_EQ(ThisPlatform.Files->Read("EmulatedStore.json"), "[]");
}

INSTANTIATE_TEST_SUITE_P(
    Mishaps, FaultyPaymentsEndToEnd,
    testing::Values(
        Mishap{"ExpiredSession", {.Match = confirmation, .Kind = FaultKind::Status, .Value = 401}},
        Mishap{"ServerError", {.Match = confirmation, .Kind = FaultKind::Status, .Value = 500}},
        Mishap{"Busy", {.Match = confirmation, .Kind = FaultKind::Status, .Value = 503}},
        Mishap{"UnknownRefusal", {.Match = confirmation, .Kind = FaultKind::Code, .Value = 172, .Times = 2}},
        Mishap{"LostAnswer", {.Match = confirmation, .Kind = FaultKind::Drop}}),
    [](const auto& each) { return each.param.Name; });

/// A payment may take days. Until then the server refuses the receipt.
TEST_F(PaymentsEndToEnd, ARefusedReceiptDoesNotKeepThePlayerOutOfTheGame) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ASSERT_TRUE(RunsUntil([] { return TheShop().Purchases.ArePurchasesSupported(); }));
    Server.AddFault({.Match = confirmation, .Kind = FaultKind::Code, .Value = 172, .Times = 1000});
    std::vector<bool> ends;
    Find(InAppPurchaseContentType::Gold)->Acquire([&](bool isAcquired) { ends.push_back(isAcquired); });
    ASSERT_TRUE(End(ends));
    EXPECT_EQ(ends, std::vector{false});
    EXPECT_TRUE(ui::PopupManager::IsPopupActive<ui::PopupConfirm>())
        << "the player reads what happened to the payment";
    const int logins = RequestCount(Login);
    Step(5);
    EXPECT_EQ(RequestCount(Login), logins);
    GameContext::Get<model::IGame>().RefreshState();
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(Login) > logins && IsInputFree(); }));
    EXPECT_TRUE(ui::PopupManager::IsPopupActive<ui::PopupConfirm>()) << "a login doesn't close a message";
    EXPECT_NE(ThisPlatform.Files->Read("EmulatedStore.json"), "[]") << "the store brings it again";
}

/// The server has delivered the product, and the login after the error has brought it.
TEST_F(PaymentsEndToEnd, AfterAnUnreadableAnswerAMessageConfirmsThePurchase) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ASSERT_TRUE(RunsUntil([] { return TheShop().Purchases.ArePurchasesSupported(); }));
    Http->DamageAnswer = [](std::string& answer) {
        const bool isDelivery = answer.find("IAPTotalUSD") != answer.npos;
        if (isDelivery) answer.resize(answer.size() / 2);
        return isDelivery;
    };
    const int before = Count();
    std::vector<bool> ends;
    Find(InAppPurchaseContentType::Gold)->Acquire([&](bool isAcquired) { ends.push_back(isAcquired); });
    ASSERT_TRUE(End(ends));
    EXPECT_GT(Count(), before);
    EXPECT_TRUE(ui::PopupManager::IsPopupActive<ui::PopupConfirm>());
    EXPECT_EQ(ThisPlatform.Files->Read("EmulatedStore.json"), "[]");
}

/// The login is answered before the receipt arrives, so its profile lacks the gold.
TEST_F(PaymentsEndToEnd, BoughtGoldIsShownEvenIfALoginOvertakesItsReceipt) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ASSERT_TRUE(RunsUntil([] { return TheShop().Purchases.ArePurchasesSupported(); }));
    networking::PurchaseRequestDTO receipt;
    Connection links = ThisPlatform.Store->Charged.Connect([&](const platform::StoreTransaction& paid) {
        receipt.PurchaseProperties.Add(Constants::PurchaseRequestKeyReceiptData, GetReceiptData(paid));
        GameContext::Get<model::IGame>().RefreshState();
    });
    links += model::ThePlayer().Authorization.LoginSucceeded.Once([&] {
        Server.Handle({.Verb = "POST",
                       .Path = "/api/shop/purchase",
                       .Token = Services->Server.AuthToken,
                       .Body = ToJson(receipt)});
    });
    const int before = Count();
    std::vector<bool> ends;
    Find(InAppPurchaseContentType::Gold)->Acquire([&](bool isAcquired) { ends.push_back(isAcquired); });
    ASSERT_TRUE(End(ends));
    EXPECT_GT(Count(), before);
    EXPECT_TRUE(ui::PopupManager::IsPopupActive<ui::PopupConfirm>())
        << "the player reads that the gold has arrived";
}

/// The request that waits for the login is answered first, with a profile from before the payment.
TEST_F(PaymentsEndToEnd, ABoughtChestIsShownEvenIfAnOlderRequestIsRepeatedFirst) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ASSERT_TRUE(RunsUntil([] { return TheShop().Purchases.ArePurchasesSupported(); }));
    constexpr const char* supply = "POST /api/chests/supply";
    Server.AddFault({.Match = supply, .Kind = FaultKind::Drop});
    Server.AddFault({.Match = supply, .Kind = FaultKind::Status, .Value = 401});
    auto& player = model::ThePlayer();
    const int before = player.Inventory.GetItemsCount(ChestQuality::OfficerPack);
    const std::string provider = player.ChestProgress.Providers().front().Id();
    player.ChestProgress.SupplyChests(provider);
    bool hasPaid = false;
    const Connection link = ThisPlatform.Store->Charged.Connect([&] { hasPaid = true; });
    std::vector<bool> ends;
    Find(InAppPurchaseContentType::OfficerPack)->Acquire([&](bool isAcquired) {
        ends.push_back(isAcquired);
    });
    ASSERT_TRUE(RunsUntil([&] { return hasPaid; }));
    ASSERT_TRUE(End(ends));
    Step(1);
    EXPECT_GT(player.Inventory.GetItemsCount(ChestQuality::OfficerPack), before);
}

/// For example because a parent has to agree, or because of a payment in cash.
TEST_F(PaymentsEndToEnd, APendingPaymentDoesNotBlockThePlayerAndIsDeliveredOnce) {
    constexpr double paymentSeconds = 15;
    ThisPlatform.Store = platform::MakeEmulatedStore(*ThisPlatform.Files, paymentSeconds);
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ASSERT_TRUE(RunsUntil([] { return TheShop().Purchases.ArePurchasesSupported(); }));
    const std::string underWay = ui::Loc::GetTranslation("PopupConfirm", "PaymentPendingText");
    const int before = Count();
    for (int taps = 0; taps < 2; ++taps) {  // the store refuses the second attempt while the first is pending
        std::vector<bool> ends;
        Find(InAppPurchaseContentType::Gold)->Acquire([&](bool isAcquired) { ends.push_back(isAcquired); });
        ASSERT_TRUE(End(ends));
        EXPECT_EQ(ends, std::vector{false});
        EXPECT_TRUE(ui::PopupManager::IsPopupActive<ui::PopupConfirm>());
        EXPECT_EQ(Message(), underWay);
        ui::PopupManager::HideActivePopups();
    }
    EXPECT_EQ(Count(), before);
    ASSERT_TRUE(RunsUntil([&] { return Count() > before; }));
    const int after = Count();
    ASSERT_TRUE(LogsInAgain());
    EXPECT_EQ(Count(), after);
    EXPECT_EQ(ThisPlatform.Files->Read("EmulatedStore.json"), "[]");
}

TEST_F(PaymentsEndToEnd, TheMessageAboutAPendingPaymentAppearsAfterASceneChange) {
    ThisPlatform.Store = std::make_unique<platform::ScriptedStore>();
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    scene::SceneLoadingController::Instance()->LoadScene(SceneName::MilitaryBase);
    ASSERT_TRUE(RunsUntil([] { return !ui::PopupManager::Instance(); }));
    ThisPlatform.Store->Deferred.Raise("com.lumbrook.kestrova.somecoins");
    EXPECT_TRUE(RunsUntil(
        [] { return ui::PopupManager::Instance() && ui::PopupManager::IsPopupActive<ui::PopupConfirm>(); }));
}

/// The payments were made before a restart or have taken very long.
TEST_F(PaymentsEndToEnd, LatePurchasesAreNamedInOneMessageAndTheNewSoldierIsShown) {
    ThisPlatform.Store = std::make_unique<platform::ScriptedStore>();
    auto& store = dynamic_cast<platform::ScriptedStore&>(*ThisPlatform.Store);
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    std::vector<SoldierClass> greeted;
    const Connection greeting = model::ThePlayer().Army.SoldierRecruited.Connect(
        [&](const model::Soldier& soldier) { greeted.push_back(soldier.Data().Class); });
    Server.AddFault({.Match = confirmation, .Kind = FaultKind::Drop});
    store.Charged.Raise(PaymentOf("com.lumbrook.kestrova.offer.veteranoffer", "sniper"));
    store.Charged.Raise(PaymentOf("com.lumbrook.kestrova.somecoins", "gold"));
    const auto& message = *ui::PopupManager::GetPopup<ui::PopupConfirm>();
    ASSERT_TRUE(RunsUntil([&] {
        if (Popups().Notification->IsActive()) Tap(*Popups().Notification->AcceptButton);
        if (!message.IsActive()) ui::PopupManager::HideActivePopups();  // offers open by themselves
        return store.Confirmed.size() == 2 && message.IsActive();
    }));
    EXPECT_EQ(store.Confirmed, (std::vector<std::string>{"sniper", "gold"}));
    for (const char* const name : {"offer.veteranoffer", "somecoins"})
        EXPECT_NE(message.Message->Text.find(ui::Loc::GetTranslation("ProductInfo", name)),
                  std::string::npos);
    EXPECT_TRUE(greeted.empty());
    Tap(*message.YesButton);
    EXPECT_EQ(greeted, std::vector{SoldierClass::Sniper});
    EXPECT_FALSE(TheShop().PurchaseNews.ShowNews());
}

TEST_F(PaymentsEndToEnd, TheMessageAboutALatePurchaseAppearsEvenWhileThePlayerTaps) {
    ThisPlatform.Store = std::make_unique<platform::ScriptedStore>();
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    for (int i = 0; i < 50; ++i) {  // dismisses the popups that open with the base
        ui::PopupManager::HideActivePopups();
        Step(0.1);
    }
    Hand.Tap({640, 200});
    ThisPlatform.Store->Charged.Raise(PaymentOf("com.lumbrook.kestrova.somecoins", "late"));
    ASSERT_TRUE(RunsUntil([] { return TheShop().PurchaseNews.HasAny(); }));
    for (int i = 0; i < 20; ++i) Step(0.05);
    EXPECT_TRUE(ui::PopupManager::IsPopupActive<ui::PopupConfirm>())
        << "the message must not wait until the player stops tapping";
}

/// The game was killed before the server could answer, and now the answer is slow.
TEST_F(PaymentsEndToEnd, NoOfferOpensBeforeALatePurchaseIsDelivered) {
    ThisPlatform.Store = std::make_unique<platform::ScriptedStore>();
    Open();
    ASSERT_TRUE(
        RunsUntil([] { return GameContext::Find<model::Player>() && model::ThePlayer().IsLoggedIn(); }));
    ThisPlatform.Store->Initialized.Raise();
    Http->Delay = 10;
    ThisPlatform.Store->Charged.Raise(PaymentOf("com.lumbrook.kestrova.somecoins", "left"));
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_TRUE(TheShop().PurchaseDelivery.IsUnderWay());
    ASSERT_TRUE(RunsUntil([] { return ui::IsAnyPopupOpen(); }));
    ASSERT_TRUE(ui::PopupManager::IsPopupActive<ui::PopupConfirm>());
    EXPECT_NE(Message().find(ui::Loc::GetTranslation("ProductInfo", "somecoins")), std::string::npos);
}

/// If the player cancels or the payment fails, the popup must still be open.
TEST_F(PaymentsEndToEnd, AnInformationPopupStaysOpenUntilTheStoreHasCharged) {
    ThisPlatform.Store = std::make_unique<platform::ScriptedStore>();
    auto& store = dynamic_cast<platform::ScriptedStore&>(*ThisPlatform.Store);
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    store.Initialized.Raise();
    const auto pack = Find(InAppPurchaseContentType::OfficerPack);
    ASSERT_TRUE(pack);
    ShowProductInfo(pack);
    const auto window = ui::PopupManager::GetPopup<PopupShopProductInfo>();
    const auto pay = [&] { Tap(*window->Card->BuyButton->Object().Get<Button>()); };
    using enum platform::PurchaseProblem;
    const std::pair<platform::PurchaseProblem, const char*> refusals[] = {
        {UserCancelled, nullptr},
        {PaymentDeclined, "PaymentRefusedText"},
        {DuplicateTransaction, "PaymentDoubtedText"}};  // the product may have been paid before
    for (const auto& [problem, text] : refusals) {
        Step(1);
        pay();
        EXPECT_FALSE(IsInputFree());
        store.Refused.Raise(pack->Id, problem);
        EXPECT_TRUE(RunsUntil(IsInputFree));
        EXPECT_TRUE(window->IsActive());
        EXPECT_EQ(ui::PopupManager::IsPopupActive<ui::PopupConfirm>(), text != nullptr);
        if (!text) continue;
        EXPECT_EQ(Message(), ui::Loc::GetTranslation("PopupConfirm", text));
        Tap(*ui::PopupManager::GetPopup<ui::PopupConfirm>()->YesButton);
    }
    Step(1);
    pay();
    store.Charged.Raise(PaymentOf(pack->Id, "paid"));
    EXPECT_TRUE(RunsUntil([&] { return !window->IsActive(); }));
}

/// An earlier run of the game was killed before it confirmed the payment. The server has delivered it already.
TEST_F(PaymentsEndToEnd, ARefusedOldReceiptDoesNotDropTheRequestsBehindIt) {
    ThisPlatform.Store = std::make_unique<platform::ScriptedStore>();
    auto& store = dynamic_cast<platform::ScriptedStore&>(*ThisPlatform.Store);
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    store.Initialized.Raise();
    Server.AdvanceClock(TimeSpan::Hours(5));
    ASSERT_TRUE(LogsInAgain());
    auto& player = model::ThePlayer();
    Server.AddFault({.Match = confirmation, .Kind = FaultKind::Code, .Value = 171});
    Http->Delay = 0.5;
    store.Charged.Raise(
        {.ProductId = Find(InAppPurchaseContentType::Gold)->Id, .Id = "old", .Receipt = "{}"});
    player.StrongBox.Collect();
    ASSERT_TRUE(RunsUntil([&] { return !Services->RestClient.IsWaiting(); }));
    const int shown = player.Resources.Money().Virtual;
    EXPECT_EQ(RequestCount("PUT /api/players/strongbox/clean"), 1);
    ASSERT_TRUE(LogsInAgain());
    EXPECT_EQ(player.Resources.Money().Virtual, shown);
}

constexpr const char* claim = "POST /api/ads/reward";

class FaultyVideosEndToEnd : public FaultyPaymentsEndToEnd {
protected:
    FaultyVideosEndToEnd() { ThisPlatform.Adverts = platform::MakeEmulatedAdverts(); }
};

/// A player who has watched the whole video must get the reward.
TEST_P(FaultyVideosEndToEnd, TheRewardOfAVideoArrivesOnce) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ASSERT_TRUE(RunsUntil([] { return ui::CanShowVideoAd(AdPlacement::CashInShop); }));
    const auto cash = [] { return model::ThePlayer().Resources.Money().Virtual; };
    const int before = cash();
    Server.AddFault(GetParam().Fault);
    std::vector<bool> ends;
    ui::ShowRewardVideo(AdPlacement::CashInShop, {int(ResourceType::Cash), 150},
                        [&](bool isRewarded) { ends.push_back(isRewarded); });
    ASSERT_TRUE(End(ends));
    Step(1);
    const bool isRefused = GetParam().Fault.Value == 500;
    EXPECT_EQ(ends, std::vector{!isRefused});
    EXPECT_EQ(cash(), before + (isRefused ? 0 : 150));
}

INSTANTIATE_TEST_SUITE_P(
    Mishaps, FaultyVideosEndToEnd,
    testing::Values(Mishap{"ExpiredSession", {.Match = claim, .Kind = FaultKind::Status, .Value = 401}},
                    Mishap{"ServerError", {.Match = claim, .Kind = FaultKind::Status, .Value = 500}},
                    Mishap{"Busy", {.Match = claim, .Kind = FaultKind::Status, .Value = 503}},
                    Mishap{"LostAnswer", {.Match = claim, .Kind = FaultKind::Drop}}),
    [](const auto& each) { return each.param.Name; });

class VideosEndToEnd : public PaymentsEndToEnd {
protected:
    using enum platform::VideoEvent;

    bool IsVideoReady() {
        return RunsUntil([] { return IsInputFree() && ui::CanShowVideoAd(AdPlacement::CashInShop); });
    }
    void ShowVideo() {
        before_ = Cash();
        Ends.clear();
        ui::ShowRewardVideo(AdPlacement::CashInShop, {int(ResourceType::Cash), 150},
                            [this](bool isRewarded) { Ends.push_back(isRewarded); });
    }
    /// Waits for the end of the video, and checks that game and server have given the reward once or not at all.
    void ExpectReward(bool isRewarded) {
        ASSERT_TRUE(End(Ends));
        Step(1);
        EXPECT_EQ(Ends, std::vector{isRewarded});
        const int expected = before_ + (isRewarded ? 150 : 0);
        EXPECT_EQ(Cash(), expected);
        ASSERT_TRUE(LogsInAgain());
        EXPECT_EQ(Cash(), expected);
    }
    static int Cash() { return model::ThePlayer().Resources.Money().Virtual; }
    std::vector<bool> Ends;

private:
    int before_ = 0;
};

TEST_F(VideosEndToEnd, AWatchedVideoIsRewardedOnceHoweverTheServiceReportsIt) {
    const struct {
        const char* Name;
        std::vector<platform::VideoReport> Reports;
        bool IsRewarded;
    } cases[] = {
        {"closed first", {{3, Closed}, {4.5, Watched}}, true},
        {"everything twice", {{3, Watched}, {3, Closed}, {3.5, Closed}, {4, Watched}}, true},
        {"closed early", {{1, Closed}}, false},
        {"never closed", {{3, Watched}}, true},
        {"nothing", {}, false},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.Name);
        ThisPlatform.Adverts = platform::MakeEmulatedAdverts(each.Reports);
        Open();
        ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
        ASSERT_TRUE(IsVideoReady());
        ShowVideo();
        if (each.Reports.empty()) Step(90);
        ExpectReward(each.IsRewarded);
    }
}

TEST_F(VideosEndToEnd, ThePlayerReadsThatNoVideoCanBeShown) {
    ThisPlatform.Adverts = platform::MakeEmulatedAdverts();
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ASSERT_TRUE(IsVideoReady());
    ShowVideo();
    ThisPlatform.Adverts->NotShown.Raise("a broken file");
    EXPECT_TRUE(RunsUntil([this] {
        return std::ranges::any_of(Game.FindAll<ui::UIHint>(), [](const auto& each) {
            return each->Words().Text == ui::Loc::GetTranslation("Hints", "RewardedVideoNotAvailable");
        });
    }));
}

/// While a video runs, the service may report once more that the one before was closed.
TEST_F(VideosEndToEnd, AVideoThatOnlySeemedToBeClosedIsRewardedOnce) {
    ThisPlatform.Adverts = platform::MakeEmulatedAdverts({{1, Closed}, {5, Watched}, {6, Watched}});
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ASSERT_TRUE(IsVideoReady());
    const int before = Cash();
    ShowVideo();
    ASSERT_TRUE(End(Ends));
    EXPECT_EQ(Cash(), before);
    EXPECT_TRUE(RunsUntil([&] { return Cash() != before; }));
    for (int i = 0; i < 40; ++i) Step(0.05);
    EXPECT_EQ(Cash(), before + 150);
    EXPECT_EQ(Ends, std::vector{false});
}

/// When the player returns from a long video, the game logs in again. The advert service reports the video after this
/// login, right before it, or so early that the server has already given the reward.
TEST_F(VideosEndToEnd, TheRewardOfALongVideoSurvivesTheLoginOnTheReturn) {
    ManualClock clock(UtcNow());
    ThisPlatform.Adverts = platform::MakeEmulatedAdverts();
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    const auto comeBack = [&] {
        clock.Now = clock.Now + TimeSpan::Seconds(151);
        Game.FocusChanged.Raise(true);
    };
    for (const char* const moment : {"reported afterwards", "requested", "on its way"}) {
        SCOPED_TRACE(moment);
        ASSERT_TRUE(IsVideoReady());
        Http->RequestLog.clear();
        ShowVideo();
        Game.FocusChanged.Raise(false);
        Connection link;
        if (moment == std::string("reported afterwards")) comeBack();
        if (moment == std::string("requested")) link = ThisPlatform.Adverts->Watched.Connect(comeBack);
        if (moment == std::string("on its way")) {
            Http->Delay = 8;
            for (int i = 0;
                 i < 100 && !std::ranges::count_if(
                                Http->RequestLog, [](const auto& each) { return each.starts_with(claim); });
                 ++i)
                Step(0.05);
            Step(0.05);  // the server executes the request
            Http->Delay = 0;
            comeBack();
        }
        ExpectReward(true);
    }
}

/// The video is reported as watched while the game logs in to another account, or afterwards.
TEST_F(VideosEndToEnd, NoOtherAccountGetsTheReward) {
    for (const double seconds : {0.3, 4.0}) {
        SCOPED_TRACE(seconds);
        ThisPlatform.Adverts = platform::MakeEmulatedAdverts({{seconds, Watched}});
        Open();
        ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
        ASSERT_TRUE(IsVideoReady());
        Http->RequestLog.clear();
        ShowVideo();
        Http->DamageAnswer = [](std::string& answer) {
            const std::size_t token = answer.find("\"AuthToken\"");
            if (token == answer.npos) return false;
            constexpr std::string_view id = R"("Id":")";
            answer.insert(answer.rfind(id, token) + id.size(), "another");
            return true;
        };
        Http->Delay = 1;
        GameContext::Get<model::IGame>().RefreshState();
        ASSERT_TRUE(End(Ends));
        Http->Delay = 0;
        EXPECT_TRUE(model::ThePlayer().Id().starts_with("another"));
        EXPECT_EQ(Ends, std::vector{false});
        for (const std::string& each : Http->RequestLog) EXPECT_FALSE(each.starts_with(claim)) << each;
    }
}

TEST_F(VideosEndToEnd, AnalyticsHearHowLongAShortenedWoundWouldHaveLasted) {
    ThisPlatform.Adverts = platform::MakeEmulatedAdverts();
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    const auto& army = model::ThePlayer().Army.Soldiers();
    const auto wounded = std::ranges::find(army, SoldierState::Healing, &model::Soldier::State);
    ASSERT_NE(wounded, army.end());
    const int seconds = int((*wounded)->Data().Wound->Duration().TotalSeconds());
    ASSERT_GT(seconds, 60);
    std::vector<std::string> told;
    const AnalyticsListener analytics([&](const std::string& name, const auto& parameters) {
        if (name == "trooper_healing") told.push_back(ToJson(parameters));
    });
    ASSERT_TRUE(IsVideoReady());
    ui::ShowRewardVideo(AdPlacement::HealingSpeedUp, {(*wounded)->Id()},
                        [this](bool isRewarded) { Ends.push_back(isRewarded); });
    ASSERT_TRUE(End(Ends));
    ASSERT_FALSE(told.empty());
    EXPECT_NE(told[0].find(std::to_string(seconds)), std::string::npos) << told[0];
}

}  // namespace
}  // namespace kestrova::shop

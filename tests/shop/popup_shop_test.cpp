#include "foundation/game/chest_qualities.h"
#include "tests/startup/startup_fixture.h"

#include "model/player/player.h"
#include "platform/emulated.h"
#include "shop/buying.h"
#include "shop/information/popup_shop_product_info.h"
#include "shop/information/product_information.h"
#include "shop/screens/popup_shop.h"
#include "shop/screens/product_card.h"
#include "shop/shop.h"
#include "ui/popups/popup_confirm.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/shop.h"
#include "ui/show/soldiers.h"

#include <gmock/gmock.h>

namespace kestrova::startup {
namespace {

class OpenShopEndToEnd : public StartupTest {
protected:
    OpenShopEndToEnd() : StartupTest(local_server::StartPreset::Late) {
        ThisPlatform.Store = platform::MakeEmulatedStore(*ThisPlatform.Files);
    }
    void OpenAt(ui::ShopProductType section) {
        Open();
        ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
        ASSERT_TRUE(RunsUntil([] { return shop::TheShop().Purchases.ArePurchasesSupported(); }));
        Step(0.3);
        ui::PopupManager::HideActivePopups();  // an offer has opened with the base
        ui::ShowShop(section);
    }
    static std::vector<Handle<shop::ProductCard>> Cards() {
        return ui::PopupManager::GetPopup<shop::PopupShop>()->Cards->Cards();
    }
    static std::vector<std::string> Names() {
        std::vector<std::string> names;
        for (const auto& card : Cards()) names.push_back(card->Product()->Name());
        return names;
    }
    /// Taps the price three times, each time after the last tap's effects are over.
    void TapPriceOf(const shop::ProductCard& card) {
        const glm::vec2 price = ToWindowPixels(card.BuyButton->Object().World().Position);
        for (int taps = 0; taps < 3; ++taps) {
            Hand.Tap(price);
            Step(0.6);
            RunsUntil(IsInputFree);
            Step(0.5);
        }
    }
    bool Buys(shop::ShopProduct& product) {
        std::optional<bool> isAcquired;
        product.Acquire([&](bool hasIt) { isAcquired = hasIt; });
        const bool isOver = RunsUntil([&] { return isAcquired.has_value(); });
        Step();
        return isOver && *isAcquired;
    }
};

TEST_F(OpenShopEndToEnd, ANewProductIsMarkedUntilItsSectionIsLeft) {
    const auto marked = [] {
        std::vector<std::string> names;
        for (const auto& card : Cards())
            if (card->NewDot->IsActive()) names.push_back(card->Name->Text);
        return names;
    };
    OpenAt(ui::ShopProductType::Resource);
    EditProfile([](networking::PlayerDTO& player) {
        for (auto& room : player.MilitaryBase->Rooms)
            for (auto& each : room.Improvements)
                if (each.Name == RoomImprovementName::BattleResurrection) each.Level = 0;
    });
    ASSERT_TRUE(LogsInAgain());
    const auto shop = ui::PopupManager::GetPopup<shop::PopupShop>();
    const auto open = [&](ui::ShopProductType section) {
        Tap(*(*std::ranges::find(shop->Tabs, section, [](const auto& tab) { return tab->Section; }))
                 ->Object()
                 .Get<Button>());
    };
    const std::pair<ui::ShopProductType, std::function<void()>> visits[] = {
        {ui::ShopProductType::Chest, [&] { open(ui::ShopProductType::Upgrade); }},
        {ui::ShopProductType::Upgrade, [&] {
             shop->Hide();
             ui::ShowShop(ui::ShopProductType::Upgrade);
         }}};
    for (const auto& [section, leave] : visits) {
        SCOPED_TRACE(EnumName(section));
        open(section);
        const std::vector<std::string> fresh = marked();
        Step(3);
        EXPECT_TRUE(std::ranges::any_of(Cards(), [&](const auto& card) {
            return card->NewDot->IsActive() && Screen.IsInView(card->Object());
        })) << "the shop scrolls to a new product";
        ASSERT_TRUE(LogsInAgain());
        EXPECT_EQ(marked(), fresh) << "the shop has made its products anew";
        leave();
        open(section);
        EXPECT_EQ(marked(), std::vector<std::string>());
    }
}

TEST_F(OpenShopEndToEnd, AShopOpenedBeforeTheStoreAnswersStillShowsTheRequestedResource) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ASSERT_FALSE(shop::TheShop().Purchases.ArePurchasesInitialized());
    ui::ShowShop(ResourceType::Cash);
    ASSERT_TRUE(RunsUntil(IsInputFree));
    Step(1);
    const auto cards = Cards();
    EXPECT_EQ(cards.front()->Product()->Price().Type, PriceType::RealCurrency);
    const auto cash =
        std::ranges::find(cards, "Allowance", [](const auto& each) { return each->Product()->Id; });
    ASSERT_NE(cash, cards.end());
    EXPECT_TRUE(Screen.IsInView((*cash)->Object())) << "the shop was opened for cash";
}

TEST_F(OpenShopEndToEnd, TheShopKeepsItsPositionWhileThePlayerLooksAtASoldier) {
    OpenAt(ui::ShopProductType::Upgrade);
    const shop::PopupShop& shop = *ui::PopupManager::GetPopup<shop::PopupShop>();
    shop.Strip->JumpTo(0.6f);
    Step(0.5);
    const float before = shop.Strip->Hidden().Before;
    ASSERT_GT(before, 50);
    ui::ShowSoldierPresentation(model::ThePlayer().Army.Soldiers().front()->Data());
    EXPECT_FALSE(shop.IsActive());
    Step(15);
    ui::MenuScreensController::CurrentScreen()->Back();
    EXPECT_TRUE(shop.IsActive());
    Step(1);
    EXPECT_EQ(shop.Section(), ui::ShopProductType::Upgrade);
    EXPECT_NEAR(shop.Strip->Hidden().Before, before, 1);
}

TEST_F(OpenShopEndToEnd, CardsKeepTheirOrderAfterAPurchase) {
    OpenAt(ui::ShopProductType::Upgrade);
    // An upgrade raises the price, which would move the card further back.
    for (int purchases = 0; purchases < 3; ++purchases) {
        const std::vector<std::string> before = Names();
        const auto cards = Cards();
        const auto found =
            std::ranges::find_if(cards, [](const auto& card) { return card->Product()->CanAcquire(); });
        ASSERT_NE(found, cards.end());
        EXPECT_TRUE(Buys(*(*found)->Product()));
        EXPECT_EQ(Names(), before);
    }
    const std::vector<std::string> before = Names();
    EXPECT_TRUE(RunsUntil([] { return ui::IsShopShown(); }))
        << "the shop opens again after the purchase was shown";
    EXPECT_EQ(Names(), before);
}

/// A product that is delivered at once.
struct InstantProduct : shop::ShopProduct {
    explicit InstantProduct(const char* id) : ShopProduct(id, ui::ShopProductType::Offer) {}
    kestrova::Price Price() const override { return kestrova::Price::FromMoney({.Real = 5}); }
    std::string Name() const override { return Id; }
    shop::ProductLook Look() const override { return {}; }
    void StartAcquiring() override { Finish(true); }
};

/// Each new profile brings new products. The first one after a purchase may still contain the bought product.
TEST_F(OpenShopEndToEnd, ABoughtOfferKeepsItsPlaceOnTheShelf) {
    OpenAt(ui::ShopProductType::Resource);
    shop::ProductShelf& shelf = *ui::PopupManager::GetPopup<shop::PopupShop>()->Cards;
    const auto bought = std::make_shared<InstantProduct>("Bought");
    shelf.Show(ui::ShopProductType::Offer, {bought});
    bought->Acquire();
    for (const char* const sold : {"Bought", "Other"})
        shelf.Show(ui::ShopProductType::Offer, {std::make_shared<InstantProduct>(sold)});
    ASSERT_EQ(shelf.Count(), 1);
    EXPECT_EQ(shelf.Cards().front()->Product(), bought);
}

/// The next multiplier costs more, and players who have paid see the most expensive gold first.
TEST_F(OpenShopEndToEnd, ABoughtCardKeepsItsPlaceSoThatMoreTapsBuyNothingElse) {
    OpenAt(ui::ShopProductType::Resource);
    Step(1);
    const auto& profile = model::ThePlayer().Profile();
    const std::vector<std::string> names = Names();
    int paid = 0;
    for (const char* const id : {".goldcoin1", ".somecoins"}) {
        const auto cards = Cards();
        const auto card =
            std::ranges::find_if(cards, [id](const auto& each) { return each->Product()->Id.ends_with(id); });
        ASSERT_NE(card, cards.end());
        TapPriceOf(**card);
        EXPECT_EQ(profile.IAPCount, ++paid) << id;
        EXPECT_EQ(Names(), names);
        EXPECT_EQ((*card)->Obstacle->Text, "Yours now");
    }
}

TEST_F(OpenShopEndToEnd, AnOfferIsPaidOnceHoweverSlowTheNetworkIs) {
    OpenAt(ui::ShopProductType::Offer);
    Step(1);
    const auto cards = Cards();
    ASSERT_FALSE(cards.empty());
    Http->Delay = 3;
    TapPriceOf(*cards.front());
    EXPECT_EQ(model::ThePlayer().Profile().IAPCount, 1);
    EXPECT_EQ(cards.front()->Obstacle->Text, "Yours now");
}

TEST_F(OpenShopEndToEnd, APriceThatHasRisenIsShownBeforeItCanBePaid) {
    OpenAt(ui::ShopProductType::PowerUp);
    Step(1);
    const auto cards = Cards();
    const auto card =
        std::ranges::find(cards, "VipSubscription1", [](const auto& each) { return each->Product()->Id; });
    ASSERT_NE(card, cards.end());
    const auto text = [&] { return (*card)->BuyButton->Amount->Text; };
    const std::string cheap = text();
    ServerTime::UpdateServerDeltaTime(UtcNow() + TimeSpan::Days(400), {});  // ends the subscription
    ASSERT_FALSE(model::ThePlayer().VipSubscription().IsActive());
    Tap(*(*card)->BuyButton->Object().Get<Button>());
    EXPECT_NE(text(), cheap);
    Step();
    EXPECT_EQ(RequestCount("PUT /api/shop/buy/vipsubscription/VipSubscription1"), 0);
}

/// Packs for real money come before the chests in the list.
TEST_F(OpenShopEndToEnd, TheShopScrollsToTheFirstChestThatIsFreeOrNew) {
    OpenAt(ui::ShopProductType::Resource);
    struct Case {
        std::vector<std::string> Free;
        std::string New;  // the only chest that the player hasn't seen yet
        std::string Target;
    };
    const Case cases[] = {{{"DailyStarChest"}, "DailyStarChest", "DailyStarChest"},
                          {{"DailyStarChest"}, "", "DailyStarChest"},
                          {{"DailyStarChest"}, "WeeklyEliteChest", "DailyStarChest"},
                          {{"DailyStarChest", "GoldChest"}, "GoldChest", "DailyStarChest"},
                          {{"GoldChest"}, "WeeklyEliteChest", "GoldChest"},
                          {{}, "WeeklyEliteChest", "WeeklyEliteChest"}};
    for (const Case& each : cases) {
        SCOPED_TRACE(Join(each.Free, ", ") + " free, new: " + each.New);
        const DateTime longAgo =
            UtcNow() - TimeSpan::Days(30 + (&each - cases));  // a new arrival in each case
        EditProfile([&](networking::PlayerDTO& player) {
            for (const auto& provider : player.ChestProgress->ChestProviders) {
                if (const auto paid = provider.As<networking::LimitedPaidChestProviderDTO>())
                    paid->LastPurchasedAt = longAgo;
                if (const auto free = provider.As<networking::LimitedFreeChestProviderDTO>())
                    free->LastFreeCollectedAt =
                        std::ranges::count(each.Free, provider->Id) > 0 ? longAgo : UtcNow();
            }
        });
        ASSERT_TRUE(LogsInAgain());
        for (const auto& product : shop::TheShop().GetShopProducts(ui::ShopProductType::Chest))
            if (product->Id != each.New) product->SetViewed();
        const int visits = each.Free.empty() ? 1 : 2;  // a chest that the player has seen is no longer new
        for (int visit = 1; visit <= visits; ++visit) {
            ui::ShowShop(ui::ShopProductType::Chest);
            Step(1);
            const auto cards = Cards();
            const auto target =
                std::ranges::find(cards, each.Target, [](const auto& card) { return card->Product()->Id; });
            ASSERT_NE(target, cards.end());
            EXPECT_TRUE(Screen.IsInView((*target)->Object())) << "visit " << visit;
            ui::PopupManager::HideActivePopups();
        }
    }
}

TEST_F(OpenShopEndToEnd, ChestsStandInTheirOrderAndOneThatRestsHasNoDiscount) {
    OpenAt(ui::ShopProductType::Chest);
    const auto shown = [] {
        std::vector<std::string> chests;
        for (const auto& card : Cards()) {
            if (card->Product()->Price().Type == PriceType::RealCurrency) continue;
            chests.push_back(card->Name->Text);
            if (card->Ribbon->IsActive()) chests.back() += " " + card->Discount->Text;
        }
        return chests;
    };
    const auto inOrder = [](const char* weekly) {
        return testing::ElementsAre("Star chest", "Gold chest", "Elite chest", weekly,
                                    "Five gold chests -10%", "Five star chests -10%");
    };
    EXPECT_THAT(shown(), inOrder("Elite chest of the week -40%"));
    const auto cards = Cards();
    const auto weekly =
        std::ranges::find(cards, "WeeklyEliteChest", [](const auto& each) { return each->Product()->Id; });
    ASSERT_TRUE(Buys(*(*weekly)->Product()));
    EXPECT_THAT(shown(), inOrder("Elite chest of the week")) << "the next one comes in a week";
    const auto after = Cards();
    const auto resting =
        std::ranges::find(after, "WeeklyEliteChest", [](const auto& each) { return each->Product()->Id; });
    EXPECT_EQ((*resting)->Obstacle->Text.substr(0, 2), "6d") << "the countdown replaces its price";
}

TEST_F(OpenShopEndToEnd, AChestIsOfferedAtTheLowestPriceInTheShop) {
    OpenAt(ui::ShopProductType::Chest);
    const auto price = [] { return shop::TheShop().GetChest(ChestQuality::Elite)->Price().Amount; };
    EXPECT_EQ(price(), 90);
    ASSERT_TRUE(Buys(*shop::TheShop().GetChest(ChestQuality::Elite)));
    EXPECT_EQ(price(), 150) << "the next cheap one comes in a week";
}

/// The answer to the first request was lost, and a login has brought the chest.
TEST_F(OpenShopEndToEnd, TheInformationPopupShowsAPriceWhenAChestIsNoLongerFree) {
    OpenAt(ui::ShopProductType::Chest);
    const auto sold = shop::TheShop().GetShopProducts(ui::ShopProductType::Chest);
    const auto chest = std::ranges::find(sold, "DailyStarChest", [](const auto& each) { return each->Id; });
    ASSERT_NE(chest, sold.end());
    ASSERT_TRUE((*chest)->Price().IsZero());
    shop::ShowProductInfo(*chest);
    const auto window = ui::PopupManager::GetPopup<shop::PopupShopProductInfo>();
    EditProfile([](networking::PlayerDTO& player) {
        for (const auto& each : player.ChestProgress->ChestProviders)
            if (const auto free = each.As<networking::LimitedFreeChestProviderDTO>())
                free->LastFreeCollectedAt = UtcNow();
    });
    ASSERT_TRUE(LogsInAgain());
    ASSERT_TRUE(window->IsActive());
    EXPECT_FALSE(window->Card->Product()->Price().IsZero());
    EXPECT_EQ(window->Card->BuyButton->Amount->Text, window->Card->Product()->Price().Formatted);
}

/// The notice about the lost connection replaces the notice about the refusal. The login after it shows that nothing
/// was bought.
TEST_F(OpenShopEndToEnd, ARefusedPurchaseEndsEvenIfTheConnectionIsLostMeanwhile) {
    OpenAt(ui::ShopProductType::Upgrade);
    const auto cards = Cards();
    const auto card =
        std::ranges::find_if(cards, [](const auto& each) { return each->Product()->CanAcquire(); });
    ASSERT_NE(card, cards.end());
    Server.AddFault({.Match = "PUT", .Kind = local_server::FaultKind::Status, .Value = 500});
    std::optional<bool> isAcquired;
    (*card)->Product()->Acquire([&](bool hasIt) { isAcquired = hasIt; });
    ASSERT_TRUE(Shows(*Popups().Notification));
    Http->IsCutOff = true;
    model::ThePlayer().Offers.Synchronize();  // as the game does by itself
    ASSERT_TRUE(RunsUntil([] { return Popups().Notification->Caption->Text == "No connection"; }));
    Http->IsCutOff = false;
    ASSERT_TRUE(ConfirmsMessagesUntil());
    EXPECT_EQ(isAcquired, false);
}

TEST_F(OpenShopEndToEnd, IfThePriceRisesWhileTheQuestionIsOpenItIsAskedAgain) {
    OpenAt(ui::ShopProductType::PowerUp);
    const auto cards = Cards();
    const auto card =
        std::ranges::find(cards, "VipSubscription3", [](const auto& each) { return each->Product()->Id; });
    ASSERT_NE(card, cards.end());
    const std::shared_ptr<shop::ShopProduct> product = (*card)->Product();
    const int gold = model::ThePlayer().Resources.Money().Real;
    const Price cheap = product->Price();
    Tap(*(*card)->BuyButton->Object().Get<Button>());
    const auto& question = *ui::PopupManager::GetPopup<ui::PopupConfirm>();
    ASSERT_TRUE(question.IsActive());
    EditProfile([](networking::PlayerDTO& player) { player.VipSubscription = nullptr; });
    model::ThePlayer().UpdateVipSubscription({});
    const Price dear = product->Price();
    ASSERT_GT(dear, cheap);
    const auto agree = [&] { Tap(*question.PriceButton->Get<Button>()); };
    agree();
    Step();
    EXPECT_EQ(RequestCount("PUT /api/shop/buy/vipsubscription/VipSubscription3"), 0)
        << "the price has changed since the player read it";
    ASSERT_TRUE(question.IsActive());
    agree();
    EXPECT_TRUE(
        RunsUntil([&] { return model::ThePlayer().Resources.Money().Real == gold - dear.Amount.ToInt32(); }));
}

TEST_F(OpenShopEndToEnd, ABoughtChestIsCountedWhenItsAnimationArrives) {
    OpenAt(ui::ShopProductType::Chest);
    Step(1);
    const auto& inventory = GameContext::Get<model::Player>().Inventory;
    const int before = inventory.GetItemsCount();
    const auto counted = [] {
        return std::stoi(ui::PopupManager::GetPopup<shop::PopupShop>()->ChestsCount->Text);
    };
    const auto cards = Cards();
    const auto card = std::ranges::find_if(cards, [](const auto& each) {
        return each->Product()->Chest() && each->Product()->Price().Type != PriceType::RealCurrency &&
               each->Product()->CanAcquire();
    });
    ASSERT_NE(card, cards.end());
    shop::BuyFrom((*card)->Object(), (*card)->Product());
    if (const auto question = ui::PopupManager::GetPopup<ui::PopupConfirm>(); question->IsActive())
        Tap(*question->PriceButton->Get<Button>());
    ASSERT_TRUE(RunsUntil([&] { return inventory.GetItemsCount() > before; }));
    EXPECT_EQ(counted(), before) << "it is still on its way";
    ASSERT_TRUE(RunsUntil([] { return !ui::IsShopShown(); }));
    EXPECT_EQ(counted(), inventory.GetItemsCount());
}

TEST_F(OpenShopEndToEnd, ATapOnTheOpenTabDoesNotScroll) {
    OpenAt(ui::ShopProductType::Resource);
    const auto popup = ui::PopupManager::GetPopup<shop::PopupShop>();
    Step(1);
    popup->Strip->JumpTo(1);
    const float before = popup->Strip->Hidden().Before;
    Tap(*popup->Tabs[1]->Object().Get<Button>());
    Step();
    EXPECT_EQ(popup->Strip->Hidden().Before, before);
}

}  // namespace
}  // namespace kestrova::startup

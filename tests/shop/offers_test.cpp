#include "foundation/game/skill_names.h"
#include "foundation/game/soldier_classes.h"
#include "tests/shop/shop_fixture.h"
#include "shop/offers/offer_advertisement_scheduler.h"
#include "shop/offers/special_offer_contents.h"
#include "tests/startup/startup_fixture.h"

#include "base/military_base_location.h"
#include "platform/emulated.h"
#include "scene/scene_loading_controller.h"
#include "shop/information/popup_supply_pack_product_info.h"
#include "shop/information/product_information.h"
#include "shop/offers/offers_banner.h"
#include "shop/offers/popup_offers_advertisement.h"
#include "shop/offers/popup_special_offer.h"
#include "shop/promotions/chest_advertisement.h"
#include "shop/promotions/popup_join_vip.h"
#include "shop/promotions/promotions_presenter.h"
#include "shop/screens/product_card.h"
#include "social/inbox/popup_inbox.h"
#include "ui/popups/dialogs.h"
#include "ui/popups/open_popups.h"
#include "ui/popups/popup_confirm.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/attention.h"
#include "ui/show/offers.h"
#include "ui/show/soldiers.h"
#include "ui/text/names.h"

#include <gmock/gmock.h>

namespace kestrova::shop {
namespace {

using enum OfferType;

struct OfferAdvertisementTest : ShopTest {
    OfferAdvertisementTest() { LogIn(); }
    void Offer(std::vector<OfferType> types) {
        model::OffersCollectionData data;
        for (const OfferType type : types) {
            model::OfferData offer{.Id = EnumName(type), .PackId = EnumName(type), .Type = type};
            offer.Timer.Start(TimeSpan::Hours(1));
            data.Offers.push_back(offer);
        }
        Player->Offers.Update(data);
    }
    OfferAdvertisementScheduler Scheduler;
    using Types = std::vector<OfferType>;
};

TEST_F(OfferAdvertisementTest, FirstOffersAreShownOnceAndDifferentOnesAfterAPause) {
    const model::OffersCollection& offers = Player->Offers;
    EXPECT_EQ(Scheduler.ChooseForArrival(offers, 10), Types{});
    Offer({Resource, Content, Special});
    EXPECT_EQ(Scheduler.ChooseFirst(offers, 20), (Types{Special, Content}));
    EXPECT_EQ(Scheduler.ChooseFirst(offers, 30), Types{});
    EXPECT_EQ(Scheduler.ChooseForArrival(offers, 1000), Types{});
    EXPECT_EQ(Scheduler.ChooseForArrival(offers, 1820).size(), 1u);

    OfferAdvertisementScheduler nextStart;
    EXPECT_EQ(nextStart.ChooseForArrival(offers, 10), (Types{Special, Resource}));
    EXPECT_EQ(nextStart.ChooseForArrival(offers, 1800), Types{});
}

TEST_F(OfferAdvertisementTest, ASpecialOfferShowsItsContentsAndAChestForTheRest) {
    SpecialOfferLook look;
    look.Contents = {{.Icon = "a", .IsSoldier = true}, {.Icon = "b"}, {.Icon = "c"}, {.Icon = "d"}};
    const auto icons = [&] {
        std::string all;
        for (const auto& each : ChoosePreviews(look)) all += each.Icon + " ";
        return all;
    };
    EXPECT_EQ(icons(), "b c d ");
    look.Contents.push_back({.Icon = "e"});
    EXPECT_EQ(icons(), "b c AustriaSupplyPack ");
}

class PromotionsEndToEnd : public startup::StartupTest {
protected:
    PromotionsEndToEnd() : StartupTest(local_server::StartPreset::Late) {
        ThisPlatform.Store = platform::MakeEmulatedStore(*ThisPlatform.Files);
        Open();
        EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
    }
    /// On a fast machine the base opens before the store has answered, and then no offer opens.
    void ComeAgain() {
        ASSERT_TRUE(RunsUntil([] { return TheShop().Purchases.ArePurchasesSupported(); }));
        scene::SceneLoadingController::Instance()->LoadScene(SceneName::MilitaryBase);
        ASSERT_TRUE(RunsUntil([] { return !ui::PopupManager::Instance(); }));
        ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
        Wait(0.3);
    }
    void Wait(double seconds) {
        for (double time = 0; time < seconds; time += 0.05) Step(0.05);
    }
    /// The game remembers how many letters it has announced, even across tests.
    static void BringLetters() {
        static int count = 1000;
        model::ThePlayer().Inbox.SetInboxMessagesCount(++count, 0);
    }
};

TEST_F(PromotionsEndToEnd, AnOfferOpensByItselfAndDisappearsWhenItIsBought) {
    using ui::PopupManager;
    ASSERT_TRUE(RunsUntil([] { return PopupManager::IsPopupActive<PopupSpecialOffer>(); }));
    auto& player = model::ThePlayer();
    const std::size_t soldiers = player.Army.Soldiers().size();
    const int gold = player.Resources.Money().Real;
    const auto popup = PopupManager::GetPopup<PopupSpecialOffer>();
    for (const auto& preview : popup->Previews->GetAllBelow<SpecialOfferContentPreview>())
        EXPECT_NE(preview->Name->Text, "") << "a part of the offer has no name: " << preview->Icon->Image;
    const auto contents = popup->Contents->GetAllBelow<SpecialOfferContentDescription>(Inactive::Included);
    EXPECT_TRUE(std::ranges::any_of(contents, [](const auto& row) {
        return row->Description->Text == "+1,200";
    })) << "its gold is not listed";
    ASSERT_EQ(popup->Soldier->SoldierPivot->ChildCount(), 1);
    EXPECT_TRUE(SoldierAssembler::WeaponObject(*popup->Soldier->SoldierPivot->Children()[0]))
        << "the offered soldier carries his rifle";
    int greeted = 0;
    const Connection greeting =
        player.Army.SoldierRecruited.Connect([&](const model::Soldier& soldier) { greeted = soldier.Id(); });
    Step(1);  // a price ignores taps right after it has appeared
    popup->BuyButton->Object().Get<Button>()->Click.Raise();
    ASSERT_TRUE(RunsUntil([&] { return player.Army.Soldiers().size() == soldiers + 1; }));
    EXPECT_EQ(player.Resources.Money().Real, gold + 1'200);
    const model::Soldier& bought = *player.Army.Soldiers().back();
    const SoldierClass soldierClass = bought.Data().Class;
    EXPECT_NE(player.Army.GetFirstSoldierOfClass(soldierClass)->Id(), bought.Id())
        << "the army already has a soldier of this class";
    ASSERT_TRUE(RunsUntil([&] { return !popup->IsActive(); }));
    EXPECT_EQ(greeted, bought.Id());
    EXPECT_TRUE(TheShop().GetOfferShopProducts(Special).empty());
    EXPECT_TRUE(RunsUntil([] { return ui::IsSoldierScreenOpen(); })) << "the screen of the new soldier opens";
}

TEST_F(PromotionsEndToEnd, AnOfferHasTheServersPicturesAsFarAsThisVersionKnowsThem) {
    model::OfferData offer{.Id = "OfferPackQuelvin", .Type = Content};
    offer.Reward.SoldierClass = SoldierClass::Brumhal;
    offer.Timer.Start(TimeSpan::Hours(1));
    const auto strip = Game.Find<OffersBannerController>(Inactive::Included);
    const Handle<OfferBannerView> banner = strip->Banner.Create<OfferBannerView>(strip->Banners);
    const std::tuple<const char*, const char*, const char*> cases[] = {
        // the pack, the server's banner, the one that is shown
        {"OfferPackQuelvin", "", "offerBannerBrumhal"},
        {"OfferPackQuelvin", "offerBannerKettow", "offerBannerKettow"},
        {"OfferPackQuelvin", "offerBannerOfTomorrow", "offerBannerBrumhal"},
        {"OfferPackOfTomorrow", "offerBannerOfTomorrow", "offerBannerAllStars"},
    };
    for (const auto& [pack, icon, shown] : cases) {
        offer.PackId = pack;
        offer.BannerIcon = icon;
        banner->Show(offer);
        EXPECT_EQ(banner->Picture->Image, shown) << pack << " " << icon;
    }

    ASSERT_TRUE(RunsUntil([] { return TheShop().Purchases.ArePurchasesSupported(); }));
    for (const std::string icon : {"", "OfTomorrow", "GoldOffer"}) {
        offer.ProductIcon = icon;
        model::ThePlayer().Offers.Update({.Offers = {offer}});
        ASSERT_EQ(TheShop().GetOfferShopProducts(Content).size(), 1u);
        const Handle<ProductCard> card = Template{"offer_card"}.Create<ProductCard>(strip->Banners);
        card->Show(TheShop().GetOfferShopProducts(Content).front(), true);
        const bool isKnown = icon == "GoldOffer";
        EXPECT_EQ(card->Soldier->Object().IsActiveSelf(), !isKnown) << icon;
        EXPECT_EQ(card->Picture->Image == icon, isKnown) << icon;
    }
}

TEST_F(PromotionsEndToEnd, AnOffersCardNamesEverythingThatThePlayerPaysFor) {
    ASSERT_TRUE(RunsUntil([] { return TheShop().Purchases.ArePurchasesSupported(); }));
    const Handle<SceneObject> shelf = Game.Find<OffersBannerController>(Inactive::Included)->Banners;
    const auto texts = [&](OfferType type, const PlayerReward& contents) {
        model::OfferData offer{.Id = "OfferPackQuelvin", .Type = type, .Reward = contents};
        offer.Timer.Start(TimeSpan::Hours(1));
        model::ThePlayer().Offers.Update({.Offers = {offer}});
        const Handle<ProductCard> card = Template{"product_card"}.Create<ProductCard>(*shelf);
        card->Show(TheShop().GetOfferShopProducts(type).front());
        std::vector<std::string> all;
        for (const Handle<Label>& each : card->Object().GetAllBelow<Label>()) all.push_back(each->Text);
        return all;
    };
    using testing::Contains, testing::HasSubstr;
    EXPECT_THAT(texts(Resource, {.Money = {1234, 0}}), Contains(HasSubstr("1,234")));
    const auto many = texts(Content, {.Money = {1234, 5678},
                                      .SkillPoints = 910,
                                      .SoldierClass = SoldierClass::Brumhal,
                                      .Skills = {{{.Name = SkillName::Wheel}}, {{.Name = SkillName::Whip}}}});
    for (const std::string& each :
         {std::string("1,234"), std::string("5,678"), std::string("910"), ui::GetSkillName(SkillName::Wheel),
          ui::GetSkillName(SkillName::Whip), ui::GetSoldierClassName(SoldierClass::Brumhal)})
        EXPECT_THAT(many, Contains(HasSubstr(each)));
}

TEST_F(PromotionsEndToEnd, AnExpiredOfferClosesEvenIfItsInformationIsOpen) {
    ASSERT_TRUE(RunsUntil([] { return ui::PopupManager::IsPopupActive<PopupSpecialOffer>(); }));
    const auto popup = ui::PopupManager::GetPopup<PopupSpecialOffer>();
    popup->InfoButton->Click.Raise();
    const TimeSpan left = popup->Timer->RemainingTime();
    ASSERT_GT(left, TimeSpan());
    EXPECT_TRUE(popup->Timer->Object().IsActive());
    ManualClock clock(UtcNow() + left);
    for (int second = 0; second < 22; ++second) Step(1);
    EXPECT_FALSE(popup->IsActive());
}

TEST_F(PromotionsEndToEnd, ATapOnASupplyPacksCardBuysItUnlessItCameTooEarly) {
    ASSERT_TRUE(RunsUntil([] { return TheShop().Purchases.ArePurchasesSupported(); }));
    const auto pack = FindPack(configuration::InAppPurchaseContentType::SupplyPack);
    ASSERT_TRUE(pack);
    ui::PopupManager::HideActivePopups();
    ShowProductInfo(pack);
    Step(0);
    const auto popup = ui::PopupManager::GetPopup<PopupSupplyPackProductInfo>();
    const glm::vec2 card = ToWindowPixels(popup->Card->Object().World().Position);
    const int chests = model::ThePlayer().Inventory.GetItemsCount();
    const auto isBought = [chests] { return model::ThePlayer().Inventory.GetItemsCount() > chests; };
    Hand.Tap(card);  // a tap meant for what was there before
    Step(0.3);
    Hand.Tap(card);
    Step(0.1);
    EXPECT_GT(popup->Card->FrontSide->Local().Scale.x, 1) << "it says that it was too early";
    EXPECT_FALSE(RunsUntil(isBought));
    Hand.Tap(card);
    EXPECT_TRUE(RunsUntil(isBought));
}

TEST_F(PromotionsEndToEnd, OpenOneAfterTheOtherWithTheBaseButNotWhileThePlayerTaps) {
    const auto shown = [] { return ui::PopupManager::TopVisiblePopup(); };
    const auto staysFree = [&](double seconds) {
        for (double time = 0; time < seconds; time += 0.1) {
            Step(0.1);
            if (shown()) return false;
        }
        return true;
    };
    ComeAgain();
    const Handle<ui::Popup> first = shown();
    ASSERT_TRUE(first) << "the first offer opens with the base, before any button can be tapped";
    first->Hide();
    const auto presenter = Game.Find<PromotionsPresenter>();
    for (int frame = 0; frame < 10 && !shown(); ++frame) {
        Step(0.02);
        EXPECT_TRUE(shown() || presenter->Darkness->IsActive()) << "the base shines up";
    }
    Wait(0.5);
    EXPECT_TRUE(shown() && shown() != first) << "the next one follows";
    EXPECT_FALSE(presenter->Darkness->IsActive());
    BringLetters();
    for (; shown(); Wait(0.5)) {
        Hand.Tap({640, 200});
        shown()->Hide();
    }
    EXPECT_FALSE(presenter->Darkness->IsActive());
    Hand.Tap({640, 200});
    EXPECT_TRUE(staysFree(4));
    EXPECT_TRUE(RunsUntil([&] { return bool(shown()); })) << "the letters are the last";
}

/// The player's finger may be on its way to a button of the base.
TEST_F(PromotionsEndToEnd, ATapThatWasMeantForTheBaseBuysNoOffer) {
    ComeAgain();
    const auto special = ui::PopupManager::GetPopup<PopupSpecialOffer>();
    ASSERT_TRUE(special->IsActive());
    Wait(1);
    Hand.Tap(ToWindowPixels(special->CloseButton->Object().World().Position));
    const auto next = ui::PopupManager::GetPopup<PopupOffersAdvertisement>();
    while (!next->IsActive()) Step(0.02);
    const auto price = ToWindowPixels(next->Cards->Cards().at(0)->BuyButton->Object().World().Position);
    const std::size_t soldiers = model::ThePlayer().Army.Soldiers().size();
    const auto buys = [&](double after) {
        for (double time = 0; time < after; time += 0.02) Step(0.02);
        Hand.Tap(price);
        return RunsUntil([&] { return model::ThePlayer().Army.Soldiers().size() > soldiers; });
    };
    EXPECT_FALSE(buys(0.45));
    EXPECT_TRUE(buys(0.5));
}

TEST_F(PromotionsEndToEnd, WaitUntilThePlayerHasReadAMessageAndLiftedTheFinger) {
    ui::Attention reading = ui::KeepAttention();
    ComeAgain();
    ASSERT_FALSE(ui::IsAnyPopupOpen());
    Hand.Tap({640, 200});
    reading.reset();
    Wait(0.3);
    EXPECT_FALSE(ui::IsAnyPopupOpen()) << "the offer would open under the player's finger";
    Hand.Tap({640, 200});  // taps again after the message has closed
    Wait(0.3);
    Hand.Hold({640, 200}, 3);
    EXPECT_FALSE(ui::IsAnyPopupOpen()) << "a finger is on the screen";
    ui::ShowMessage("News", "", "GoldCoin");
    Wait(0.6);
    Input::QueueEvent({.What = InputEvent::Kind::Back});
    Wait(0.4);
    EXPECT_FALSE(ui::IsAnyPopupOpen()) << "it would open under the next press of the back key";
    Wait(0.4);
    EXPECT_TRUE(ui::IsAnyPopupOpen());
}

TEST_F(PromotionsEndToEnd, OpenAfterTheMessageAboutALatePurchase) {
    ui::Attention reading = ui::KeepAttention();  // otherwise the message could open before the scene changes
    ThisPlatform.Store->Charged.Raise(
        {.ProductId = "com.lumbrook.kestrova.somecoins",
         .Id = "late",
         .Receipt =
             R"({"Store":"Emulated","TransactionID":"late","Payload":"com.lumbrook.kestrova.somecoins"})"});
    ASSERT_TRUE(RunsUntil([] { return TheShop().PurchaseNews.HasAny(); }));
    ComeAgain();
    reading.reset();
    const auto news = ui::PopupManager::GetPopup<ui::PopupConfirm>();
    ASSERT_TRUE(RunsUntil([&] { return news->IsActive(); }));
    BringLetters();
    Wait(1);
    Hand.Tap(ToWindowPixels(news->YesButton->Object().World().Position));
    ASSERT_TRUE(RunsUntil([&] { return !news->IsActive(); }));
    Wait(2);
    EXPECT_TRUE(ui::IsAnyPopupOpen());
}

TEST_F(PromotionsEndToEnd, WaitForACelebrationThatStartsWhenAPopupCloses) {
    ComeAgain();
    const Handle<ui::Popup> first = ui::PopupManager::TopVisiblePopup();
    ASSERT_TRUE(first);
    ui::PopupManager::Instance()->StartRoutine([]() -> Routine {
        co_await Until([] { return !ui::IsAnyPopupOpen(); });
        const ui::Attention attention = ui::KeepAttention();
        co_await Seconds(2);
    });
    Wait(0.5);
    first->Hide();
    Wait(1);
    EXPECT_FALSE(ui::IsAnyPopupOpen());
    EXPECT_FALSE(Game.Find<PromotionsPresenter>()->Darkness->IsActive());
}

TEST_F(PromotionsEndToEnd, OpenRightAfterTheQuestionAboutAReset) {
    EditProfile([](networking::PlayerDTO& player) { player.ShouldBeAskedForReset = true; });
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    const auto question = ui::PopupManager::GetPopup<ui::PopupOptionSelection>();
    ASSERT_TRUE(Shows(*question));
    BringLetters();
    Step(1);
    Hand.Tap(ToWindowPixels(question->Options.at(0)->Object().World().Position));
    ASSERT_TRUE(RunsUntil([&] { return !question->IsActive(); }));
    Step(0.5);
    EXPECT_TRUE(ui::PopupManager::TopVisiblePopup()) << "the tap on the answer does not delay the offer";
}

TEST_F(PromotionsEndToEnd, AfterADefeatOnlyLettersOpenAndOnlyWhenThePlayerRests) {
    auto& game = GameContext::Get<model::IGame>();
    const scene::MilitaryBaseLocationSettings place{
        .MilitaryBaseCameraAnchorId = scene::MilitaryBaseCameraAnchorId::CommandCenter, .HasNoOffers = true};
    game.ChangeLocation(std::make_unique<base::MilitaryBaseLocation>(game, place), SceneName::MilitaryBase,
                        {.IsForced = true});
    ASSERT_TRUE(RunsUntil([] { return !ui::PopupManager::Instance(); }));
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    BringLetters();
    Wait(5);
    EXPECT_FALSE(ui::IsAnyPopupOpen());
    Wait(15);
    EXPECT_TRUE(ui::PopupManager::IsPopupActive<social::PopupInbox>());
}

TEST_F(PromotionsEndToEnd, OfferVipAfterAVictoryOnceADay) {
    model::ThePlayer().UpdateVipSubscription({});
    model::BattleLogReceivedEventArgs victory;
    victory.BattleData = std::make_shared<model::BattleData>();
    victory.Profile = std::make_shared<model::PlayerProfileData>();
    model::ThePlayer().Arena.BattleLogReceived.Raise(victory);
    ManualClock clock(UtcNow());
    ComeAgain();
    EXPECT_TRUE(ui::PopupManager::IsPopupActive<PopupJoinVip>());
    clock.Now = clock.Now + TimeSpan::Hours(20);
    EXPECT_FALSE(TheShop().VipOffers.IsNeedOfferVip());
    clock.Now = clock.Now + TimeSpan::Hours(4);
    EXPECT_TRUE(TheShop().VipOffers.IsNeedOfferVip()) << "on the next day";
}

TEST_F(PromotionsEndToEnd, OpenAfterTheCongratulationForAWonSubscription) {
    auto& player = model::ThePlayer();
    const auto lasting = [](int days) {
        const auto timer = New<QuickTimer>();
        timer->Start(TimeSpan::Days(days));
        return model::VipSubscriptionData{.Id = "VipSubscription1", .Timer = timer};
    };
    for (const int bought : {0, 10}) {
        player.UpdateVipSubscription({});
        player.BattleVipReward.AddVipReward(lasting(3));
        // Includes the three days from the battle.
        if (bought > 0) player.UpdateVipSubscription(lasting(bought));
        ComeAgain();
        const auto popup = ui::PopupManager::GetPopup<PopupJoinVip>();
        ASSERT_TRUE(Shows(*popup));
        EXPECT_TRUE(popup->IsMandatory());
        EXPECT_EQ(player.VipSubscription().IsActive(), bought > 0);
        BringLetters();
        Wait(1);
        Hand.Tap(ToWindowPixels(popup->JoinButton->Object().World().Position));
        ASSERT_TRUE(RunsUntil([&] { return !popup->IsActive(); }));
        EXPECT_NEAR(player.VipSubscription().TimeRemaining().TotalDays(), std::max(3, bought), 0.1);
        EXPECT_FALSE(player.BattleVipReward.HasVipSubscriptionReward());
        Wait(8);  // the subscription's sign flies to its place first
        EXPECT_TRUE(ui::IsAnyPopupOpen());
    }
}

}  // namespace
}  // namespace kestrova::shop

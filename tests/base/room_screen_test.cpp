#include "foundation/game/chest_qualities.h"
#include "foundation/game/skill_names.h"
#include "foundation/game/soldier_classes.h"
#include "tests/base/base_scene_fixture.h"

#include "base/military_base_room_presenter.h"
#include "base/rooms/gym_note.h"
#include "base/rooms/lock_controller.h"
#include "base/rooms/room_signs.h"
#include "configuration/game_config_provider.h"
#include "platform/platform.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "shop/promotions/popup_sarneth_advert.h"
#include "ui/popups/common_popup_manager.h"
#include "ui/popups/dialogs.h"
#include "ui/popups/popup_manager.h"
#include "ui/top_panel/top_panel_presenter.h"

#include <gmock/gmock.h>

namespace kestrova::base {
namespace {

using scene::MilitaryBaseCameraAnchorId, scene::MilitaryBaseCameraManager;
using testing::ElementsAre;

class RoomScreenTest : public BaseSceneTest {
protected:
    const MilitaryBaseRoomPresenter& Menu() const { return *Game.FindAll<MilitaryBaseRoomPresenter>().at(0); }
    std::vector<std::string> Buttons(const SceneObject& group) const {
        std::vector<std::string> names;
        for (const SceneObject* each : group.Children())
            if (each->IsActiveSelf()) names.push_back(each->Name);
        return names;
    }
    std::vector<std::string> Row() const { return Buttons(*Menu().ShopButton->Object().Parent()); }
    std::string Pulsing() const {
        std::string names;
        for (const SceneObject* each : {&Menu().AttackButton->Object(), &Menu().TroopersListButton->Object(),
                                        &Menu().RecruitButton->Object()})
            if (each->Get<ui::UIPeriodicalScaling>()->IsEnabled()) names += each->Name;
        return names;
    }
    LockController& LockOf(RoomName room) const {
        for (const auto& each : Game.FindAll<LockController>(Inactive::Included))
            if (each->Room == room) return *each;
        throw ArgumentError("no lock");
    }
    void Travel(MilitaryBaseCameraAnchorId place) {
        MilitaryBaseCameraManager::Instance()->TravelTo(place);
        Wait(1);
    }
};

TEST_F(RoomScreenTest, TheChestsButtonAppearsWithTheFirstChestAndCountsChests) {
    Open(1);
    EXPECT_THAT(Row(), ElementsAre("ShopButton", "RecruitButton"));
    Player->Inventory.PutItem(ChestQuality::Basic);
    Player->Inventory.PutItem(ChestQuality::Elite);
    EXPECT_THAT(Row(), ElementsAre("ShopButton", "ChestsButton", "RecruitButton"));
    EXPECT_EQ(Menu().ChestsButton->Counter->Number->Text, "2");
}

TEST_F(RoomScreenTest, AChestThatBecomesFreeIsCounted) {
    constexpr const char* chest = "GoldChest";
    const TimeSpan pause = GameConfigProvider().GetLimitedFreeChestPaidTimeout(chest);
    Open(1, 0, [&](networking::PlayerDTO& player) {
        const auto provider = New<networking::LimitedFreeChestProviderDTO>();
        provider->Id = chest;
        provider->LastFreeCollectedAt = UtcNow() - pause + TimeSpan::Minutes(1);
        player.ChestProgress->ChestProviders.push_back(provider);
    });
    const Handle<ui::UIButtonWithCounter> button = Menu().ChestsButton;
    const auto isCounted = [&] { return button->Counter->Object().IsActiveSelf(); };
    ui::MenuScreensController::CurrentScreen()->Back();
    Wait(1);
    ASSERT_FALSE(button->Object().IsActive()) << "the button is hidden in other rooms";
    Game.FindAll<RoomSigns>().at(0)->Signs.at(std::size_t(RoomName::Headquarters))->Click.Raise();
    Wait(2);
    EXPECT_FALSE(isCounted());
    const ManualClock clock(UtcNow() + TimeSpan::Minutes(1));
    Wait(2);
    EXPECT_TRUE(isCounted());
}

TEST_F(RoomScreenTest, TheCountdownOfLostCardsIsThatOfTheFirstToDisappear) {
    Open(1, 0, [](networking::PlayerDTO& player) {
        for (const int hours : {50, 3, 30})
            player.Arsenal->TemporarySkills.push_back(
                {.Item = {.Name = SkillName::Hardy}, .RemainingTime = TimeSpan::Hours(hours)});
    });
    EXPECT_NEAR(Menu().TempStorageTimer->RemainingTime().TotalHours(), 3, 0.1);
}

TEST_F(RoomScreenTest, TheSoldiersListButtonAppearsForAnArmyOfFour) {
    Open(4);
    EXPECT_THAT(Row(), ElementsAre("ShopButton", "RecruitButton", "TroopersListButton"));
}

TEST_F(RoomScreenTest, OnlyTheButtonOfTheMostUsefulNextStepPulses) {
    const struct {
        int Fighters, Resting, Wounded, Training, Gold;
        const char* Next;
    } cases[] = {
        {2, 0, 0, 0, 9, "AttackButton"},  // a beginner has only two soldiers
        {3, 0, 3, 0, 9, "AttackButton"},  // half a squad is enough to attack
        // Less than half a squad, and the wounded can be healed for gold.
        {2, 0, 4, 0, 9, "TroopersListButton"},
        {0, 0, 6, 0, 9, "TroopersListButton"},  // all are wounded, but can be healed for gold
        {1, 3, 0, 0, 0, "TroopersListButton"},  // three soldiers rest and could join the squad
        {1, 0, 5, 0, 0, "AttackButton"},        // no gold to heal the wounded
        {0, 0, 4, 0, 0, "RecruitButton"},       // no healthy soldier and no gold for healing
        {1, 0, 0, 5, 99, "AttackButton"},       // trainings cannot be ended for gold
        {1, 0, 1, 0, 9, "AttackButton"},        // the list needs more than two soldiers
    };
    for (const auto& each : cases) {
        const int healthy = each.Fighters + each.Resting;
        Open(each.Fighters, each.Resting + each.Wounded + each.Training, [&](networking::PlayerDTO& player) {
            *player.Money = {each.Gold, 0};
            for (const auto& soldier : player.Army->Soldiers | std::views::drop(healthy)) {
                const bool isWounded = soldier->Id <= healthy + each.Wounded;
                soldier->Status = isWounded ? SoldierStatus::Healing : SoldierStatus::Training;
                if (isWounded) soldier->Wound->Name = WoundName::Light;
                (isWounded ? soldier->Wound->Timer : soldier->Training->Timer)
                    ->Start(TimeSpan::Minutes(30), UtcNow());
            }
        });
        EXPECT_EQ(Pulsing(), each.Next) << &each - cases;
    }
    Open(3, 1);
    EXPECT_EQ(Pulsing(), "AttackButton");
    Player->Army.Soldiers()[0]->SendChangeFighterStatusRequest(false);
    Wait(1.1);
    EXPECT_EQ(Pulsing(), "TroopersListButton") << "the button changes while the screen is shown";
}

TEST_F(RoomScreenTest, AfterTheTutorialTheRecruitsButtonPulsesUntilTheSquadIsFull) {
    const auto open = [this](int ready, int wounded, Money money, int beds, bool isTaught = true) {
        Open(ready, wounded, [&](networking::PlayerDTO& player) {
            const GameConfigProvider rules;
            *player.Money = money;
            if (isTaught) player.TutorialProgress = rules.GetTutorialParts(rules.GetTutorialConfig());
            for (auto& room : player.MilitaryBase->Rooms)
                for (auto& each : room.Improvements)
                    if (each.Name == RoomImprovementName::LivingSpace) each.Level = beds - 3;
            for (const auto& soldier : player.Army->Soldiers | std::views::drop(ready)) {
                soldier->Status = SoldierStatus::Healing;
                soldier->Wound->Name = WoundName::Light;
                soldier->Wound->Timer->Start(TimeSpan::Minutes(30), UtcNow());
            }
        });
        return Pulsing();
    };
    EXPECT_EQ(open(2, 0, {50, 7000}, 5), "RecruitButton");
    EXPECT_EQ(open(0, 2, {50, 7000}, 5), "RecruitButton");
    EXPECT_EQ(open(1, 4, {0, 7000}, 6), "RecruitButton");
    EXPECT_EQ(open(1, 4, {50, 7000}, 6), "TroopersListButton") << "the wounded can be healed for gold";
    EXPECT_EQ(open(2, 0, {50, 7000}, 5, false), "AttackButton") << "the tutorial hires the first recruits";
    EXPECT_EQ(open(2, 0, {50, 0}, 5), "AttackButton") << "no cash";
    model::OfferData legend{.Id = "legend", .PackId = "legend", .Type = OfferType::Content};
    legend.Reward.SoldierClass = SoldierClass::Skarn;
    legend.Timer.Start(TimeSpan::Hours(1));
    model::OffersCollectionData offers;
    offers.Offers = {legend};
    Player->Offers.Update(offers);
    Wait(1.1);
    EXPECT_EQ(Pulsing(), "AttackButton") << "a legend is sold for real money";
    EXPECT_EQ(open(4, 0, {50, 7000}, 4), "AttackButton") << "no bed";
    EXPECT_EQ(open(3, 3, {50, 7000}, 8), "AttackButton") << "the wounded will return to their places";
    EXPECT_EQ(open(5, 0, {50, 7000}, 8), "RecruitButton");
    EXPECT_EQ(open(6, 0, {50, 7000}, 8), "AttackButton");
}

TEST_F(RoomScreenTest, TheEmptyGymInvitesOnlyIfASoldierCanTrain) {
    const struct {
        int Trainings;  // trainings that each soldier has had; level 1 allows one
        bool AreWounded, IsInvited;
    } cases[] = {{0, false, true}, {1, false, false}, {0, true, false}};
    for (const auto& each : cases) {
        Open(2, 0, [&](networking::PlayerDTO& player) {
            player.TutorialProgress = {"13_Builder"};
            for (const auto& soldier : player.Army->Soldiers) {
                soldier->Training->Number = each.Trainings;
                if (!each.AreWounded) continue;
                soldier->Status = SoldierStatus::Healing;
                soldier->Wound->Name = WoundName::Light;
                soldier->Wound->Timer->Start(TimeSpan::Minutes(30), UtcNow());
            }
            Server.StoreMissions(player);
            model::LoginSucceededEventArgs login;
            login.ProfileData = ToEntity(player);
            Authorization.LoginSucceeded.Raise(login);
        });
        LockOf(RoomName::Gym).Object().SetActive(false);
        Travel(MilitaryBaseCameraAnchorId::Gym);
        EXPECT_EQ(Game.FindAll<GymNote>().at(0)->View->IsActive(), each.IsInvited) << &each - cases;
    }
}

TEST_F(RoomScreenTest, CardsWithoutASlotAreCountedOnTheReserveButton) {
    Open(1, 0, [](networking::PlayerDTO& player) {
        player.Arsenal->TemporarySkills = {
            {SkillData{.Name = SkillName::Rage, .Value = 1}, TimeSpan::Days(7)}};
    });
    EXPECT_TRUE(Menu().ReserveButton->Object().IsActive());
    EXPECT_EQ(Menu().ReserveButton->Counter->Number->Text, "1");
    Menu().ReserveButton->Click.Raise();
    Step();
    EXPECT_EQ(ui::PopupManager::TopVisiblePopup()->Object().Name, "popup_temporary_storage");
}

TEST_F(RoomScreenTest, TheAdvertOfOurOtherGameStaysUntilThePlayerOpensItsLink) {
    std::string shown;
    Platform::Get().OpenLink = [&](const std::string& address) { return !(shown = address).empty(); };
    Open(1, 0, [](networking::PlayerDTO& player) { player.IsCrossPromoAdActive = true; });
    const auto tell = [this] {
        Menu().TrooperAdvertButton->Click.Raise();
        Step();
        return ui::PopupManager::GetPopup<shop::PopupSarnethAdvert>();
    };
    tell()->Hide();
    EXPECT_TRUE(Menu().TrooperAdvertButton->Object().IsActive());
    tell()->DownloadButton->Click.Raise();
    EXPECT_FALSE(shown.empty());
    EXPECT_FALSE(Menu().TrooperAdvertButton->Object().IsActive());
}

TEST_F(RoomScreenTest, ARoomIsUnlockedForGoodWhenItIsFirstUsed) {
    Open(2);
    EXPECT_TRUE(LockOf(RoomName::Warehouse).Object().IsActive());
    EXPECT_TRUE(LockOf(RoomName::Gym).Object().IsActive());
    Travel(MilitaryBaseCameraAnchorId::Warehouse);
    const auto panel = Game.FindAll<LockButtonBehavior>().at(0);
    EXPECT_TRUE(panel->Panel->Object().IsActive());
    EXPECT_EQ(panel->Caption->Text, "Warehouse");
    Player->Army.Soldiers()[0]->SendChangeFighterStatusRequest(false);
    EXPECT_FALSE(LockOf(RoomName::Warehouse).Object().IsActive());
    EXPECT_FALSE(panel->Panel->Object().IsActive());
    EXPECT_TRUE(LockOf(RoomName::Gym).Object().IsActive());
    Game.LoadScene("MilitaryBase");
    Settle();
    EXPECT_FALSE(LockOf(RoomName::Warehouse).Object().IsActive());
}

TEST_F(RoomScreenTest, ARecruitWhoJoinsAFullSquadUnlocksTheWarehouse) {
    Open(2);
    model::SoldierData recruit = Player->Army.Soldiers()[0]->Data();
    recruit.Id = 99;
    recruit.IsFighter = false;
    Player->Army.RecruitSoldier(recruit);
    EXPECT_FALSE(LockOf(RoomName::Warehouse).Object().IsActive());
    EXPECT_TRUE(LockOf(RoomName::Gym).Object().IsActive());
}

TEST_F(RoomScreenTest, TheOverviewShowsRoomNamesAndHidesTheTopPanel) {
    Open(1);
    const auto signs = Game.FindAll<RoomSigns>().at(0);
    const auto panel = ui::TopPanelPresenter::Instance();
    EXPECT_FALSE(signs->View->IsActive());
    ui::MenuScreensController::CurrentScreen()->Back();
    Wait(1);
    EXPECT_TRUE(signs->View->IsActive());
    EXPECT_FALSE(panel->View->IsActive());
    signs->Signs.at(std::size_t(RoomName::Headquarters))->Click.Raise();
    Wait(1);
    EXPECT_EQ(Screen(), "RoomScreen");
    EXPECT_FALSE(signs->View->IsActive());
    EXPECT_TRUE(panel->View->IsActive());

    Travel(MilitaryBaseCameraAnchorId::Hospital);
    Travel(MilitaryBaseCameraAnchorId::HeadquartersOverview);
    signs->BackButton->Click.Raise();
    Wait(1);
    EXPECT_TRUE(MilitaryBaseCameraManager::Instance()->IsAt(MilitaryBaseCameraAnchorId::Hospital));
}

TEST_F(RoomScreenTest, TheBackKeyAsksToQuitOnlyAfterTheCameraHasReachedTheOverview) {
    Open(1);
    const auto common = Template{"common_popup_manager"}.Create<ui::CommonPopupManager>();
    const auto goBack = [] { Input::QueueEvent({.What = InputEvent::Kind::Back}); };
    goBack(), goBack();
    for (int i = 0; i < 7; ++i) {
        Wait(0.05);
        goBack();
    }
    Wait(1);
    EXPECT_FALSE(common->ApplicationQuit->IsActive());
    EXPECT_TRUE(
        MilitaryBaseCameraManager::Instance()->IsAt(MilitaryBaseCameraAnchorId::HeadquartersOverview));
    goBack();
    Wait(0.1);
    EXPECT_TRUE(common->ApplicationQuit->IsActive());
}

TEST_F(RoomScreenTest, ADoubleTapDoesNotResetTheAccount) {
    Open(1, 0, [](networking::PlayerDTO& player) { player.ShouldBeAskedForReset = true; });
    const auto question = ui::PopupManager::GetPopup<ui::PopupOptionSelection>();
    const auto title = [&] { return question->Caption->Text; };
    const std::size_t requests = Http.Requests.size();
    ASSERT_TRUE(question->IsActive());
    const std::string first = title();
    question->Options.at(1)->Click.Raise();
    Step();
    EXPECT_TRUE(question->IsActive());
    EXPECT_NE(title(), first);
    question->Options.at(1)->Click.Raise();
    Step();
    EXPECT_EQ(title(), first);
    EXPECT_EQ(Http.Requests.size(), requests);
    question->Options.at(0)->Click.Raise();
    Settle();
    EXPECT_FALSE(question->IsActive());
    EXPECT_EQ(Http.Requests.size(), requests + 1);
}

}  // namespace
}  // namespace kestrova::base

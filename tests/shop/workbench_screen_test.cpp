#include "foundation/game/chest_qualities.h"
#include "foundation/game/skill_names.h"
#include "shop/chests/workbench_screen.h"

#include "base/room_screen.h"
#include "engine/audio/audio.h"
#include "model/game.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "scene/touch/tap_interactive_object.h"
#include "shop/chests/cards_deck.h"
#include "shop/chests/popup_chest_reward.h"
#include "shop/chests/workbench_chest.h"
#include "tests/analytics/analytics_listener.h"
#include "tests/startup/startup_fixture.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/chests.h"
#include "ui/show/places.h"
#include "ui/show/progress.h"
#include "ui/show/shop.h"
#include "ui/top_panel/top_panel_presenter.h"

namespace kestrova::shop {
namespace {

using model::ThePlayer;
using Screens = ui::MenuScreensController;

struct WorkbenchScreenTest : startup::StartupTest {
    WorkbenchScreenTest() : StartupTest(local_server::StartPreset::Late) {
        Open();
        EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
        opened_ = ThePlayer().Workbench.ChestOpened.Connect(
            [this](const model::ApplicableRewards& rewards) { Contents = int(rewards.size()); });
    }
    bool Opens(ChestQuality chest) {
        Contents = 0;
        ui::ShowWorkbench(chest);
        return RunsUntil([this] { return Contents > 0; });
    }

    static void OwnsNoChest() {
        model::Inventory& chests = ThePlayer().Inventory;
        while (chests.GetItemsCount() > 0) chests.TakeItem(chests.GetItemsQuantities().front().Item);
    }

    static auto Owned() {
        const model::PlayerResources& all = ThePlayer().Resources;
        return std::tuple(all.Money().Real, all.Money().Virtual, all.SkillPoints());
    }

    int Contents = 0;  // number of rewards in the chest opened last

private:
    Connection opened_;
};

/// For example through a purchase while the chest is open.
TEST_F(WorkbenchScreenTest, RewardsAlreadyContainedInANewerProfileAreNotAddedAgain) {
    model::Player& player = ThePlayer();
    model::PlayerResources& resources = player.Resources;
    const model::TemporarySkills card{std::make_shared<model::TemporarySkill>(
        std::make_shared<model::Skill>(SkillData{.Name = SkillName::Rage}), New<QuickTimer>())};
    const auto won = model::CreateApplicableRewards(
        player, {.Rewards = {{.Money = {50, 0}, .SkillPoints = 100, .Skills = {{{.Name = SkillName::Rage}}}}},
                 .Arsenal = {.FreeSlotsCount = 3},
                 .SkillTemporaryItems = card});
    ASSERT_EQ(won.size(), 3u);
    resources.SetResources({.SkillPoints = 1000});
    resources.SetMoney({500, 0});
    player.Army.Arsenal.UpdateData({.FreeSlotsCount = 4});
    for (const auto& each : won) each->Apply();
    EXPECT_EQ(resources.Money().Real, 500);
    EXPECT_EQ(resources.SkillPoints(), 1000);
    EXPECT_EQ(player.Army.Arsenal.FreeSlotsCount(), 4);
    EXPECT_EQ(player.Army.SkillTemporaryStorage.Skills(), card)
        << "no newer data about the cards have arrived, so they are added";
    for (const auto& each : model::CreateApplicableRewards(player, {.Rewards = {{.SkillPoints = 100}}}))
        each->Apply();
    EXPECT_EQ(resources.SkillPoints(), 1100);
}

TEST_F(WorkbenchScreenTest, ALoginWhileCardsAreDealtAddsTheRewardsOnce) {
    const auto& player = ThePlayer();
    int chests = 0;
    const AnalyticsListener analytics(
        [&](const std::string& event, const auto&) { chests += event == "chest_open"; });
    ASSERT_TRUE(Opens(ChestQuality::Elite));
    EXPECT_EQ(chests, 1) << "whatever comes between";
    const auto& screen = Screens::GetScreen<WorkbenchScreen>();
    ASSERT_FALSE(screen.Controls->IsActive());

    ASSERT_TRUE(LogsInAgain());
    const int gold = player.Resources.Money().Real, cash = player.Resources.Money().Virtual;
    Step();
    EXPECT_TRUE(screen.Controls->IsActive());
    screen.HomeButton->Click.Raise();
    EXPECT_TRUE(RunsUntil([] { return !Screens::IsCurrent<WorkbenchScreen>(); }));
    EXPECT_EQ(player.Resources.Money().Real, gold);
    EXPECT_EQ(player.Resources.Money().Virtual, cash);
}

TEST_F(WorkbenchScreenTest, AnOpenedChestIsPutAsideOnceAndWithOneThud) {
    Audio sounds(LoadAudio());
    const auto thuds = [&] { return sounds.IsPlaying("ChestStop"); };
    ASSERT_TRUE(Opens(ChestQuality::Elite));
    ASSERT_TRUE(RunsUntil([] {
        SingleFingerGestures::Tap.Raise({});
        return ui::PopupManager::IsPopupActive<PopupChestReward>();
    }));
    EXPECT_FALSE(thuds());
    Tap(*ui::PopupManager::GetPopup<PopupChestReward>()->CollectButton);
    EXPECT_TRUE(RunsUntil(thuds));
    Step(2);
    ui::GoToRoom();
    for (int i = 0; i < 20; ++i) {
        Step(0.1);
        EXPECT_FALSE(thuds()) << i;
    }
}

TEST_F(WorkbenchScreenTest, ALoginLeavesTheRewardsOpenAndAddsThemOnce) {
    ASSERT_TRUE(Opens(ChestQuality::Elite));
    const auto popup = ui::PopupManager::GetPopup<PopupChestReward>();
    ASSERT_TRUE(RunsUntil([&] {
        SingleFingerGestures::Tap.Raise({});
        return popup->IsActive();
    }));
    ASSERT_TRUE(LogsInAgain());
    ASSERT_TRUE(popup->IsActive());
    EXPECT_EQ(popup->Cards->ChildCount(), Contents);
    Tap(*popup->CollectButton);
    ASSERT_TRUE(RunsUntil([&] { return !popup->IsActive(); }));
    const auto shown = Owned();
    ASSERT_TRUE(LogsInAgain());
    EXPECT_EQ(Owned(), shown);
}

TEST_F(WorkbenchScreenTest, ATapOnTheBurstingChestShowsTheFirstCard) {
    ASSERT_TRUE(Opens(ChestQuality::Elite));
    const auto& screen = Screens::GetScreen<WorkbenchScreen>();
    ASSERT_TRUE(RunsUntil([&] { return screen.SkipHint->IsActive(); }));
    SingleFingerGestures::Tap.Raise({});
    for (int frame = 0; frame < 4; ++frame) Step(0.03);
    EXPECT_EQ(screen.Deck->Dealt->ChildCount(), 1);
}

/// More than three flashes a second can cause seizures.
TEST_F(WorkbenchScreenTest, CardsThatRunPastQuicklyAreBlurred) {
    ASSERT_TRUE(Opens(ChestQuality::Elite));
    const CardsDeck& deck = *Screens::GetScreen<WorkbenchScreen>().Deck;
    ASSERT_TRUE(RunsUntil([&] { return deck.Object().IsActive(); }));
    const SceneObject& card = *deck.Strip->Children().front();
    constexpr float frame = 0.02f, cardsPerSecond = 3;
    int quickFrames = 0;
    for (float passed = 0; passed < 2; passed += frame) {
        const float before = card.Local().Position.x;
        Step(frame);
        if (before - card.Local().Position.x < cardsPerSecond * frame * deck.CardWidth) continue;
        ++quickFrames;
        EXPECT_LT(deck.Strip->Get<Rect>()->Alpha, 0.3f);
    }
    EXPECT_GT(quickFrames, 10);
}

TEST_F(WorkbenchScreenTest, TheLidOfAnOpenedChestStaysOpenWhenTapped) {
    Audio sounds(LoadAudio());
    ui::ShowWorkbench();
    ASSERT_TRUE(RunsUntil([] { return Screens::IsCurrent<WorkbenchScreen>(); }));
    const auto bench = Game.Find<WorkbenchChest>()->Object().Get<scene::TapInteractiveObject>();
    bench->Tap.Raise({*bench, {}});
    EXPECT_TRUE(sounds.IsPlaying("ButtonClick"));
    const auto& screen = Screens::GetScreen<WorkbenchScreen>();
    ASSERT_TRUE(RunsUntil([&] { return screen.SkipHint->IsActive(); }));
    Step(1);
    const SceneObject& lid = *bench->Object().FindChild("Chest")->FindChild("Lid");
    const glm::quat open = lid.Local().Rotation;
    bench->Tap.Raise({*bench, {}});
    Step(0.5);
    EXPECT_EQ(lid.Local().Rotation, open);
}

/// The request is repeated after the login, whose profile still has the chest.
TEST_F(WorkbenchScreenTest, AfterAnExpiredSessionTheChestIsStillOpened) {
    const int chests = ThePlayer().Inventory.GetItemsCount();
    Server.AddFault(
        {.Match = "POST /api/chests/open", .Kind = local_server::FaultKind::Status, .Value = 401});
    ASSERT_TRUE(Opens(ChestQuality::Elite));
    EXPECT_EQ(ThePlayer().Inventory.GetItemsCount(), chests - 1);
    EXPECT_FALSE(Screens::GetScreen<WorkbenchScreen>().Controls->IsActive()) << "they are dealt";
}

TEST_F(WorkbenchScreenTest, TheRestingChestShrinksAwayBeforeAnotherOneFalls) {
    const auto bench = Game.Find<WorkbenchChest>();
    const SceneObject& resting = *bench->Object().FindChild("Chest");
    const SceneObject& chosen = *bench->Object().FindChild("SupplyPackChest");
    ASSERT_TRUE(resting.IsActive());
    bench->Drop(ChestQuality::SupplyPackAustria);
    for (int frame = 0; frame < 4; ++frame) Step(0.05);
    EXPECT_TRUE(resting.IsActive() && !chosen.IsActive());
    EXPECT_LT(resting.Local().Scale.x, 0.9f);
    for (int frame = 0; frame < 4; ++frame) Step(0.05);
    EXPECT_TRUE(chosen.IsActive() && !resting.IsActive());
}

TEST_F(WorkbenchScreenTest, OpeningAnotherChestKeepsTheRewardsOfTheFirst) {
    ASSERT_TRUE(Opens(ChestQuality::Elite));
    EXPECT_FALSE(ui::TopPanelPresenter::Instance()->SettingsButton->IsInteractable)
        << "nor the way to the shop";
    ASSERT_TRUE(Opens(ChestQuality::Advanced));
    ui::GoToRoom();
    ASSERT_TRUE(RunsUntil([] { return !Screens::IsCurrent<WorkbenchScreen>(); }));
    EXPECT_TRUE(ui::TopPanelPresenter::Instance()->SettingsButton->IsInteractable);
    const auto before = Owned();
    ASSERT_TRUE(LogsInAgain());
    EXPECT_EQ(Owned(), before);
}

/// The server has opened the chest but its answer was lost. The login brings the rewards before they are shown.
TEST_F(WorkbenchScreenTest, RewardsThatALoginBroughtAreNotAddedAgainWhenShown) {
    const char* const request = "POST /api/chests/open";
    Server.AddFault({.Match = request, .Kind = local_server::FaultKind::Drop});
    Server.AddFault({.Match = request, .Kind = local_server::FaultKind::Status, .Value = 401});
    const auto before = Owned();
    ui::ShowWorkbench(ChestQuality::Elite);
    ASSERT_TRUE(Shows(*Popups().Notification));
    Tap(*Popups().Notification->AcceptButton);
    ASSERT_TRUE(RunsUntil([this] { return Contents > 0; }));
    EXPECT_EQ(Owned(), before) << "the rewards have not been shown yet";
    ui::GoToRoom();
    ASSERT_TRUE(RunsUntil([] { return !Screens::IsCurrent<WorkbenchScreen>(); }));
    const auto shown = Owned();
    EXPECT_NE(shown, before);
    ASSERT_TRUE(LogsInAgain());
    EXPECT_EQ(Owned(), shown);
}

TEST_F(WorkbenchScreenTest, ClosingTheShopWithoutAnyChestLeavesTheWorkbench) {
    for (const bool isEmpty : {false, true}) {
        ui::ShowWorkbench();
        ASSERT_TRUE(RunsUntil([] { return Screens::IsCurrent<WorkbenchScreen>(); }));
        if (isEmpty) OwnsNoChest();
        Screens::GetScreen<WorkbenchScreen>().GetMoreButton->Click.Raise();
        ASSERT_TRUE(ui::IsShopShown());
        ui::PopupManager::HideActivePopups();
        Step(1);
        EXPECT_EQ(Screens::IsCurrent<WorkbenchScreen>(), !isEmpty);
    }
    EXPECT_TRUE(RunsUntil([] { return Screens::IsCurrent<base::RoomScreen>(); }));
}

TEST_F(WorkbenchScreenTest, AChestBoughtFromTheWorkbenchIsOpened) {
    OwnsNoChest();
    ui::ShowWorkbench();
    ASSERT_TRUE(RunsUntil([] { return Screens::IsCurrent<WorkbenchScreen>(); }));
    const auto& screen = Screens::GetScreen<WorkbenchScreen>();
    screen.GetMoreButton->Click.Raise();
    ASSERT_TRUE(ui::IsShopShown());
    ThePlayer().Inventory.PutItem(ChestQuality::Elite);
    ASSERT_TRUE(Opens(ChestQuality::Elite));
    EXPECT_TRUE(RunsUntil([&] { return screen.Deck->Dealt->ChildCount() > 0; }));
}

TEST_F(WorkbenchScreenTest, AShopOpenedOnTheWayToTheWorkbenchClosesForTheChest) {
    ui::ShowWorkbench(ChestQuality::Elite);
    ui::ShowShop(ui::ShopProductType::Resource);
    ASSERT_TRUE(RunsUntil([this] { return Contents > 0; }));
    EXPECT_FALSE(ui::IsShopShown());
}

TEST_F(WorkbenchScreenTest, ASlowAnswerShowsTheWaitingDots) {
    Http->Delay = 6;
    ui::ShowWorkbench(ChestQuality::Elite);
    EXPECT_TRUE(RunsUntil([] { return ui::AreDotsShown(); }));
    EXPECT_EQ(Contents, 0);
    EXPECT_TRUE(RunsUntil([this] { return Contents > 0 && !ui::AreDotsShown(); }));
}

/// For example to the campaign, whose chest was opened.
TEST_F(WorkbenchScreenTest, WithoutAnyChestClosingTheShopReturnsToThePreviousScreen) {
    OwnsNoChest();
    bool isBack = false;
    ui::ShowWorkbench({}, [&isBack] { isBack = true; });
    ASSERT_TRUE(RunsUntil([] { return Screens::IsCurrent<WorkbenchScreen>(); }));
    Screens::GetScreen<WorkbenchScreen>().GetMoreButton->Click.Raise();
    ASSERT_TRUE(ui::IsShopShown());
    EXPECT_FALSE(isBack);
    ui::PopupManager::HideActivePopups();
    EXPECT_TRUE(RunsUntil([&isBack] { return isBack; }));
}

}  // namespace
}  // namespace kestrova::shop

#include "foundation/game/skill_names.h"
#include "tests/startup/startup_fixture.h"

#include "base/room_screen.h"
#include "base/rooms/military_base_presenter.h"
#include "model/player/player.h"
#include "soldier_ui/skills/popup_arsenal.h"
#include "soldier_ui/skills/popup_temporary_storage.h"
#include "soldier_ui/training/popup_training.h"
#include "ui/popups/popup_confirm.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/shop.h"
#include "ui/show/skills.h"
#include "ui/text/time_format.h"

namespace kestrova::base {
namespace {

struct UpgradeEndToEnd : startup::StartupTest {
    UpgradeEndToEnd() : StartupTest(local_server::StartPreset::Late) {}

    /// False if the player doesn't reach the base with enough cash for any upgrade.
    bool ReachesBaseWithCash() {
        Open();
        if (!Reaches(SceneName::MilitaryBase)) return false;
        EditProfile([](networking::PlayerDTO& player) { player.Money->Virtual = 10'000'000; });
        return LogsInAgain();
    }
};

TEST_F(UpgradeEndToEnd, AfterAnUpgradeTheCameraShowsItAndTheShopOpensAgain) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ASSERT_TRUE(RunsUntil([] { return bool(ui::MenuScreensController::CurrentScreen()); }));
    const auto eagle = [] {
        for (const auto& each : Engine::Get().FindAll<RoomImprovementPartView>(Inactive::Included))
            if (each->Improvement == RoomImprovementName::StrongBox && each->FromLevel == 10) return each;
        throw ArgumentError("no eagle");
    }();
    ui::ShowShop(ui::ShopProductType::Upgrade);
    model::ThePlayer().MilitaryBase.UpgradeImprovement(RoomImprovementName::StrongBox);
    ASSERT_TRUE(RunsUntil([] { return !ui::IsShopShown(); }));
    EXPECT_FALSE(eagle->Object().IsActive());
    ASSERT_TRUE(RunsUntil([] { return ui::IsShopShown(); }));
    EXPECT_TRUE(eagle->Object().IsActive());
}

TEST_F(UpgradeEndToEnd, SoldiersInFrontOfAnUpgradeAreHiddenWhileItIsShown) {
    ASSERT_TRUE(ReachesBaseWithCash());
    ASSERT_TRUE(RunsUntil([] { return bool(ui::MenuScreensController::CurrentScreen()); }));
    const auto hidden = [] {
        return std::ranges::count_if(Engine::Get().FindAll<SoldierSlot>(), [](const auto& slot) {
            return slot->Avatar() && !slot->Avatar()->template GetBelow<Renderer>()->IsEnabled();
        });
    };
    ui::ShowShop(ui::ShopProductType::Upgrade);
    model::ThePlayer().MilitaryBase.UpgradeImprovement(RoomImprovementName::LivingSpace);
    ASSERT_TRUE(RunsUntil([&] { return hidden() > 0; }));
    ASSERT_TRUE(RunsUntil([] { return ui::IsShopShown(); }));
    EXPECT_EQ(hidden(), 0);
}

TEST_F(UpgradeEndToEnd, AnUpgradeIsShownWithItsLevelEvenIfALoginReportedItFirst) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    using local_server::FaultKind;
    Server.AddFault({.Match = "PUT /api/players/improvements", .Kind = FaultKind::Drop});
    Server.AddFault({.Match = "PUT /api/players/improvements", .Kind = FaultKind::Status, .Value = 401});
    model::MilitaryBase& base = model::ThePlayer().MilitaryBase;
    int shown = 0;
    const Connection link = base.RoomUpgraded.Connect(
        [&](const model::RoomUpgradedEventArgs& upgrade) { shown = upgrade.NewLevel; });
    base.UpgradeImprovement(RoomImprovementName::StrongBox);
    ASSERT_TRUE(ConfirmsMessagesUntil([&] { return shown > 0; }));
    EXPECT_EQ(shown, base.LevelOf(RoomImprovementName::StrongBox));
}

TEST_F(UpgradeEndToEnd, BuyingAnImprovementFromAnotherScreenAsksWithThePriceFirst) {
    ASSERT_TRUE(ReachesBaseWithCash());
    ui::BuyImprovement(RoomImprovementName::LivingSpace);
    const auto question = ui::PopupManager::GetPopup<ui::PopupConfirm>();
    EXPECT_TRUE(question->IsActive());
    EXPECT_TRUE(question->PriceButton->IsActive());
}

TEST_F(UpgradeEndToEnd, BuildingTheArsenalForACardAlsoTakesTheCard) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ASSERT_TRUE(RunsUntil([] { return bool(ui::MenuScreensController::CurrentScreen()); }));
    EditProfile([](networking::PlayerDTO& player) {
        for (auto& room : player.MilitaryBase->Rooms)
            for (auto& each : room.Improvements)
                if (each.Name == RoomImprovementName::Arsenal) each.Level = 0;
        player.Arsenal->OccupiedSlots.clear();
        player.Arsenal->TemporarySkills.assign(
            1, {.Item = {.Name = SkillName::Sadist, .Value = 1}, .RemainingTime = TimeSpan::Days(1)});
    });
    const auto& army = model::ThePlayer().Army;
    GameContext::Get<model::IGame>().RefreshState();
    ASSERT_TRUE(RunsUntil([&] { return army.Arsenal.IsLocked(); }));
    ui::ShowTemporaryStorage();
    Tap(*Game.Find<soldier_ui::TemporaryStorageItemView>()->TakeButton);
    Tap(*ui::PopupManager::GetPopup<ui::PopupConfirm>()->PriceButton->GetBelow<Button>());
    ASSERT_TRUE(RunsUntil([&] { return !army.Arsenal.IsLocked(); }));
    EXPECT_TRUE(RunsUntil([&] { return army.SkillTemporaryStorage.Skills().empty(); }));
    EXPECT_EQ(army.Arsenal.SkillsCollection.Skills().size(), 1);
    EXPECT_TRUE(RunsUntil([] { return ui::PopupManager::IsPopupActive<soldier_ui::PopupArsenal>(); }));
    EXPECT_FALSE(ui::IsShopShown()) << "the player did not come from the shop";
}

TEST_F(UpgradeEndToEnd, ACardCannotBeTakenWhileTheArsenalNeedsAnotherRoomsUpgrade) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EditProfile([](networking::PlayerDTO& player) {
        for (auto& room : player.MilitaryBase->Rooms)
            for (auto& each : room.Improvements) {
                if (each.Name == RoomImprovementName::Arsenal) each.Level = 2;
                if (each.Name == RoomImprovementName::StrongBox) each.Level = 1;
            }
        player.Money->Virtual = 1'000'000;
        player.Arsenal->FreeSlotsCount = 0;
        player.Arsenal->TemporarySkills.assign(
            1, {.Item = {.Name = SkillName::Sadist, .Value = 1}, .RemainingTime = TimeSpan::Days(1)});
    });
    ASSERT_TRUE(LogsInAgain());
    ui::ShowTemporaryStorage();
    const Button& take = *Game.Find<soldier_ui::TemporaryStorageItemView>()->TakeButton;
    EXPECT_TRUE(take.Object().Get<Sprite>()->IsGrey);
    Tap(take);
    EXPECT_FALSE(ui::PopupManager::IsPopupActive<ui::PopupConfirm>());
}

TEST_F(UpgradeEndToEnd, AFullyBuiltArsenalOffersExtraSlotsForACardOnce) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    const auto& army = model::ThePlayer().Army;
    const auto question = ui::PopupManager::GetPopup<ui::PopupConfirm>();
    for (const bool hasAnnex : {false, true}) {
        EditProfile([&](networking::PlayerDTO& player) {
            for (auto& room : player.MilitaryBase->Rooms)
                for (auto& each : room.Improvements)
                    if (each.Name == RoomImprovementName::Arsenal) each.Level = army.Arsenal.MaxLevel();
            player.Money->Real = 1000;
            player.Arsenal->FreeSlotsCount = 0;
            player.Arsenal->TemporarySkills.assign(
                1, {.Item = {.Name = SkillName::Sadist, .Value = 1}, .RemainingTime = TimeSpan::Days(1)});
        });
        ASSERT_TRUE(LogsInAgain());
        ASSERT_FALSE(army.Arsenal.HasEmptySlots());
        ASSERT_EQ(army.IsArsenalExtraSlotsUnlocked(), hasAnnex);
        ui::ShowTemporaryStorage();
        const Button& take = *Game.Find<soldier_ui::TemporaryStorageItemView>()->TakeButton;
        EXPECT_EQ(take.Object().Get<Sprite>()->IsGrey, hasAnnex);
        Tap(take);
        ASSERT_NE(question->IsActive(), hasAnnex) << "there is nothing left to build";
        if (hasAnnex) return;
        Tap(*question->PriceButton->GetBelow<Button>());
        EXPECT_TRUE(RunsUntil([&] { return army.SkillTemporaryStorage.Skills().empty(); }));
    }
}

TEST_F(UpgradeEndToEnd, AnExpiredCardCannotBeTaken) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EditProfile([](networking::PlayerDTO& player) {
        player.Arsenal->TemporarySkills.assign(
            2, {.Item = {.Name = SkillName::Sadist, .Value = 1}, .RemainingTime = TimeSpan::Days(1)});
        player.Arsenal->TemporarySkills[1].RemainingTime = TimeSpan::Days(2);
    });
    ASSERT_TRUE(LogsInAgain());
    ui::ShowTemporaryStorage();
    Http->RequestLog.clear();
    ManualClock clock(UtcNow() + TimeSpan::Days(1));
    for (const auto& row : Game.FindAll<soldier_ui::TemporaryStorageItemView>()) Tap(*row->TakeButton);
    Step();
    EXPECT_EQ(RequestCount("POST /api/army/arsenal/temporary/0/collect"), 0);
    EXPECT_EQ(RequestCount("POST /api/army/arsenal/temporary/1/collect"), 1);
}

TEST_F(UpgradeEndToEnd, TheBestLostCardsComeFirstAndAmongEqualOnesTheNewest) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EditProfile([](networking::PlayerDTO& player) {
        auto& cards = player.Arsenal->TemporarySkills;
        cards.clear();
        for (const SkillData& each : {SkillData{SkillName::Sadist, SkillGrade::Common, 1},
                                      SkillData{SkillName::Rage, SkillGrade::Rare, 500},
                                      SkillData{SkillName::Resistance, SkillGrade::Common, 1}})
            cards.push_back({.Item = each, .RemainingTime = TimeSpan::Days(1)});
    });
    ASSERT_TRUE(LogsInAgain());
    ui::ShowTemporaryStorage();
    std::vector<SkillName> shown;
    for (const auto& row : Game.FindAll<soldier_ui::TemporaryStorageItemView>())
        shown.push_back(row->Skill->Skill()->Name());
    EXPECT_EQ(shown, (std::vector{SkillName::Rage, SkillName::Resistance, SkillName::Sadist}));
    Tap(*Game.Find<soldier_ui::TemporaryStorageItemView>()->TakeButton);
    ASSERT_TRUE(RunsUntil([&] { return RequestCount("POST /api/army/arsenal/temporary/1/collect") == 1; }));
}

TEST_F(UpgradeEndToEnd, TheTrainingPopupShowsTheRealDurationOfATraining) {
    constexpr int idler = 9;  // a soldier of the preset who is not busy
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    const model::Player& player = model::ThePlayer();
    const auto soldier = player.Army.GetSoldier(idler);
    ui::ShowTrainingPopup(idler);
    const std::string promised = ui::PopupManager::GetPopup<soldier_ui::PopupTraining>()->Duration->Text;
    soldier->TrainSoldier({});
    ASSERT_TRUE(RunsUntil([&] { return soldier->State() == SoldierState::Training; }));
    EXPECT_EQ(promised, ToFormattedString(soldier->Data().Training->Duration(),
                                          ui::TimeSpanStringFormat::ShortCoupleTimeComponentTrimmed));
}

using BeginnerEndToEnd = startup::StartupTest;

TEST_F(BeginnerEndToEnd, TheShopDoesNotOpenAgainAfterABeginnersFirstUpgrade) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ASSERT_TRUE(RunsUntil([] { return bool(ui::MenuScreensController::CurrentScreen()); }));
    ui::ShowShop(ui::ShopProductType::Upgrade);
    model::ThePlayer().MilitaryBase.UpgradeImprovement(RoomImprovementName::LivingSpace);
    ASSERT_TRUE(RunsUntil([] { return !ui::IsShopShown(); }));
    ASSERT_TRUE(RunsUntil([] { return ui::MenuScreensController::IsCurrent<RoomScreen>(); }));
    Step(0.5);
    EXPECT_FALSE(ui::IsShopShown());
}

}  // namespace
}  // namespace kestrova::base

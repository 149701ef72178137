#include "base/slots/soldier_slots_navigation_controller.h"
#include "configuration/game_config_provider.h"
#include "engine/audio/audio.h"
#include "foundation/game/skill_names.h"
#include "soldier_ui/soldier_parameters_screen.h"
#include "soldier_ui/skills/popup_arsenal.h"
#include "soldier_ui/skills/popup_skill_info.h"
#include "soldier_ui/training/popup_training.h"
#include "tests/base/base_scene_fixture.h"
#include "tests/engine/finger.h"
#include "ui/lists/row_content_slide_controller.h"
#include "ui/overlays/progress_hud.h"
#include "ui/popups/popup_confirm.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/dialogs.h"
#include "ui/show/skills.h"
#include "ui/show/soldiers.h"
#include "ui/text/loc.h"

#include <gmock/gmock.h>

#include <regex>

namespace kestrova::soldier_ui {
namespace {

using enum SkillName;

/// The screen of a trooper of level 1 with the arsenal, where cards are dragged between slots.
class SkillGrids : public base::BaseSceneTest {
protected:
    using Cards = std::vector<std::pair<int, SkillData>>;
    void Open(const Cards& carried, const Cards& stored = {}, int slots = 8) {
        const auto dto = networking::WirePlayer();
        const auto& soldier = dto->Army->Soldiers.emplace_back(networking::WireSoldier(1));
        soldier->IsFighter = true;
        for (int i = 0; i < 12; ++i) soldier->SkillSlots.push_back({.Index = i});
        for (int i = 100; i < 104; ++i)
            soldier->SkillSlots.push_back(
                {.Index = i, .State = i < 102 ? SlotState::Unlocked : SlotState::Locked, .ForActive = true});
        for (const auto& [slot, card] : carried)
            std::ranges::find(soldier->SkillSlots, slot, &networking::SkillSlotDTO::Index)->Entity = card;
        for (const auto& [slot, card] : stored)
            dto->Arsenal->OccupiedSlots.push_back({.Index = slot, .Entity = card});
        dto->Arsenal->FreeSlotsCount = slots - int(stored.size());
        dto->SkillPoints = 100;
        if (Running) {
            const auto evolution = New<networking::SoldierEvolutionDTO>();
            evolution->SoldierId = 1;
            evolution->Timer = New<QuickTimer>();
            evolution->Timer->Start(TimeSpan::Hours(4));
            dto->Army->Evolution = evolution;
        }
        base::AddRooms(*dto);
        Receive(dto);
        if (IsOpen) return;
        Game.LoadScene("MilitaryBase");
        Settle();
        ui::ShowSoldier(1);
        File().ShowArsenalTab();
        Wait(0.5);
    }
    static SoldierParametersScreen& File() {
        return ui::MenuScreensController::GetScreen<SoldierParametersScreen>();
    }
    static glm::vec2 PlaceOf(int slot) {
        return Ui::Get().ToPixels(glm::vec2(File().Grids->FindSlot(slot)->Object().World().Position));
    }
    void Carry(int from, glm::vec2 to) {
        Hand.Drag(PlaceOf(from), to, 0.3);
        Wait(0.4);
    }
    void Carry(int from, int to) { Carry(from, PlaceOf(to)); }
    /// "Rage 3": the card and its points. Checks that the model and the screen agree.
    static std::string In(int slot) {
        const auto& skill = File().Grids->Skills()->GetSlot(slot).Skill();
        const Handle<ui::SkillView> card = File().Grids->FindSlot(slot)->Card;
        if (!skill) return card ? "a card without a skill" : "";
        if (!card || card->Skill() != skill) return "no card";
        if (card->IsLifted() || card->Object().Parent() != File().Grids->FindSlot(slot)->Object())
            return "a card elsewhere";
        if (!card->LevelLabel->Text.starts_with(std::to_string(skill->LevelInGrade())))
            return "a card with another level";
        return EnumName(skill->Name()) + " " + std::to_string(skill->Weight());
    }

    bool Running = false, IsOpen = false;
    Finger Hand{Game};
};

TEST_F(SkillGrids, CardsGoWhereTheyAreDroppedIfTheSoldierCanUseThem) {
    const SkillData rifle{.Name = WeaponAssaultRifle1, .Value = 5}, hardy{.Name = Hardy, .Value = 7},
        sniper{.Name = WeaponSniperRifle1, .Value = 5};
    Open({{0, rifle}, {3, hardy}}, {{200, sniper}});
    Carry(0, 205);
    EXPECT_EQ(In(0), "");
    EXPECT_EQ(In(205), "WeaponAssaultRifle1 5") << "into an empty slot";
    Carry(205, 3);
    EXPECT_EQ(In(3), "WeaponAssaultRifle1 5");
    EXPECT_EQ(In(205), "Hardy 7") << "two different ones change places";
    constexpr float beyondCard = 41;  // outside the card, but still on the slot
    Carry(3, PlaceOf(205) + glm::vec2(0, beyondCard));
    EXPECT_EQ(In(3), "Hardy 7") << "also on the rim";
    Carry(3, PlaceOf(205) - glm::vec2(0, beyondCard));
    EXPECT_EQ(In(3), "WeaponAssaultRifle1 5");
    Carry(200, 5);
    EXPECT_EQ(In(200), "WeaponSniperRifle1 5") << "not for troopers";
    EXPECT_EQ(In(5), "");
    Carry(3, glm::vec2(PlaceOf(0).x, PlaceOf(0).y + 60));
    EXPECT_EQ(In(3), "WeaponAssaultRifle1 5") << "beside the slots";
    for (const auto& tab : File().StatsTabs->Tabs) {
        Carry(3, Ui::Get().ToPixels(glm::vec2(tab->Object().World().Position)));
        EXPECT_EQ(In(3), "WeaponAssaultRifle1 5") << "a card dropped on a tab is not sold";
    }
}

TEST_F(SkillGrids, EqualCardsMergeAndGlowWhileOneIsHeld) {
    Open({{0, {.Name = Hardy, .Value = 5}}, {1, {.Name = Compass, .Value = 5}}},
         {{200, {.Name = Hardy, .Value = 2}}});
    const auto isShining = [](int slot) {
        return File().Grids->FindSlot(slot)->Card->Highlight->IsActiveSelf();
    };
    Hand.Press(PlaceOf(0));
    Wait(0.5);
    EXPECT_TRUE(isShining(200));
    EXPECT_FALSE(isShining(1));
    Hand.Lift(PlaceOf(0));
    Wait(0.4);
    EXPECT_EQ(In(0), "Hardy 5") << "held for a moment, then let go";
    Carry(0, 200);
    EXPECT_EQ(In(0), "");
    EXPECT_EQ(In(200), "Hardy 7");
    EXPECT_FALSE(isShining(1));
    const auto arrows = File().Grids->ArsenalGrid->Object().Get<ui::RowContentSlideController>();
    EXPECT_FALSE(arrows->LeftButton->IsInteractable) << "the light around the card belongs to no column";
}

TEST_F(SkillGrids, AnEquippedWeaponMergesWithAnEqualCardWhicheverIsDragged) {
    const auto rifle = [](int points) { return SkillData{.Name = WeaponAssaultRifle1, .Value = points}; };
    Open({{100, rifle(3)}, {0, rifle(1)}, {1, rifle(1)}}, {{200, rifle(2)}});
    Carry(100, 0);
    EXPECT_EQ(In(0), "");
    EXPECT_EQ(In(100), "WeaponAssaultRifle1 4");
    Carry(1, 100);
    EXPECT_EQ(In(100), "WeaponAssaultRifle1 5");
    Carry(100, 200);
    EXPECT_EQ(In(200), "WeaponAssaultRifle1 7")
        << "the equipped weapon merges with the equal card in the arsenal";
}

TEST_F(SkillGrids, AHintSaysWhenASoldierHasLostHisLastWeapon) {
    const auto rifle = [](int points) { return SkillData{.Name = WeaponAssaultRifle1, .Value = points}; };
    Open({{100, rifle(5)}, {0, {.Name = Hardy, .Value = 5}}, {1, {.Name = WeaponShotgun1, .Value = 5}}},
         {{200, rifle(2)}});
    const auto isWarned = [this] {
        Wait(0.5);
        const bool isShown = IsHintShown(ui::Loc::GetTranslation("Hints", "NoWeaponLeft"));
        Wait(5);  // until the hint has gone
        return isShown;
    };
    struct Move {
        int From, To;
        bool IsUnarmed;
        const char* What;
    };
    for (const Move& move : {Move{0, 100, true, "another card pushes out the rifle"},
                             {0, 101, false, "the rifle returns to another slot"},
                             {1, 101, false, "a shotgun pushes out the rifle"},
                             {101, 100, false, "both cards in battle change places"},
                             {100, 205, true, "the shotgun goes into the arsenal"},
                             {1, 100, false, "the rifle returns"},
                             {100, 200, true, "it merges with an equal card in the arsenal"},
                             {200, 100, false, "it returns"}}) {
        Carry(move.From, move.To);
        if (Client.IsWaiting()) Answer();
        EXPECT_EQ(isWarned(), move.IsUnarmed) << move.What;
    }
    Carry(100, {200, 400});
    ui::PopupManager::GetPopup<ui::PopupConfirm>()->YesButton->Click.Raise();
    EXPECT_EQ(Answer(networking::SkillSlotOperationDTO{.Slot = {.Index = 100}}),
              "POST /api/soldiers/1/slots/100/sellskill");
    EXPECT_TRUE(isWarned()) << "it is sold";
}

TEST_F(SkillGrids, ACardThatTwoFingersTapStaysInItsSlot) {
    Open({{0, {.Name = Hardy, .Value = 5}}});
    for (const auto what : {InputEvent::Kind::Down, InputEvent::Kind::Up})
        for (const int finger : {0, 1}) {
            Input::QueueEvent({.What = what, .Finger = finger, .Position = PlaceOf(0)});
            Wait(0.05);
        }
    Wait(1);
    EXPECT_EQ(In(0), "Hardy 5");
}

/// If the screen closed, the dragged card would stay in the air.
TEST_F(SkillGrids, TheBackKeyDoesNothingWhileACardIsDragged) {
    Open({{0, {.Name = Hardy, .Value = 5}}});
    Template{"common_popup_manager"}.Create();  // receives the back key
    const auto goBack = [this] {
        Input::QueueEvent({.What = InputEvent::Kind::Back});
        Wait(0.4);
        return !File().IsActive();
    };
    Hand.Press(PlaceOf(0));
    Wait(0.5);
    EXPECT_FALSE(goBack());
    Hand.Lift(PlaceOf(0));
    Wait(0.4);
    EXPECT_EQ(In(0), "Hardy 5");
    EXPECT_TRUE(goBack());
}

TEST_F(SkillGrids, TheBackKeyClosesTheArsenalOnlyWhenNoCardIsDragged) {
    Open({}, {{200, {.Name = Hardy, .Value = 5}}});
    Template{"common_popup_manager"}.Create();  // receives the back key
    ui::ShowArsenal();
    Wait(0.5);
    const auto arsenal = ui::PopupManager::GetPopup<PopupArsenal>();
    const auto card = Ui::Get().ToPixels(glm::vec2(arsenal->Grids->FindSlot(200)->Object().World().Position));
    const auto put = [&](InputEvent::Kind what) {
        Input::QueueEvent({.What = what, .Position = card});
        Wait(0.6);
    };
    put(InputEvent::Kind::Down);
    put(InputEvent::Kind::Back);
    EXPECT_TRUE(arsenal->IsActive());
    put(InputEvent::Kind::Up);
    put(InputEvent::Kind::Back);
    EXPECT_FALSE(arsenal->IsActive());
    EXPECT_TRUE(File().IsActive());
}

TEST_F(SkillGrids, HoldingACardOverAnArrowScrollsToHiddenSlots) {
    Open({{0, {.Name = Hardy, .Value = 5}}}, {}, 32);
    const Handle<ArsenalGridView> arsenal = File().Grids->ArsenalGrid;
    const auto& arrow = arsenal->Object().Get<ui::RowContentSlideController>()->RightButton;
    const glm::vec2 over = Ui::Get().ToPixels(glm::vec2(arrow->Object().World().Position));
    const auto put = [&](InputEvent::Kind what, glm::vec2 place, double seconds) {
        Input::QueueEvent({.What = what, .Position = place});
        Wait(seconds);
    };
    put(InputEvent::Kind::Down, PlaceOf(0), 0.3);
    put(InputEvent::Kind::Move, over, 0.4);
    put(InputEvent::Kind::Move, PlaceOf(1), 1);  // the list comes to rest
    const float column = arsenal->List->Hidden().Before / arsenal->Content->Cell.x;
    EXPECT_GT(column, 0.9f);
    EXPECT_NEAR(column, std::round(column), 0.01f);
    const int hidden = 200 + 4 * (int(std::round(column)) + 3);  // index of the last visible slot
    put(InputEvent::Kind::Move, PlaceOf(hidden), 0.1);
    put(InputEvent::Kind::Up, PlaceOf(hidden), 0.4);
    EXPECT_EQ(In(hidden), "Hardy 5");
}

TEST_F(SkillGrids, OnlyVisibleCardsOfAHugeArsenalAreCreated) {
    Cards stored;
    for (int i = 0; i < 5000; ++i) stored.emplace_back(200 + i, SkillData{.Name = Hardy, .Value = 1});
    Open({}, stored, 5000);
    const ArsenalGridView& arsenal = *File().Grids->ArsenalGrid;
    EXPECT_LT(arsenal.Slots().size(), 50u);
    EXPECT_EQ(In(200), "Hardy 1");
    arsenal.List->JumpTo(0.5f);
    Wait(0.1);
    const int inTheMiddle = arsenal.Slots().back()->SlotIndex;
    EXPECT_GT(inTheMiddle, 2000);
    EXPECT_EQ(In(inTheMiddle), "Hardy 1");
    EXPECT_LT(arsenal.Slots().size(), 100u);
}

TEST_F(SkillGrids, ACardDroppedOutsideTheSlotsIsSoldOnlyAfterAConfirmation) {
    Open({{0, {.Name = Hardy, .Value = 5}}});
    const glm::vec2 world{200, 400};
    Carry(0, world);
    const auto question = ui::PopupManager::GetPopup<ui::PopupConfirm>();
    ASSERT_TRUE(question->IsActive());
    question->Hide();
    Wait(0.4);
    EXPECT_EQ(In(0), "Hardy 5");
    Carry(0, world);
    ui::ShowMessage("News", "", "Letter");  // replaces the question
    Wait(0.4);
    EXPECT_EQ(In(0), "Hardy 5");
    question->Hide();
    Carry(0, world);
    const int price = GameConfigProvider().GetSellPrice(SkillGrade::Common, 5);
    EXPECT_THAT(question->Message->Text, testing::HasSubstr(Format(" {0} ", price)));
    question->YesButton->Click.Raise();
    networking::SkillSlotOperationDTO sold;
    sold.SkillPoints = 123;
    EXPECT_EQ(Answer(sold), "POST /api/soldiers/1/slots/0/sellskill");
    EXPECT_EQ(In(0), "");
    EXPECT_EQ(Player->Resources.SkillPoints(), 123);
}

TEST_F(SkillGrids, ADraggedCardReturnsToItsSlotWhenTheScreenIsBlocked) {
    Open({{0, {.Name = Hardy, .Value = 5}}});
    ui::ProgressHUD& overlay = *Template{"progress_hud"}.Create()->Get<ui::ProgressHUD>();
    const Connection login = File().Grids->FindSlot(0)->Card->Selected.Connect([&] { overlay.Show(); });
    Carry(0, 200);
    EXPECT_FALSE(ui::PopupManager::IsPopupActive<ui::PopupConfirm>())
        << "a blocked drag must not offer to sell the card";
    EXPECT_EQ(In(0), "Hardy 5");
}

/// For example a login, or the answer at the end of an evolution.
TEST_F(SkillGrids, AnAnswerWithAllCardsInterruptsNoFinger) {
    const Cards carried{{0, {.Name = Hardy, .Value = 5}}}, stored{{200, {.Name = Compass, .Value = 2}}};
    Open(carried, stored);
    base::SoldierSlotsNavigationController::Instance()->FocusOnSoldier(1);
    Wait(1);
    IsOpen = true;
    const auto placeOfCard = [](int slot) {
        return File().Grids->FindSlot(slot)->Card->Object().World().Position;
    };
    for (const auto& [from, to] : {std::pair(0, 205), {200, 3}}) {
        Hand.Press(PlaceOf(from));
        Hand.Move(PlaceOf(to));
        const glm::vec3 inHand = placeOfCard(from);
        Open(carried, stored);
        Wait(0.5);
        EXPECT_EQ(placeOfCard(from), inHand);
        Hand.Lift(PlaceOf(to));
        Wait(0.4);
    }
    EXPECT_EQ(In(205), "Hardy 5");
    EXPECT_EQ(In(3), "Compass 2");
    Hand.Press(PlaceOf(3));
    Open(carried, stored);
    Hand.Lift(PlaceOf(3));
    EXPECT_TRUE(ui::PopupManager::IsPopupActive<PopupSkillInfo>()) << "a tap";
}

TEST_F(SkillGrids, TapsOnCardsAndEmptySlotsPlayASound) {
    Audio sounds{LoadAudio()};
    Open({{0, {.Name = Hardy, .Value = 5}}});
    for (const int slot : {0, 4}) {
        Hand.Tap(PlaceOf(slot));
        EXPECT_TRUE(sounds.IsPlaying("ButtonClick")) << slot;
        ui::PopupManager::HideActivePopups();
        Wait(1);
        EXPECT_FALSE(sounds.IsPlaying("ButtonClick"));
    }
}

TEST_F(SkillGrids, ADroppedCardIsHeardOnlyIfItMoves) {
    const Audio sounds{LoadAudio()};
    Open({{0, {.Name = Hardy, .Value = 5}}}, {{200, {.Name = WeaponSniperRifle1, .Value = 5}}});
    Hand.Drag(PlaceOf(200), PlaceOf(5), 0.3);
    EXPECT_FALSE(sounds.IsPlaying("ChestCardNext")) << "not for troopers";
    Wait(0.4);
    Hand.Drag(PlaceOf(0), PlaceOf(205), 0.3);
    EXPECT_TRUE(sounds.IsPlaying("ChestCardNext"));
}

TEST_F(SkillGrids, TheListOfClassesStartsAtItsBeginningForEachCard) {
    Open({{0, {.Name = Hardy, .Value = 5}}, {1, {.Name = Compass, .Value = 5}}});
    const auto popup = ui::PopupManager::GetPopup<PopupSkillInfo>();
    const auto show = [&](int slot) {
        ShowSkillInfo(*File().Grids, slot);
        Wait(0.5);
        return popup->ClassRows->World().Position.x;
    };
    const float start = show(0);
    const glm::vec2 middle(popup->SoldierClasses->World().Position);
    Hand.Drag(Ui::Get().ToPixels(middle), Ui::Get().ToPixels(middle - glm::vec2(200, 0)), 0.3);
    Wait(1);
    ASSERT_LT(popup->ClassRows->World().Position.x, start - 20);
    popup->Hide();
    EXPECT_FLOAT_EQ(show(1), start);
}

TEST_F(SkillGrids, AnEmptySlotClosesItsDoorsUntilTheBoughtCardArrives) {
    Open({});
    EXPECT_EQ(File().Object().GetBelow<SkillsGridView>(Inactive::Included)->Chances->Text, "Common\u00a0100%")
        << "stores want the chances to be seen before the price is paid";
    const Handle<SkillSlotView> slot = File().Grids->FindSlot(4);
    Hand.Tap(PlaceOf(4));
    EXPECT_TRUE(slot->IsWaiting());
    Wait(0.7);
    EXPECT_EQ(slot->Doors->LeftDoor->Fill, 1);
    Hand.Tap(PlaceOf(4));
    EXPECT_EQ(Answer(networking::SkillSlotOperationDTO{
                  .Slot = {.Index = 4, .Entity = SkillData{.Name = Hardy, .Value = 3}}}),
              "POST /api/soldiers/1/slots/4/buyskill");
    EXPECT_EQ(Http.Waiting(), 0u) << "one tap, one card";
    Wait(0.9);
    EXPECT_EQ(In(4), "Hardy 3");
    EXPECT_FALSE(slot->Doors->Object().IsActive());
}

/// The list of cards that is sent after a move would lack the bought card.
TEST_F(SkillGrids, CardsCannotBeMovedWhileABoughtCardIsOnItsWay) {
    Open({{0, {.Name = Hardy, .Value = 7}}});
    Hand.Tap(PlaceOf(4));
    Carry(0, 205);
    EXPECT_EQ(In(0), "Hardy 7");
    Answer(networking::SkillSlotOperationDTO{
        .Slot = {.Index = 4, .Entity = SkillData{.Name = Compass, .Value = 3}}});
    Wait(0.9);
    Carry(0, 205);
    EXPECT_EQ(In(205), "Hardy 7");
}

TEST_F(SkillGrids, AnOlderProfileDoesNotUnlockTheCardsDuringAPurchase) {
    Open({{0, {.Name = Hardy, .Value = 7}}});
    Hand.Tap(PlaceOf(4));
    IsOpen = true;
    Open({{0, {.Name = Hardy, .Value = 7}}});
    Carry(0, 205);
    EXPECT_EQ(In(0), "Hardy 7");
    Client.BeginLogin();  // drops the pending purchase
    Open({{0, {.Name = Hardy, .Value = 7}}});
    Carry(0, 205);
    EXPECT_EQ(In(205), "Hardy 7");
}

TEST_F(SkillGrids, ADoubleTapOnASoldierBuysNoCardOnTheScreenThatOpens) {
    Open({});
    File().Back();
    Wait(1);
    ui::ShowSoldier(1);
    Wait(0.1);
    Hand.Tap(PlaceOf(4));
    EXPECT_FALSE(File().Grids->FindSlot(4)->IsWaiting());
    Wait(1);
    Hand.Tap(PlaceOf(4));
    EXPECT_TRUE(File().Grids->FindSlot(4)->IsWaiting());
}

TEST_F(SkillGrids, ADoubleTapBesideAPopupBuysNoCardForTheSlotBelow) {
    Open({{0, {.Name = Hardy, .Value = 5}}});
    Hand.Tap(PlaceOf(0));
    Wait(1);
    ASSERT_TRUE(ui::PopupManager::IsPopupActive<PopupSkillInfo>());
    const auto buys = [&] {
        Hand.Tap(PlaceOf(7));
        Wait(0.4);
        return File().Grids->FindSlot(7)->IsWaiting();
    };
    EXPECT_FALSE(buys());
    ASSERT_FALSE(ui::PopupManager::IsPopupActive<PopupSkillInfo>());
    EXPECT_FALSE(buys());
    Wait(0.4);
    EXPECT_TRUE(buys());
}

TEST_F(SkillGrids, CardsForSeveralSlotsAreBoughtOneAfterTheOther) {
    Open({});
    Wait(3);  // prices ignore taps right after the screen has opened
    networking::SkillSlotOperationDTO bought;
    bought.SkillPoints = 100;
    for (const int slot : {4, 5, 9}) {
        Hand.Tap(PlaceOf(slot));
        ASSERT_TRUE(File().Grids->FindSlot(slot)->IsWaiting()) << slot;
        bought.Slot = {.Index = slot, .Entity = SkillData{.Name = Hardy, .Value = 3}};
        Answer(bought);
        Wait(1);
    }
}

TEST_F(SkillGrids, ABoughtCardIsShownLargeUntilTheNextTap) {
    Open({});
    Wait(3);  // prices ignore taps right after the screen has opened
    const auto buy = [&](int slot) {
        Hand.Tap(PlaceOf(slot));
        ASSERT_TRUE(File().Grids->FindSlot(slot)->IsWaiting()) << slot;
        networking::SkillSlotOperationDTO bought;
        bought.SkillPoints = 100;
        bought.Slot = {.Index = slot, .Entity = SkillData{.Name = Hardy, .Value = 3}};
        Answer(bought);
    };
    const auto cards = [] { return File().Grids->FindSlot(4)->Object().GetAllBelow<ui::SkillView>().size(); };
    buy(4);
    Wait(1.6);
    EXPECT_EQ(cards(), 2u) << "a large one, too";
    buy(5);  // this slot lies below the large card
    Wait(0.3);
    EXPECT_EQ(cards(), 1u);
    Wait(1.3);
    File().Back();  // while another card is shown large
    Wait(1.5);
    ui::ShowSoldier(1);
    EXPECT_EQ(File().Grids->FindSlot(5)->Object().GetAllBelow<ui::SkillView>().size(), 1u);
}

TEST_F(SkillGrids, ABoughtCardAppearsWhenTheDoorsOpenEvenIfTheScreenWasClosed) {
    Open({});
    const Handle<SkillSlotView> slot = File().Grids->FindSlot(4);
    const auto buy = [&] {
        Hand.Tap(PlaceOf(4));
        Answer(networking::SkillSlotOperationDTO{
            .Slot = {.Index = 4, .Entity = SkillData{.Name = Hardy, .Value = 3}}});
    };
    buy();
    ASSERT_TRUE(slot->Card);
    EXPECT_FALSE(slot->Card->Object().IsActive()) << "they still close";
    Wait(0.3);
    File().Back();  // closing the screen ends the doors' animation
    Wait(1);
    ui::ShowSoldier(1);
    Wait(0.3);
    EXPECT_FALSE(slot->Doors->Object().IsActive());
    EXPECT_TRUE(slot->Card->Object().IsActive());
}

TEST_F(SkillGrids, ATapOnACardOpensItsPopupWhereItCanRiseALevel) {
    Open({{0, {.Name = Hardy, .Value = 1}}});
    Hand.Tap(PlaceOf(0));
    const auto info = ui::PopupManager::GetPopup<PopupSkillInfo>();
    ASSERT_TRUE(info->IsActive());
    const int level = info->SkillCard->Skill()->Level();
    const int next = GameConfigProvider().GetPoints(level + 1);
    info->LevelUpButton->Object().Get<Button>()->Click.Raise();
    EXPECT_EQ(Answer(networking::SkillSlotOperationDTO{
                  .Slot = {.Index = 0, .Entity = SkillData{.Name = Hardy, .Value = next}}}),
              "POST /api/soldiers/1/slots/0/upskilllevel");
    EXPECT_EQ(info->SkillCard->Skill()->Level(), level + 1);
    EXPECT_EQ(In(0), "Hardy " + std::to_string(next));
}

TEST_F(SkillGrids, ThePriceOfTheNextLevelTurnsPaleWithTheStarsThatCoveredIt) {
    Open({{0, {.Name = Hardy, .Value = 1}}});
    Player->Resources.Add({.SkillPoints = 1000});
    Hand.Tap(PlaceOf(0));
    const auto price = ui::PopupManager::GetPopup<PopupSkillInfo>()->LevelUpButton;
    const Color covered = price->Amount->Color;
    price->Object().Get<Button>()->Click.Raise();
    networking::SkillSlotOperationDTO answer{
        .Slot = {.Index = 0, .Entity = SkillData{.Name = Hardy, .Value = GameConfigProvider().GetPoints(2)}}};
    answer.SkillPoints = 1;
    Answer(answer);
    EXPECT_NE(price->Amount->Color, covered);
    price->Object().Destroy();
    EXPECT_NO_THROW(Player->Resources.Add({.SkillPoints = 1})) << "in the same frame";
}

TEST_F(SkillGrids, ACardsPopupShowsWhatTheNextLevelWillAdd) {
    const GameConfigProvider rules;
    Open({{0, {.Name = WeaponRocketLauncher1, .Value = rules.GetPoints(2)}}});
    Hand.Tap(PlaceOf(0));
    const auto info = ui::PopupManager::GetPopup<PopupSkillInfo>();
    const auto damage = [&] { return info->Parameters->Rows.at(0)->Value->Text; };
    const auto blast = [&] { return info->Improvements->GetBelow<UISkillImprovementView>(); };
    const std::string before = damage(), promise = blast()->NextStep->Text;
    const std::size_t gain = before.find('+');
    ASSERT_NE(gain, before.npos);
    info->LevelUpButton->Object().Get<Button>()->Click.Raise();
    Answer(networking::SkillSlotOperationDTO{
        .Slot = {.Index = 0,
                 .Entity = SkillData{.Name = WeaponRocketLauncher1, .Value = rules.GetPoints(3)}}});
    EXPECT_EQ(std::stoi(damage()), std::stoi(before) + std::stoi(before.substr(gain)));
    EXPECT_THAT(blast()->Description->Text, testing::HasSubstr(promise.substr(promise.find(": ") + 2)));
}

TEST_F(SkillGrids, ImprovementsComeAtTheLevelThatTheirCardNames) {
    const GameConfigProvider rules;
    auto& row = *Template{"skill_improvement_row"}.Create()->Get<UISkillImprovementView>();
    const std::regex promise("(grade (\\w+), )?level (\\d+)(: (.+))?", std::regex::icase);
    for (const SkillName card : EnumValues<SkillName>())
        for (const auto& improvement : rules.GetSkillPresentationConfig(card).ImprovementsConfig)
            for (int level = 1; level <= rules.MaxLevel(); ++level) {
                SCOPED_TRACE(Format("{0}, {1}, level {2}", card, improvement.Name, level));
                row.Setup(improvement, level, true);
                const std::string steps = row.Steps->Text, text = row.NextStep->Text;
                EXPECT_EQ(row.NextStep->Object().IsActiveSelf(), steps != "Max");
                if (steps == "Max") continue;
                std::smatch words;
                ASSERT_TRUE(std::regex_search(text, words, promise)) << text;
                const SkillGrade grade =
                    words[2].matched ? FindEnum<SkillGrade>(words[2].str()).value() : rules.GetGrade(level);
                const int promised = rules.GetMinLevelForGrade(grade) + std::stoi(words[3]) - 1;
                row.Setup(improvement, promised - 1, true);
                EXPECT_EQ(row.Steps->Text, steps) << text;
                row.Setup(improvement, promised, true);
                EXPECT_NE(row.Steps->Text, steps) << text;
                EXPECT_THAT(row.Description->Text, testing::HasSubstr(words[5])) << text;
            }
}

TEST_F(SkillGrids, ACardsPopupShowsWhatAlliesGain) {
    Open({{0, {.Name = SheriffStar, .Value = 1}}});
    Hand.Tap(PlaceOf(0));
    const auto& rows = ui::PopupManager::GetPopup<PopupSkillInfo>()->Parameters->Rows;
    EXPECT_EQ(rows.at(0)->ParameterName->Text, "Accuracy");
    EXPECT_EQ(rows.at(1)->ParameterName->Text, "Accuracy (Trooper, Sniper)");
    EXPECT_EQ(rows.at(1)->Value->Text, "1");
}

TEST_F(SkillGrids, BothImprovementsOfACardAreReadWithoutScrolling) {
    Open({{0, {.Name = WeaponSniperRifle1, .Value = 7}}});
    Hand.Tap(PlaceOf(0));
    Wait(0.5);
    const auto info = ui::PopupManager::GetPopup<PopupSkillInfo>();
    ASSERT_EQ(info->Improvements->GetAllBelow<UISkillImprovementView>().size(), 2u);
    EXPECT_EQ(info->Improvements->Parent()->Get<ScrollView>()->Hidden().All(), 0);
}

TEST_F(SkillGrids, RepeatedTapsForLevelsDoNotPayForTheEvolutionThatReplacesThem) {
    const GameConfigProvider rules;
    const int top = rules.GetPoints(rules.GetMaxLevelForGrade(SkillGrade::Common));
    Template{"progress_hud"}.Create();
    Open({{0, {.Name = Hardy, .Value = top - 1}}});
    Player->Resources.Add({.SkillPoints = 1000});
    Hand.Tap(PlaceOf(0));
    Wait(0.5);
    const auto info = ui::PopupManager::GetPopup<PopupSkillInfo>();
    // On this side the price of the evolution appears where the price of a level was.
    const glm::vec2 toTheRight{150, 0};
    const auto tap = [&] {
        Hand.Tap(Ui::Get().ToPixels(glm::vec2(info->LevelUpButton->Object().World().Position) + toTheRight));
        Settle();
        return Http.Waiting();
    };
    ASSERT_EQ(tap(), 1u) << "there stands the price in stars";
    Answer(networking::SkillSlotOperationDTO{
        .Slot = {.Index = 0, .Entity = SkillData{.Name = Hardy, .Value = top}}});
    ASSERT_TRUE(info->EvolutionButton->Object().IsActive());
    Player->Resources.Add({.Money = {100, 0}});
    Wait(1.2);
    EXPECT_EQ(tap(), 0u) << "the player may still be tapping for another level";
    Wait(2);
    EXPECT_EQ(tap(), 1u);
}

TEST_F(SkillGrids, ADoubleTapThatStartsATrainingDoesNotEndItForGold) {
    Template{"progress_hud"}.Create();
    Open({});
    File().StatsTabs->SetActiveTab(int(StatsTab::Stats));
    Player->Resources.Add({.Money = {0, 10'000}});
    ui::ShowTrainingPopup(1);
    const auto popup = ui::PopupManager::GetPopup<PopupTraining>();
    while (!popup->PointsSpentLabel->IsActiveSelf())
        for (const auto& row : popup->Parameters) row->IncreaseButton->Click.Raise();
    Wait(0.5);
    const glm::vec2 leftEnd = glm::vec2(popup->StartButton->Object().World().Position) - glm::vec2(140, 0);
    const auto tap = [&] {
        Hand.Tap(Ui::Get().ToPixels(leftEnd));
        Settle();
        return Http.Waiting();
    };
    ASSERT_EQ(tap(), 1u);
    networking::SoldierOperationDTO begun;
    begun.Soldier = networking::WireSoldier(1);
    begun.Soldier->Status = SoldierStatus::Training;
    begun.Soldier->Training->Timer->Start(TimeSpan::Minutes(2));
    begun.Balance = {100, 0};
    Answer(begun);
    EXPECT_EQ(tap(), 0u);
}

TEST_F(SkillGrids, ACardsPopupSurvivesALoginThatMovesTheCardBack) {
    const SkillData grown{.Name = Hardy,
                          .Value = GameConfigProvider().GetMaxPointsForGrade(SkillGrade::Common)};
    Running = true;
    Open({}, {{200, grown}});
    Carry(200, 205);
    Hand.Tap(PlaceOf(205));
    const auto info = ui::PopupManager::GetPopup<PopupSkillInfo>();
    ASSERT_TRUE(info->IsActive());
    ASSERT_TRUE(info->EvolutionTimerButton->Object().IsActive());
    IsOpen = true;
    Open({}, {{200, grown}});  // a login brings the cards' old places
    Wait(0.3);
    if (info->IsActive()) info->EvolutionTimerButton->Click.Raise();
}

TEST_F(SkillGrids, AnEvolvedCardGlowsIfItIsVisibleAndIsAnnouncedByAHintOtherwise) {
    const auto hardy = [](SkillGrade grade, bool isRising) {
        return SkillData{.Name = Hardy, .Grade = grade, .Value = 100, .IsInEvolution = isRising};
    };
    const auto raise = [&](SkillGrade grade) {
        Player->Army.Synchronize();
        networking::ArmyOperationDTO answer;
        answer.Army = networking::WirePlayer()->Army;
        answer.Army->Soldiers = {networking::WireSoldier(1)};
        answer.Arsenal = networking::WirePlayer()->Arsenal;
        answer.Arsenal->FreeSlotsCount = 7;
        answer.Arsenal->OccupiedSlots = {{.Index = 200, .Entity = hardy(grade, false)}};
        EXPECT_EQ(Answer(answer), "PUT /api/army/evolution/synchronize");
    };
    const auto partsOf = [](int slot) { return File().Grids->FindSlot(slot)->Object().Children().size(); };
    const auto isTold = [&] {
        Wait(1);
        return IsHintShown("A card has been upgraded: Hardy");
    };
    Open({}, {{200, hardy(SkillGrade::Common, true)}});
    const auto partsBefore = partsOf(200);
    raise(SkillGrade::Uncommon);
    EXPECT_GT(partsOf(200), partsBefore) << "its light";
    EXPECT_FALSE(isTold());
    IsOpen = true;
    Open({}, {{200, hardy(SkillGrade::Uncommon, true)}});
    Wait(2);
    ui::ShowTrainingPopup(1);
    raise(SkillGrade::Rare);
    EXPECT_FALSE(isTold());
    ui::PopupManager::HideActivePopups();
    Wait(0.1);
    EXPECT_GT(partsOf(200), partsBefore) << "its light";
    Open({}, {{200, hardy(SkillGrade::Rare, true)}});
    File().Back();
    Wait(1);
    raise(SkillGrade::Epic);
    EXPECT_TRUE(isTold());
}

TEST_F(SkillGrids, ASaleAfterAnUpdateSellsTheCardThatTheQuestionNamed) {
    const SkillData junk{.Name = Hardy, .Value = 1}, jewel{.Name = Rage, .Value = 900};
    Open({}, {{200, junk}, {201, jewel}});
    Carry(200, 201);
    const bool isTold = Client.IsWaiting();  // if the move has been sent to the server already
    if (isTold) Answer();
    Carry(201, {200, 400});
    const auto question = ui::PopupManager::GetPopup<ui::PopupConfirm>();
    ASSERT_TRUE(question->IsActive());
    EXPECT_TRUE(question->Message->Text.starts_with("Hardy"));
    Player->Army.Synchronize();  // as at the end of an evolution
    networking::ArmyOperationDTO answer;
    answer.Army = networking::WirePlayer()->Army;
    answer.Army->Soldiers = {networking::WireSoldier(1)};
    answer.Arsenal = networking::WirePlayer()->Arsenal;
    answer.Arsenal->FreeSlotsCount = 6;
    answer.Arsenal->OccupiedSlots = {{.Index = 200, .Entity = isTold ? jewel : junk},
                                     {.Index = 201, .Entity = isTold ? junk : jewel}};
    EXPECT_EQ(Answer(answer), "PUT /api/army/evolution/synchronize");
    EXPECT_EQ(In(201), "Hardy 1") << "this is sold now";
    question->YesButton->Click.Raise();
    EXPECT_EQ(Answer(networking::SkillSlotOperationDTO{.Slot = {.Index = 201}}),
              "POST /api/army/arsenal/slots/201/sellskill");
}

}  // namespace
}  // namespace kestrova::soldier_ui

#include "foundation/game/chest_qualities.h"
#include "foundation/game/soldier_classes.h"
#include "tests/base/base_scene_fixture.h"

#include "base/military_base_room_presenter.h"
#include "base/recruitment/popup_rare_recruit_warning.h"
#include "base/recruitment/recruit_plate.h"
#include "base/recruitment/recruitment_field_screen.h"
#include "base/recruitment/soldier_recruitment_controller.h"
#include "base/recruitment/soldier_recruitment_screen.h"
#include "base/slots/player_soldier_slots_controller.h"
#include "configuration/game_config_provider.h"
#include "foundation/constants.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "tests/engine/finger.h"
#include "ui/popups/common_popup_manager.h"
#include "ui/popups/open_popups.h"
#include "ui/popups/popup_manager.h"

#include <gmock/gmock.h>

namespace kestrova::base {
namespace {

using scene::MilitaryBaseCameraAnchorId;

class Recruitment : public BaseSceneTest {
protected:
    static void Choose(int recruit) {
        const auto slots = SoldierRecruitmentController::Instance()->OccupiedSlots();
        SoldierCreationSlotView& slot = *slots.at(std::size_t(recruit));
        slot.Selected.Raise(slot);
    }
    /// A new recruit at each call.
    model::TrainingFieldData Others() {
        model::TrainingFieldData field;
        field.Rookies.push_back(New<configuration::Rookie>());
        field.Rookies.front()->Index = nextRecruit_++;
        field.Rookies.front()->InitialProfile.Class = SoldierClass::Trooper;
        return field;
    }
    void HireSoldier7() {
        ui::MenuScreensController::ShowScreen<SoldierRecruitmentScreen>();
        Player->RecruitmentField.RecruitForMoney(10);
        const auto answer = New<networking::SoldierOperationDTO>();
        answer->Soldier = networking::WireSoldier(7);
        Answer(answer);
    }

private:
    int nextRecruit_ = 20;
};

TEST_F(Recruitment, TheFirstRecruitJoinsWithoutAQuestionAndThePlayerComesToTheBase) {
    Open(0);
    EXPECT_EQ(Screen(), "RecruitmentFieldScreen");
    std::vector<std::string> offered;
    for (const auto& each : Game.FindAll<RecruitPlate>())
        offered.push_back(each->ClassName->Text + " " + each->Price->Amount->Text);
    EXPECT_EQ(offered.size(), 3u);
    EXPECT_THAT(offered, testing::Each(testing::MatchesRegex("Trooper [0-9]+")));
    Choose(1);
    Wait(1);
    EXPECT_EQ(Screen(), "RoomScreen");
    EXPECT_TRUE(
        scene::MilitaryBaseCameraManager::Instance()->IsAt(MilitaryBaseCameraAnchorId::CommandCenter));
    Settle();
    ASSERT_FALSE(Http.Requests.empty());
    EXPECT_THAT(Http.Requests.back().Url, testing::HasSubstr("11")) << "the second recruit has that number";
}

TEST_F(Recruitment, AChosenRecruitStepsForwardAndIsShownUnlessThePlayerLeaves) {
    Open(1);
    ui::MenuScreensController::ShowScreen<RecruitmentFieldScreen>();
    Choose(0);
    Wait(0.5);
    EXPECT_EQ(Screen(), "RecruitmentFieldScreen");
    Wait(1);
    EXPECT_EQ(Screen(), "SoldierRecruitmentScreen");
    const auto& file = ui::MenuScreensController::GetScreen<SoldierRecruitmentScreen>();
    EXPECT_EQ(file.RecruitButton->Object().Get<ui::PriceView>()->Amount->Text,
              Player->RecruitmentField.GetSoldiersCreationData().front().RecruitPrice.Formatted);
    ui::MenuScreensController::ShowScreen<RecruitmentFieldScreen>();
    Choose(2);
    ui::MenuScreensController::HideCurrentScreen();
    Wait(2);
    EXPECT_EQ(Screen(), "none");
    for (const auto& slot : SoldierRecruitmentController::Instance()->OccupiedSlots())
        EXPECT_FALSE(slot->IsSelected());
}

TEST_F(Recruitment, ATapWhereTheChosenRecruitsButtonWillAppearDoesNotReplaceTheRecruits) {
    Open(1, 0, [](networking::PlayerDTO& player) {
        player.Money = New(Money{1'000, 0});
        player.CampaignProgress->MissionId = GameConfigProvider().GetMissionId(1, 0);
        player.CampaignProgress->IsCompleted = true;
    });
    ui::MenuScreensController::ShowScreen<RecruitmentFieldScreen>();
    Wait(1);
    const Button& others = *ui::MenuScreensController::GetScreen<RecruitmentFieldScreen>().AdvancedButton;
    const std::size_t requests = Http.Requests.size();
    Finger hand{Game};
    const auto tap = [&] {
        hand.Tap(Ui::Get().ToPixels(glm::vec2(others.Object().World().Position)));
        Settle();
    };
    Choose(0);
    Wait(0.5);
    EXPECT_FALSE(others.Object().IsActive()) << "the tap would open the question whether to replace them";
    tap();
    EXPECT_EQ(Http.Requests.size(), requests);
    Wait(1);
    EXPECT_EQ(Screen(), "SoldierRecruitmentScreen");
    ui::MenuScreensController::ShowScreen<RecruitmentFieldScreen>();
    Wait(1);
    EXPECT_TRUE(others.Object().IsActive());
}

TEST_F(Recruitment, ATapAimedAtOneRecruitsPriceDoesNotHireTheNextRecruit) {
    Open(1, 0, [](networking::PlayerDTO& player) { player.Money = New(Money{0, 100'000}); });
    ui::MenuScreensController::ShowScreen<RecruitmentFieldScreen>();
    Wait(1);
    Choose(0);
    Wait(3);
    ASSERT_EQ(Screen(), "SoldierRecruitmentScreen");
    const auto& screen = ui::MenuScreensController::GetScreen<SoldierRecruitmentScreen>();
    const std::size_t requests = Http.Requests.size();
    Finger hand{Game};
    const auto tap = [&] {
        hand.Tap(Ui::Get().ToPixels(glm::vec2(screen.RecruitButton->Object().World().Position)));
        Settle();
    };
    const auto isAnswered = [&] { return Http.Requests.size() > requests || ui::IsAnyPopupOpen(); };
    SoldierRecruitmentController::Instance()->SlotSelected.Raise(
        Player->RecruitmentField.GetSoldiersCreationData().at(1));
    tap();
    EXPECT_FALSE(isAnswered());
    Wait(1);
    tap();
    EXPECT_TRUE(isAnswered());
}

TEST_F(Recruitment, TheBackKeyAsksToQuitOnlyWhenThePlayerHasReturnedFromARecruit) {
    Open(1);
    const auto common = Template{"common_popup_manager"}.Create<ui::CommonPopupManager>();
    const auto goBack = [this] {
        Input::QueueEvent({.What = InputEvent::Kind::Back});
        Wait(0.2);
    };
    ui::MenuScreensController::ShowScreen<RecruitmentFieldScreen>();
    Wait(1);
    Choose(0);
    goBack();
    EXPECT_FALSE(common->ApplicationQuit->IsActive());
    Wait(1);
    ASSERT_EQ(Screen(), "SoldierRecruitmentScreen");
    goBack(), goBack();
    EXPECT_EQ(Screen(), "RecruitmentFieldScreen");
    EXPECT_FALSE(common->ApplicationQuit->IsActive());
    Wait(1);
    goBack();
    EXPECT_TRUE(common->ApplicationQuit->IsActive());
}

TEST_F(Recruitment, AChosenRecruitIsShownEvenIfOffersChangeMeanwhile) {
    Open(1);
    int shown = 0;
    const Connection listening = SoldierRecruitmentController::Instance()->SlotSelected.Connect(
        [&](const model::SoldierRecruitmentData& recruit) { shown = recruit.Rookie.Id; });
    ui::MenuScreensController::ShowScreen<RecruitmentFieldScreen>();
    Choose(2);
    Wait(0.3);
    Player->Offers.Updated.Raise();
    Wait(1);
    EXPECT_EQ(Screen(), "SoldierRecruitmentScreen");
    EXPECT_EQ(shown, 12);
}

TEST_F(Recruitment, ARecruitsScreenClosesWhenTheRecruitIsReplaced) {
    Open(1);
    const auto& file = ui::MenuScreensController::GetScreen<SoldierRecruitmentScreen>();
    for (const bool looksAtCards : {false, true}) {
        ui::MenuScreensController::ShowScreen<RecruitmentFieldScreen>();
        Choose(0);
        Wait(1.5);
        if (looksAtCards) file.ProgressButton->Click.Raise();
        EXPECT_EQ(Screen(), looksAtCards ? "SoldierPresentationScreen" : "SoldierRecruitmentScreen");
        const std::string reads = Screen();
        Player->RecruitmentField.NewRookiesGenerated.Raise();
        EXPECT_EQ(Screen(), reads) << "the recruit was not replaced";
        Player->RecruitmentField.InitializeTrainingField(Others());
        EXPECT_EQ(Screen(), "RecruitmentFieldScreen");
    }
}

TEST_F(Recruitment, ReplacingRareRecruitsAsksFirstUnlessThePlayerTurnedTheWarningOff) {
    Open(1, 0, [](networking::PlayerDTO& player) {
        player.Money = New(Money{1'000, 0});
        player.RecruitingField->FreeGenerationsLeft = 3;
        player.RecruitingField->Rookies[1]->InitialProfile.InitialStats.Grade = SoldierGrade::Epic;
    });
    ui::MenuScreensController::ShowScreen<RecruitmentFieldScreen>();
    const auto& field = ui::MenuScreensController::GetScreen<RecruitmentFieldScreen>();
    const auto warning = ui::PopupManager::GetPopup<PopupRareRecruitWarning>();
    EXPECT_EQ(field.AdvancedChances->Text, "Uncommon\u00a090%, Rare\u00a010%")
        << "stores want the chances to be seen before the price is paid";
    const std::size_t requests = Http.Requests.size();
    field.FreeButton->Click.Raise();
    ASSERT_TRUE(warning->IsActive());
    warning->Hide();
    Settle();
    EXPECT_EQ(Http.Requests.size(), requests) << "closing it is a No";
    field.FreeButton->Click.Raise();
    warning->AcceptToggle->Set(true);
    warning->GoldButton->Click.Raise();
    Settle();
    EXPECT_EQ(Http.Requests.size(), requests + 1);
    field.FreeButton->Click.Raise();
    EXPECT_FALSE(warning->IsActive());
}

TEST_F(Recruitment, ADoubleTapOnTheRecruitsButtonDoesNotReplaceTheRecruits) {
    Open(1, 0, [](networking::PlayerDTO& player) {
        player.RecruitingField->FreeGenerationsLeft = 3;
        player.CampaignProgress->MissionId = GameConfigProvider().GetMissionId(1, 0);
        player.CampaignProgress->IsCompleted = true;
    });
    // The chests button moves the recruits button to its place in this test.
    Player->Inventory.PutItem(ChestQuality::Basic);
    Wait(4);  // the camera shows the workbench first
    ASSERT_EQ(Screen(), "RoomScreen");
    const auto placeOf = [](const Button& button) {
        return Ui::Get().ToPixels(glm::vec2(button.Object().World().Position));
    };
    const glm::vec2 way = placeOf(*Game.Find<MilitaryBaseRoomPresenter>()->RecruitButton);
    Finger hand{Game};
    const auto isAnythingAsked = [&] {
        const std::size_t before = Http.Requests.size();
        hand.Tap(way);
        Settle();
        Wait(0.5);
        return ui::IsAnyPopupOpen() || Http.Requests.size() > before;
    };
    EXPECT_FALSE(isAnythingAsked());
    ASSERT_EQ(Screen(), "RecruitmentFieldScreen");
    hand.Tap(way);
    const auto& field = ui::MenuScreensController::GetScreen<RecruitmentFieldScreen>();
    EXPECT_GT(field.FreeCounter->Object().Local().Scale.x, 1)
        << "the counter shows that the button ignored a tap";
    EXPECT_FALSE(isAnythingAsked());
    Wait(3);
    EXPECT_TRUE(isAnythingAsked()) << "the player has had time to see the new recruits";
}

TEST_F(Recruitment, AcceptingAnOldWarningDoesNotReplaceNewRecruits) {
    Open(1, 0, [](networking::PlayerDTO& player) {
        player.RecruitingField->FreeGenerationsLeft = 3;
        player.RecruitingField->Rookies[1]->InitialProfile.InitialStats.Grade = SoldierGrade::Epic;
    });
    ui::MenuScreensController::ShowScreen<RecruitmentFieldScreen>();
    ui::MenuScreensController::GetScreen<RecruitmentFieldScreen>().FreeButton->Click.Raise();
    const auto warning = ui::PopupManager::GetPopup<PopupRareRecruitWarning>();
    ASSERT_TRUE(warning->IsActive());
    Player->RecruitmentField.InitializeTrainingField(Others());
    const std::size_t requests = Http.Requests.size();
    warning->GoldButton->Click.Raise();
    Settle();
    EXPECT_EQ(Http.Requests.size(), requests);
}

TEST_F(Recruitment, RecruitsCanBeReplacedAfterTheLegendsOfferHasEnded) {
    Open(1, 0, [](networking::PlayerDTO& player) { player.RecruitingField->FreeGenerationsLeft = 3; });
    model::OfferData legend{.Id = "legend", .PackId = "legend", .Type = OfferType::Content};
    legend.Reward.SoldierClass = SoldierClass::Skarn;
    legend.Timer.Start(TimeSpan::Hours(1));
    model::OffersCollectionData offers;
    offers.Offers = {legend};
    Player->Offers.Update(offers);
    ASSERT_EQ(Player->RecruitmentField.GetSoldiersCreationData().size(), 4u);
    ui::MenuScreensController::ShowScreen<RecruitmentFieldScreen>();
    ui::MenuScreensController::GetScreen<RecruitmentFieldScreen>().FreeButton->Click.Raise();
    const auto warning = ui::PopupManager::GetPopup<PopupRareRecruitWarning>();
    ASSERT_TRUE(warning->IsActive());
    Player->Offers.Remove("legend");
    Settle();
    const std::size_t requests = Http.Requests.size();
    warning->GoldButton->Click.Raise();
    Settle();
    EXPECT_EQ(Http.Requests.size(), requests + 1);
}

TEST_F(Recruitment, WithoutAFreeBedTheRecruitsScreenOffersMoreBeds) {
    Open(1);
    const int beds = Player->MilitaryBase.GetCapacity(RoomName::Warehouse);
    Open(beds - 1);
    auto& file = ui::MenuScreensController::GetScreen<SoldierRecruitmentScreen>();
    file.ShowExample();
    EXPECT_TRUE(file.RecruitButton->Object().IsActive());
    EXPECT_FALSE(file.RoomImprovementButton->Object().IsActive());
    Open(beds);
    auto& full = ui::MenuScreensController::GetScreen<SoldierRecruitmentScreen>();
    full.ShowExample();
    EXPECT_FALSE(full.RecruitButton->Object().IsActive());
    EXPECT_TRUE(full.RoomImprovementButton->Object().IsActive());
}

TEST_F(Recruitment, WithAllBedsBuiltAndTakenTheRecruitButtonIsGrey) {
    constexpr int most = Constants::Common::MAX_SOLDIERS_COUNT;
    for (const int soldiers : {most - 1, most}) {
        Open(soldiers, 0, [](networking::PlayerDTO& player) {
            for (auto& room : player.MilitaryBase->Rooms)
                for (auto& each : room.Improvements)
                    each.Level = GameConfigProvider().GetImprovementMaxLevel(each.Name);
        });
        auto& file = ui::MenuScreensController::GetScreen<SoldierRecruitmentScreen>();
        file.ShowExample();
        EXPECT_FALSE(file.RoomImprovementButton->Object().IsActive()) << "there is nothing left to build";
        EXPECT_TRUE(file.RecruitButton->Object().IsActive());
        EXPECT_EQ(file.RecruitButton->Object().Get<Sprite>()->IsGrey, soldiers == most);
    }
}

TEST_F(Recruitment, ANewSoldierWalksInAndThenHisScreenOpens) {
    Open(2);
    HireSoldier7();
    EXPECT_EQ(SoldierRecruitmentController::Instance()->OccupiedSlots().size(), 2u)
        << "a hired recruit leaves his slot";
    const auto slot = PlayerSoldierSlotsController::Instance()->GetSlotWithSoldier(7);
    ASSERT_TRUE(slot);
    const glm::vec3 home = slot->Avatar()->World().Position;
    for (double time = 0; time < 2.5; time += 0.05) {
        Step(0.05);
        EXPECT_EQ(Screen(), "EmptyScreen");
        const bool isHome = glm::distance(slot->Avatar()->World().Position, home) < 0.01f;
        if (isHome) EXPECT_FALSE(slot->Avatar()->IsActive()) << "the new soldier has not arrived yet";
    }
    EXPECT_TRUE(scene::MilitaryBaseCameraManager::Instance()->IsAt(MilitaryBaseCameraAnchorId::Warehouse));
    for (double time = 0; time < 3 && Screen() == "EmptyScreen"; time += 0.05) Step(0.05);
    EXPECT_EQ(Screen(), "SoldierParametersScreen");
    EXPECT_FALSE(scene::MilitaryBaseCameraManager::Instance()->IsCameraInTransition())
        << "the camera already shows the soldier";
}

TEST_F(Recruitment, ANewSoldiersScreenOpensEvenIfHeJoinsTheSquadMeanwhile) {
    Open(2);
    HireSoldier7();
    Player->Army.GetSoldier(7)->SendChangeFighterStatusRequest(true);
    Player->Army.Updated.Raise();
    for (double time = 0; time < 8 && Screen() == "EmptyScreen"; time += 0.05) Step(0.05);
    EXPECT_EQ(Screen(), "SoldierParametersScreen");
}

}  // namespace
}  // namespace kestrova::base

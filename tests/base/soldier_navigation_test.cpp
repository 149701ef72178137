#include "tests/base/base_scene_fixture.h"

#include "base/slots/soldier_level_marks.h"
#include "base/slots/soldier_slots_navigation_controller.h"
#include "platform/vibration.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "soldier_ui/troopers/troopers_list_screen.h"
#include "ui/show/attention.h"
#include "ui/show/chests.h"
#include "ui/show/places.h"
#include "ui/show/soldiers.h"
#include "ui/text/loc.h"

namespace kestrova::base {
namespace {

using scene::MilitaryBaseCameraAnchorId;

class SoldierNavigation : public BaseSceneTest {
protected:
    static SoldierSlotsNavigationController& Navigation() {
        return *SoldierSlotsNavigationController::Instance();
    }
    static bool IsAt(MilitaryBaseCameraAnchorId id) {
        return scene::MilitaryBaseCameraManager::Instance()->IsAt(id);
    }
};

TEST_F(SoldierNavigation, TheCameraMovesToASoldierAndOnToHisNeighbours) {
    Open(3);
    Navigation().FocusOnSoldier(1);
    EXPECT_EQ(Screen(), "SoldierParametersScreen");
    EXPECT_TRUE(IsCameraUnderWay());
    Wait(0.6);
    EXPECT_FALSE(IsCameraUnderWay());
    const auto& switcher = *Navigation().SoldierSwitcher;
    EXPECT_FALSE(switcher.LeftArrow->IsInteractable);
    switcher.RightArrow->Click.Raise();
    switcher.RightArrow->Click.Raise();
    Wait(0.6);
    EXPECT_FALSE(switcher.RightArrow->IsInteractable);
    EXPECT_TRUE(Navigation().GetCurrentSoldierPivot()->Get<SoldierSlot>()->Holds(3));
}

TEST_F(SoldierNavigation, ASoldiersLevelMarkIsUpToDateWhenThePlayerReturns) {
    Open(1);
    const auto level = [] {
        return Engine::Get().Find<SoldierLevelMarks>()->Object().GetBelow<Label>()->Text;
    };
    EXPECT_EQ(level(), "1");
    Navigation().FocusOnSoldier(1);
    Wait(0.6);
    model::Soldier& soldier = *Player->Army.GetSoldier(1);
    model::SoldierData risen = soldier.Data();
    risen.Experience = 1'000;
    soldier.Update(risen);
    ASSERT_GT(soldier.Data().Level, 1);
    ui::GoToRoom();
    Wait(2);
    EXPECT_EQ(level(), std::to_string(soldier.Data().Level));
}

TEST_F(SoldierNavigation, AHintSaysThatTheSquadIsFullWhenASoldierReturnsWithoutAPlaceInIt) {
    Open(5, 2, [](networking::PlayerDTO& player) {
        for (const int trainee : {5, 6}) {
            networking::SoldierDTO& soldier = *player.Army->Soldiers[std::size_t(trainee)];
            soldier.Status = SoldierStatus::Training;
            soldier.Training->Timer->Start(TimeSpan::Hours(1));
        }
    });
    const auto comesBack = [&](int id, bool isFighter) {
        Player->Army.GetSoldier(id)->SendCompleteTrainingRequest();
        networking::SoldierOperationDTO answer;
        answer.Soldier = networking::WireSoldier(id);
        answer.Soldier->IsFighter = isFighter;
        Answer(answer);
        Wait(1);
        return IsHintShown(ui::Loc::GetTranslation("Hints", "Hint3"));
    };
    EXPECT_FALSE(comesBack(6, true)) << "he takes the last place";
    EXPECT_TRUE(comesBack(7, false));
}

TEST_F(SoldierNavigation, AnInterruptedCameraMoveDoesNotBlockTheBase) {
    Open(1);
    Navigation().FocusOnSoldier(1);
    Wait(0.1);
    SceneObject& rig = scene::MilitaryBaseCameraManager::Instance()->CameraRig->Object();
    Tweens::Move(rig, {}, {.Name = "CAM_MOVE_TO", .Time = 0.1f});
    EXPECT_TRUE(IsCameraUnderWay() && ui::IsPlayerBusy());
    Wait(0.1);
    EXPECT_FALSE(IsCameraUnderWay() || ui::IsPlayerBusy());
}

TEST_F(SoldierNavigation, TheArrowsSkipSoldiersWhoHaveLeft) {
    Open(3);
    Navigation().FocusOnSoldier(1);
    Wait(0.6);
    PlayerSoldierSlotsController::Instance()->GetSlotWithSoldier(2)->RemoveSoldier();
    const auto isAt = [](int soldier) {
        return Navigation().GetCurrentSoldierPivot()->Get<SoldierSlot>()->Holds(soldier);
    };
    Navigation().SoldierSwitcher->RightArrow->Click.Raise();
    EXPECT_TRUE(isAt(1));
    Navigation().SoldierSwitcher->RightArrow->Click.Raise();
    EXPECT_TRUE(isAt(3));
}

TEST_F(SoldierNavigation, TheCameraReachesASoldierInAnotherRoomThanThePlayer) {
    Open(1, 1);
    Wait(1);
    Navigation().FocusOnSoldier(2);
    Wait(1);
    const auto slot = Navigation().GetCurrentSoldierPivot()->Get<SoldierSlot>();
    const glm::vec3 eye = scene::MilitaryBaseCameraManager::Instance()->CameraRig->Object().World().Position;
    EXPECT_LT(glm::distance(eye, slot->CameraPivot->World().Position), 0.01f);
}

TEST_F(SoldierNavigation, SoldiersInTheCamerasWayAreHiddenOnTheWayToTheMap) {
    Open(1);  // the soldier stands in the middle of the camera's way
    Wait(1);
    auto& cameras = *scene::MilitaryBaseCameraManager::Instance();
    const SceneObject& man = *PlayerSoldierSlotsController::Instance()->GetSlotWithSoldier(1)->Avatar();
    const auto drawnParts = [&] {
        return std::ranges::count_if(man.GetAllBelow<Renderer>(),
                                     [](const auto& each) { return each->IsEnabled(); });
    };
    const auto before = drawnParts();
    float nearest = 10;
    cameras.NavigateTo(scene::MilitaryBaseCameraAnchorId::Map);
    while (cameras.IsCameraInTransition()) {
        Step(0.02);
        const float distance =
            glm::distance(cameras.CameraRig->Object().World().Position, man.World().Position);
        if (drawnParts() > 0) nearest = std::min(nearest, distance);
    }
    EXPECT_GT(nearest, 1);
    EXPECT_EQ(drawnParts(), before);
}

TEST_F(SoldierNavigation, AStrongPressSendsASoldierToRestAndVibratesOnce) {
    Open(2);
    Wait(1);
    int shakes = 0;
    platform::Vibrate = [&] { ++shakes; };
    SoldierSlot& slot = *PlayerSoldierSlotsController::Instance()->GetSlotWithSoldier(2);
    slot.PushedAway.Raise(slot);
    platform::Vibrate = [] {};
    EXPECT_EQ(shakes, 1);
    Wait(0.5);
    EXPECT_EQ(Player->Army.GetSoldier(2)->State(), SoldierState::NotBusy);
}

TEST_F(SoldierNavigation, ATapOnAnEmptyTrainerMovesTheCameraAndOpensTheListOfSoldiers) {
    Open(2);
    Wait(1);
    auto& cameras = *scene::MilitaryBaseCameraManager::Instance();
    cameras.TravelTo(MilitaryBaseCameraAnchorId::Gym);
    Wait(1.5);
    ASSERT_EQ(Screen(), "RoomScreen");
    const auto trainers = PlayerSoldierSlotsController::Instance()->GetSlotsInRoom(
        RoomName::Gym, [](const SoldierSlot& slot) { return !slot.IsLocked(); });
    ASSERT_FALSE(trainers.empty());
    const auto eye = [&] { return cameras.CameraRig->Object().World().Position; };
    const glm::vec3 before = eye();
    trainers.front()->Selected.Raise(*trainers.front());
    EXPECT_EQ(Screen(), "none");
    Wait(0.6);
    EXPECT_EQ(Screen(), "TroopersListScreen");
    EXPECT_LT(eye().x, before.x) << "it stands on the left";
    ui::MenuScreensController::Back();
    EXPECT_EQ(Screen(), "RoomScreen");
}

TEST_F(SoldierNavigation, TheCameraFollowsASoldierWhoIsSentToRestIntoTheWarehouse) {
    Open(2);
    Navigation().FocusOnSoldier(2);
    Wait(0.6);
    Player->Army.GetSoldier(2)->SendChangeFighterStatusRequest();
    EXPECT_TRUE(IsAt(MilitaryBaseCameraAnchorId::CommandCenter)) << "first it gets dark";
    Wait(1);
    EXPECT_TRUE(IsAt(MilitaryBaseCameraAnchorId::Warehouse));
    EXPECT_EQ(Screen(), "SoldierParametersScreen");
    EXPECT_FALSE(Navigation().SoldierSwitcher->RightArrow->IsInteractable);
    EXPECT_FALSE(IsCameraUnderWay());
    ui::MenuScreensController::CurrentScreen()->Back();
    Wait(1.5);
    EXPECT_TRUE(IsAt(MilitaryBaseCameraAnchorId::CommandCenter))
        << "Back leads to the room where the player tapped the soldier";
    EXPECT_EQ(Screen(), "RoomScreen");
}

TEST_F(SoldierNavigation, BackFromASoldiersScreenLeadsToTheListAtItsOldPosition) {
    Open(3, 6);
    Wait(1);
    const auto eye = [] {
        return scene::MilitaryBaseCameraManager::Instance()->CameraRig->Object().World().Position;
    };
    const glm::vec3 before = eye();
    ui::ShowTroopersList();
    Wait(0.2);
    ScrollView& list = *ui::MenuScreensController::GetScreen<soldier_ui::TroopersListScreen>().List;
    list.JumpTo(0.5f);
    const float place = list.Hidden().Before;
    Navigation().FocusOnSoldier(8);  // soldier 8 rests in another room
    Wait(1);
    ASSERT_TRUE(IsAt(MilitaryBaseCameraAnchorId::Warehouse));
    ui::MenuScreensController::CurrentScreen()->Back();
    EXPECT_EQ(Screen(), "TroopersListScreen");
    Wait(1);
    EXPECT_NEAR(list.Hidden().Before, place, 1);
    ui::MenuScreensController::CurrentScreen()->Back();
    EXPECT_EQ(Screen(), "RoomScreen");
    EXPECT_TRUE(IsAt(MilitaryBaseCameraAnchorId::CommandCenter));
    EXPECT_LT(glm::distance(eye(), before), 0.01f);
}

TEST_F(SoldierNavigation, LeavingASoldierWhileHeChangesRoomsDoesNotLeaveTheScreenDark) {
    Open(2);
    Navigation().FocusOnSoldier(2);
    Wait(0.6);
    Player->Army.GetSoldier(2)->SendChangeFighterStatusRequest();
    Wait(0.1);
    ui::ShowWorkbench();  // the shop can open the workbench
    Wait(2);
    EXPECT_EQ(Screen(), "WorkbenchScreen");
    EXPECT_FALSE(Navigation().SoldierCamera->FadePanel->Object().IsActive());
}

}  // namespace
}  // namespace kestrova::base

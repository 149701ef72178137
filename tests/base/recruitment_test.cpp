#include "tests/base/base_scene_fixture.h"

#include "base/recruitment/recruitment_field_screen.h"
#include "base/recruitment/soldier_recruitment_controller.h"
#include "scene/cameras/military_base_camera_manager.h"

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
};

TEST_F(Recruitment, TheFirstSoldierJoinsAtOnceAndThePlayerComesToHisBase) {
    Open(0);
    EXPECT_EQ(Screen(), "RecruitmentFieldScreen");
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
    ui::MenuScreensController::ShowScreen<RecruitmentFieldScreen>();
    Choose(2);
    ui::MenuScreensController::HideCurrentScreen();
    Wait(2);
    EXPECT_EQ(Screen(), "none");
    for (const auto& slot : SoldierRecruitmentController::Instance()->OccupiedSlots())
        EXPECT_FALSE(slot->IsSelected());
}

}  // namespace
}  // namespace kestrova::base

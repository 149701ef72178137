#include "tests/base/wire_rooms.h"
#include "tests/model/player_fixture.h"

#include "base/recruitment/recruitment_field_screen.h"
#include "base/recruitment/soldier_recruitment_controller.h"
#include "engine/animation/animation.h"
#include "engine/render/rendering.h"
#include "engine/templates/templates.h"
#include "engine/tween/tween.h"
#include "model/game_context.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/screens/menu_screens_controller.h"

#include <gmock/gmock.h>

namespace kestrova::base {
namespace {

using networking::WirePlayer;
using networking::WireSoldier;
using scene::MilitaryBaseCameraAnchorId;

/// The whole base, as its scene is authored, with three recruits.
class Recruitment : public model::PlayerTest {
protected:
    void Open(int soldiers) {
        const auto dto = WirePlayer();
        for (int id = 1; id <= soldiers; ++id) dto->Army->Soldiers.push_back(WireSoldier(id));
        for (int i = 0; i < 3; ++i) {
            const auto rookie = New<configuration::Rookie>();
            rookie->Index = i + 10;
            rookie->InitialProfile.Class = SoldierClass::Trooper;
            dto->RecruitingField->Rookies.push_back(rookie);
        }
        AddRooms(*dto);
        Receive(dto);
        Game.LoadScene("MilitaryBase");
        Settle();
    }
    static void Choose(int recruit) {
        const auto slots = SoldierRecruitmentController::Instance()->OccupiedSlots();
        SoldierCreationSlotView& slot = *slots.at(std::size_t(recruit));
        slot.Selected.Raise(slot);
    }
    static std::string Screen() {
        const auto screen = ui::MenuScreensController::CurrentScreen();
        return screen ? screen->Object().Name : "none";
    }
    void Wait(double seconds) {
        for (double time = 0; time < seconds; time += 0.05) Step(0.05);
    }

    Templates All;
    Input Keys;
    Ui Widgets;
    TweenStep Tweens;
    Animation Figures;
    Physics World;
    Rendering Picture;
    GameContext::Entry<model::Player> Entry{*Player};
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

#include "tests/engine/ui_fixture.h"

#include "scene/slots/slots_line_navigation.h"
#include "scene/slots/soldier_slots_creator.h"

namespace kestrova::scene {
namespace {

class SoldierLine : public UiTest {
protected:
    SoldierLine() {
        const Handle<SceneObject> rig = CreateObject("Rig"), pivot = CreateObject("Pivot");
        pivot->SetPosition({0, 1, -4});
        const Handle<SceneObject> arrows = Template{"side_arrows"}.Create(Root);
        CameraXYSlideController& slide = pivot->Add<CameraXYSlideController>(
            [&](CameraXYSlideController& added) { added.CameraRig = rig; });
        View = &pivot->Add<SlotsLineNavigation>([&](SlotsLineNavigation& view) {
            view.Slide = slide;
            view.InitialCameraPivot = pivot;
            view.SoldierSwitcher = arrows->Get<ui::GameObjectsSwitcher>();
        });
    }
    std::vector<Handle<SoldierSlot>> Show(int count) {
        std::vector<model::AbstractSoldierData> soldiers(static_cast<std::size_t>(count));
        for (int i = 0; i < count; ++i) soldiers[std::size_t(i)].Id = i;
        Line->SetSoldiers(soldiers);
        return Line->GetFilledSlots();
    }
    void Wait() {
        for (int i = 0; i < 8; ++i) Step(0.1);
    }

    Handle<SoldierSlotsCreator> Line = CreateObject("Line")->Add<SoldierSlotsCreator>();
    Handle<SlotsLineNavigation> View;
};

TEST_F(SoldierLine, HasAPlaceForEverybodyAroundItsMiddle) {
    EXPECT_EQ(Show(3).size(), 3u);
    const auto slots = Show(2);
    ASSERT_EQ(slots.size(), 2u);
    EXPECT_FLOAT_EQ(slots[0]->Object().World().Position.x, -slots[1]->Object().World().Position.x);
    EXPECT_EQ(Show(7).size(), 7u);
}

TEST_F(SoldierLine, TheCameraStaysWithOneSoldierUntilItIsReleased) {
    const auto slots = Show(7);
    const Connection heard = View->SoldierSelected.Connect(
        [](const model::AbstractSoldierData& soldier) { Journal.push_back(std::to_string(soldier.Id)); });
    View->SetSlots(slots);
    Wait();
    EXPECT_TRUE(View->Slide->IsEnabled()) << "seven do not fit into the picture";
    slots[5]->Selected.Raise(*slots[5]);
    slots[0]->Selected.Raise(*slots[0]);
    Wait();
    EXPECT_EQ(View->Slide->CameraRig->World().Position, slots[5]->CameraPivot->World().Position);
    EXPECT_FALSE(View->Slide->IsEnabled());
    View->ReleaseCameraFocus();
    Wait();
    slots[0]->Selected.Raise(*slots[0]);
    EXPECT_EQ(Take(), (Lines{"5", "0"}));
    EXPECT_THROW(View->SetSlots({}), ArgumentError);
}

}  // namespace
}  // namespace kestrova::scene

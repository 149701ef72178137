#include "tests/engine/ui_fixture.h"

#include "scene/slots/slots_line_navigation.h"
#include "scene/slots/soldier_slots_creator.h"

namespace kestrova::scene {
namespace {

class SoldierLine : public UiTest {
protected:
    SoldierLine() {
        const Handle<SceneObject> pivot = CreateObject("Pivot");
        pivot->SetPosition({0, 1, -4});
        CameraXYSlideController& slide = pivot->Add<CameraXYSlideController>(
            [](CameraXYSlideController& added) { added.CameraRig = CreateObject("Camera"); });
        View = &pivot->Add<SlotsLineNavigation>([&](SlotsLineNavigation& view) { view.Slide = slide; });
    }
    std::vector<Handle<SoldierSlot>> Show(int count) {
        std::vector<model::AbstractSoldierData> soldiers(static_cast<std::size_t>(count));
        for (int i = 0; i < count; ++i) soldiers[std::size_t(i)].Id = i;
        Line->SetSoldiers(soldiers);
        View->SetSlots(Line->GetFilledSlots());
        return Line->GetFilledSlots();
    }
    void Glide() {
        for (int i = 0; i < 8; ++i) Step(0.1);
    }
    glm::vec3 Camera() const { return View->Slide->CameraRig->World().Position; }

    Handle<SoldierSlotsCreator> Line = CreateObject("Line")->Add<SoldierSlotsCreator>();
    Handle<SlotsLineNavigation> View;
};

TEST_F(SoldierLine, SoldiersStandCentredInALine) {
    EXPECT_EQ(Show(3).size(), 3u);
    const auto slots = Show(2);
    ASSERT_EQ(slots.size(), 2u);
    EXPECT_FLOAT_EQ(slots[0]->Object().World().Position.x, -slots[1]->Object().World().Position.x);
    EXPECT_EQ(Show(18).size(), 18u);
}

TEST_F(SoldierLine, BossesStandWhereNoTitleCoversThem) {
    const auto placeOf = [](const auto& slot) { return slot->Object().World().Position.x; };
    for (const int count : {2, 4}) EXPECT_GT(placeOf(Show(count)[0]), 0) << count;
    const auto slots = Show(5);
    EXPECT_FLOAT_EQ(placeOf(slots[0]), 0);
    EXPECT_GT(placeOf(slots[1]), 0) << "a second boss";
}

TEST_F(SoldierLine, ALineLongerThanTheScreenCanBeSlid) {
    Show(6);
    EXPECT_FALSE(View->Slide->IsEnabled());
    Show(7);
    EXPECT_TRUE(View->Slide->IsEnabled());
    const auto slots = Show(9);
    View->Focus(*slots[8]);
    EXPECT_FALSE(View->Slide->IsEnabled()) << "the focused soldier must not slide away";
    Glide();
    EXPECT_EQ(Camera(), slots[8]->Object().World().Position + View->CloseUp);
    View->ReleaseCameraFocus();
    Glide();
    EXPECT_EQ(Camera(), View->Object().World().Position);
    EXPECT_TRUE(View->Slide->IsEnabled());
}

}  // namespace
}  // namespace kestrova::scene

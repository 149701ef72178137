#include "engine/input/gestures.h"
#include "engine/ui/scroll_view.h"
#include "tests/engine/ui_fixture.h"
#include "ui/controls/game_objects_switcher.h"

namespace kestrova::ui {
namespace {

class Switchers : public UiTest {
protected:
    Switchers() {
        Switcher = Make<Widget>().Object().Add<StringSwitcher>([this](StringSwitcher& added) {
            added.LeftArrow = Make<Widget>().Object().Add<Button>();
            added.RightArrow = Make<Widget>().Object().Add<Button>();
        });
        Ears = Switcher->Moved.Connect([this](const std::string& id) { Shown += id + " "; });
    }
    std::string Arrows() const {
        return std::string(Switcher->LeftArrow->IsInteractable ? "<" : "") +
               (Switcher->RightArrow->IsInteractable ? ">" : "");
    }

    Handle<StringSwitcher> Switcher;
    std::string Shown;
    Connection Ears;
};

TEST_F(Switchers, StepThroughTheRowAndStopAtItsEnds) {
    Switcher->RightArrow->Click.Raise();  // there is no row yet
    Switcher->Initialize({"bronze", "silver", "gold"});
    Switcher->SetCurrentObject("bronze");
    EXPECT_EQ(Arrows(), ">");
    for (int i = 0; i < 3; ++i) Switcher->RightArrow->Click.Raise();
    EXPECT_EQ(Arrows(), "<");
    Switcher->LeftArrow->Click.Raise();
    EXPECT_EQ(Shown, "silver gold silver ");
    EXPECT_EQ(Arrows(), "<>");
}

TEST_F(Switchers, BeginWithTheFirstWhenTheCurrentOneHasLeftTheRow) {
    Switcher->Initialize({"bronze", "silver"});
    Switcher->SetCurrentObject("platinum");
    EXPECT_EQ(Arrows(), ">");
    Switcher->RightArrow->Click.Raise();
    EXPECT_EQ(Shown, "bronze ");
}

TEST_F(Switchers, FollowASwipeUnlessItScrollsAList) {
    const SingleFingerGestures gestures;
    Switcher->Initialize({"bronze", "silver", "gold"});
    Switcher->SetCurrentObject("bronze");
    SceneObject& list = *CreateObject("List", Root);
    list.Add<Panel>();
    list.Add<ScrollView>();
    list.Add<Hitbox>([](Hitbox& box) { box.Size = {300, 300}; });
    Hand.Drag(ToWindowPixels({100, 0}), ToWindowPixels({0, 0}), 0.2);
    EXPECT_EQ(Shown, "");
    Hand.Drag(ToWindowPixels({-300, 0}), ToWindowPixels({-400, 0}), 0.2);
    EXPECT_EQ(Shown, "silver ");
    Screen.IsUnlocked = [](const SceneObject&) { return false; };
    Hand.Drag(ToWindowPixels({-300, 0}), ToWindowPixels({-400, 0}), 0.2);
    EXPECT_EQ(Shown, "silver ") << "a lesson has locked the arrows";
}

}  // namespace
}  // namespace kestrova::ui

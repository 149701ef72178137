#include "engine/input/gestures.h"
#include "scene/touch/hold_interactive_object.h"
#include "scene/touch/swipe_interactive_object.h"
#include "scene/touch/tap_interactive_object.h"
#include "tests/engine/ui_fixture.h"

namespace kestrova::scene {
namespace {

/// A box in the middle of the screen.
class InteractiveObjects : public UiTest {
protected:
    InteractiveObjects() {
        const Handle<SceneObject> eye = CreateObject("Eye");
        eye->Tag = "MainCamera";
        eye->Add<Camera>();
        Thing = Box("Thing", 5);
    }
    static Handle<SceneObject> Box(const std::string& name, float distance) {
        const Handle<SceneObject> box = CreateObject(name);
        box->SetPosition({0, 0, distance});
        box->Add<BoxCollider>();
        return box;
    }
    TapInteractiveObject& Tappable(SceneObject& object) {
        TapInteractiveObject& tap = object.Add<TapInteractiveObject>();
        Heard += tap.Tap.Connect(
            [](const auto& what) { Journal.push_back("tap " + what.InteractiveObject.Object().Name); });
        Heard += tap.StrongPress.Connect([] { Journal.push_back("press"); });
        return tap;
    }
    Lines AfterTap() {
        Hand.Tap(Middle);
        return TakeJournal();
    }

    static constexpr glm::vec2 Middle{640, 360};
    Gestures AllGestures;
    SingleFingerGestures Taps;
    Physics World;
    Handle<SceneObject> Thing;
    Connection Heard;
};

TEST_F(InteractiveObjects, ATapHitsTheNearestObject) {
    TapInteractiveObject& thing = Tappable(*Thing);
    EXPECT_EQ(AfterTap(), Lines{"tap Thing"});
    TapInteractiveObject& wall = Tappable(*Box("Wall", 3));
    EXPECT_EQ(AfterTap(), Lines{"tap Wall"});
    thing.IsEnabledOverlay = true;
    EXPECT_EQ(AfterTap(), (Lines{"tap Thing", "tap Wall"}));
    thing.IsEnabledOverlay = false;
    wall.SetInteractive(false);
    EXPECT_EQ(AfterTap(), Lines{"tap Thing"});
}

TEST_F(InteractiveObjects, WidgetsBlockTapsUnlessTheObjectAllowsThem) {
    TapInteractiveObject& thing = Tappable(*Thing);
    Make<Widget>([](Widget& widget) { widget.Width = widget.Height = 100; }).Object().Add<Hitbox>();
    Step();
    EXPECT_EQ(AfterTap(), Lines{});
    thing.IsBlockedByUI = false;
    EXPECT_EQ(AfterTap(), Lines{"tap Thing"});
}

/// The tap that opens a screen must not hit an object that appears with it.
TEST_F(InteractiveObjects, AnObjectThatAppearsDuringATapIsNotTapped) {
    Tappable(*Thing);
    Thing->SetActive(false);
    const Connection opens = SingleFingerGestures::Released.Connect([this] { Thing->SetActive(true); });
    EXPECT_EQ(AfterTap(), Lines{});
    EXPECT_EQ(AfterTap(), Lines{"tap Thing"});
}

TEST_F(InteractiveObjects, AStrongPressIsNoTap) {
    Tappable(*Thing);
    Hand.PressHard(Middle);
    EXPECT_EQ(TakeJournal(), Lines{"press"});
    EXPECT_EQ(AfterTap(), Lines{"tap Thing"});
}

TEST_F(InteractiveObjects, AHoldBeginsAfterItsDelayAndEndsWithTheFinger) {
    HoldInteractiveObject& thing = Thing->Add<HoldInteractiveObject>([](auto& hold) { hold.HoldDelay = 1; });
    Heard = thing.HoldStarted.Connect([] { Journal.push_back("started"); });
    Heard += thing.HoldFinished.Connect([] { Journal.push_back("finished"); });
    Hand.Hold(Middle, 0.9);
    EXPECT_EQ(TakeJournal(), Lines{});
    Hand.Hold(Middle, 1.2);
    EXPECT_EQ(TakeJournal(), (Lines{"started", "finished"}));
}

TEST_F(InteractiveObjects, ASwipeIsReportedOnceWithItsWholeLength) {
    SwipeInteractiveObject& thing = Thing->Add<SwipeInteractiveObject>();
    Heard = thing.Swipe.Connect([](glm::vec2 way) { Journal.push_back(std::to_string(int(way.x))); });
    Hand.Drag(Middle, Middle + glm::vec2(300, 0), 0.2);
    Hand.Drag({100, 100}, {400, 100}, 0.2);
    EXPECT_EQ(TakeJournal(), Lines{"300"});
}

}  // namespace
}  // namespace kestrova::scene

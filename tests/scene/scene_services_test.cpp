#include "engine/input/gestures.h"
#include "scene/cameras/cameras_fade_controller.h"
#include "scene/quality_manager.h"
#include "scene/touch/composite_input_manager.h"
#include "scene/touch/tap_interactive_object.h"
#include "tests/engine/ui_fixture.h"

namespace kestrova::scene {
namespace {

TEST(QualityManager, TheQualityDependsOnProcessorsAndMemory) {
    const auto choose = [](int processors, int megabytes, bool hasGraphicsCard = true) {
        return QualityManager::Choose({.Processors = processors, .MemoryMegabytes = megabytes},
                                      hasGraphicsCard);
    };
    EXPECT_EQ(choose(1, 8000), Quality::Low);
    EXPECT_EQ(choose(2, 4096), Quality::Medium);
    EXPECT_EQ(choose(8, 800), Quality::Medium);
    EXPECT_EQ(choose(8, 801), Quality::High);
    EXPECT_EQ(choose(3, 4096, false), Quality::Low);
    EXPECT_EQ(choose(4, 4096, false), Quality::Medium);
}

class InputLock : public UiTest {
protected:
    Button& Add(const std::string& name, SceneObject& parent) {
        const Handle<SceneObject> object = CreateObject(name, parent);
        object->Add<Widget>([](Widget& widget) { widget.Width = widget.Height = 50; });
        object->Add<Hitbox>();
        return object->Add<Button>();
    }
    bool IsOpen(const Component& thing) { return Screen.IsUnlocked(thing.Object()); }
    CompositeInputManager& Lock = *CompositeInputManager::Instance();
};

TEST_F(InputLock, OnlyTheGivenObjectAndItsChildrenStayUnlocked) {
    Button &grid = Add("Grid", *Root), &card = Add("Card", grid.Object()), &other = Add("Other", *Root);
    Lock.DisableAll(card.Object());
    EXPECT_TRUE(IsOpen(card));
    EXPECT_FALSE(IsOpen(grid) || IsOpen(other));
    Lock.RestoreAllToPreviousState();
    EXPECT_TRUE(IsOpen(grid) && IsOpen(other));
    Lock.DisableAll(card.Object(), CompositeInputManager::Parents::Free);
    EXPECT_TRUE(IsOpen(card) && IsOpen(grid));
    EXPECT_FALSE(IsOpen(other));
    Lock.DisableAll({Handle<SceneObject>(other.Object()), Handle<SceneObject>(grid.Object())});
    EXPECT_TRUE(IsOpen(card) && IsOpen(grid) && IsOpen(other)) << "what lies in a free grid is free";
}

TEST_F(InputLock, LocksNewWidgetsAndTheWorldButNotMessages) {
    Physics world;
    const Handle<SceneObject> eye = CreateObject("Eye"), thing = CreateObject("Thing");
    eye->Tag = "MainCamera";
    eye->Add<Camera>();
    thing->SetPosition({0, 0, 5});
    thing->Add<BoxCollider>();
    thing->Add<TapInteractiveObject>();
    const Connection touched =
        thing->Get<TapInteractiveObject>()->Tap.Connect([] { Journal.push_back("thing"); });
    const SingleFingerGestures gestures;
    const auto tapWith = [&](const char* name, Handle<SceneObject> parent) {
        const Handle<SceneObject> there = CreateObject("There", parent);
        there->SetPosition({300, 0, 0});
        const Connection heard = Add(name, *there).Click.Connect([&] { Journal.push_back(name); });
        Step(1);
        Hand.Tap(ToWindowPixels({300, 0}));
        there->Destroy();
    };
    Lock.DisableAll();
    tapWith("newcomer", Root);
    Hand.Tap(ToWindowPixels({0, 0}));
    EXPECT_EQ(TakeJournal(), Lines{});
    const Handle<SceneObject> notices = Template{"common_popup_manager"}.Create();
    tapWith("notice", notices);
    Lock.RestoreAllToPreviousState();
    tapWith("newcomer", Root);
    Hand.Tap(ToWindowPixels({0, 0}));
    EXPECT_EQ(TakeJournal(), (Lines{"notice", "newcomer", "thing"}));
}

TEST_F(InputLock, ReportsEachTouchWhileItIsActive) {
    const Button& target = Add("Target", *Root);
    const Connection heard = Lock.RequiredTouchesOverflowed.Connect(
        [](const Handle<SceneObject>& object) { Journal.push_back(object ? object->Name : "nothing"); });
    Hand.Tap({100, 100});
    Lock.DisableAll(target.Object());
    Hand.Tap({100, 100});
    Hand.Tap({100, 100});
    Lock.DisableAll();
    Hand.Tap({100, 100});
    EXPECT_EQ(TakeJournal(), (Lines{"Target", "Target", "nothing"}));
}

class CameraFades : public UiTest {};

TEST_F(CameraFades, ReversingAFadeContinuesFromItsCurrentValue) {
    CamerasFadeController& fades = *CamerasFadeController::Instance();
    const Connection heard = fades.FadeFinished.Connect([] { Journal.push_back("finished"); });
    fades.FadeTime = 1;
    fades.FadeOut();
    fades.FadeOut();
    for (int i = 0; i < 3; ++i) Step(0.1);
    fades.FadeIn();
    for (int i = 0; i < 4; ++i) Step(0.1);
    EXPECT_FALSE(fades.IsFading()) << "a third of the way back takes a third of the time";
    EXPECT_EQ(TakeJournal(), Lines{"finished"});
}

TEST_F(CameraFades, EachFadeInEndsWithAnEvent) {
    CamerasFadeController& fades = *CamerasFadeController::Instance();
    const Connection heard = fades.FadeFinished.Connect([] { Journal.push_back("finished"); });
    fades.FadeTime = 0.2f;
    for (int i = 0; i < 2; ++i) {
        fades.FadeIn();  // also works if the screen is not dark
        EXPECT_TRUE(fades.IsFading());
        for (int j = 0; j < 4; ++j) Step(0.1);
        EXPECT_EQ(TakeJournal(), Lines{"finished"});
    }
}

}  // namespace
}  // namespace kestrova::scene

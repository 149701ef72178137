#include "scene/cameras/cameras_fade_controller.h"
#include "scene/quality_manager.h"
#include "scene/touch/composite_input_manager.h"
#include "scene/touch/tap_interactive_object.h"
#include "tests/engine/ui_fixture.h"

namespace kestrova::scene {
namespace {

TEST(QualityManager, FollowsWhatTheDeviceHas) {
    const auto choose = [](int processors, int megabytes) {
        return QualityManager::Choose({.Processors = processors, .MemoryMegabytes = megabytes});
    };
    EXPECT_EQ(choose(1, 8000), Quality::Low);
    EXPECT_EQ(choose(2, 4096), Quality::Medium);
    EXPECT_EQ(choose(8, 800), Quality::Medium);
    EXPECT_EQ(choose(8, 801), Quality::High);
}

class InputLock : public UiTest {
protected:
    Button& Add(const std::string& name, SceneObject& parent) {
        const Handle<SceneObject> object = CreateObject(name, parent);
        object->Add<Widget>([](Widget& widget) { widget.Width = widget.Height = 50; });
        object->Add<Hitbox>();
        return object->Add<Button>();
    }
    static bool IsOpen(const Button& button) {
        return button.IsInteractable && button.Object().Get<Hitbox>()->IsEnabled();
    }
    CompositeInputManager& Lock = *CompositeInputManager::Instance();
};

TEST_F(InputLock, LeavesOnlyWhatTheLessonIsAbout) {
    Button &grid = Add("Grid", *Root), &card = Add("Card", grid.Object()), &other = Add("Other", *Root);
    const Handle<SceneObject> thing = CreateObject("Thing");
    thing->Add<BoxCollider>();
    thing->Add<TapInteractiveObject>();
    Lock.DisableAll(card.Object());
    EXPECT_TRUE(IsOpen(card));
    EXPECT_FALSE(IsOpen(grid) || IsOpen(other) || thing->Get<Collider>()->IsEnabled());
    Lock.RestoreAllToPreviousState();
    EXPECT_TRUE(IsOpen(grid) && IsOpen(other) && thing->Get<Collider>()->IsEnabled());
    Lock.DisableAll(card.Object(), CompositeInputManager::Parents::Free);
    EXPECT_TRUE(IsOpen(card) && IsOpen(grid));
    EXPECT_FALSE(IsOpen(other));
}

TEST_F(InputLock, WhatWasOffBeforeStaysOffAfterTwoLocks) {
    Button &off = Add("Off", *Root), &on = Add("On", *Root);
    off.Object().Get<Hitbox>()->SetEnabled(false);
    Lock.DisableAll(on.Object());
    Lock.DisableAll();
    Lock.RestoreAllToPreviousState();
    EXPECT_FALSE(IsOpen(off));
    EXPECT_TRUE(IsOpen(on));
}

TEST_F(InputLock, TellsOfEachTouchMeanwhile) {
    const Button& target = Add("Target", *Root);
    const Connection heard = Lock.RequiredTouchesOverflowed.Connect(
        [](const Handle<SceneObject>& object) { Journal.push_back(object ? object->Name : "nothing"); });
    Hand.Tap({100, 100});
    Lock.DisableAll(target.Object());
    Hand.Tap({100, 100});
    Hand.Tap({100, 100});
    Lock.DisableAll();
    Hand.Tap({100, 100});
    EXPECT_EQ(Take(), (Lines{"Target", "Target", "nothing"}));
}

class CameraFades : public UiTest {};

TEST_F(CameraFades, TurnBackFromWhereTheyAre) {
    CamerasFadeController& fades = *CamerasFadeController::Instance();
    const Connection heard = fades.FadeFinished.Connect([] { Journal.push_back("finished"); });
    fades.FadeTime = 1;
    fades.FadeOut();
    fades.FadeOut();
    for (int i = 0; i < 3; ++i) Step(0.1);
    fades.FadeIn();
    for (int i = 0; i < 4; ++i) Step(0.1);
    EXPECT_FALSE(fades.IsFading()) << "a third of the way back takes a third of the time";
    EXPECT_EQ(Take(), Lines{"finished"});
}

TEST_F(CameraFades, EveryFadeEnds) {
    CamerasFadeController& fades = *CamerasFadeController::Instance();
    const Connection heard = fades.FadeFinished.Connect([] { Journal.push_back("finished"); });
    fades.FadeTime = 0.2f;
    for (int i = 0; i < 2; ++i) {
        fades.FadeIn();  // out of the dark, also when nobody made it dark
        EXPECT_TRUE(fades.IsFading());
        for (int j = 0; j < 4; ++j) Step(0.1);
        EXPECT_EQ(Take(), Lines{"finished"});
    }
}

}  // namespace
}  // namespace kestrova::scene

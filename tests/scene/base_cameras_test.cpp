#include "engine/input/gestures.h"
#include "engine/ui/world_mark.h"
#include "scene/cameras/camera_rotation_controller.h"
#include "scene/cameras/camera_xy_slide_controller.h"
#include "scene/cameras/fog_by_distance.h"
#include "scene/cameras/gesture_navigation.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "scene/touch/anchor_interactive_object.h"
#include "tests/engine/ui_fixture.h"
#include "ui/screens/menu_screens_controller.h"

namespace kestrova::scene {
namespace {

using Id = MilitaryBaseCameraAnchorId;

/// Three rooms in a row along x, two units apart, and an overview of them.
class BaseCameras : public UiTest {
protected:
    BaseCameras() {
        const Handle<SceneObject> all = CreateObject("Cameras");
        all->SetActive(false);
        const Handle<SceneObject> rig = CreateObject("CameraRig", all), eye = CreateObject("Eye", rig);
        eye->Tag = "MainCamera";
        Camera& camera = eye->Add<Camera>();
        rig->Add<CameraAnchorsNavigationController>([&](auto& mover) { mover.Camera = camera; });
        for (const Id id : {Id::Gym, Id::CommandCenter, Id::Hospital, Id::HeadquartersOverview}) {
            const Handle<SceneObject> place = CreateObject(EnumName(id), all);
            place->SetLocalPosition({2.f * float(Anchors.size()), 1, -3});
            Anchors.push_back(&place->Add<CameraAnchor>([&](CameraAnchor& anchor) { anchor.Id = id; }));
        }
        AnchorsConnectionGraph& ways = all->Add<AnchorsConnectionGraph>();
        const auto connect = [&](Id from, Id to, float weight = 0) {
            AnchorsConnectionEdge& edge = ways.Edges.emplace_back();
            edge.Start = At(from), edge.End = At(to), edge.Weight = weight;
        };
        connect(Id::Gym, Id::CommandCenter);
        connect(Id::CommandCenter, Id::Hospital);
        for (const Id room : {Id::Gym, Id::CommandCenter, Id::Hospital}) {
            connect(Id::HeadquartersOverview, room, 1);
            connect(room, Id::HeadquartersOverview, -1);
        }
        all->Add<PinchNavigationController>([&](auto& pinch) { pinch.NavigationGraph = ways; });
        all->Add<RoomsSwitcher>([&](auto& swipes) { swipes.NavigationGraph = ways; });
        all->Add<AnchorsInteractionNavigation>([&](auto& taps) { taps.NavigationGraph = ways; });
        Cameras = &all->Add<MilitaryBaseCameraManager>([&](MilitaryBaseCameraManager& manager) {
            manager.CameraRig = rig->Get<CameraAnchorsNavigationController>();
            manager.Eye = &eye->Add<PerPositionShaker>();
        });
        all->SetActive(true);
        Listener = Cameras->NavigationStarted.Connect(
            [](const CameraAnchor& to) { Journal.push_back("to " + EnumName(to.Id)); });
        Listener += Cameras->CameraAnchored.Connect(
            [](const CameraAnchor& at) { Journal.push_back("at " + EnumName(at.Id)); });
        Step();
        TakeJournal();
    }
    Handle<CameraAnchor> At(Id id) const {
        for (const Handle<CameraAnchor>& each : Anchors)
            if (each->Id == id) return each;
        return {};
    }
    void Travel(Id id) {
        Cameras->NavigateTo(id);
        Wait();
    }
    void Wait() {
        for (int i = 0; i < 12; ++i) Step(0.05);
    }
    void Swipe(float upwards) { Hand.Drag({640, 360}, {640, 360 + upwards}, 0.2); }
    float X() const { return Cameras->CurrentCameraPivot().Position.x; }

    Gestures AllGestures;
    SingleFingerGestures Taps;
    Physics World;
    std::vector<Handle<CameraAnchor>> Anchors;
    Handle<MilitaryBaseCameraManager> Cameras;
    Connection Listener;
};

TEST_F(BaseCameras, StartAtTheHeadquartersAndTravelInFourTenthsOfASecond) {
    EXPECT_TRUE(Cameras->IsAt(Id::CommandCenter));
    EXPECT_EQ(X(), 2);
    Cameras->NavigateTo(Id::Hospital);
    Cameras->NavigateTo(Id::Gym);  // ignored while the camera moves
    Step(0.2);
    EXPECT_NEAR(X(), 3, 0.01);
    EXPECT_TRUE(Cameras->IsAt(Id::CommandCenter));
    Step(0.21);
    EXPECT_EQ(X(), 4);
    EXPECT_EQ(TakeJournal(), (Lines{"to Hospital", "at Hospital"}));
}

TEST_F(BaseCameras, DuringACameraMoveOnlyTheLastTravelRequestIsFollowed) {
    const Handle<SceneObject> screens = CreateObject("Screens");
    const auto screen = [&]<class T>(std::type_identity<T>) {
        const Handle<SceneObject> object = CreateObject("Screen", screens);
        return Handle<T>(object->Add<T>([&](T& made) { made.Root = CreateObject("Root", object); }));
    };
    const auto empty = screen(std::type_identity<ui::EmptyScreen>());
    At(Id::Gym)->DefaultScreen = empty;
    screens->Add<ui::MenuScreensController>();
    Cameras->NavigateTo(Id::Hospital);  // a camera move that the player did not request
    Step();
    Cameras->TravelTo(Id::HeadquartersOverview);
    Cameras->TravelTo(Id::Gym);
    EXPECT_FALSE(ui::MenuScreensController::CurrentScreen());
    Wait();
    Wait();
    EXPECT_EQ(TakeJournal(), (Lines{"to Hospital", "at Hospital", "to Gym", "at Gym"}));
    EXPECT_EQ(ui::MenuScreensController::CurrentScreen(), empty);
    Cameras->TravelTo(Id::Hospital);
    EXPECT_FALSE(ui::MenuScreensController::CurrentScreen()) << "the view is free on the way";
    Wait();
    Cameras->TravelTo(Id::HeadquartersOverview);
    Wait();
    Wait();
    Swipe(-200);
    Wait();
    Wait();
    EXPECT_TRUE(Cameras->IsAt(Id::Gym));
    EXPECT_EQ(ui::MenuScreensController::CurrentScreen(), empty) << "a swipe finds it, too";
}

TEST_F(BaseCameras, APreparedPoseIsUsedForOneArrivalOnly) {
    At(Id::Gym)->SetupInitialPivot({{0.5f, 1, -2}});
    Travel(Id::Gym);
    EXPECT_EQ(X(), 0.5f);
    Travel(Id::Hospital);
    Travel(Id::Gym);
    EXPECT_EQ(X(), 0);
}

TEST_F(BaseCameras, AnArrivalMayStartTheNextCameraMove) {
    Cameras->NavigateTo(*At(Id::Gym), [this] { Cameras->NavigateTo(Id::Hospital); });
    Wait();
    Wait();
    EXPECT_EQ(TakeJournal(), (Lines{"to Gym", "at Gym", "to Hospital", "at Hospital"}));
    EXPECT_EQ(X(), 4);
}

TEST_F(BaseCameras, PinchesLeadToTheOverviewAndBackToTheLastRoom) {
    Travel(Id::Hospital);
    Hand.Roll({640, 360}, -1);
    Wait();
    EXPECT_TRUE(Cameras->IsAt(Id::HeadquartersOverview));
    Hand.Roll({640, 360}, 1);
    Wait();
    EXPECT_TRUE(Cameras->IsAt(Id::Hospital));
}

TEST_F(BaseCameras, SwipesSkipLockedRooms) {
    Travel(Id::Gym);
    Cameras->LockAnchor(Id::CommandCenter);
    Swipe(-200);
    Wait();
    EXPECT_TRUE(Cameras->IsAt(Id::Hospital));
    Cameras->UnlockAnchor(Id::CommandCenter);
    Swipe(200);
    Wait();
    EXPECT_TRUE(Cameras->IsAt(Id::CommandCenter));
}

TEST_F(BaseCameras, ASwipeDoesNothingIfAllRoomsAreLocked) {
    for (const Handle<CameraAnchor>& each : Anchors) Cameras->LockAnchor(each->Id);
    Swipe(-200);
    Wait();
    EXPECT_EQ(TakeJournal(), Lines{});
}

/// A slow pinch goes on after the camera has arrived, and its fingers tremble.
TEST_F(BaseCameras, OnePinchMovesTheCameraAgainOnlyAfterTheFingersMovedOn) {
    Finger other{Game, 1};
    float at = 200;
    const auto spread = [&](float apart) {
        for (const float from = at; at != apart;) {
            at = apart > from ? std::min(at + 5, apart) : std::max(at - 5, apart);
            other.Move({400 + at, 360});
        }
        Wait();
        return TakeJournal();
    };
    Hand.Press({400, 360});
    other.Press({600, 360});
    EXPECT_EQ(spread(100), (Lines{"to HeadquartersOverview", "at HeadquartersOverview"}));
    EXPECT_EQ(spread(130), Lines{});
    EXPECT_EQ(spread(90), Lines{});
    EXPECT_EQ(spread(170), (Lines{"to CommandCenter", "at CommandCenter"}));
    other.Lift({570, 360});
    Hand.Lift({400, 360});
}

TEST_F(BaseCameras, GesturesRestDuringTheTutorial) {
    IsMainTutorialCompleted = [] { return false; };
    Swipe(-200);
    Hand.Roll({640, 360}, -1);
    Wait();
    IsMainTutorialCompleted = [] { return true; };
    EXPECT_EQ(TakeJournal(), Lines{});
}

TEST_F(BaseCameras, AWidgetOnlyStopsSwipesThatBeginOnIt) {
    const Handle<SceneObject> sign = CreateObject("Sign", Root);
    sign->Add<Widget>([](Widget& widget) { widget.Width = widget.Height = 100; });
    sign->Add<Hitbox>();
    Step();
    Swipe(-200);
    Wait();
    EXPECT_EQ(TakeJournal(), Lines{});
    Hand.Drag({640, 560}, {640, 360}, 0.2);
    Wait();
    EXPECT_EQ(TakeJournal(), (Lines{"to Hospital", "at Hospital"}));
    Hand.Roll({640, 360}, -1);
    Wait();
    EXPECT_EQ(TakeJournal(), (Lines{"to HeadquartersOverview", "at HeadquartersOverview"}));
}

TEST_F(BaseCameras, ATapOnANeighbouringRoomLeadsThere) {
    const Handle<SceneObject> gym = CreateObject("GymWall");
    gym->SetPosition({0, 1, 0});
    gym->Add<BoxCollider>();
    gym->Add<TapInteractiveObject>();
    gym->Add<AnchorInteractiveObject>([&](AnchorInteractiveObject& wall) { wall.Anchor = At(Id::Gym); });
    AnchorsInteractionNavigation& taps = CreateObject("Taps")->Add<AnchorsInteractionNavigation>(
        [&](auto& own) { own.NavigationGraph = Engine::Get().Find<AnchorsConnectionGraph>(); });
    Travel(Id::HeadquartersOverview);
    Cameras->Camera().FieldOfView = 120;
    const glm::vec3 pixels = Cameras->Camera().WorldToScreen({0, 1, -0.5f});
    TakeJournal();
    Hand.Tap(pixels);
    Wait();
    EXPECT_EQ(TakeJournal(), Lines{}) << "the camera has just arrived";
    Hand.Tap(pixels);
    Wait();
    EXPECT_EQ(TakeJournal(), (Lines{"to Gym", "at Gym"}));
    taps.Object().Destroy();
}

TEST_F(BaseCameras, AShakeEndsWhereTheCameraBelongs) {
    Cameras->ShakeCamera(0.5f, 1);
    const Handle<SceneObject> eye = Cameras->Eye->Object();
    Step(0.1);
    EXPECT_NE(eye->Local().Position, glm::vec3(0));
    Cameras->NavigateTo(Id::Gym);
    Wait();
    EXPECT_EQ(eye->World().Position, glm::vec3(0, 1, -3));
}

TEST_F(BaseCameras, ASlidingCameraFollowsTheFingerWithinItsBounds) {
    CameraXYSlideController& slide = At(Id::Gym)->Object().Add<CameraXYSlideController>([&](auto& added) {
        added.CameraRig = Cameras->CameraRig->Object();
        added.Lowest = {-0.5f, 1}, added.Highest = {0.3f, 1};
    });
    Cameras->IsAutomaticControllerValidationEnabled = false;
    Travel(Id::Gym);
    Hand.Drag({900, 360}, {100, 360}, 1);
    Wait();
    Wait();
    EXPECT_NEAR(X(), 0.3f, 0.01f);
    EXPECT_EQ(slide.GetClosestPivot({{-7, 5, 0}})->Position, glm::vec3(-0.5f, 1, -3));
}

TEST_F(BaseCameras, AFingerStopsAGlidingCamera) {
    At(Id::Gym)->Object().Add<CameraXYSlideController>(
        [&](auto& added) { added.CameraRig = Cameras->CameraRig->Object(); });
    Cameras->IsAutomaticControllerValidationEnabled = false;
    Travel(Id::Gym);
    Hand.Drag({900, 360}, {300, 360}, 0.2);
    const float place = X();
    Step();
    EXPECT_GT(X(), place + 0.01f) << "it glides on";
    const float caught = X();
    Input::QueueEvent({.What = InputEvent::Kind::Down, .Position = {500, 360}});
    Wait();
    EXPECT_NEAR(X(), caught, 0.001f);
}

TEST_F(BaseCameras, ATurningCameraStopsBeforeTheBlockersLeaveTheScreen) {
    const CameraRotationController& view =
        At(Id::HeadquartersOverview)->Object().Add<CameraRotationController>([&](auto& added) {
            added.CameraRig = Cameras->CameraRig->Object();
            for (const float side : {-1.f, 1.f}) {
                const Handle<SceneObject> edge = CreateObject("Edge");
                edge->SetPosition(At(Id::HeadquartersOverview)->Object().World().Position +
                                  glm::vec3(side * 2, 0, 2));  // 45 degrees to the side
                (side < 0 ? added.LeftBlocker : added.RightBlocker) = edge;
            }
        });
    Cameras->IsAutomaticControllerValidationEnabled = false;
    Travel(Id::HeadquartersOverview);
    const auto turnAfter = [&](glm::vec2 from, glm::vec2 to) {
        Hand.Drag(from, to, 1);
        for (int i = 0; i < 4; ++i) Wait();
        return view.HorizontalAngle();
    };
    const float halfPicture = 32.9f;  // half of the horizontal field of view in degrees
    EXPECT_NEAR(turnAfter({1200, 360}, {100, 360}), 45 - halfPicture, 0.2f);
    EXPECT_NEAR(turnAfter({100, 360}, {1200, 360}), halfPicture - 45, 0.2f);
}

TEST_F(BaseCameras, ADragThatBeginsOnASignTurnsTheViewAndATapClicksTheSign) {
    At(Id::HeadquartersOverview)->Object().Add<CameraRotationController>([&](auto& added) {
        added.CameraRig = Cameras->CameraRig->Object();
    });
    Cameras->IsAutomaticControllerValidationEnabled = false;
    Travel(Id::HeadquartersOverview);
    const auto addButton = [&] {
        Widget& widget = Make<Widget>([](Widget& made) { made.Resize({400, 100}); });
        widget.Object().Add<Hitbox>();
        return Handle<Button>(widget.Object().Add<Button>());
    };
    const Handle<Button> sign = addButton();
    sign->Object().Add<WorldMark>().Place = {6, 1, 0};
    int clicks = 0;
    const Connection listener = sign->Click.Connect([&] { ++clicks; });
    const auto turnAfter = [&](glm::vec2 way, double seconds) {
        const auto angle = [&] { return ToEuler(Cameras->CameraRig->Object().World().Rotation).y; };
        const float before = angle();
        Hand.Drag({640, 360}, glm::vec2(640, 360) + way, seconds);
        Wait();
        Wait();
        return std::abs(std::remainder(angle() - before, 360.f));
    };
    Step();
    EXPECT_GT(turnAfter({-100, 0}, 0.8), 5) << "a slow drag";
    EXPECT_GT(turnAfter({100, 0}, 0.2), 5) << "a swipe";
    EXPECT_EQ(clicks, 0);
    EXPECT_LT(turnAfter({10, 0}, 0.4), 1);
    EXPECT_LT(turnAfter({0, 20}, 0.45), 3) << "a finger that slips a little";
    EXPECT_EQ(clicks, 2);
    addButton();
    Step();
    EXPECT_EQ(turnAfter({-100, 0}, 0.8), 0) << "a button of the screen";
}

TEST_F(BaseCameras, TheFogIsNearerWhenTheCameraIsFarAway) {
    const Handle<SceneObject> air = CreateObject("Surroundings");
    const Surroundings& around = air->Add<Surroundings>();
    air->Add<FogByDistance>([&](FogByDistance& fog) {
        fog.Eye = Cameras->CameraRig->Object();
        fog.NearDistance = 2, fog.FarDistance = 6, fog.NearFogEnd = 100, fog.FarFogEnd = 60;
    });
    for (const auto& [distance, end] : {std::pair(1, 100), {4, 80}, {9, 60}}) {
        Cameras->CameraRig->Object().SetPosition({0, 0, -distance});
        Step();
        EXPECT_NEAR(around.FogEnd, float(end), 0.01f) << distance;
    }
}

}  // namespace
}  // namespace kestrova::scene

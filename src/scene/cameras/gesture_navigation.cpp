#include "scene/cameras/gesture_navigation.h"

#include "engine/templates/register_component.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "scene/touch/anchor_interactive_object.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/top_panel/top_panel_presenter.h"

namespace kestrova::scene {

using ui::TopPanelPresenter;

REGISTER_COMPONENT(PinchNavigationController)
REGISTER_COMPONENT(RoomsSwitcher)
REGISTER_COMPONENT(AnchorsInteractionNavigation)

namespace {

/// The base's camera manager. Null if gestures can't move the camera now.
Handle<MilitaryBaseCameraManager> FindIdleCameraManager() {
    const Handle<MilitaryBaseCameraManager> cameras = MilitaryBaseCameraManager::Instance();
    return cameras && cameras->HasArrived() && cameras->CurrentAnchor() ? cameras : nullptr;
}

}  // namespace

void PinchNavigationController::Enabled() {
    ListenWhileEnabled(Gestures::PinchBegan, [this] { hasTravelled_ = false; });
    ListenWhileEnabled(Gestures::PinchMoved, [this](glm::vec2, glm::vec2, float delta) { Pinch(delta); });
}

void PinchNavigationController::Pinch(float delta) {
    constexpr float again = 50;  // fingers that come to rest tremble by less
    const Handle<MilitaryBaseCameraManager> cameras = FindIdleCameraManager();
    const Handle<CameraAnchor> target = cameras ? FindTarget(*cameras, delta) : nullptr;
    travel_ = target ? travel_ + std::abs(delta) : 0;
    if (!target || !IsMainTutorialCompleted()) return;
    if (hasTravelled_ && travel_ < Gestures::ToPixels(again)) return;
    hasTravelled_ = true;
    if (target->Id == MilitaryBaseCameraAnchorId::HeadquartersOverview) TopPanelPresenter::Hide();
    cameras->TravelTo(target->Id);
}

Handle<CameraAnchor> PinchNavigationController::FindTarget(const MilitaryBaseCameraManager& cameras,
                                                           float delta) const {
    const auto targets = NavigationGraph->GetDirections(
        *cameras.CurrentAnchor(),
        [delta](const AnchorsConnectionEdge& edge) { return edge.Weight * delta > 0; });
    return targets.size() == 1 ? targets.front() : cameras.GetMostRecentAnchor(targets);
}

void RoomsSwitcher::Enabled() {
    ListenWhileEnabled(SingleFingerGestures::Pressed,
                       [this](glm::vec2 pixels) { beganOnWidget_ = IsWidgetAt(pixels); });
    ListenWhileEnabled(SingleFingerGestures::Swiped, &RoomsSwitcher::Swipe);
}

void RoomsSwitcher::Swipe(const SingleFingerGestures::Swipe& swipe) {
    const SwipeDirection direction = DirectionOf(swipe.Travel);
    const bool isUpright = direction == SwipeDirection::Up || direction == SwipeDirection::Down;
    const Handle<MilitaryBaseCameraManager> cameras = FindIdleCameraManager();
    if (!cameras || !isUpright || !IsMainTutorialCompleted() || beganOnWidget_) return;
    const Handle<CameraAnchor> target = FindTarget(*cameras, direction);
    if (!target) return;
    target->ArriveNear(cameras->CurrentCameraPivot());
    // Between two rooms, the current screen stays open. In the overview no screen is open, so TravelTo opens the room's
    // screen.
    if (ui::MenuScreensController::CurrentScreen()) cameras->NavigateTo(*target);
    else cameras->TravelTo(target->Id);
}

Handle<CameraAnchor> RoomsSwitcher::FindTarget(const MilitaryBaseCameraManager& cameras,
                                               SwipeDirection direction) const {
    Handle<CameraAnchor> place = cameras.CurrentAnchor();
    for (std::size_t steps = NavigationGraph->Edges.size(); steps > 0;
         --steps) {  // a limit, since the graph may have cycles
        const auto next = direction == SwipeDirection::Down ? NavigationGraph->GetDirections(*place)
                                                            : NavigationGraph->GetRoots(*place);
        if (next.empty()) return {};
        place = next.front();
        if (!cameras.IsAnchorLocked(place->Id)) return place;
    }
    return {};
}

void AnchorsInteractionNavigation::FirstFrame() {
    for (const auto& each : Engine::Get().FindAll<AnchorInteractiveObject>(Inactive::Included))
        Listen(each->AnchorSelected, &AnchorsInteractionNavigation::SelectAnchor);
    Listen(SingleFingerGestures::Pressed, [this] { pressedAt_ = GameClock().SeenNow; });
    if (const auto cameras = MilitaryBaseCameraManager::Instance())
        Listen(cameras->CameraAnchored, [this] { arrivedAt_ = GameClock().SeenNow; });
}

void AnchorsInteractionNavigation::SelectAnchor(CameraAnchor& anchor, glm::vec3 place) {
    const Handle<MilitaryBaseCameraManager> cameras = FindIdleCameraManager();
    if (!cameras || cameras->IsAnchorLocked(anchor.Id)) return;
    constexpr double look = 0.25;  // seconds; an earlier tap was meant for the place that the camera has left
    if (pressedAt_ < arrivedAt_ + look) return;
    const auto neighbours = NavigationGraph->GetDirections(*cameras->CurrentAnchor());
    if (std::ranges::find(neighbours, Handle<CameraAnchor>(anchor)) == neighbours.end()) return;
    TopPanelPresenter::Hide();
    anchor.ArriveNear({place, anchor.InitialPivot().Rotation});
    cameras->TravelTo(anchor.Id);
}

}  // namespace kestrova::scene

#pragma once

#include "engine/input/gestures.h"
#include "scene/cameras/anchors_connection_graph.h"

namespace kestrova::scene {

class AnchorInteractiveObject;
class MilitaryBaseCameraManager;

/// Whether the player has completed the main tutorial. The tutorial replaces this function. Until it returns true,
/// pinches and swipes don't move the camera, so that the player stays where the lessons are.
inline std::function<bool()> IsMainTutorialCompleted = [] { return true; };

/// Moves the camera into a room when two fingers move apart, and back to the overview when they move together. During
/// one pinch, the fingers must move on for a while before the camera moves again.
class PinchNavigationController : public Component {
    COMPONENT(PinchNavigationController, Component)
    FIELD(Handle<AnchorsConnectionGraph>, NavigationGraph)

    void Enabled() override;

private:
    void Pinch(float delta);
    Handle<CameraAnchor> FindTarget(const MilitaryBaseCameraManager& cameras, float delta) const;

    bool hasTravelled_ = false;  // whether this pinch has moved the camera
    /// Pixels by which the fingers have moved since the camera arrived. 0 if no place lies in their direction.
    float travel_ = 0;
};

/// Moves the camera to the next room above or below after a vertical swipe. Skips locked rooms.
class RoomsSwitcher : public Component {
    COMPONENT(RoomsSwitcher, Component)
    FIELD(Handle<AnchorsConnectionGraph>, NavigationGraph)

    void Enabled() override;

private:
    void Swipe(const SingleFingerGestures::Swipe& swipe);
    Handle<CameraAnchor> FindTarget(const MilitaryBaseCameraManager& cameras, SwipeDirection direction) const;

    bool beganOnWidget_ = false;
};

/// Moves the camera to a neighbouring anchor when the player taps an AnchorInteractiveObject, as near as possible to
/// the tapped point. The second of two quick taps doesn't lead on to the next anchor.
class AnchorsInteractionNavigation : public Component {
    COMPONENT(AnchorsInteractionNavigation, Component)
    FIELD(Handle<AnchorsConnectionGraph>, NavigationGraph)

    void FirstFrame() override;

private:
    void SelectAnchor(CameraAnchor& anchor, glm::vec3 place);

    double pressedAt_ = 0, arrivedAt_ = -1;  // of the finger and the camera, in GameClock().SeenNow
};

}  // namespace kestrova::scene

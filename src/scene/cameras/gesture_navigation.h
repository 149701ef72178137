#pragma once

#include "engine/input/gestures.h"
#include "scene/cameras/anchors_connection_graph.h"

namespace kestrova::scene {

class AnchorInteractiveObject;
class MilitaryBaseCameraManager;

/// The tutorial says when it is over; until then pinches and swipes would lead the player away from its lessons.
inline std::function<bool()> IsMainTutorialCompleted = [] { return true; };

/// Fingers that part lead into a room, fingers that close back to the overview.
class PinchNavigationController : public Component {
    COMPONENT(PinchNavigationController, Component)
    FIELD(Handle<AnchorsConnectionGraph>, NavigationGraph)

    void Enabled() override;

private:
    void Pinch(glm::vec2 first, glm::vec2 second, float delta);
    Handle<CameraAnchor> FindTarget(const MilitaryBaseCameraManager& cameras, float delta) const;
};

/// Upright swipes lead to the next room down or up the graph, past locked ones.
class RoomsSwitcher : public Component {
    COMPONENT(RoomsSwitcher, Component)
    FIELD(Handle<AnchorsConnectionGraph>, NavigationGraph)

    void Enabled() override;

private:
    void Swipe(const SingleFingerGestures::Swipe& swipe);
    Handle<CameraAnchor> FindTarget(const MilitaryBaseCameraManager& cameras, SwipeDirection direction) const;

    bool beganOnWidget_ = false;
};

/// A tap on a neighbouring place leads there, to where the player has tapped.
class AnchorsInteractionNavigation : public Component {
    COMPONENT(AnchorsInteractionNavigation, Component)
    FIELD(Handle<AnchorsConnectionGraph>, NavigationGraph)

    void FirstFrame() override;

private:
    void SelectAnchor(CameraAnchor& anchor, glm::vec3 place);
};

}  // namespace kestrova::scene

#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"

namespace kestrova::tutorial {

/// An animated hand that shows the player what to tap, or how to drag a card. It is mirrored where the screen's edge
/// would cut off its sleeve.
class TutorialHand : public Component {
    COMPONENT(TutorialHand, Component)
    static constexpr float TAP_DURATION = 0.25f, TAP_DELAY = 1;  // seconds
    static constexpr float APPEAR_TIME = 0.5f, DISAPPEAR_TIME = 0.5f, MIN_HAND_ALPHA = 0.2f;
    FIELD(Handle<Sprite>, Picture)
    /// Offset of the fingertip from the target's center, so that the hand doesn't cover the caption.
    FIELD(glm::vec2, TipShift, 26, -4)
    FIELD(float, SwipeDuration, 1)
    FIELD(float, SwipeDelay, 0.1f)

    void Created() override { Hide(); }
    void LateFrame() override;

    /// Taps at `target` and follows it. While the target can't be used yet, points at the object that must be tapped
    /// first, or hides. `height`: for an object in the world, how far above it the hand points, in world units.
    /// `pause`: the hand appears only while the player has not touched the screen for this number of seconds.
    void ShowFlashing(SceneObject& target, float height = 0, int pause = 0);
    void ShowSwiping(SceneObject& from, SceneObject& to);
    void Hide();

    /// Whether the player should tap `thing` now. Also true while the hand is hidden during the pause of ShowFlashing.
    bool PointsAt(const SceneObject& thing) const { return shown_.Get() == &thing; }

    /// The gesture that the player should make, in interface units. A tap has equal positions.
    struct Gesture {
        glm::vec2 From, To;
    };
    std::optional<Gesture> DueGesture()
        const;  // the gesture that is due now; empty if the target is not ready

private:
    Routine Tap();
    Routine Swipe();
    glm::vec2 PlaceOf(const SceneObject& target) const;
    /// The side from which the hand comes if there is room. From the left for taps, because a button's badge is at its
    /// right end; from the right for drags, because the stats that a card changes are on the left.
    enum class Side { Left, Right };
    void PointAt(glm::vec2 place, Side from, float aside);  // `aside`: the fingertip's distance from `place`

    Handle<SceneObject> from_, to_;  // equal for a tap
    Handle<SceneObject> shown_;      // the object at which the hand points now; null if it can't be tapped
    float height_ = 0;
    int pause_ = 0;
    double touchedAt_ = 0;  // when the player last touched the screen, or when ShowFlashing was called
    RoutineHandle motion_;
};

}  // namespace kestrova::tutorial

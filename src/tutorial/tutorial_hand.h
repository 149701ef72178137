#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"

namespace kestrova::tutorial {

/// The finger that shows what to do: it taps on a thing, or drags from one to another. It comes from inside the screen,
/// so that its sleeve is never cut off.
class TutorialHand : public Component {
    COMPONENT(TutorialHand, Component)
    static constexpr float TAP_DURATION = 0.25f, TAP_DELAY = 1;  // seconds
    static constexpr float APPEAR_TIME = 0.5f, DISAPPEAR_TIME = 0.5f, MIN_HAND_ALPHA = 0.2f;
    FIELD(Handle<Sprite>, Picture)
    /// The finger's tip lies at least so far beside the middle, which stays readable.
    FIELD(glm::vec2, TipShift, 26, -4)
    FIELD(float, SwipeDuration, 1)
    FIELD(float, SwipeDelay, 0.1f)

    void Created() override { Hide(); }
    void LateFrame() override;

    /// Follows the target. While that is not ready, it shows what has to be tapped first, or hides. `height`: so far above
    /// a thing of the world.
    void ShowFlashing(SceneObject& target, float height = 0);
    void ShowSwiping(SceneObject& from, SceneObject& to);
    void Hide();

    bool PointsAt(const SceneObject& thing) const { return Picture->Alpha > 0 && shown_.Get() == &thing; }

    /// What the player is to do: from thing to thing, in units of the interface. A tap ends where it begins.
    struct Gesture {
        glm::vec2 From, To;
    };
    std::optional<Gesture> Shown() const;  // none: the hand is hidden

private:
    Routine Tap();
    Routine Swipe();
    glm::vec2 PlaceOf(const SceneObject& target) const;
    /// From where it comes if its sleeve has room there. At the right end of a button stands its badge; left of a card that
    /// is dragged stands what it changes.
    enum class Side { Left, Right };
    void PointAt(glm::vec2 place, Side from, float reach = 0);  // so far beside it

    Handle<SceneObject> from_, to_;  // the same one: it taps there
    Handle<SceneObject> shown_;      // where it taps now
    float height_ = 0;
    RoutineHandle motion_;
};

}  // namespace kestrova::tutorial

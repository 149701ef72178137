#pragma once

#include "engine/ui/widgets.h"
#include "engine/ui/world_mark.h"

namespace kestrova::ui {

/// A short text that rises from an object of the 3D world, e.g. the damage of a soldier. It runs in real time, whatever
/// the speed of the game.
class Hint : public Component {
    COMPONENT(Hint, Component)
    FIELD(Handle<Widget>, View)  // fades and grows
    FIELD(Handle<Label>, Message)
    FIELD(Handle<Sprite>, Icon)
    // Heights in world units: from the object to the start of the hint's path, and from this start to the path's end.
    FIELD(float, StartHeightOffset, 1.f)
    FIELD(float, FinalHintOffset, 1.f)
    // The keys of these curves are times from 0, when the hint appears, to 1, when it disappears.
    FIELD(Curve, SpeedCurve)
    FIELD(Curve, FadeCurve)
    FIELD(Curve, ScaleCurve)

    Event<Hint&> ShowFinished;

    void Setup(const std::string& text, const Color& color, const std::string& spriteName);
    /// `landing`: how far the hint's path is moved from its usual place straight above the object, in world units. All
    /// paths are vertical and equally long, so that hints don't cross each other.
    void Show(SceneObject& bound, float delay, float showingTime, float scaleModifier, glm::vec2 landing);
    /// How much higher than usual the hint may end without disappearing behind the screen's header, in world units.
    /// Negative: it must end lower.
    float MeasureSpaceAbove(const SceneObject& bound);
    void HintShowingFinished();                                        // ends the hint at once
    const Handle<SceneObject>& BoundObject() const { return bound_; }  // null while the hint isn't shown
    /// The end of the path of a hint that is shown with this `landing`.
    glm::vec3 FindEnd(const SceneObject& bound, glm::vec2 landing) const;
    glm::vec3 ShiftedPosition() const { return end_; }  // the end of the hint's path

private:
    Routine Play(float delay, float showingTime, float scaleModifier);

    Handle<SceneObject> bound_;
    glm::vec3 end_{};
    RoutineHandle play_;
};

}  // namespace kestrova::ui

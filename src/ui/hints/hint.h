#pragma once

#include "engine/ui/widgets.h"
#include "engine/ui/world_mark.h"

namespace kestrova::ui {

/// What flies up from a thing of the world: a soldier's damage, the gold of a pile. It ends in its own real time, whatever
/// the pace of the game.
class Hint : public Component {
    COMPONENT(Hint, Component)
    FIELD(Handle<Widget>, View)  // fades and grows
    FIELD(Handle<Label>, Message)
    FIELD(Handle<Sprite>, Icon)
    // In the world's units, from the object's place.
    FIELD(float, StartHeightOffset, 1.f)
    FIELD(float, FinalHintOffset, 1.f)
    // By the share of the time that has passed.
    FIELD(Curve, SpeedCurve)
    FIELD(Curve, FadeCurve)
    FIELD(Curve, ScaleCurve)

    Event<Hint&> ShowFinished;

    void Setup(const std::string& text, const Color& color, const std::string& spriteName);
    /// `landing`: how far from straight above it ends.
    void Show(SceneObject& bound, float delay, float showingTime, float scaleModifier, glm::vec2 landing);
    /// How much higher than straight above its thing it may end: nothing is read behind the screen's header.
    float FindRoom(const SceneObject& bound);
    void HintShowingFinished();                                        // early
    const Handle<SceneObject>& BoundObject() const { return bound_; }  // none: it rests
    glm::vec3 Landing() const { return landing_; }                     // in the world, without its height

private:
    Routine Play(float delay, float showingTime, float scaleModifier, glm::vec2 landing);

    Handle<SceneObject> bound_;
    glm::vec3 landing_{};
    RoutineHandle play_;
};

}  // namespace kestrova::ui

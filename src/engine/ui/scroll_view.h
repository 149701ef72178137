#pragma once

#include "engine/ui/rect.h"

namespace kestrova {

/// A list that can be scrolled. It moves the panel of its object, but not the panel's clipping window. The contents are
/// all children of the object.
class ScrollView : public Component {
    COMPONENT(ScrollView, Component)
    FIELD(bool, IsVertical, false)
    FIELD(bool, IsCentered, false)  // whether contents that are shorter than Room are centred
    FIELD(float, Friction, 5.f)     // per second: how fast the list slows down after a flick
    FIELD(float, Spring, 12.f)      // per second: how fast the contents return from beyond the ends

    /// How far the contents extend beyond the start and the end of Room, in units. Negative: there is free space.
    struct Ends {
        float Before = 0, After = 0;
        float All() const { return std::max(Before + After, 0.f); }
    };
    Ends Hidden() const;
    float GlideTarget() const;  // the value that Hidden().Before will have at the end of the present glide

    /// Scrolls to a place at once: 0 is the start, 1 the end.
    void JumpTo(float amount);
    void ResetPosition() { JumpTo(0); }
    static constexpr float AtOnce =
        1000;  // a strength for GlideTo that moves the list without a visible delay
    /// Scrolls smoothly until `before` units of the contents are hidden before the start of Room, at most to the end.
    /// `strength`: speed as a rate per second; 10 is gentle.
    void GlideTo(float before, float strength);
    void Stop();
    bool IsMoving() const { return strength_ > 0 || speed_ != 0; }
    float Speed() const;  // units per second, never negative
    bool FitsScreen() const;
    /// The clipping window without its soft edges, relative to the object's origin.
    Box Room() const;
    Event<> Stopped;

    void Enabled() override;
    void LateFrame() override;

private:
    friend class PointerRouter;
    void Hold(bool isHeld);
    void Drag(glm::vec2 step);

    Panel& Window() const { return *Object().Get<Panel>(); }
    // A positive `way` scrolls towards the end: the contents move up or to the left.
    void Move(float way);
    glm::vec2 Along(float way) const { return IsVertical ? glm::vec2(0, way) : glm::vec2(-way, 0); }
    float Forward(glm::vec2 way) const { return IsVertical ? way.y : -way.x; }
    float DistanceBack(Ends hidden) const;  // the way back if the contents are beyond an end; else 0
    void Settle();
    void Glide(float seconds);
    void Coast(float seconds);

    glm::vec2 target_{0};  // the object's position at the end of a glide
    float strength_ = 0;
    float speed_ = 0;
    float dragged_ = 0;    // way of the finger in this frame
    float restedFor_ = 1;  // seconds since the list last checked whether its contents have changed
    int newFor_ = 0;       // remaining frames in which new contents may still be laid out
    bool isHeld_ = false;
};

}  // namespace kestrova

#pragma once

#include "engine/ui/rect.h"

namespace kestrova {

/// Moves the panel of its object behind the panel's window. The contents are everything below the object.
class ScrollView : public Component {
    COMPONENT(ScrollView, Component)
    FIELD(bool, IsVertical, false)
    FIELD(bool, IsCentered, false)  // contents that need less than the room stand in its middle
    FIELD(float, Friction, 5.f)     // per second: how fast a flick dies down
    FIELD(float, Spring, 12.f)      // per second: how fast the contents come back from beyond the ends

    /// How much of the contents lies before the room and behind it. Below 0: there is room left.
    struct Ends {
        float Before = 0, After = 0;
        float All() const { return std::max(Before + After, 0.f); }
    };
    Ends Hidden() const;
    float Goal() const;  // what lies before the room when a glide has ended

    /// 0 is the start, 1 the end. Ends all motion.
    void SetDragAmount(float amount);
    void ResetPosition() { SetDragAmount(0); }
    /// Until that much lies before the room, as far as the contents reach: 10 is gentle, 1000 at once.
    void GlideTo(float before, float strength);
    void Stop();
    bool IsMoving() const { return strength_ > 0 || speed_ != 0; }
    float Speed() const;  // units per second, either way
    bool FitsScreen() const;
    /// Where contents rest, around the object's origin: inside the soft edges, where nothing is faded.
    Box Room() const;
    Event<> Stopped;

    void Enabled() override;
    void LateFrame() override;

private:
    friend class PointerRouter;
    void Hold(bool isHeld);
    void Drag(glm::vec2 step);

    Panel& Window() const { return *Object().Get<Panel>(); }
    // Ways lead forward, from the start to the end: contents go up or to the left.
    void Move(float way);
    glm::vec2 Along(float way) const { return IsVertical ? glm::vec2(0, way) : glm::vec2(-way, 0); }
    float Forward(glm::vec2 way) const { return IsVertical ? way.y : -way.x; }
    float WayBack(Ends hidden) const;  // until the contents fill their room again
    void Settle();
    void Glide(float seconds);
    void Coast(float seconds);

    glm::vec2 target_{0};  // of the object
    float strength_ = 0;
    float speed_ = 0;
    float dragged_ = 0;    // in this frame
    float restedFor_ = 1;  // seconds since it last looked whether its contents have changed
    int newFor_ = 0;       // frames in which its contents may still be laid out
    bool isHeld_ = false;
};

}  // namespace kestrova

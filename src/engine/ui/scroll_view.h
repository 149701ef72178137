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

    /// 0 is the start, 1 the end. Ends all motion.
    void SetDragAmount(float amount);
    void ResetPosition() { SetDragAmount(0); }
    /// Glides until the object stands there: 10 is gentle, 1000 at once.
    void SpringTo(glm::vec2 objectPosition, float strength);
    void Stop();
    bool IsMoving() const { return strength_ > 0 || speed_ != 0; }
    bool FitsScreen() const;
    Box Room()
        const;  // where contents rest, around the object's origin: inside the soft edges, where nothing is faded
    Event<> Stopped;

    void LateFrame() override;

private:
    friend class PointerRouter;
    void Hold(bool isHeld);
    void Drag(glm::vec2 step);

    Panel& Window() const { return *Object().Get<Panel>(); }
    void Move(glm::vec2 way);
    glm::vec2 Along(float way) const { return IsVertical ? glm::vec2(0, way) : glm::vec2(way, 0); }
    float WayToStart() const;
    float WayToEnd() const;
    float WayBack() const;  // how far the contents must move to fill their room again
    void Glide(float seconds);
    void Coast(float seconds);

    glm::vec2 target_{0};
    float strength_ = 0;
    float speed_ = 0;
    float dragged_ = 0;  // in this frame
    bool isHeld_ = false;
};

}  // namespace kestrova

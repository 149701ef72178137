#pragma once

#include "engine/ui/taps.h"

namespace kestrova {

class ScrollView;

/// A finger or the mouse, as the objects under it see it. Units of the interface.
struct Pointer {
    int Finger = 0;  // the mouse is finger 0
    glm::vec2 Position{0}, Step{0}, Start{0};
    Handle<SceneObject> Over;     // what is under it now
    Handle<SceneObject> Pressed;  // hears of it until the release, wherever it goes
    bool IsDragged = false;       // has moved farther than a tap may
    /// Keeps lists from taking the finger: for things that are carried around.
    void Capture() { isCaptured_ = true; }
    /// By whoever was just clicked and takes that for a slip.
    void Miss() { isMissed_ = true; }

private:
    friend class PointerRouter;
    bool isCaptured_ = false, isMissed_ = false;
    Handle<ScrollView> list_;  // has taken the finger
    double since_ = 0;         // game time of the press
    Taps taps_;
};

/// Components derive from this to hear of pointers, on objects with a Hitbox or a collider of the 3D world.
class PointerEvents {
public:
    virtual ~PointerEvents() = default;
    virtual void Hovered(bool isOver) { (void)isOver; }
    virtual void Pressed(Pointer& pointer, bool isDown) { (void)pointer, (void)isDown; }
    virtual void Dragged(Pointer& pointer) { (void)pointer; }
    /// After Pressed(false), over the same object. Whoever swipes or pinches clicks nothing.
    virtual void Clicked(Pointer& pointer) { (void)pointer; }
    virtual void Missed() {}  // by a tap that came too early to be meant for it, or for more of it
};

}  // namespace kestrova

#pragma once

#include "engine/scene_object.h"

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

private:
    friend class PointerRouter;
    bool isCaptured_ = false;
    Handle<ScrollView> list_;    // has taken the finger
    Handle<SceneObject> meant_;  // by the first of taps that follow each other
    double meantAt_ = -1;
    Handle<SceneObject> used_;  // has heard the last tap
    double usedAt_ = -1, overSince_ = -1;
    bool isPaying_ = false;  // all taps have come to this place since he paid here
};

/// Components derive from this to hear of pointers, on objects with a Hitbox or a collider of the 3D world.
class PointerEvents {
public:
    virtual ~PointerEvents() = default;
    virtual void Hovered(bool isOver) { (void)isOver; }
    virtual void Pressed(Pointer& pointer, bool isDown) { (void)pointer, (void)isDown; }
    virtual void Dragged(Pointer& pointer) { (void)pointer; }
    virtual void Clicked(Pointer& pointer) { (void)pointer; }  // after Pressed(false), over the same object
};

}  // namespace kestrova

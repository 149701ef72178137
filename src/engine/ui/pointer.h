#pragma once

#include "engine/ui/taps.h"

namespace kestrova {

class ScrollView;
class Ui;

/// A finger or the mouse. Positions are in units of the interface.
struct Pointer {
    int Finger = 0;  // the mouse is finger 0
    glm::vec2 Position{0}, Step{0}, Start{0};
    Handle<SceneObject> Over;  // the object under the pointer now
    /// The pressed object; gets all events until the release, even if the finger leaves it.
    Handle<SceneObject> Pressed;
    bool IsDragged = false;  // whether the pointer has moved too far for a tap
    /// Prevents lists from scrolling with this finger. Call it for objects that the player can drag.
    void Capture() { isCaptured_ = true; }
    /// An object calls it in Pressed or Clicked if it ignores the click as a mistake. The click is then reported like a
    /// tap that came too early.
    void IgnoreClick() { isMissed_ = true; }

private:
    friend class PointerRouter;
    friend class Ui;
    bool isCaptured_ = false, isMissed_ = false;
    bool movesCamera_ = false;
    Handle<ScrollView> list_;  // the list that scrolls with the finger
    float farthest_ = 0;       // the largest distance from Start during this press, in units
    double since_ = 0;         // game time of the press
    Taps taps_;
};

/// Components derive from this to get events of fingers and the mouse. Their object needs a Hitbox, or a collider in
/// the 3D world.
class PointerEvents {
public:
    virtual ~PointerEvents() = default;
    virtual void Hovered(bool isOver) { (void)isOver; }
    virtual void Pressed(Pointer& pointer, bool isDown) { (void)pointer, (void)isDown; }
    virtual void Dragged(Pointer& pointer) { (void)pointer; }
    /// Comes after Pressed(false) if the pointer is still over the object. A swipe or a pinch doesn't click.
    virtual void Clicked(Pointer& pointer) { (void)pointer; }
    virtual void TapIgnored() {}  // a tap was ignored because it came too early (see Taps)
};

}  // namespace kestrova

#pragma once

#include "engine/ui/pointer.h"

#include <deque>

namespace kestrova {

class Ui;
struct Touch;

/// Sends the events of fingers and the mouse to the objects under them, and scrolls lists.
class PointerRouter {
public:
    explicit PointerRouter(Ui& ui) : ui_(ui) {}

    void Step();  // once a frame, after Input
    Pointer& Find(int finger);

private:
    void Move(Pointer& pointer, glm::vec2 pixels);
    void Hover(Pointer& pointer);
    void Drag(Pointer& pointer);
    void BeginScrolling(Pointer& pointer);
    void Press(Pointer& pointer);
    void Release(Pointer& pointer, const Touch& touch);
    void Click(Pointer& pointer, Handle<SceneObject> pressed);
    void Throw(ScrollView& list, const Pointer& pointer, const Touch& touch) const;
    bool HasTrembled(const Pointer& pointer, const Touch& touch) const;
    bool HasGestured(const Pointer& pointer, const Touch& touch) const;

    Ui& ui_;
    std::deque<Pointer> pointers_;  // a deque, because handlers keep references to the elements
};

}  // namespace kestrova

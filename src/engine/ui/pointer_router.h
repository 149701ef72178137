#pragma once

#include "engine/input/input.h"
#include "engine/ui/pointer.h"

#include <deque>

namespace kestrova {

class Ui;

/// Tells objects what the fingers do to them, and hands fingers over to lists.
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
    bool HasGestured(const Pointer& pointer, const Touch& touch) const;

    Ui& ui_;
    std::deque<Pointer> pointers_;  // handlers keep references to them
};

}  // namespace kestrova

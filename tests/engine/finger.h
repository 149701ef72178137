#pragma once

#include "engine/input/input.h"

/// A player's finger on the screen. Each movement takes several frames, as in the game.
struct Finger {
    kestrova::Engine& Engine;
    int Number = 0;
    double FrameTime = 0.02;

    void Tap(glm::vec2 at) { Hold(at, 0.06); }
    void Hold(glm::vec2 at, double seconds) { Drag(at, at, seconds); }
    void Drag(glm::vec2 from, glm::vec2 to, double seconds) {
        const int steps = std::max(1, static_cast<int>(seconds / FrameTime) - 1);
        Do(Kind::Down, from);
        for (int i = 1; i <= steps; ++i)
            Do(Kind::Move, glm::mix(from, to, static_cast<float>(i) / static_cast<float>(steps)));
        Do(Kind::Up, to);
    }
    void PressHard(glm::vec2 at) {
        Do(Kind::Down, at, 1);
        Do(Kind::Up, at);
    }
    void Roll(glm::vec2 at, float notches) { Do(Kind::Wheel, at, notches); }

private:
    using Kind = kestrova::InputEvent::Kind;
    void Do(Kind what, glm::vec2 at, float amount = 0.3f) {
        kestrova::Input::QueueEvent({.What = what, .Finger = Number, .Position = at, .Amount = amount});
        Engine.RunFrame(FrameTime);
    }
};

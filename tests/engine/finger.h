#pragma once

#include "engine/input/input.h"
#include "engine/input/sdl_input.h"

#include <SDL_events.h>
#include <SDL_timer.h>

/// A player's finger on the screen. SDL's events report it, with full pressure as most screens do. Each movement takes
/// several frames, as in the game.
struct Finger {
    kestrova::Engine& Engine;
    int Id = 0;
    double FrameTime = 0.02;

    void Press(glm::vec2 at) { Touch(SDL_FINGERDOWN, at); }
    void Move(glm::vec2 to) { Touch(SDL_FINGERMOTION, to); }
    void Lift(glm::vec2 at) { Touch(SDL_FINGERUP, at); }

    void Tap(glm::vec2 at) { Hold(at, 0.06); }
    void TapSlowly(glm::vec2 at) { Hold(at, 0.45); }
    void Hold(glm::vec2 at, double seconds) { Drag(at, at, seconds); }
    void Drag(glm::vec2 from, glm::vec2 to, double seconds) {
        const int steps = std::max(1, static_cast<int>(seconds / FrameTime) - 1);
        Press(from);
        for (int i = 1; i <= steps; ++i)
            Move(glm::mix(from, to, static_cast<float>(i) / static_cast<float>(steps)));
        Lift(to);
    }

    // The mouse
    void PressHard(glm::vec2 at) {
        Do(Kind::Down, at, 1);
        Do(Kind::Up, at);
    }
    void Roll(glm::vec2 at, float notches) { Do(Kind::Wheel, at, notches); }

private:
    using Kind = kestrova::InputEvent::Kind;
    void Touch(std::uint32_t type, glm::vec2 at) {
        const glm::vec2 share = at / kestrova::Input::Screen;
        kestrova::QueueSdlEvent({.tfinger = {.type = type,
                                             .timestamp = SDL_GetTicks(),
                                             .fingerId = Id,
                                             .x = share.x,
                                             .y = 1 - share.y,
                                             .pressure = 1}});
        Engine.RunFrame(FrameTime);
    }
    void Do(Kind what, glm::vec2 at, float amount = 0) {
        kestrova::Input::QueueEvent({.What = what, .Position = at, .Amount = amount});
        Engine.RunFrame(FrameTime);
    }
};

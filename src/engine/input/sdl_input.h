#pragma once

union SDL_Event;

namespace kestrova {

/// Call it before SDL_Init. It prevents touches from also arriving as mouse events, and connects the clipboard.
void PrepareSdlInput();

/// Forgets which fingers and mouse buttons are down. Each new Input calls it.
void ForgetSdlPresses();

/// Passes an event of the window to Input. Call it just before the frame. Returns false if it is not an input event.
bool QueueSdlEvent(const SDL_Event& event);

}  // namespace kestrova

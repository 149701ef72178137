#pragma once

union SDL_Event;

namespace kestrova {

/// Call before SDL_Init: touches must not come a second time as mouse events. Connects the clipboard, too.
void PrepareSdlInput();

/// Passes one event of the window on to Input, just before the frame; false for those that are not input.
bool PutSdlEvent(const SDL_Event& event);

}  // namespace kestrova

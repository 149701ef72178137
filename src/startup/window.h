#pragma once

#include <glm/vec2.hpp>

#include <string>

struct SDL_Window;

namespace kestrova::startup {

/// Size of a new window on a screen with this much free space: 1280x720, twice as large if there is enough space, or as
/// large as fits. No free space means that the screen's size is unknown.
glm::ivec2 WindowSizeFor(glm::ivec2 room);

/// Number of screen refreshes for each frame, for about 60 frames per second. More frames would only cost battery.
int SwapInterval(int refreshRate);

/// A window with OpenGL ES 3, as phones have it.
class Window {
public:
    Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;
    ~Window();

    glm::ivec2 FreeScreenSize() const;  // free space on the screen, without the desktop's bars
    /// Slow, because it loads the graphics driver.
    void Open(glm::ivec2 size, bool isHidden);

    /// True if there is no graphics card, and the CPU draws everything.
    bool IsSoftware() const { return isSoftware_; }
    /// True if the driver promises that PresentFrame waits for the screen's next refresh (vsync). Otherwise the caller
    /// has to limit the frame rate.
    bool HasVsync() const { return keepsPace_; }
    bool IsSeen() const;  // false while the window is minimised

    /// Handles all events since the last frame. Returns false after the player has closed the window.
    bool HandleEvents();
    void PresentFrame();
    static void Quit();  // ends the game, as if the player had closed the window
    static void KeepScreenOn(bool isKeptOn);
    /// Shows an error in a message box of the operating system. Works without an open window, and returns when the
    /// player has closed the box.
    static void ShowProblem(const std::string& title, const std::string& text);

private:
    void Open(glm::ivec2 size, int samples);
    void Close();
    void SetIcon();
    void SetVsync();
    void SetFocus(bool hasFocus);

    SDL_Window* window_ = nullptr;
    void* context_ = nullptr;
    bool isSoftware_ = false;
    bool keepsPace_ = false;
    bool hasFocus_ = false;
};

}  // namespace kestrova::startup

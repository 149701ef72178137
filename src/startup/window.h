#pragma once

#include <glm/vec2.hpp>

#include <optional>
#include <string>

struct SDL_Window;

namespace kestrova::startup {

/// Size of a new window on a screen with this much free space: two thirds of it, but at least 1280x720 or as large as
/// fits. Without a graphics card it is never larger than 1280x720. No free space means that the screen's size is unknown.
glm::ivec2 WindowSizeFor(glm::ivec2 room, bool isSoftware);

/// Number of screen refreshes for each frame, for about 60 frames per second. More frames would only cost battery.
int SwapInterval(int refreshRate);

/// A window with OpenGL ES 3, as phones have it.
class Window {
public:
    Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;
    ~Window();

    /// Without a size, the window fits the screen; a hidden one has 1280x720 pixels. Slow, because it loads the graphics
    /// driver.
    void Open(std::optional<glm::ivec2> size, bool isHidden);
    /// The size of the picture. On scaled desktops, a window has more pixels than units.
    glm::ivec2 Pixels() const;

    /// True if there is no graphics card, and the CPU draws everything.
    bool IsSoftware() const { return isSoftware_; }
    /// True if the driver promises that PresentFrame waits for the screen's next refresh (vsync). Otherwise the caller
    /// has to limit the frame rate.
    bool HasVsync() const { return keepsPace_; }
    bool IsSeen() const;  // false while the window is minimised
    bool HasFocus() const { return hasFocus_; }

    /// Handles all events since the last frame. Returns false after the player has closed the window.
    bool HandleEvents();
    void PresentFrame();
    static void Quit();  // ends the game, as if the player had closed the window; also for signal handlers
    static void KeepScreenOn(bool isKeptOn);
    /// Shows an error in a message box of the operating system. Works without an open window, and returns when the
    /// player has closed the box.
    static void ShowProblem(const std::string& title, const std::string& text);

private:
    glm::ivec2 FreeScreenSize() const;  // free space on the screen, without the desktop's bars
    void Open(glm::ivec2 size, int samples, unsigned flags);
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

#pragma once

#include <glm/vec2.hpp>

#include <string>

struct SDL_Window;

namespace kestrova::startup {

/// Of a window on a screen with that much room: 1280x720, or twice as large where its frame fits, too.
glm::ivec2 WindowSizeFor(glm::ivec2 room);

/// How often a screen turns for each picture. Some 60 pictures a second are smooth; more only empty the battery.
int TurnsPerPicture(int refreshRate);

/// A window with OpenGL ES 3, as phones have it.
class Window {
public:
    Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;
    ~Window();

    glm::ivec2 Room() const;  // on the screen, beside the desktop's bars
    /// Takes long, since the graphics card's driver is loaded.
    void Open(glm::ivec2 size, bool isHidden);

    /// There is no graphics card: the processor draws, and smooth edges would halve its pace.
    bool IsSoftware() const { return isSoftware_; }
    /// Show waits for the screen. Otherwise pictures come as fast as they are drawn.
    bool KeepsPace() const { return keepsPace_; }
    bool IsSeen() const;  // not while it is minimised

    /// Passes on what has happened since the last frame. False once the player closes it.
    bool Listen();
    void Show();
    static void Quit();  // Listen will say so
    static void KeepScreenOn(bool isKeptOn);
    /// In a box of the system, for when there is no game. Returns when the player has closed it.
    static void ShowProblem(const std::string& title, const std::string& text);

private:
    void Open(glm::ivec2 size, int samples);
    void Close();
    void SetIcon();
    void SetPace();
    void SetFocus(bool hasFocus);

    SDL_Window* window_ = nullptr;
    void* context_ = nullptr;
    bool isSoftware_ = false;
    bool keepsPace_ = false;
    bool hasFocus_ = false;
};

}  // namespace kestrova::startup

#include "startup/window.h"

#include "engine/input/sdl_input.h"
#include "engine/ui/text_input.h"
#include "engine/ui/ui.h"
#include "foundation/assets.h"
#include "platform/device.h"

#include <GLES3/gl3.h>
#include <SDL.h>

#include <atomic>
#include <fstream>

namespace kestrova::startup {

constexpr int smoothSamples = 4;
static std::atomic<bool> isQuitting = false;

glm::ivec2 WindowSizeFor(glm::ivec2 room, bool isSoftware) {
    constexpr glm::vec2 usual(1280, 720), usualRoom(1920, 1080);
    if (room == glm::ivec2(0)) return usual;
    const glm::vec2 growth = glm::vec2(room) / usualRoom;
    const float scale = isSoftware ? 1 : std::max(1.f, std::min(growth.x, growth.y));
    return glm::min(room, glm::ivec2(glm::round(usual * scale)));
}

int SwapInterval(int refreshRate) {
    constexpr int smooth = 60;
    return std::max(1, (refreshRate + 1) / smooth);  // 119.88 Hz may be reported as 119
}

/// Lets the player type into a field, which a phone's keyboard must not cover. `field` is in pixels from the lower left
/// corner.
static void StartTextInput(const Box& field) {
    glm::ivec2 size{1};
    SDL_GetWindowSize(SDL_GL_GetCurrentWindow(), &size.x, &size.y);
    const glm::vec2 scale = glm::vec2(size) / Input::Screen;  // the window's units may be larger than pixels
    const glm::ivec2 corner = glm::vec2(field.Min.x, Input::Screen.y - field.Max.y) * scale;
    const glm::ivec2 extent = field.Size() * scale;
    const SDL_Rect place{corner.x, corner.y, extent.x, extent.y};
    SDL_SetTextInputRect(&place);
    SDL_StartTextInput();
}

Window::Window() {
    PrepareSdlInput();
    TextInput::ExpectText = [](const Box* place) {
        if (place) StartTextInput(*place);
        // Desktops need text input for shortcuts, too
        else if (SDL_HasScreenKeyboardSupport()) SDL_StopTextInput();
    };
    if (platform::IsDesktopLinux())  // without a display, other drivers would run invisibly
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,wayland");
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");  // keeps the desktop's shadows
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");                  // Play in main.cpp sets them
    if (SDL_Init(SDL_INIT_VIDEO) != 0)
        throw InvalidOperationError(std::string("No display answers: ") + SDL_GetError());
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);  // SDL's default asks for 3.1
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
}

glm::ivec2 Window::FreeScreenSize() const {
    SDL_Rect room{};
    SDL_GetDisplayUsableBounds(0, &room);
    return {room.w, room.h};
}

void Window::Open(std::optional<glm::ivec2> size, bool isHidden) {
    // Without a graphics card, antialiasing and many pixels are slow, and only an open window tells whether there is one.
    // So first open a hidden window without them, and replace it if there is a card.
    const glm::ivec2 room = isHidden ? glm::ivec2(0) : FreeScreenSize();
    Open(size.value_or(WindowSizeFor(room, true)), isHidden ? smoothSamples : 0, 0);
    const auto* const renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    isSoftware_ = renderer && std::string_view(renderer).find("llvmpipe") != std::string_view::npos;
    if (isHidden) return;
    if (!isSoftware_) {
        Close();
        // On scaled desktops, the system would otherwise enlarge a picture with fewer pixels
        Open(size.value_or(WindowSizeFor(room, false)), smoothSamples, SDL_WINDOW_ALLOW_HIGHDPI);
    }
    SetIcon();
    SetVsync();
    // Maximises a window that does not fit on the screen. Otherwise its title bar could lie outside.
    constexpr glm::ivec2 border(2, 40);  // width of both sides, height of the title bar
    glm::ivec2 opened{0};
    SDL_GetWindowSize(window_, &opened.x, &opened.y);
    SDL_ShowWindow(window_);
    // Not before, as Wayland ends programs whose first frame does not fill a maximised window
    if (glm::any(glm::greaterThan(opened + border, room))) SDL_MaximizeWindow(window_);
    // Otherwise the desktop is visible through the window until the first frame
    glClear(GL_COLOR_BUFFER_BIT);
    PresentFrame();
}

Window::~Window() {
    if (window_) Close();
    SDL_Quit();
}

void Window::Open(glm::ivec2 size, int samples, unsigned flags) {
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, samples > 0);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples);
    window_ = SDL_CreateWindow("Kestrova", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                               SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_HIDDEN | flags);
    if (!window_ && samples) return Open(size, 0, flags);  // some cards don't support antialiasing
    context_ = window_ ? SDL_GL_CreateContext(window_) : nullptr;
    if (!context_) throw InvalidOperationError(std::string("No OpenGL ES 3: ") + SDL_GetError());
}

void Window::Close() {
    SDL_GL_DeleteContext(context_);
    SDL_DestroyWindow(window_);
}

/// Reads the icon from a texture file: width and height, then the rows of pixels from bottom to top.
void Window::SetIcon() {
    std::ifstream file(Assets::File("textures/Icon.texture"), std::ios::binary);
    std::int32_t size[2] = {};
    file.read(reinterpret_cast<char*>(size), sizeof size);
    SDL_Surface* const icon = SDL_CreateRGBSurfaceWithFormat(0, size[0], size[1], 32, SDL_PIXELFORMAT_RGBA32);
    for (int row = size[1] - 1; icon && row >= 0; --row)
        file.read(static_cast<char*>(icon->pixels) + row * icon->pitch, icon->pitch);
    SDL_SetWindowIcon(window_, icon);
    SDL_FreeSurface(icon);
}

void Window::SetVsync() {
    SDL_DisplayMode screen{};
    SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(window_), &screen);
    const int turns = SwapInterval(screen.refresh_rate);
    SDL_GL_SetSwapInterval(turns);
    // A driver may ignore the interval without an error
    keepsPace_ = !isSoftware_ && SDL_GL_GetSwapInterval() == turns;
}

bool Window::IsSeen() const {
    // Check both flags: on some desktops, a minimised window doesn't have the flag for hidden windows.
    return !(SDL_GetWindowFlags(window_) & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED));
}

void Window::SetFocus(bool hasFocus) {
    if (std::exchange(hasFocus_, hasFocus) != hasFocus) Engine::Get().FocusChanged.Raise(hasFocus);
}

bool Window::HandleEvents() {
    SDL_PumpEvents();
    // Before touches are converted to pixels. A new scale of the desktop may change the pixels but not the window's size.
    if (window_ && glm::vec2(Pixels()) != Input::Screen) Ui::Get().SetScreen(Pixels());
    for (SDL_Event event; SDL_PollEvent(&event);) {
        if (event.type == SDL_QUIT) Quit();
        if (event.type == SDL_WINDOWEVENT) {
            const SDL_WindowEvent& change = event.window;
            if (change.event == SDL_WINDOWEVENT_DISPLAY_CHANGED) SetVsync();
            if (change.event == SDL_WINDOWEVENT_FOCUS_GAINED) SetFocus(true);
            if (change.event == SDL_WINDOWEVENT_FOCUS_LOST) SetFocus(false);
        }
        // Sent by phones when the player leaves the game and comes back, for example from the phone's settings.
        if (event.type == SDL_APP_WILLENTERBACKGROUND) Engine::Get().PauseChanged.Raise(true);
        if (event.type == SDL_APP_DIDENTERFOREGROUND) Engine::Get().PauseChanged.Raise(false);
        QueueSdlEvent(event);
    }
    if (!isQuitting.exchange(false)) return true;
    SetFocus(false);  // as on phones, so that notifications for the player's absence are scheduled
    return false;
}

glm::ivec2 Window::Pixels() const {
    glm::ivec2 pixels{0};
    SDL_GL_GetDrawableSize(window_, &pixels.x, &pixels.y);
    return pixels;
}

void Window::Quit() { isQuitting = true; }

void Window::KeepScreenOn(bool isKeptOn) {
    if (isKeptOn) SDL_DisableScreenSaver();
    else SDL_EnableScreenSaver();
}

void Window::ShowProblem(const std::string& title, const std::string& text) {
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr);
}

void Window::PresentFrame() { SDL_GL_SwapWindow(window_); }

}  // namespace kestrova::startup

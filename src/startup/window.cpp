#include "startup/window.h"

#include "engine/input/sdl_input.h"
#include "engine/ui/ui.h"

#include <GLES3/gl3.h>
#include <SDL.h>

namespace kestrova::startup {

constexpr int smoothSamples = 4;

Window::Window() {
    PrepareSdlInput();
    if (SDL_Init(SDL_INIT_VIDEO) != 0)
        throw InvalidOperationError(std::string("No window: ") + SDL_GetError());
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
}

void Window::Open(glm::ivec2 size, bool isHidden) {
    // Smooth edges cost much without a card; whether there is one, only an open window tells.
    Open(size, isHidden ? smoothSamples : 0, isHidden);
    const auto* const renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    isSoftware_ = renderer && std::string_view(renderer).find("llvmpipe") != std::string_view::npos;
    if (isSoftware_ || isHidden) return;
    Close();
    Open(size, smoothSamples, isHidden);
}

Window::~Window() {
    if (window_) Close();
    SDL_Quit();
}

void Window::Open(glm::ivec2 size, int samples, bool isHidden) {
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, samples > 0);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples);
    const Uint32 flags = SDL_WINDOW_OPENGL | (isHidden ? SDL_WINDOW_BORDERLESS : SDL_WINDOW_RESIZABLE);
    window_ =
        SDL_CreateWindow("Kestrova", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y, flags);
    if (!window_ && samples) return Open(size, 0, isHidden);  // some cards have no smooth edges
    context_ = window_ ? SDL_GL_CreateContext(window_) : nullptr;
    if (!context_) throw InvalidOperationError(std::string("No OpenGL ES 3: ") + SDL_GetError());
}

void Window::Close() {
    SDL_GL_DeleteContext(context_);
    SDL_DestroyWindow(window_);
}

bool Window::Listen() {
    for (SDL_Event event; SDL_PollEvent(&event);) {
        if (event.type == SDL_QUIT) return false;
        if (event.type == SDL_WINDOWEVENT) {
            const SDL_WindowEvent& change = event.window;
            if (change.event == SDL_WINDOWEVENT_SIZE_CHANGED)
                Ui::Get().SetScreen({change.data1, change.data2});
            if (change.event == SDL_WINDOWEVENT_FOCUS_GAINED) Engine::Get().FocusChanged.Raise(true);
            if (change.event == SDL_WINDOWEVENT_FOCUS_LOST) Engine::Get().FocusChanged.Raise(false);
        }
        PutSdlEvent(event);
    }
    return true;
}

void Window::Quit() {
    SDL_Event event{.type = SDL_QUIT};
    SDL_PushEvent(&event);
}

void Window::KeepScreenOn(bool isKeptOn) {
    if (isKeptOn) SDL_DisableScreenSaver();
    else SDL_EnableScreenSaver();
}

void Window::ShowProblem(const std::string& title, const std::string& text) {
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr);
}

void Window::Show() { SDL_GL_SwapWindow(window_); }

}  // namespace kestrova::startup

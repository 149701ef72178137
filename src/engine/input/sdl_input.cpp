#include "engine/input/sdl_input.h"

#include "engine/input/input.h"

#include <SDL.h>

namespace kestrova {

namespace {

using Kind = InputEvent::Kind;

constexpr float LightPress = 0.3f, HardPress = 1;

// Converts a position in the window, counted from its upper left corner, to pixels from the lower left one. The
// window's units may be larger than pixels.
glm::vec2 FromWindow(Uint32 window, float x, float y) {
    int width = 1, height = 1;
    if (SDL_Window* found = SDL_GetWindowFromID(window)) SDL_GetWindowSize(found, &width, &height);
    return glm::vec2(x / static_cast<float>(width), 1 - y / static_cast<float>(height)) * Input::Screen;
}

/// Converts the system's finger ids, which can be any numbers, to 0, 1, 2 and so on.
class FingerNumbers {
public:
    int Take(SDL_FingerID id) {
        if (const int known = Find(id); known >= 0) return known;
        const int unused = Find(std::nullopt);
        if (unused >= 0) ids_[unused] = id;
        else ids_.emplace_back(id);
        return Find(id);
    }
    int Find(std::optional<SDL_FingerID> id) const {
        const auto found = std::ranges::find(ids_, id);
        return found == ids_.end() ? -1 : static_cast<int>(found - ids_.begin());
    }
    void Free(int number) { ids_[number].reset(); }
    /// Cancels all fingers that are down.
    void Cancel() {
        for (int number = 0; number < static_cast<int>(ids_.size()); ++number)
            if (std::exchange(ids_[number], std::nullopt))
                Input::QueueEvent({.What = Kind::Cancel, .Finger = number});
    }
    bool AreFree() const {
        return std::ranges::none_of(ids_, [](const auto& id) { return id.has_value(); });
    }

private:
    std::vector<std::optional<SDL_FingerID>> ids_;
};

FingerNumbers fingerNumbers;
int heldButton = 0;  // the pressed mouse button; others are ignored until it is released

/// Hides the arrow while the player uses fingers: the system moves it to each touched place.
void SetMouseUsed(bool isUsed) {
    Input::IsMouseUsed = isUsed;
    SDL_ShowCursor(isUsed ? SDL_ENABLE : SDL_DISABLE);
}

bool ReadFinger(const SDL_TouchFingerEvent& event, InputEvent& put) {
    put.What = event.type == SDL_FINGERDOWN ? Kind::Down : event.type == SDL_FINGERUP ? Kind::Up : Kind::Move;
    put.Finger =
        put.What == Kind::Down ? fingerNumbers.Take(event.fingerId) : fingerNumbers.Find(event.fingerId);
    if (put.Finger < 0) return false;
    if (put.What == Kind::Up) fingerNumbers.Free(put.Finger);
    put.Position = glm::vec2(event.x, 1 - event.y) * Input::Screen;
    put.Amount = LightPress;  // most screens report the full pressure for each touch
    return true;
}

bool ReadButton(const SDL_MouseButtonEvent& event, InputEvent& put) {
    const bool isDown = event.type == SDL_MOUSEBUTTONDOWN;
    if (event.button != SDL_BUTTON_LEFT && event.button != SDL_BUTTON_RIGHT) return false;
    if (heldButton != (isDown ? 0 : event.button)) return false;
    heldButton = isDown ? event.button : 0;
    put.What = isDown ? Kind::Down : Kind::Up;
    put.Amount = event.button == SDL_BUTTON_RIGHT ? HardPress : LightPress;
    put.Position = FromWindow(event.windowID, static_cast<float>(event.x), static_cast<float>(event.y));
    return true;
}

Key KeyOf(SDL_Keycode code) {
    switch (code) {
        case SDLK_RETURN:
        case SDLK_KP_ENTER: return Key::Enter;
        case SDLK_TAB: return Key::Tab;
        case SDLK_BACKSPACE: return Key::Backspace;
        case SDLK_DELETE: return Key::Delete;
        case SDLK_LEFT: return Key::Left;
        case SDLK_RIGHT: return Key::Right;
        case SDLK_UP: return Key::Up;
        case SDLK_DOWN: return Key::Down;
        case SDLK_HOME: return Key::Home;
        case SDLK_END: return Key::End;
        case SDLK_SPACE: return Key::Space;
        case SDLK_a: return Key::A;
        case SDLK_c: return Key::C;
        case SDLK_v: return Key::V;
        case SDLK_x: return Key::X;
        case SDLK_z: return Key::Z;
        case SDLK_F1: return Key::F1;
        default: return Key::Other;
    }
}

/// The key's code. Keyboards without Latin letters, such as Russian ones, have the shortcuts in the usual places.
SDL_Keycode CodeOf(const SDL_Keysym& key) {
    constexpr SDL_Keycode lastLatin = 0x24F;
    const bool isForeign = key.sym > lastLatin && !(key.sym & SDLK_SCANCODE_MASK);
    const bool isLetter = key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z;
    return isForeign && isLetter ? SDLK_a + (key.scancode - SDL_SCANCODE_A) : key.sym;
}

bool ReadKey(const SDL_KeyboardEvent& event, InputEvent& put) {
    const bool isDown = event.type == SDL_KEYDOWN;
    const SDL_Keycode code = CodeOf(event.keysym);
    if (isDown && (code == SDLK_ESCAPE || code == SDLK_AC_BACK)) {
        put.What = Kind::Back;
        return event.repeat == 0;
    }
    put.What = isDown ? Kind::Press : Kind::KeyUp;
    put.Key = KeyOf(code);
    put.Modifiers = {.Shift = (event.keysym.mod & KMOD_SHIFT) != 0,
                     .Control = (event.keysym.mod & (KMOD_CTRL | KMOD_GUI)) != 0,
                     .IsRepeat = event.repeat != 0};
    return true;
}

bool Read(const SDL_Event& event, InputEvent& put) {
    // A finger that leaves the window moves the mouse, too
    if (event.type == SDL_MOUSEMOTION && !fingerNumbers.AreFree()) return false;
    const bool isMouse = event.type >= SDL_MOUSEMOTION && event.type <= SDL_MOUSEWHEEL;
    const bool isFinger = event.type >= SDL_FINGERDOWN && event.type <= SDL_FINGERMOTION;
    if (isMouse || isFinger) SetMouseUsed(isMouse);
    switch (event.type) {
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: return ReadButton(event.button, put);
        case SDL_MOUSEMOTION:
            put.Position = FromWindow(event.motion.windowID, static_cast<float>(event.motion.x),
                                      static_cast<float>(event.motion.y));
            return true;
        case SDL_MOUSEWHEEL:
            put.What = Kind::Wheel;
            put.Amount = event.wheel.preciseY;
            put.Position = FromWindow(event.wheel.windowID, static_cast<float>(event.wheel.mouseX),
                                      static_cast<float>(event.wheel.mouseY));
            return true;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: return ReadFinger(event.tfinger, put);
        case SDL_KEYDOWN:
        case SDL_KEYUP: return ReadKey(event.key, put);
        case SDL_TEXTINPUT:
            put.What = Kind::Type;
            put.Text = event.text.text;
            return true;
        default: return false;
    }
}

}  // namespace

void PrepareSdlInput() {
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    // The back gesture arrives as a key, and doesn't close the game
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
    Input::ReadClipboard = [] {
        const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), &SDL_free);
        return std::string(text ? text.get() : "");
    };
    Input::WriteClipboard = [](const std::string& text) { SDL_SetClipboardText(text.c_str()); };
}

void ForgetSdlPresses() {
    fingerNumbers = {};
    heldButton = 0;
}

bool QueueSdlEvent(const SDL_Event& event) {
    // When the system takes over a touch, for example for a gesture with three fingers, SDL may never report its end.
    if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_FOCUS_LOST)
        fingerNumbers.Cancel();
    InputEvent put;
    if (!Read(event, put)) return false;
    put.Age = static_cast<double>(SDL_GetTicks() - event.common.timestamp) / 1000;
    Input::QueueEvent(std::move(put));
    return true;
}

}  // namespace kestrova

#pragma once

#include "engine/engine.h"

#include <deque>

namespace kestrova {

enum class Key : std::uint8_t {
    Other,
    Enter,
    Tab,
    Backspace,
    Delete,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    Space,
    A,  // the letters are for shortcuts; what somebody writes arrives as text
    C,
    V,
    X,
    Z,
    F1,
};

/// How a key was pressed.
struct KeyManner {
    bool Shift = false;
    bool Control = false;   // or the command key
    bool IsRepeat = false;  // the key is held and counts again
};

/// One finger on the screen; a mouse with a button held is finger 0. Pixels from the lower left corner.
struct Touch {
    enum class Phase : std::uint8_t { Began, Moved, Resting, Ended };
    int Finger = 0;
    Phase Now = Phase::Began;
    glm::vec2 Position{0};
    glm::vec2 Step{0};   // since the last frame
    float Pressure = 0;  // 0..1; the right mouse button presses with 1
    double Time = 0;     // game time of the press or release itself, which may lie before its frame
};

/// What the window, or a test, reports.
struct InputEvent {
    enum class Kind : std::uint8_t { Down, Move, Up, Wheel, Press, Type, Back } What = Kind::Move;
    int Finger = 0;
    glm::vec2 Position{0};
    float Amount = 0;  // pressure, or notches of the wheel
    Key Key = Key::Other;
    KeyManner Manner{};
    std::string Text{};
    double Age = 0;  // real seconds between the event and the next frame
};

/// Fingers and keys, the same for everybody during a frame.
class Input {
public:
    static inline glm::vec2 Screen{1280, 720};  // pixels

    static const std::vector<Touch>& Touches() { return touches_; }  // in the order of their numbers
    static bool IsPressed();                                         // finger 0
    static glm::vec2 Pointer() { return pointer_; }                  // its last known place, pressed or not

    static Event<> Back;  // the device's back key, Escape
    static Event<Key> KeyPressed;
    static Event<const std::string&> Typed;   // UTF-8, as composed by the system
    static Event<glm::vec2, float> Scrolled;  // place, notches of the wheel

    /// The manner of the key that KeyPressed tells about.
    static const KeyManner& Manner() { return manner_; }

    /// The system's clipboard. Without a window texts are kept here.
    static std::string Clipboard();
    static void SetClipboard(const std::string& text);
    static std::function<std::string()> ReadClipboard;
    static std::function<void(const std::string&)> WriteClipboard;

    /// Queues an event for the next frame.
    static void Put(InputEvent event);

    /// Connects input to the frame: make one before the user interface and the gestures.
    Input();

private:
    struct Waiting {
        InputEvent Event;
        double Time = -1;  // on the game's clock, once a frame has seen it
    };
    static void Step();
    static bool MustWait(const InputEvent& event);
    static void Take(const Waiting& waiting);
    static void Press(const InputEvent& event, double time);
    static void Move(const InputEvent& event);
    static void Release(const InputEvent& event, double time);
    static Touch* Find(int finger);

    static std::deque<Waiting> waiting_;
    static std::vector<Touch> touches_;
    static inline glm::vec2 pointer_{0};
    static inline KeyManner manner_;
    static std::string clipboard_;
    Connection input_;
};

}  // namespace kestrova

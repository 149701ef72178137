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
    A,  // letters are only for shortcuts; Typed gives the text that the player writes
    C,
    V,
    X,
    Z,
    F1,
};

/// How a key was pressed.
struct KeyModifiers {
    bool Shift = false;
    bool Control = false;   // or the command key
    bool IsRepeat = false;  // whether the event comes from a key that is held down
};

/// One finger on the screen. The mouse is finger 0 while a button is pressed. Positions are in pixels from the lower
/// left corner.
struct Touch {
    enum class Phase : std::uint8_t { Began, Moved, Resting, Ended };
    int Finger = 0;
    Phase Now = Phase::Began;
    glm::vec2 Position{0};
    glm::vec2 Step{0};         // movement since the last frame
    float Pressure = 0;        // 0..1; only the right mouse button presses with 1
    double Time = 0;           // game time of the press or release, which may be earlier than its frame
    bool IsCancelled = false;  // the system has taken the finger away, which must neither click nor swipe
};

/// An event from the window or a test.
struct InputEvent {
    enum class Kind : std::uint8_t {
        Cancel,
        Down,
        Move,
        Up,
        Wheel,
        Press,
        KeyUp,
        Type,
        Back
    } What = Kind::Move;
    int Finger = 0;
    glm::vec2 Position{0};
    float Amount = 0;  // pressure, or notches of the wheel
    Key Key = Key::Other;
    KeyModifiers Modifiers{};
    std::string Text{};
    double Age = 0;  // real seconds between the event and the next frame
};

/// The state of fingers and keys. It changes once a frame, in the input step.
class Input {
public:
    static inline glm::vec2 Screen{1280, 720};  // size in pixels
    static inline bool IsMouseUsed = true;      // false from a finger's touch until the mouse moves

    static const std::vector<Touch>& Touches() { return touches_; }  // sorted by Finger
    static bool IsPressed();                                         // whether finger 0 is down
    /// Last known place of finger 0 or the mouse, pressed or not.
    static glm::vec2 Pointer() { return pointer_; }

    static Event<> Back;  // the device's back key or Escape
    static Event<Key> KeyPressed;
    static Event<const std::string&> Typed;   // UTF-8, as composed by the system
    static Event<glm::vec2, float> Scrolled;  // place, notches of the wheel

    /// How the key of the last KeyPressed was pressed. Released keys no longer count.
    static const KeyModifiers& Modifiers() { return manner_; }

    /// The system's clipboard. Without a window the text is only kept in clipboard_.
    static std::string Clipboard();
    static void SetClipboard(const std::string& text);
    static std::function<std::string()> ReadClipboard;
    static std::function<void(const std::string&)> WriteClipboard;

    /// Queues an event for the next frame.
    static void QueueEvent(InputEvent event);

    /// Processes input in each frame. Create it before the user interface and Gestures.
    Input();

private:
    struct Waiting {
        InputEvent Event;
        double Time = -1;  // game time of the event, set by the next frame
    };
    static void Step();
    static bool MustWait(const InputEvent& event);
    static void Process(const Waiting& waiting);
    static void Press(const InputEvent& event, double time);
    static void Move(const InputEvent& event);
    static void Release(const InputEvent& event, double time);
    static Touch* Find(int finger);

    static std::deque<Waiting> waiting_;
    static std::vector<Touch> touches_;
    static inline glm::vec2 pointer_{0};
    static inline KeyModifiers manner_;
    static std::string clipboard_;
    Connection input_;
};

}  // namespace kestrova

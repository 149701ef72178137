#pragma once

#include "engine/input/input.h"

namespace kestrova {

enum class SwipeDirection : std::uint8_t { Up = 1, Down, Left, Right };
SwipeDirection DirectionOf(glm::vec2 travel);  // equal parts count as vertical

/// Gestures of all fingers, raised in the frame's input step. Lengths hold for a screen 1024 pixels wide.
class Gestures {
public:
    static constexpr float DragStart = 13;  // 1.4 mm on a phone: a tap may slip by less
    static constexpr float SwipeTravel = 50;
    static constexpr float SwipeTime = 0.4f;
    static constexpr float WheelPinch = 40;  // per notch

    static inline Event<int, glm::vec2> FingerDown;            // finger, place
    static inline Event<int, glm::vec2, float> FingerUp;       // finger, place, seconds held
    static inline Event<int, glm::vec2, glm::vec2> DragBegan;  // finger, place, where the finger went down
    static inline Event<int, glm::vec2, glm::vec2> DragMoved;  // finger, place, step
    static inline Event<int, glm::vec2> DragEnded;             // lifted, or a second finger came
    static inline Event<> PinchBegan;
    static inline Event<glm::vec2, glm::vec2, float> PinchMoved;  // both places, change of their distance
    static inline Event<> PinchEnded;
    /// Start, direction, pixels a second. Just before its FingerUp, and only for a finger that was alone.
    static inline Event<glm::vec2, SwipeDirection, float> Swiped;

    static float Pixels(float length);  // on this screen
    /// Whether a finger that went so far, in pixels, and lay there so long has swiped. Whoever swipes clicks nothing.
    static bool IsSwipe(glm::vec2 travel, double seconds);
    static bool HasPinched(int finger);  // since it went down; known until this frame's gestures are over

    /// Off: running gestures end, and fingers that are down now stay unheard.
    static void SetEnabled(bool enabled);

    /// Connects gestures to the frame: make one after input and user interface.
    Gestures();

private:
    struct Finger {
        int Index;
        glm::vec2 Start;
        glm::vec2 Position;
        double Since;
        bool IsDragging = false;
        bool WasAlone = true;
        bool HasPinched = false;
    };
    static void Step();
    static void Press(const Touch& touch);
    static void Move(const Touch& touch);
    static void Lift(const Touch& touch);
    static void EndDrag();
    static void StepPinch();
    static void StepWheel();
    static void EndPinch();
    static float Spread() { return glm::distance(fingers_[0].Position, fingers_[1].Position); }
    static Finger* Find(int finger);

    static inline bool isEnabled_ = true;
    static inline bool isPinching_ = false;
    static inline float spread_ = 0;  // between two fingers, when a pinch last looked
    static inline float notches_ = 0;
    static inline double lastNotch_ = 0;
    static inline std::vector<Finger> fingers_;
    Connection connections_;
};

/// The taps and swipes of one finger, which most of the game listens to. A finger that pinches does neither.
class SingleFingerGestures {
public:
    static constexpr float TapTime = 0.2f;
    static constexpr float TapTravel = 40;
    struct Swipe {
        glm::vec2 End;  // where the finger was lifted
        glm::vec2 Travel;
    };

    static inline Event<glm::vec2> Pressed, Released, Tap;
    static inline Event<const Swipe&> Swiped;
    static inline bool IsEnabled = true;

    SingleFingerGestures();

private:
    static void Step();
    static void Lift(const Touch& touch);

    static inline bool isFollowing_ = false;
    static inline bool hasPinched_ = false;
    static inline glm::vec2 start_{0};
    static inline double since_ = 0;
    Connection input_;
};

}  // namespace kestrova

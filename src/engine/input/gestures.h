#pragma once

#include "engine/input/input.h"

namespace kestrova {

enum class SwipeDirection : std::uint8_t { Up = 1, Down, Left, Right };
SwipeDirection DirectionOf(glm::vec2 travel);  // an exact diagonal counts as vertical

/// Recognises drags, pinches and swipes, and raises their events in the frame's input step. Distances are in pixels of
/// a screen 1024 pixels wide, times in seconds.
class Gestures {
public:
    /// About 1.4 mm on a phone; a finger that moves less is still tapping
    static constexpr float DragStart = 13;
    static constexpr float SwipeTravel = 50;
    static constexpr float SwipeTime = 0.4f;
    static constexpr float WheelPinch = 40;  // a notch of the mouse wheel pinches by this distance

    static inline Event<int, glm::vec2> FingerDown;            // finger, place
    static inline Event<int, glm::vec2, float> FingerUp;       // finger, place, seconds held
    static inline Event<int, glm::vec2, glm::vec2> DragBegan;  // finger, place, where the finger went down
    static inline Event<int, glm::vec2, glm::vec2> DragMoved;  // finger, place, movement since the last frame
    /// Finger, place. Raised when the finger is lifted, another finger is pressed or gestures are switched off.
    static inline Event<int, glm::vec2> DragEnded;
    static inline Event<> PinchBegan;
    /// Places of the two fingers, change of their distance.
    static inline Event<glm::vec2, glm::vec2, float> PinchMoved;
    static inline Event<> PinchEnded;
    /// Start, direction, pixels a second. Raised just before FingerUp, and only if no other finger was down meanwhile.
    static inline Event<glm::vec2, SwipeDirection, float> Swiped;

    /// Converts a length for a screen 1024 pixels wide to this screen's pixels
    static float ToPixels(float length);
    /// Whether a finger that moved by `travel` pixels within `seconds` has swiped. A swipe must not click a button.
    static bool IsSwipe(glm::vec2 travel, double seconds);
    /// Whether the finger has slid to the screen's edge, where it leaves the glass. It must not click a button there.
    static bool HasSlidOff(glm::vec2 from, glm::vec2 to);
    /// Whether the finger has pinched since it was pressed; false once Gestures has processed its release.
    static bool HasPinched(int finger);

    /// Switches all gestures on or off. Off ends running gestures, and fingers that are down then raise no more events.
    static void SetEnabled(bool enabled);

    /// Runs gestures in each frame. Create it after Input and the user interface.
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
    static inline float spread_ = 0;  // distance of the two fingers at the pinch's last step
    static inline float notches_ = 0;
    static inline double lastNotch_ = 0;
    static inline std::vector<Finger> fingers_;
    Connection connections_;
};

/// Recognises taps and swipes of finger 0, which most of the game uses. After a pinch the finger raises neither.
class SingleFingerGestures {
public:
    static constexpr float TapTime = 0.5f;  // soldiers and cards that are held for longer are lifted
    static constexpr float TapTravel = 40;
    static constexpr float SlowTapTime = 0.2f;  // a longer press that moves by SlowTapTravel is a drag
    static constexpr float SlowTapTravel = 20;
    struct Swipe {
        glm::vec2 End;  // where the finger was lifted
        glm::vec2 Travel;
    };

    static inline Event<glm::vec2> Pressed, Released, Tap;
    static inline Event<const Swipe&> Swiped;
    static inline bool IsEnabled = true;

    /// Whether a finger that was pressed and lifted at these game times, and has moved by `travel` pixels, has tapped.
    static bool IsTap(glm::vec2 travel, double pressedAt, double liftedAt);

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

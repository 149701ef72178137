#include "engine/input/gestures.h"
#include "engine/input/sdl_input.h"
#include "finger.h"

#include <SDL.h>
#include <gtest/gtest.h>

using namespace kestrova;

namespace {

using Kind = InputEvent::Kind;

class InputTest : public testing::Test {
protected:
    InputTest() { Input::Screen = {1024, 768}; }

    auto Note(const char* what) {
        return [this, what] { heard += fmt::format("{} ", what); };
    }
    void ListenToOneFinger() {
        connections += SingleFingerGestures::Pressed.Connect(Note("press"));
        connections += SingleFingerGestures::Released.Connect(Note("release"));
        connections += SingleFingerGestures::Tap.Connect(Note("tap"));
        connections += SingleFingerGestures::Swiped.Connect(Note("swipe"));
    }
    void ListenToAllFingers() {
        connections += Gestures::FingerDown.Connect(Note("down"));
        connections += Gestures::FingerUp.Connect(Note("up"));
        connections += Gestures::DragBegan.Connect(Note("drag"));
        connections += Gestures::DragMoved.Connect(
            [&](int, glm::vec2, glm::vec2 step) { heard += fmt::format("{} ", step.x); });
        connections += Gestures::DragEnded.Connect(Note("drop"));
        connections += Gestures::PinchBegan.Connect(Note("pinch"));
        connections += Gestures::PinchMoved.Connect(
            [&](glm::vec2, glm::vec2, float change) { heard += fmt::format("{} ", change); });
        connections += Gestures::PinchEnded.Connect(Note("open"));
        connections += Gestures::Swiped.Connect(Note("swipe"));
    }
    void Do(Kind what, float x, int finger = 0) {
        Input::QueueEvent({.What = what, .Finger = finger, .Position = {x, 100}});
        engine.RunFrame(0.02);
    }
    /// The gestures recognised when a finger moves by `travel` pixels within `held` seconds.
    std::string Stroke(float travel, double held, double frame = 0.01) {
        heard.clear();
        Input::QueueEvent({.What = Kind::Down, .Position = {100, 100}});
        engine.RunFrame(0);
        for (; held > frame; held -= frame) engine.RunFrame(frame);
        Input::QueueEvent({.What = Kind::Up, .Position = {100 + travel, 100}});
        engine.RunFrame(held);
        return heard;
    }

    Engine engine;
    Input input;
    Gestures gestures;
    SingleFingerGestures single;
    std::string heard;
    Connection connections;
};

TEST_F(InputTest, TapsAndSwipesHaveLimitsThatGrowWithTheScreen) {
    ListenToOneFinger();
    const struct {
        float Screen, Travel;
        double Held;
        const char* Heard;
    } cases[] = {
        {1024, 39, 0.2, "press release tap "},     {1024, 40, 0.2, "press release "},
        {1024, 19, 0.5, "press release tap "},     {1024, 20, 0.3, "press release "},
        {1024, 19, 0.52, "press release "},        {1024, 50, 0.4, "press release swipe "},
        {1024, 50, 0.41, "press release "},        {2048, 79, 0.2, "press release tap "},
        {2048, 99, 0.2, "press release "},         {2048, 100, 0.2, "press release swipe "},
        {1024, 924, 0.2, "press release swipe "},   // up to the screen's edge
        {1024, 2000, 0.1, "press release swipe "},  // beyond the window's edge
    };
    for (const auto& each : cases) {
        Input::Screen.x = each.Screen;
        EXPECT_EQ(Stroke(each.Travel, each.Held), each.Heard)
            << each.Screen << ' ' << each.Travel << ' ' << each.Held;
    }
}

TEST_F(InputTest, SlowMotionGivesMoreTimeToTap) {
    ListenToOneFinger();
    engine.Clock.Scale = 0.5f;
    EXPECT_EQ(Stroke(0, 0.9), "press release tap ");
}

/// On desktops, events get the time of the frame that reads them.
TEST_F(InputTest, SlowFramesDoNotMakeATapTooLong) {
    ListenToOneFinger();
    EXPECT_EQ(Stroke(0, 0.6, 0.2), "press release tap ");
    EXPECT_EQ(Stroke(0, 0.8, 0.2), "press release ");
    EXPECT_EQ(Stroke(30, 0.4, 0.2), "press release ") << "a short drag";
}

TEST_F(InputTest, QuickGesturesWithinOneSlowFrameAreRecognised) {
    ListenToOneFinger();
    for (const float travel : {0.f, 90.f}) {
        Input::QueueEvent({.What = Kind::Down, .Position = {9, 9}, .Age = 0.5});
        Input::QueueEvent({.What = Kind::Move, .Position = {9 + travel / 2, 9}, .Age = 0.45});
        Input::QueueEvent({.What = Kind::Up, .Position = {9 + travel, 9}, .Age = 0.4});
        engine.RunFrame(1);
        EXPECT_TRUE(Input::IsPressed());
        EXPECT_EQ(Input::Pointer(), glm::vec2(9, 9)) << "a press is seen where it happened";
        engine.RunFrame(1);
        EXPECT_FALSE(Input::IsPressed());
    }
    EXPECT_EQ(heard, "press release tap press release swipe ");
}

TEST_F(InputTest, SecondFingerTurnsADragIntoAPinchAndBack) {
    ListenToAllFingers();
    Do(Kind::Down, 100), Do(Kind::Move, 112), Do(Kind::Move, 113), Do(Kind::Move, 118);
    Do(Kind::Down, 200, 1), Do(Kind::Move, 220, 1), Do(Kind::Move, 215, 1), Do(Kind::Up, 215, 1);
    EXPECT_EQ(heard, "down drag 5 drop down pinch 20 -5 open up ");
    heard.clear();
    Do(Kind::Move, 120), Do(Kind::Move, 131), Do(Kind::Move, 132), Do(Kind::Up, 200);
    EXPECT_EQ(heard, "drag 1 68 drop up ") << "no swipe: the finger was not alone";
}

TEST_F(InputTest, AQuickPinchWithinOneSlowFrameIsRecognised) {
    ListenToAllFingers();
    Do(Kind::Down, 100), Do(Kind::Down, 300, 1);
    for (const Kind what : {Kind::Move, Kind::Up})
        for (const int finger : {0, 1})
            Input::QueueEvent({.What = what, .Finger = finger, .Position = {100.f + 60 * finger, 100}});
    engine.RunFrame(0.3);
    EXPECT_EQ(heard, "down down pinch -140 open up up ");
}

TEST_F(InputTest, APinchIsNeitherSwipeNorTapOfItsFirstFinger) {
    ListenToOneFinger();
    for (const float travel : {-20.f, -90.f}) {
        Do(Kind::Down, 300), Do(Kind::Down, 400, 1);
        Do(Kind::Move, 300 + travel), Do(Kind::Up, 400, 1), Do(Kind::Up, 300 + travel);
    }
    EXPECT_EQ(heard, "press release press release ");
}

TEST_F(InputTest, DisablingGesturesEndsTheRunningDrag) {
    ListenToAllFingers();
    Do(Kind::Down, 100), Do(Kind::Move, 120);
    connections += Gestures::DragMoved.Connect([] { Gestures::SetEnabled(false); });
    Do(Kind::Move, 125), Do(Kind::Move, 130);
    Gestures::SetEnabled(true);
    Do(Kind::Move, 140), Do(Kind::Up, 140);
    EXPECT_EQ(heard, "down drag 5 drop ");
}

TEST_F(InputTest, TurnedWheelPinchesUntilItRests) {
    ListenToAllFingers();
    Finger finger{engine};
    finger.Roll({500, 300}, 1);
    finger.Roll({500, 300}, -2);
    for (int i = 0; i < 20; ++i) engine.RunFrame(0.02);
    EXPECT_EQ(heard, "pinch 40 -80 open ");
}

TEST_F(InputTest, TheWheelScrollsAtTheMousesLatestPosition) {
    std::vector<glm::vec2> places;
    connections += Input::Scrolled.Connect([&](glm::vec2 place, float) { places.push_back(place); });
    // Without a window, SDL's coordinates go from 0 to 1.
    QueueSdlEvent({.motion = {.type = SDL_MOUSEMOTION, .x = 1}});
    for (int i = 0; i < 2; ++i) {
        QueueSdlEvent({.wheel = {.type = SDL_MOUSEWHEEL, .preciseY = 1, .mouseX = 1}});
        engine.RunFrame(0.02);
    }
    EXPECT_EQ(places, std::vector(2, Input::Screen));
}

TEST_F(InputTest, TheMousesArrowIsHiddenWhileFingersAreUsed) {
    const auto isVisible = [] { return SDL_ShowCursor(SDL_QUERY) == SDL_ENABLE; };
    const SDL_Event mouse{.motion = {.type = SDL_MOUSEMOTION, .x = 1}};
    Finger finger{engine};
    finger.Press({500, 300});
    QueueSdlEvent(mouse);  // the system reports it when the finger leaves the window
    engine.RunFrame(0.02);
    EXPECT_FALSE(isVisible());
    EXPECT_EQ(Input::Pointer(), glm::vec2(500, 300));
    finger.Lift({500, 300});
    EXPECT_FALSE(isVisible());
    QueueSdlEvent(mouse);
    EXPECT_TRUE(isVisible());
}

/// SDL doesn't report the end of a touch that the system takes over for a gesture of its own.
TEST_F(InputTest, FingersAreCancelledWhenTheWindowLosesTheFocus) {
    ListenToOneFinger();
    Finger first{engine}, next{engine, 7};
    first.Press({500, 300});
    first.Move({600, 300});
    QueueSdlEvent({.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_FOCUS_LOST}});
    engine.RunFrame(0.02);
    EXPECT_EQ(std::exchange(heard, ""), "press release ");
    EXPECT_EQ(Input::Pointer(), glm::vec2(600, 300));
    next.Tap({500, 300});
    EXPECT_EQ(heard, "press release tap ");
}

TEST_F(InputTest, FingerOfTheTestsTapsSwipesAndHolds) {
    ListenToOneFinger();
    Finger finger{engine};
    finger.Tap({500, 300});
    finger.Drag({500, 300}, {700, 300}, 0.2);
    finger.Hold({9, 9}, 1);
    EXPECT_EQ(heard, "press release tap press release swipe press release ");
}

TEST_F(InputTest, ANewInputForgetsAFingerThatWasNeverLifted) {
    Finger{engine, 7}.Press({500, 300});
    const Input next;
    EXPECT_TRUE(QueueSdlEvent({.motion = {.type = SDL_MOUSEMOTION, .x = 1}})) << "the mouse works";
}

TEST_F(InputTest, AFingerThatSlidesOffTheScreenTapsNothing) {
    ListenToOneFinger();
    Finger{engine}.Drag({30, 300}, {2, 300}, 0.4);
    EXPECT_EQ(heard, "press release ");
}

TEST_F(InputTest, KeysReportModifiersAndRepeatsEvenAfterAHandlerFailed) {
    connections += Input::KeyPressed.Connect([&](Key key) {
        heard += fmt::format("{}{}{} ", Input::Modifiers().Control ? "ctrl " : "",
                             Input::Modifiers().IsRepeat ? "again " : "", key == Key::V ? "V" : "other");
        if (key == Key::V) throw InvalidOperationError("Nothing to paste.");
    });
    connections += Input::Typed.Connect([&](const std::string& text) { heard += text; });
    Input::QueueEvent({.What = Kind::Press, .Key = Key::V, .Modifiers = {.Control = true}});
    Input::QueueEvent({.What = Kind::Press, .Key = Key::Left, .Modifiers = {.IsRepeat = true}});
    Input::QueueEvent({.What = Kind::Type, .Text = "Ünal"});
    for (int i = 0; i < 3; ++i) engine.RunFrame(0.02);
    EXPECT_EQ(heard, "ctrl V again other Ünal");
}

TEST_F(InputTest, ReleasedKeysAreNoLongerHeld) {
    const auto send = [&](SDL_EventType type, int modifiers) {
        QueueSdlEvent({.key = {.type = type, .keysym = {.sym = SDLK_LCTRL, .mod = Uint16(modifiers)}}});
        engine.RunFrame(0.02);
    };
    send(SDL_KEYDOWN, KMOD_LCTRL | KMOD_LSHIFT);
    EXPECT_TRUE(Input::Modifiers().Control && Input::Modifiers().Shift);
    send(SDL_KEYUP, KMOD_LSHIFT);
    EXPECT_TRUE(!Input::Modifiers().Control && Input::Modifiers().Shift);
    send(SDL_KEYUP, 0);
    EXPECT_FALSE(Input::Modifiers().Shift);
}

TEST_F(InputTest, ShortcutsHaveTheUsualPlaceOnKeyboardsWithoutLatinLetters) {
    Key heard = Key::Other;
    connections += Input::KeyPressed.Connect([&](Key key) { heard = key; });
    constexpr SDL_Keycode russianEf = 0x444, greekChi = 0x3C7, turkishOe = 0xF6;
    const struct {
        SDL_Keycode Code;
        SDL_Scancode Place;
        Key Meaning;
    } cases[] = {{russianEf, SDL_SCANCODE_A, Key::A},     {greekChi, SDL_SCANCODE_X, Key::X},
                 {turkishOe, SDL_SCANCODE_X, Key::Other}, {SDLK_q, SDL_SCANCODE_A, Key::Other},  // French
                 {SDLK_a, SDL_SCANCODE_Q, Key::A},        {SDLK_LEFT, SDL_SCANCODE_LEFT, Key::Left}};
    for (const auto& each : cases) {
        QueueSdlEvent({.key = {.type = SDL_KEYDOWN, .keysym = {.scancode = each.Place, .sym = each.Code}}});
        engine.RunFrame(0.02);
        EXPECT_EQ(heard, each.Meaning) << each.Code;
    }
}

TEST(SwipeDirection, ADiagonalSwipeIsVertical) {
    EXPECT_EQ(DirectionOf({10, 10}), SwipeDirection::Up);
    EXPECT_EQ(DirectionOf({-10, 10}), SwipeDirection::Up);
    EXPECT_EQ(DirectionOf({10, -10}), SwipeDirection::Down);
    EXPECT_EQ(DirectionOf({11, 10}), SwipeDirection::Right);
    EXPECT_EQ(DirectionOf({-11, 10}), SwipeDirection::Left);
    EXPECT_EQ(DirectionOf({0, 0}), SwipeDirection::Down);
}

}  // namespace

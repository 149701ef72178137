#include "engine/input/gestures.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/tweens.h"
#include "tests/engine/ui_fixture.h"

#include <gmock/gmock.h>

namespace kestrova {

/// Records the pointer events that it receives.
struct Spy : Component, PointerEvents {
    std::string Heard;
    int Misses = 0;
    void Pressed(Pointer& pointer, bool isDown) override {
        Heard += isDown ? "down " : pointer.Over ? "up " : "lost ";
    }
    void Dragged(Pointer&) override { Heard += Heard.ends_with("drag ") ? "" : "drag "; }
    void Clicked(Pointer&) override { Heard += "click "; }
    void TapIgnored() override { ++Misses; }
    std::string Take() { return std::exchange(Heard, {}); }
};

class UiPointerTest : public UiTest {
protected:
    Spy& MakeSpy(glm::vec2 size, Handle<SceneObject> parent = {}) {
        Widget& widget = Make<Widget>([&](Widget& w) { w.Resize(size); }, parent);
        widget.Object().Add<Hitbox>();
        return widget.Object().Add<Spy>();
    }
};

TEST_F(UiPointerTest, ClicksOnlyWhereItWasPressed) {
    Spy& spy = MakeSpy({100, 100});
    Hand.Tap(ToWindowPixels({0, 0}));
    EXPECT_EQ(spy.Take(), "down up click ");
    Hand.Drag(ToWindowPixels({0, 0}), ToWindowPixels({300, 0}), 0.2);
    EXPECT_EQ(spy.Take(), "down drag lost ") << "it hears of the finger until the release";
}

/// For example a swipe to the next soldier that crosses a button, or a pinch on a window that covers the screen.
TEST_F(UiPointerTest, SwipesAndPinchesDoNotClick) {
    const Gestures gestures;
    Spy& spy = MakeSpy({600, 600});
    const struct {
        float Travel;  // 62.5 units or more are a swipe
        double Seconds;
        bool IsClick;
        float Pace = 1;
    } cases[] = {{63, 0.3, false}, {200, 0.3, false},    {60, 0.3, true},
                 {200, 0.6, true}, {200, 0.3, false, 3}, {200, 0.6, true, 3}};
    for (const auto& each : cases) {
        Game.Clock.Scale = each.Pace;
        Hand.Drag(ToWindowPixels({-100, 0}), ToWindowPixels({-100 + each.Travel, 0}), each.Seconds);
        EXPECT_EQ(spy.Take(), each.IsClick ? "down drag up click " : "down drag up ")
            << each.Travel << " in " << each.Seconds;
    }
    Game.Clock.Scale = 1;
    const auto both = [&](InputEvent::Kind what, float apart) {
        Input::QueueEvent({.What = what, .Finger = 0, .Position = ToWindowPixels({0, 0})});
        Input::QueueEvent({.What = what, .Finger = 1, .Position = ToWindowPixels({apart, 0})});
        Step(0.3);
    };
    both(InputEvent::Kind::Down, 100);
    both(InputEvent::Kind::Move, 130);
    both(InputEvent::Kind::Up, 130);
    EXPECT_EQ(spy.Take(), "down down drag up up ");
}

TEST_F(UiPointerTest, ACancelledFingerClicksNothing) {
    Spy& spy = MakeSpy({200, 200});
    Hand.Press(ToWindowPixels({0, 0}));
    Input::QueueEvent({.What = InputEvent::Kind::Cancel});
    Step(0.1);
    EXPECT_EQ(spy.Take(), "down up ");
}

TEST_F(UiPointerTest, AFingerThatSlidesOffTheScreenClicksNothing) {
    Spy& spy = MakeSpy({200, 200});
    spy.Object().SetLocalPosition({600, 0, 0});
    Hand.Drag(ToWindowPixels({610, 0}), ToWindowPixels({640, 0}), 0.8);
    EXPECT_EQ(spy.Take(), "down drag up ");
    Hand.Drag(ToWindowPixels({635, 0}), ToWindowPixels({640, 0}), 0.2);
    EXPECT_EQ(spy.Take(), "down up click ") << "a tap at the edge";
}

TEST_F(UiPointerTest, HitsTheTopmostVisibleWidget) {
    Spy &below = MakeSpy({100, 100}), &above = MakeSpy({100, 100});
    const auto tap = [this] {
        Step(1);
        Hand.Tap(ToWindowPixels({0, 0}));
    };
    tap();
    EXPECT_EQ(above.Take(), "down up click ");
    above.Object().Get<Widget>()->Alpha = 0;
    tap();
    EXPECT_EQ(below.Take(), "down up click ");
    above.Object().Get<Widget>()->Alpha = 1;
    above.Object().Get<Hitbox>()->Center.z = 1;
    tap();
    EXPECT_EQ(below.Take(), "down up click ") << "a lower z goes first";
    Root->Get<UiRoot>()->TakesInput = false;
    tap();
    EXPECT_EQ(above.Take() + below.Take(), "");
}

TEST_F(UiPointerTest, ADoubleTapDoesNotClickAButtonThatTheFirstTapOpened) {
    Spy& first = MakeSpy({100, 100});
    Hand.Tap(ToWindowPixels({0, 0}));
    Hand.Tap(ToWindowPixels({0, 0}));
    EXPECT_EQ(first.Take(), "down up click down up click ");
    Step(1);
    Hand.Tap(ToWindowPixels({0, 0}));
    Spy& price = MakeSpy({100, 100});
    Hand.Tap(ToWindowPixels({5, 0}));
    EXPECT_EQ(price.Take(), "");
    EXPECT_EQ(price.Misses, 1);
    Step(1);
    Hand.Tap(ToWindowPixels({40, 0}));
    EXPECT_EQ(price.Take(), "down up click ");
}

/// The server's answer to a tap may open the button a moment later.
TEST_F(UiPointerTest, APriceThatAppearsUnderRepeatedTapsIgnoresTheFirstTap) {
    Spy& first = MakeSpy({100, 100});
    Hand.Tap(ToWindowPixels({0, 0}));
    Step(1);
    Spy& price = MakeSpy({400, 100});
    const auto isHeard = [&](glm::vec2 at) {
        Hand.Tap(ToWindowPixels(at));
        return !price.Take().empty();
    };
    price.Object().Get<Hitbox>()->SetPrice("Gold");
    Step(0.01);
    Step(0.5);
    EXPECT_FALSE(isHeard({40, 0}));
    Step(0.5);
    EXPECT_TRUE(isHeard({40, 0}));
    Step(0.5);
    EXPECT_TRUE(isHeard({40, 0})) << "later taps at the same price count";
    price.Object().Get<Hitbox>()->SetPrice("Cash");
    Step(0.5);
    EXPECT_FALSE(isHeard({65, 0})) << "it costs something else";
    EXPECT_TRUE(isHeard({-105, 0})) << "the tap is far from the last one";
    EXPECT_EQ(first.Take(), "down up click ");
}

/// For example a player who taps a chest's price near its upper edge, where the question has its price.
TEST_F(UiPointerTest, SlowTapsAtOnePointDoNotPayForThePriceThatTheyHaveOpened) {
    for (const double pause : {0.7, 1., 1.5}) {
        SCOPED_TRACE(pause);
        Step(5);
        Spy& shop = MakeSpy({100, 100});
        Hand.Tap(ToWindowPixels({300, 0}));
        Hand.Tap(ToWindowPixels({0, 0}));
        EXPECT_EQ(shop.Take(), "down up click ");
        Spy& question = MakeSpy({200, 100});
        question.Object().Get<Hitbox>()->SetPrice("Gold");
        for (const float trembling : {10.f, -15.f}) {
            Step(pause - 0.06);
            Hand.Tap(ToWindowPixels({0, trembling}));
            EXPECT_EQ(question.Take(), "");
        }
        Hand.Tap(ToWindowPixels({45, 0}));
        EXPECT_EQ(question.Take(), "down up click ") << "the player has aimed at the price";
        question.Object().SetActive(false);
        shop.Object().SetActive(false);
    }
}

/// For example a player who still taps where the button of the result screen was, and so opens a wounded soldier's file.
TEST_F(UiPointerTest, QuickTapsThatOpenAPriceDoNotPayBeforeAPause) {
    for (const double pause : {0.5, 0.33, 0.25}) {
        const auto tap = [&](double after, float aside = 0) {
            Step(after);
            Hand.Tap(ToWindowPixels({aside, 0}));
        };
        Spy& below = MakeSpy({100, 100});
        tap(5);
        for (int i = 0; i < 3; ++i) tap(pause);
        EXPECT_NE(below.Take(), "");
        Spy& price = MakeSpy({100, 100});
        price.Object().Get<Hitbox>()->SetPrice("Gold");
        for (double since = 0; since < 2; since += pause) tap(pause, 40);  // a quick thumb trembles
        EXPECT_EQ(price.Take(), "") << pause;
        tap(0.6, 40);
        EXPECT_EQ(price.Take(), "down up click ") << pause;
        price.Object().SetActive(false);
        below.Object().SetActive(false);
        Hand.Tap(ToWindowPixels({300, 0}));  // after a payment the next price would be protected anyway
    }
}

/// For example the next level of a card whose evolution ends while the finger is on its way to the price of ending it.
TEST_F(UiPointerTest, APriceThatAppearsWhileTheFingerIsOnItsWayIgnoresTheTap) {
    MakeSpy({100, 100});
    Hand.Tap(ToWindowPixels({-300, 0}));
    Step(5);
    Spy& price = MakeSpy({100, 100});
    price.Object().Get<Hitbox>()->SetPrice("Stars");
    Step(0.2);
    Hand.Tap(ToWindowPixels({0, 0}));
    EXPECT_EQ(price.Take(), "");
    EXPECT_EQ(price.Misses, 1);
    Hand.Tap(ToWindowPixels({300, 0}));
    Step(0.2);
    Hand.Tap(ToWindowPixels({0, 0}));
    EXPECT_EQ(price.Take(), "down up click ");
}

TEST_F(UiPointerTest, APriceThatAppearsInALongFrameIgnoresTheNextTap) {
    GameClock().LongestFrame = 0.1f;
    MakeSpy({100, 100});
    Hand.Tap(ToWindowPixels({0, 0}));
    Spy& price = MakeSpy({100, 100});
    price.Object().Get<Hitbox>()->SetPrice("Gold");
    Step(5);
    Hand.Tap(ToWindowPixels({40, 0}));
    EXPECT_EQ(price.Take(), "") << "the player hasn't seen it yet";
    for (int i = 0; i < 6; ++i) Step(0.1);
    Hand.Tap(ToWindowPixels({40, 0}));
    EXPECT_EQ(price.Take(), "down up click ");
}

TEST_F(UiPointerTest, AfterAPaymentRepeatedTapsDoNotPayForAnotherPriceAtOnce) {
    const auto add = [&](bool isPriced) {
        Step(0.01);  // the server's answer takes a moment
        Spy& thing = MakeSpy({100, 100});
        if (isPriced) thing.Object().Get<Hitbox>()->SetPrice("Gold");
        Step(0.01);
        return &thing;
    };
    const auto isHeard = [&](Spy* thing, glm::vec2 at) {
        Step(1.3);
        Hand.Tap(ToWindowPixels(at));
        return !thing->Take().empty();
    };
    EXPECT_TRUE(isHeard(add(true), {0, 0}));
    EXPECT_TRUE(isHeard(add(false), {0, 0}));
    Spy* const dearer = add(true);
    EXPECT_FALSE(isHeard(dearer, {0, 0}));
    EXPECT_FALSE(isHeard(dearer, {0, 0}));
    EXPECT_TRUE(isHeard(dearer, {0, 0})) << "the price has been visible for three seconds";
    Hand.Tap(ToWindowPixels({300, 0}));
    EXPECT_TRUE(isHeard(add(false), {0, 0}));
    EXPECT_TRUE(isHeard(add(true), {40, 0})) << "the last payment was elsewhere";
}

/// For example a player who buys levels until the promotion opens, which costs gold or time.
TEST_F(UiPointerTest, AfterAPaymentRepeatedTapsDoNotPayForAPriceThatOpensLater) {
    Spy* top = nullptr;
    const auto add = [&](bool isPriced) {
        top = &MakeSpy({100, 100});
        if (isPriced) top->Object().Get<Hitbox>()->SetPrice("Gold");
    };
    const auto isHeard = [&] {
        Step(1.3);
        Hand.Tap(ToWindowPixels({0, 0}));
        return !top->Take().empty();
    };
    for (const bool isPriced : {true, false}) {
        add(isPriced);
        EXPECT_TRUE(isHeard());
    }
    add(true);
    EXPECT_FALSE(isHeard());
    EXPECT_FALSE(isHeard());
    EXPECT_TRUE(isHeard()) << "the price has been visible for three seconds";
}

/// For example a purchase in a popup over the shop, which closes the popup.
TEST_F(UiPointerTest, AfterAPaymentRepeatedTapsDoNotPayForAPriceBelowTheClosedPopup) {
    Spy& below = MakeSpy({100, 100});
    Spy& paid = MakeSpy({100, 100});
    for (Spy* const each : {&below, &paid}) each->Object().Get<Hitbox>()->SetPrice("Money");
    Step(5);
    Hand.Tap(ToWindowPixels({0, 0}));
    EXPECT_EQ(paid.Take(), "down up click ");
    Step(0.3);
    paid.Object().SetActive(false);
    for (const bool isRead : {false, false, true}) {
        Step(1.1);
        Hand.Tap(ToWindowPixels({0, 0}));
        EXPECT_EQ(below.Take(), isRead ? "down up click " : "");
    }
}

/// For example a player who buys cards for two neighbouring slots.
TEST_F(UiPointerTest, ATapBesideTheLastPaymentPaysForTheNeighbour) {
    Spy& neighbour = MakeSpy({100, 100});
    Spy& paid = MakeSpy({50, 50});
    for (Spy* const each : {&neighbour, &paid}) each->Object().Get<Hitbox>()->SetPrice("Money");
    Step(5);
    Hand.Tap(ToWindowPixels({0, 0}));
    MakeSpy({60, 60});  // the bought card
    Step(1);
    Hand.Tap(ToWindowPixels({40, 0}));
    EXPECT_EQ(neighbour.Take(), "down up click ");
}

TEST_F(UiPointerTest, AfterADismissedQuestionThePriceIgnoresOneTapOnly) {
    Spy& price = MakeSpy({100, 100});
    price.Object().Get<Hitbox>()->SetPrice("Gold");
    Step(5);
    Hand.Tap(ToWindowPixels({0, 0}));
    Spy& question = MakeSpy({400, 400});
    Step(1);
    Hand.Tap(ToWindowPixels({0, 0}));
    question.Object().SetActive(false);
    Step(0.01);
    price.Take();
    for (const bool isRead : {false, true}) {
        Step(isRead ? 0.5 : 0.4);
        Hand.Tap(ToWindowPixels({0, 0}));
        EXPECT_EQ(price.Take(), isRead ? "down up click " : "");
    }
}

/// For example while a request is waiting for its answer.
TEST_F(UiPointerTest, TapsOnAPriceCountAgainAfterTheScreenWasBlocked) {
    Spy& price = MakeSpy({100, 100});
    price.Object().Get<Hitbox>()->SetPrice("Gold");
    Step(1);
    Widget& cover = Make<Widget>([](Widget& widget) { widget.Resize({400, 400}); });
    cover.Object().Add<Hitbox>();
    std::string heard;
    for (const bool isCovered : {false, true, false}) {
        cover.Object().SetActive(isCovered);
        Step(0.3);
        Hand.Tap(ToWindowPixels({0, 0}));
        heard += isCovered ? "| " : price.Take();
    }
    EXPECT_EQ(heard, "down up click | down up click ");
}

/// A new popup blocks taps for a moment, a request until its answer. The player taps a price again if he has tapped it
/// meanwhile.
TEST_F(UiPointerTest, ATapOnAPriceWhileTheScreenIsBlockedDoesNotDelayTheNextOne) {
    MakeSpy({100, 100}).Object().SetLocalPosition({300, 0, 0});
    Spy& price = MakeSpy({100, 100});
    Widget& cover = Make<Widget>([](Widget& widget) { widget.Resize({800, 400}); });
    cover.Object().Add<Hitbox>();
    for (const std::string kind : {"Gold", "Stars"}) {
        cover.Object().SetActive(false);
        Hand.Tap(ToWindowPixels({300, 0}));
        price.Object().Get<Hitbox>()->SetPrice(kind);
        cover.Object().SetActive(true);
        Step(0.2);
        Hand.Tap(ToWindowPixels({0, 0}));
        EXPECT_EQ(price.Take(), "");
        cover.Object().SetActive(false);
        Step(0.01);
        Step(0.45);
        Hand.Tap(ToWindowPixels({5, 0}));
        EXPECT_EQ(price.Take(), "down up click ");
    }
}

TEST_F(UiPointerTest, ATapBesideTheLastOnePaysAtOnceIfThePriceWasVisibleBefore) {
    MakeSpy({100, 100});
    Spy& price = MakeSpy({100, 100});
    price.Object().SetLocalPosition({100, 0, 0});
    price.Object().Get<Hitbox>()->SetPrice("Gold");
    for (const bool isFlick : {false, true}) {
        Hand.Tap(ToWindowPixels({40, 0}));
        Step(5);
        Hand.Drag(ToWindowPixels({60, 0}), ToWindowPixels({isFlick ? 300 : 60, 0}), 0.2);
        EXPECT_EQ(price.Take(), isFlick ? "down drag lost " : "down up click ");
    }
}

TEST_F(UiPointerTest, FastTapsOnTwoButtonsInTurnAllCount) {
    Spy &one = MakeSpy({76, 56}), &other = MakeSpy({76, 56});
    other.Object().SetLocalPosition({0, 62, 0});
    for (int i = 0; i < 3; ++i)
        for (const float y : {0.f, 62.f}) {
            Step(0.1);
            Hand.Tap(ToWindowPixels({0, y}));
        }
    EXPECT_EQ(one.Take(), "down up click down up click down up click ");
    EXPECT_EQ(other.Take(), "down up click down up click down up click ");
    Step(0.1);
    Spy& late = MakeSpy({76, 56});
    late.Object().SetLocalPosition({0, 62, 0});
    Hand.Tap(ToWindowPixels({0, 0}));
    one.Object().SetActive(false);
    Hand.Tap(ToWindowPixels({0, 62}));
    EXPECT_EQ(late.Take(), "") << "the first tap has led elsewhere";
}

TEST_F(UiPointerTest, OfTwoFingersOnlyTheFirstReleasedOneClicks) {
    Spy &tab = MakeSpy({100, 100}), &price = MakeSpy({100, 100});
    price.Object().SetLocalPosition({200, 0, 0});
    price.Object().Get<Hitbox>()->SetPrice("Gold");
    Step(1);
    for (const auto what : {InputEvent::Kind::Down, InputEvent::Kind::Up}) {
        Input::QueueEvent({.What = what, .Finger = 0, .Position = ToWindowPixels({0, 0})});
        Input::QueueEvent({.What = what, .Finger = 1, .Position = ToWindowPixels({200, 0})});
        Step();
    }
    EXPECT_EQ(tab.Take(), "down up click ");
    EXPECT_EQ(price.Take(), "down lost ");
    Step(1);
    Hand.Tap(ToWindowPixels({200, 0}));
    EXPECT_EQ(price.Take(), "down up click ");
}

TEST_F(UiPointerTest, ATapBesideAllWidgetsReachesTheWorld) {
    const auto house = CreateObject("House");
    Spy& spy = house->Add<Spy>();
    Screen.PickInWorld = [&](glm::vec2) { return house; };
    MakeSpy({100, 100});
    Hand.Tap(ToWindowPixels({200, 0}));
    EXPECT_EQ(spy.Take(), "down up click ");
    EXPECT_FALSE(Screen.IsOnWidget(0));
}

TEST_F(UiPointerTest, LockedWidgetsDoNotClickEvenIfTheyAppearLater) {
    Spy &free = MakeSpy({100, 100}), &locked = MakeSpy({100, 100});
    locked.Object().SetLocalPosition({200, 0, 0});
    const auto isFree = [&](const SceneObject& object) { return &object == &free.Object(); };
    Screen.IsUnlocked = isFree;
    Spy& late = MakeSpy({100, 100});
    late.Object().SetLocalPosition({-200, 0, 0});
    Button& button = late.Object().Add<Button>();
    for (const float x : {0.f, 200.f, -200.f}) Hand.Tap(ToWindowPixels({x, 0}));
    EXPECT_EQ(free.Take(), "down up click ");
    EXPECT_EQ(locked.Take() + late.Take(), "");
    EXPECT_TRUE(Screen.IsOnWidget(0)) << "swipes do not reach the world behind it";
    button.ShowState(true);
    EXPECT_EQ(glm::vec4(late.Object().Get<Widget>()->Color), glm::vec4(button.DisabledColor));
    bool isPress = true;
    Screen.IsUnlocked = [&](const SceneObject& object) {
        return isFree(object) && std::exchange(isPress, false);
    };
    Hand.Tap(ToWindowPixels({0, 0}));
    EXPECT_EQ(free.Take(), "down up ") << "locked while the finger lay on it";
}

class UiScrollTest : public UiPointerTest {
protected:
    UiScrollTest() {
        Window = Make<Panel>([](Panel& p) {
            p.Clip = Clipping::Hard;
            p.ClipSize = {300, 100};
        });
        List = Window->Object().Add<ScrollView>();
        for (int i = 0; i < 10; ++i) {
            Cards.push_back(&MakeSpy({100, 100}, Window->Object()));
            Cards.back()->Object().SetLocalPosition({float(i) * 100 - 100, 0, 0});
        }
        Step(0.02);
    }
    float Place() const { return Window->Object().Local().Position.x; }
    static constexpr float Slip = Gestures::DragStart * 1.25f;  // units before the list follows a finger
    void Rest() {
        for (int i = 0; i < 300; ++i) Step(0.02);
    }

    Handle<Panel> Window;
    Handle<ScrollView> List;
    std::vector<Spy*> Cards;
};

TEST_F(UiScrollTest, DraggingACardScrollsInsteadOfClicking) {
    Hand.Drag(ToWindowPixels({0, 0}), ToWindowPixels({-80, 0}), 0.4);
    EXPECT_EQ(Cards[1]->Take(), "down lost ");
    EXPECT_LT(Place(), Slip - 80);
    EXPECT_EQ(Window->PlacedBox().Center().x, 0) << "the window stays where it is";
}

TEST_F(UiScrollTest, AThumbThatSlipsTapsACardAndADragBeginsWithoutAJump) {
    Hand.Drag(ToWindowPixels({0, 0}), ToWindowPixels({-16, 0}), 0.1);
    EXPECT_EQ(Cards[1]->Take(), "down up click ");
    EXPECT_EQ(Place(), 0);
    Input::QueueEvent({.What = InputEvent::Kind::Down, .Position = ToWindowPixels({0, 0})});
    Step(0.02);
    for (const auto& [finger, place] : {std::pair(-16, 0.f), {-17, -0.75f}, {-27, -10.75f}}) {
        Input::QueueEvent({.What = InputEvent::Kind::Move, .Position = ToWindowPixels({finger, 0})});
        Step(0.02);
        EXPECT_NEAR(Place(), place, 0.01) << finger;
    }
}

/// Moves finger 0 along `way`, a function of time in units, and returns whether the card under it was clicked.
class UiTrembleTest : public UiScrollTest {
protected:
    static constexpr float Millimetre = 11.6f;  // units on a phone
    template <class Way>
    bool Clicks(double seconds, Way way) {
        constexpr double frame = 0.0125;
        const auto at = [&](double time) { return ToWindowPixels(way(time)); };
        Hand.FrameTime = frame;
        Hand.Press(at(0));
        for (double time = frame; time < seconds; time += frame) Hand.Move(at(time));
        Hand.Lift(at(seconds));
        bool isClick = false;
        for (Spy* const card : Cards) isClick |= card->Take().ends_with("click ");
        List->ResetPosition();
        Step(1);
        return isClick;
    }
};

/// Old or ill hands tremble 4 to 12 times a second.
TEST_F(UiTrembleTest, ATremblingFingerTapsInAList) {
    int taps = 0, clicks = 0;
    for (const double seconds : {0.08, 0.15, 0.3, 0.45})
        for (const float pace : {4.f, 6.f, 8.f, 10.f, 12.f})
            for (int phase = 0; phase < 10; ++phase) {
                ++taps;
                clicks += Clicks(seconds, [&](double time) {
                    const float turns = pace * float(time) + float(phase) / 10;
                    return glm::vec2(std::sin(turns * 2 * glm::pi<float>()) * Millimetre, 0);
                });
            }
    EXPECT_GE(clicks * 100, taps * 75) << clicks << " of " << taps;
}

/// A scroll that counts as a tap could buy something in the shop.
TEST_F(UiTrembleTest, ScrollingNeverTaps) {
    const auto straight = [](float millimetres, double seconds) {
        return [=](double time) { return glm::vec2(-millimetres * Millimetre * float(time / seconds), 0); };
    };
    for (const float millimetres : {1.6f, 2.f, 3.f, 6.f, 20.f})
        for (const double seconds : {0.05, 0.1, 0.2, 0.4, 0.7, 1.5})
            EXPECT_FALSE(Clicks(seconds, straight(millimetres, seconds)))
                << millimetres << " mm in " << seconds << " s";
    const auto thereAndBack = [](float millimetres, double seconds) {
        return [=](double time) {
            return glm::vec2(-millimetres * Millimetre * std::sin(float(time / seconds) * glm::pi<float>()),
                             0);
        };
    };
    EXPECT_TRUE(Clicks(0.3, thereAndBack(2, 0.3)));
    EXPECT_FALSE(Clicks(0.3, thereAndBack(8, 0.3))) << "the player looked at the next cards";
    EXPECT_FALSE(Clicks(0.8, thereAndBack(2, 0.8))) << "the player held the list";
}

/// For example a product that has become dearer by the other finger's purchase.
TEST_F(UiTrembleTest, ATremblingFingerDoesNotPayAfterAnotherFingersTap) {
    Spy &tab = MakeSpy({100, 100}), &besideList = MakeSpy({100, 100});
    tab.Object().SetLocalPosition({0, 200, 0});
    besideList.Object().SetLocalPosition({0, -200, 0});
    Finger other{Game, 1};
    for (Spy* const price : {Cards[1], &besideList}) {
        const glm::vec2 place(price->Object().World().Position);
        const auto at = [&](float aside) { return ToWindowPixels(place + glm::vec2(aside, 0)); };
        price->Object().Get<Hitbox>()->SetPrice("Gold");
        Step(1);
        Hand.Press(at(0));
        Hand.Move(at(-1.8f * Millimetre));
        Hand.Move(at(-2));
        other.Tap(ToWindowPixels({0, 200}));
        price->Object().Get<Hitbox>()->SetPrice("Cash");
        Hand.Lift(at(-2));
        EXPECT_EQ(tab.Take(), "down up click ");
        EXPECT_THAT(price->Take(), testing::EndsWith("lost "));
        for (const bool isRead : {false, true}) {
            Hand.Tap(at(0));
            EXPECT_EQ(price->Take(), isRead ? "down up click " : "") << "the new price";
            Step(1);
        }
    }
}

TEST_F(UiScrollTest, FollowsQuickFlicks) {
    for (int i = 0; i < 3; ++i) Hand.Drag(ToWindowPixels({20, 0}), ToWindowPixels({-100, 0}), 0.1);
    EXPECT_LT(Place(), -330);
}

TEST_F(UiScrollTest, AFlickThrowsTheListEquallyFarAtEveryFrameRate) {
    constexpr double eventEvery = 0.005;
    constexpr float way = 100;
    const auto flick = [&](const std::vector<double>& frames, double begin, double lasts, bool hasTimes) {
        List->ResetPosition();
        Rest();
        double now = 0, next = begin;
        for (std::size_t i = 0; now < 3; ++i) {
            const double frame = frames[i % frames.size()];
            now += frame;
            for (; next <= now && next < begin + lasts + eventEvery / 2; next += eventEvery) {
                const double share = (next - begin) / lasts;
                Input::QueueEvent({.What = share == 0     ? InputEvent::Kind::Down
                                           : share > 0.99 ? InputEvent::Kind::Up
                                                          : InputEvent::Kind::Move,
                                   .Position = ToWindowPixels({50 - way * float(share), 0}),
                                   .Age = hasTimes ? now - next : 0});
            }
            Step(frame);
        }
        return -Place();
    };
    const std::vector<double> paces[] = {{1 / 8.},  {1 / 15.},  {1 / 30.},
                                         {1 / 60.}, {1 / 144.}, {0.01, 0.09, 0.004}};
    for (const auto& frames : paces)
        for (const double begin : {0.001, 0.02, 0.05, 0.09})
            for (const double lasts : {0.09, 0.16, 0.2, 0.3, 0.4}) {
                SCOPED_TRACE(testing::Message() << frames[0] << ' ' << begin << ' ' << lasts);
                const auto thrown = [&](bool hasTimes) {
                    const float coasts = way / float(lasts) / List->Friction;
                    return (flick(frames, begin, lasts, hasTimes) - way + Slip) / coasts;
                };
                EXPECT_NEAR(thrown(true), 1, 0.15);
                const float untimed = thrown(false);
                EXPECT_GT(untimed, 0.5);
                EXPECT_LT(untimed, 1.7);
            }
}

TEST_F(UiScrollTest, ATapThatStopsAScrollingListDoesNotClick) {
    const auto heard = [&] {
        std::string all;
        for (Spy* const card : Cards) all += card->Take();
        return all;
    };
    Hand.Drag(ToWindowPixels({100, 0}), ToWindowPixels({-100, 0}), 0.1);
    heard();
    Hand.Tap(ToWindowPixels({0, 0}));
    EXPECT_EQ(heard(), "");
    for (const Spy* const card : Cards)
        EXPECT_EQ(card->Misses, 0) << "a tap that stops a list is not a missed click";
    const float place = Place();
    Step(0.5);
    EXPECT_NEAR(Place(), place, 0.1);
    Hand.Tap(ToWindowPixels({0, 0}));
    EXPECT_EQ(heard(), "down up click ");
}

TEST_F(UiScrollTest, ATapWhileTheListGlidesDoesNotClick) {
    List->GlideTo(400, 10);
    Step(0.05);
    Hand.Tap(ToWindowPixels({0, 0}));
    for (Spy* const card : Cards) EXPECT_EQ(card->Take(), "");
}

TEST_F(UiScrollTest, APriceThatIsPartlyCutOffCannotBePaidByATap) {
    Cards[3]->Object().Get<Hitbox>()->SetPrice("Gold");
    Hand.Drag(ToWindowPixels({140, 0}), ToWindowPixels({80, 0}), 0.4);
    Rest();
    EXPECT_LT(Place(), -50);
    Cards[3]->Take();
    List->JumpTo(0);
    Window->ClipSize = {340, 100};
    Step(1);
    Hand.Tap(ToWindowPixels({160, 0}));
    EXPECT_EQ(Cards[3]->Take(), "");
    Window->ClipSize = {440, 100};
    Step(1);
    Hand.Tap(ToWindowPixels({160, 0}));
    EXPECT_EQ(Cards[3]->Take(), "down up click ");
}

TEST_F(UiScrollTest, AShortListCanBeCentred) {
    for (std::size_t i = 1; i < Cards.size(); ++i) Cards[i]->Object().SetActive(false);
    Step(0.02);
    List->ResetPosition();
    EXPECT_NEAR(Place(), 0, 0.1);
    List->IsCentered = true;
    List->ResetPosition();
    EXPECT_NEAR(Place(), 100, 0.1);
    Hand.Drag(ToWindowPixels({0, 0}), ToWindowPixels({-80, 0}), 0.2);
    Rest();
    EXPECT_NEAR(Place(), 100, 0.6);
}

TEST_F(UiScrollTest, ComesBackFromBeyondItsEnds) {
    Hand.Drag(ToWindowPixels({0, 0}), ToWindowPixels({140, 0}), 0.2);
    EXPECT_GT(Place(), 10);
    Rest();
    EXPECT_NEAR(Place(), 0, 0.6);
    List->JumpTo(1);
    EXPECT_NEAR(Place(), -700, 0.1);
    Hand.Drag(ToWindowPixels({0, 0}), ToWindowPixels({-140, 0}), 0.2);
    Rest();
    EXPECT_NEAR(Place(), -700, 0.6);
    bool hasStopped = false;
    const Connection connection = List->Stopped.Connect([&] { hasStopped = true; });
    List->GlideTo(300, 10);
    Rest();
    EXPECT_NEAR(Place(), -300, 0.6);
    EXPECT_TRUE(hasStopped);
}

TEST_F(UiScrollTest, FollowsTheWheelBetweenItsEnds) {
    Hand.Roll(ToWindowPixels({0, 0}), -1);
    Rest();
    EXPECT_LT(Place(), -50);
    Hand.Roll(ToWindowPixels({0, 0}), 3);
    Rest();
    EXPECT_NEAR(Place(), 0, 0.6);
    Hand.Roll(ToWindowPixels({0, 300}), -1);  // beside the list
    Rest();
    EXPECT_NEAR(Place(), 0, 0.6);
}

TEST_F(UiScrollTest, StillScrollsAfterItsScreenClosedOrTheTouchedCardWasDestroyedDuringADrag) {
    const auto move = [&](InputEvent::Kind what, float x) {
        Input::QueueEvent({.What = what, .Position = ToWindowPixels({x, 0})});
        Step(0.02);
    };
    move(InputEvent::Kind::Down, 0);
    move(InputEvent::Kind::Move, -80);
    Window->Object().SetActive(false);
    move(InputEvent::Kind::Up, -80);
    Window->Object().SetActive(true);
    List->GlideTo(300, 10);
    Rest();
    EXPECT_NEAR(Place(), -300, 0.6);

    move(InputEvent::Kind::Down, 0);
    move(InputEvent::Kind::Move, -80);
    Cards[4]->Object().Destroy();
    move(InputEvent::Kind::Move, -100);
    EXPECT_NEAR(Place(), Slip - 400, 0.6) << "it goes on following the finger";
    move(InputEvent::Kind::Up, -100);
    List->GlideTo(0, 10);
    Rest();
    EXPECT_NEAR(Place(), 0, 0.6);
}

/// A screen fills its list and resets the position at once; the new rows are laid out later.
TEST_F(UiScrollTest, NewRowsAreMeasuredAtOnceAfterAReset) {
    const Handle<SceneObject> rows = CreateObject("Rows", Window->Object());
    for (Spy* card : Cards) card->Object().SetActive(false);
    rows->Add<Grid>([](Grid& grid) { grid.Cell = {100, 100}; });
    List->ResetPosition();
    for (int i = 0; i < 10; ++i) Make<Widget>({}, rows);
    Step(0.02);
    EXPECT_NEAR(List->Hidden().Before, 0, 0.1);
    EXPECT_NEAR(List->Hidden().After, 700, 0.1);
}

TEST_F(UiScrollTest, CardsOutsideItsWindowCannotBeTapped) {
    Hand.Tap(ToWindowPixels({200, 0}));
    for (Spy* card : Cards) EXPECT_EQ(card->Take(), "");
}

TEST_F(UiPointerTest, TurnsOffTheOthersOfAGroup) {
    std::vector<Toggle*> toggles;
    for (int i = 0; i < 2; ++i) {
        MakeSpy({50, 50}).Object().SetLocalPosition({float(i) * 100, 0, 0});
        toggles.push_back(&Root->Child(i).Add<Toggle>([](Toggle& toggle) { toggle.Group = 1; }));
    }
    Hand.Tap(ToWindowPixels({0, 0}));
    Hand.Tap(ToWindowPixels({100, 0}));
    Hand.Tap(ToWindowPixels({100, 0}));
    EXPECT_FALSE(toggles[0]->Value);
    EXPECT_TRUE(toggles[1]->Value) << "one of the group stays on";
}

TEST_F(UiPointerTest, DragsASliderAlsoOutsideItsBox) {
    Slider& slider = MakeSpy({200, 40}).Object().Add<Slider>();
    Hand.Drag(ToWindowPixels({0, 0}), ToWindowPixels({50, 200}), 0.2);
    EXPECT_NEAR(slider.Value, 0.75f, 0.01f);
    Hand.Drag(ToWindowPixels({0, 0}), ToWindowPixels({500, 0}), 0.2);
    EXPECT_EQ(slider.Value, 1);
}

TEST_F(UiPointerTest, ReplacesARunningFade) {
    Widget& widget = Make<Widget>();
    bool isDone = false;
    FadeTo(widget, 0, {.Time = 1, .Done = [&] { isDone = true; }});
    Step(0.5);
    FadeTo(widget, 1, {.Time = 0.5f});
    for (int i = 0; i < 20; ++i) Step(0.1);
    EXPECT_EQ(widget.Alpha, 1);
    EXPECT_FALSE(isDone);
}

}  // namespace kestrova

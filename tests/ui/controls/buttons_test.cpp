#include "engine/audio/audio.h"
#include "tests/engine/ui_fixture.h"
#include "ui/controls/cinematic_skip_control.h"
#include "ui/controls/switch.h"
#include "ui/controls/ui_button_with_signs.h"
#include "ui/controls/ui_event_button_state_control.h"

namespace kestrova::ui {
namespace {

/// A button of 200 by 60 units in the middle of the screen.
class UIEventButtonTest : public UiTest {
protected:
    UIEventButtonTest() {
        Step(1);
        Connections += Button->Click.Connect([this] { ++Clicks; });
    }

    Handle<UIEventButton> Button = Template{"button"}.Create<UIEventButton>(Root);
    Connection Connections;
    int Clicks = 0;
};

TEST_F(UIEventButtonTest, ASecondTapRightAfterTheFirstIsIgnoredAndThePriceReacts) {
    struct Price : Component, PointerEvents {
        void TapIgnored() override { ++Leaps; }
        int Leaps = 0;
    };
    const Price& price = Button->Object().Add<Price>();
    const auto tap = [&] { Hand.Tap(ToWindowPixels({0, 0})); };
    tap();
    EXPECT_EQ(price.Leaps, 0);
    Step(0.3);
    Hand.Press(ToWindowPixels({0, 0}));
    Step(0.1);
    EXPECT_EQ(Button->Target->Color, Button->NormalColor) << "a darker button would seem to react";
    Hand.Lift(ToWindowPixels({0, 0}));
    EXPECT_EQ(Clicks, 1);
    EXPECT_EQ(price.Leaps, 1);
    Step(0.2);
    tap();
    EXPECT_EQ(Clicks, 2);
    Step(0.2);
    Hand.Press(ToWindowPixels({0, 0}));
    Step(0.1);
    EXPECT_EQ(Button->Target->Color, Button->NormalColor);
    Step(0.3);
    EXPECT_EQ(Button->Target->Color, Button->PressedColor)
        << "ClickDelay is over, so the slow finger will click";
    Hand.Lift(ToWindowPixels({0, 0}));
    EXPECT_EQ(Clicks, 3);
}

TEST_F(UIEventButtonTest, WorksWhileTheGameStandsStill) {
    Hand.Tap(ToWindowPixels({0, 0}));
    GameClock().Scale = 0;
    Step(0.6);
    Hand.Tap(ToWindowPixels({0, 0}));
    EXPECT_EQ(Clicks, 2);
}

TEST_F(UIEventButtonTest, AFingerThatDriftsALittleStillClicks) {
    const Box before = Button->Object().Get<Hitbox>()->LocalBox();
    Hand.Drag(ToWindowPixels({95, 0}), ToWindowPixels({125, 0}), 0.1);
    EXPECT_EQ(Clicks, 1);
    Step(0.6);
    Hand.Drag(ToWindowPixels({95, 0}), ToWindowPixels({135, 0}), 0.1);
    EXPECT_EQ(Clicks, 1);
    Hand.Tap(ToWindowPixels({125, 0}));
    EXPECT_EQ(Clicks, 1) << "the area is larger only for a finger that came from inside";
    EXPECT_EQ(Button->Object().Get<Hitbox>()->LocalBox(), before);
}

TEST_F(UIEventButtonTest, KeepsItsTouchAreaWhenItWasHiddenDuringATouch) {
    const Box before = Button->Object().Get<Hitbox>()->LocalBox();
    Connections += Button->Press.Connect([this] { Button->Object().SetActive(false); });
    Hand.Tap(ToWindowPixels({0, 0}));
    Button->Object().SetActive(true);
    EXPECT_EQ(Button->Object().Get<Hitbox>()->LocalBox(), before);
}

TEST_F(UIEventButtonTest, TheSkipControlPlaysItsSoundOnlyWhenHeldLongEnough) {
    const Audio sounds{LoadAudio()};
    bool isHeard = false;
    Connections += Template{"skip_control"}.Create<CinematicSkipControl>(Root)->Skipped.Connect(
        [&] { isHeard = sounds.IsPlaying("ButtonClick"); });
    Step();
    Hand.Tap(ToWindowPixels({0, 0}));
    EXPECT_FALSE(sounds.IsPlaying("ButtonClick"));
    Input::QueueEvent({.What = InputEvent::Kind::Down, .Position = ToWindowPixels({0, 0})});
    Step();
    Input::QueueEvent({.What = InputEvent::Kind::Move, .Position = ToWindowPixels({300, 0})});
    for (int i = 0; i < 10; ++i) Step();
    EXPECT_FALSE(sounds.IsPlaying("ButtonClick")) << "the finger has slid off";
    Input::QueueEvent({.What = InputEvent::Kind::Up, .Position = ToWindowPixels({300, 0})});
    Step();
    Hand.Hold(ToWindowPixels({0, 0}), 0.7);
    EXPECT_TRUE(isHeard);
}

TEST_F(UIEventButtonTest, ADisabledButtonStillReportsTapsSoThatAHintCanExplainWhy) {
    auto& control = Button->Object().Add<UIEventButtonStateControl>();
    int taps = 0;
    Connections += control.Click.Connect([&] { ++taps; });
    control.SetState(UIEventButtonState::DisabledInteractive);
    EXPECT_FALSE(control.IsEnabled());
    EXPECT_EQ(Button->NormalColor, control.DisabledButtonColor);
    Hand.Tap(ToWindowPixels({0, 0}));
    EXPECT_EQ(taps, 1);
    control.SetState(UIEventButtonState::Enabled);
    EXPECT_EQ(Button->NormalColor, control.EnabledButtonColor);
}

TEST_F(UIEventButtonTest, ATransparentButtonAboveTakesTapsOnlyWhileItIsEnabled) {
    const Handle<SceneObject> cover = CreateObject("Cover", Root);
    auto& area = cover->Add<UITransparentEventButton>();
    cover->Add<Hitbox>();
    int taps = 0;
    Connections += area.Click.Connect([&] { ++taps; });
    Step();
    Hand.Tap(ToWindowPixels({0, 0}));
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(Clicks, 0);
    area.SetEnabled(false);
    EXPECT_FALSE(area.IsEnabled());
    Step(1);
    Hand.Tap(ToWindowPixels({0, 0}));
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(Clicks, 1);
}

TEST_F(UIEventButtonTest, AButtonWithACounterPulsesOnlyIfTheCounterIsNotZero) {
    const auto inbox = Template{"counter_button"}.Create<UIButtonWithCounter>(Root);
    const auto isMoving = [&] {
        const float before = inbox->Animation->Object().Local().Scale.x;
        for (int i = 0; i < 60; ++i) {
            Step();
            if (inbox->Animation->Object().Local().Scale.x != before) return true;
        }
        return false;
    };
    inbox->UpdateCounter(12);
    EXPECT_EQ(inbox->Counter->Number->Text, "12");
    EXPECT_TRUE(isMoving());
    inbox->UpdateCounter(0);
    EXPECT_FALSE(inbox->Counter->Object().IsActive());
    EXPECT_FALSE(isMoving());
}

TEST_F(UIEventButtonTest, ASwitchFollowsTheFingerAndChangesWhereItIsReleased) {
    const auto toggle = Template{"switch"}.Create<Switch>(Root);
    std::string heard;
    const Connection changes = toggle->Changed.Connect([&](bool isOn) { heard += isOn ? "on " : "off "; });
    const auto slide = [&](std::initializer_list<float> places, double seconds) {
        heard.clear();
        Input::QueueEvent({.What = InputEvent::Kind::Down, .Position = ToWindowPixels({0, 0})});
        Step(0.02);
        for (const float x : places) {
            Input::QueueEvent({.What = InputEvent::Kind::Move, .Position = ToWindowPixels({x, 0})});
            Step(seconds / double(places.size()));
        }
        Input::QueueEvent({.What = InputEvent::Kind::Up, .Position = Input::Touches()[0].Position});
        Step(0.02);
        Step(1);
        return heard;
    };
    const struct {
        std::initializer_list<float> Places;
        double Seconds;
        const char* Heard;
    } cases[] = {
        {{0}, 0.1, "on "},           // a tap
        {{30, 0}, 0.2, ""},          // there and back
        {{-40}, 0.6, "off "},        //
        {{15}, 0.1, "on "},          // a tap that slips
        {{-25}, 0.6, "off "},        // a short pull is enough
        {{40, 10}, 0.6, ""},         // pulled back
        {{40}, 0.6, "on "},          //
        {{200}, 0.2, ""},            // it is on
        {{-70, -200}, 0.2, "off "},  // a swipe that ends beside it
    };
    for (const auto& each : cases)
        EXPECT_EQ(slide(each.Places, each.Seconds), each.Heard) << "case " << &each - cases;
}

}  // namespace
}  // namespace kestrova::ui

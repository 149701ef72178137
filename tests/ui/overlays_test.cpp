#include "engine/render/rendering.h"
#include "model/game_context.h"
#include "networking/game_operation.h"
#include "networking/rest_client.h"
#include "platform/platform.h"
#include "tests/engine/ui_fixture.h"
#include "tests/networking/settle.h"
#include "tests/temp_folder.h"
#include "tests/platform/scripted_http.h"
#include "startup/operations_failure_handler.h"
#include "ui/controls/ui_event_button.h"
#include "ui/overlays/loading_dots.h"
#include "ui/overlays/loading_screen.h"
#include "ui/overlays/progress_hud.h"
#include "ui/overlays/screen_freeser.h"
#include "ui/popups/common_popup_manager.h"
#include "ui/text/loc.h"
#include "ui/text/reading_time.h"
#include "ui/text/tips.h"

#include <set>
#include <thread>

namespace kestrova::ui {
namespace {

class Overlays : public UiTest {
protected:
    void Run(double seconds) {
        for (double passed = 0; passed < seconds - 0.01; passed += 0.1) Step(0.1);
    }
    TempFolder Folder;
    Platform ThisPlatform{Folder.Path};
    Handle<LoadingScreen> Loading = Template{"loading_screen"}.Create<LoadingScreen>();
    Handle<ProgressHUD> Progress = Template{"progress_hud"}.Create<ProgressHUD>();
};

TEST_F(Overlays, TheLoadingBarSlowsDownAndNeverLooksFull) {
    Loading->Show();
    Run(1);
    EXPECT_NEAR(Loading->LoadingBar->Value, 0.4, 0.05);
    Run(1.1);
    EXPECT_NEAR(Loading->LoadingBar->Value, 0.7, 0.04);
    Loading->Show();  // showing the screen again must not set the bar back
    Run(30);
    EXPECT_NEAR(Loading->LoadingBar->Value, 0.97, 0.011);
}

TEST_F(Overlays, TheBarIsFilledFromWhereItStands) {
    Loading->Show();
    Run(1.5);
    const float before = Loading->LoadingBar->Value;
    const RoutineHandle filling = Loading->StartRoutine(Loading->FinishLoadingBar());
    Run(0.2);
    EXPECT_NEAR(Loading->LoadingBar->Value, (before + 1) / 2, 0.1);
    Run(0.4);
    EXPECT_FALSE(filling.IsRunning());
    EXPECT_EQ(Loading->LoadingBar->Value, 1);
    EXPECT_TRUE(Loading->IsVisible());
    Loading->Hide();
    EXPECT_FALSE(Loading->IsVisible());
}

TEST_F(Overlays, TheLoadingPictureStaysUntilItIsDissolved) {
    Loading->Show();
    Loading->KeepPicture();
    Loading->Hide();
    Run(1);
    EXPECT_FALSE(Loading->IsVisible());
    EXPECT_TRUE(Loading->View->IsActiveSelf());
    Loading->Dissolve(0.5);
    Run(0.3);
    Loading->Show();  // another scene starts loading before the picture is gone
    Run(1);
    EXPECT_TRUE(Loading->View->IsActiveSelf());
    EXPECT_EQ(RectOf(*Loading->View)->Alpha, 1);
    Loading->KeepPicture();
    Loading->Hide();
    Loading->Dissolve(0.5);
    Run(0.7);
    EXPECT_FALSE(Loading->View->IsActiveSelf());
}

TEST_F(Overlays, AShortRequestBlocksFingersButShowsNothing) {
    int clicks = 0;
    Button& button = *Template{"button"}.Create<Button>(Root);
    button.Listen(button.Click, [&] { ++clicks; });
    Step(1);
    const auto tap = [&] { Hand.Tap(ToWindowPixels({0, 0})); };
    tap();
    EXPECT_EQ(clicks, 1);
    Progress->Show();
    Run(0.5);
    tap();
    EXPECT_FALSE(Progress->View->IsActive());
    Run(0.3);
    EXPECT_TRUE(Progress->View->IsActive());
    tap();
    EXPECT_EQ(clicks, 1);
    Progress->Hide();
    EXPECT_FALSE(Progress->View->IsActive());
    Step(1);
    tap();
    EXPECT_EQ(clicks, 2);
}

/// The input is blocked until the awaited request is answered, whatever other requests are waiting.
class Waits : public Overlays {
protected:
    void Ask() {
        networking::MakeOperation(Server, networking::RequestType::GET, "/")->Send();
        Step();
    }
    void Answer(int status = 200) {
        Http.Answer(status, R"({"ServerTime":"2026-01-01T12:00:00Z"})");
        SettleAnswers(Client, Http, [this](double step) { Step(step); });
    }
    bool IsBlocked() const { return Progress->IsInputBlocked(); }

    platform::ScriptedHttp Http;
    networking::RestClient Client{Http};
    GameContext::Entry<networking::RestClient> Entry{Client};
    startup::KestrovaOperationsFailureHandler Failures{Client};
    networking::ServerAccess Server{.Client = Client, .FailureHandler = Failures, .ServerUrl = "http://game"};
};

TEST_F(Waits, EndWithTheAwaitedAnswer) {
    BlockInputUntilAnswer();
    EXPECT_FALSE(IsBlocked()) << "nothing was asked";
    Ask();
    Ask();
    BlockInputUntilAnswer();
    Ask();
    Answer();
    EXPECT_TRUE(IsBlocked()) << "that was an older one";
    Answer();
    EXPECT_FALSE(IsBlocked());
    EXPECT_EQ(Http.Waiting(), 1u);
}

TEST_F(Waits, AreSuspendedForAQuestionAndContinue) {
    Ask();
    BlockInputUntilAnswer();
    const auto resume = Progress->Suspend();
    Step();
    EXPECT_FALSE(IsBlocked());
    resume();
    EXPECT_TRUE(IsBlocked());
    Client.BeginLogin();
    Step();
    EXPECT_FALSE(IsBlocked()) << "dropped: it never comes";
}

TEST_F(Overlays, AButtonIsNoLongerBrightAfterASecondFingerHasLeftIt) {
    const Button& button = *Template{"button"}.Create<Button>(Root);
    Hand.Press(ToWindowPixels({300, 0}));
    Finger{Game, 1}.Tap(ToWindowPixels({0, 0}));
    Hand.Lift(ToWindowPixels({300, 0}));
    QueueSdlEvent({.motion = {.type = SDL_MOUSEMOTION, .x = 1}});
    Run(1);
    EXPECT_EQ(button.Target->Color, button.NormalColor);
}

TEST_F(Waits, KeepTheirButtonPressed) {
    Button& button = *Template{"button"}.Create<Button>(Root);
    Button& other = *Template{"button"}.Create<Button>(Root);
    other.Object().SetPosition({300, 0, 0});
    button.Listen(button.Click, [this] {
        networking::MakeOperation(Server, networking::RequestType::GET, "/")->Send();
        BlockInputUntilAnswer();
    });
    const auto isPressed = [&] {
        Run(0.3);
        EXPECT_EQ(other.Target->Color, other.NormalColor);
        return button.Target->Color == button.PressedColor;
    };
    const auto tap = [&] {
        Run(1);
        Hand.Tap(ToWindowPixels({0, 0}));
    };
    tap();
    EXPECT_TRUE(isPressed());
    Answer();
    EXPECT_FALSE(isPressed());

    tap();
    EXPECT_TRUE(isPressed());
    button.Object().SetActive(false);
    Client.BeginLogin();  // drops the request
    Step();
    button.Object().SetActive(true);
    EXPECT_FALSE(isPressed());
    const Waiting anotherWait = BlockInput();
    EXPECT_FALSE(isPressed());
}

TEST_F(Waits, DoNotKeepAButtonPressedThatItsClickHides) {
    Button& button = *Template{"button"}.Create<Button>(Root);
    Waiting wait;
    button.Listen(button.Click, [&] {
        wait = BlockInput();
        button.Object().SetActive(false);
    });
    Run(1);
    Hand.Tap(ToWindowPixels({0, 0}));
    EXPECT_FALSE(button.Object().IsActive());
    const auto isWarning = [](const std::string& line) {
        return line.starts_with("A routine was not started");
    };
    EXPECT_FALSE(std::ranges::any_of(Log, isWarning));
}

/// A tap would pay again if the player could not decide on it after he saw the answer.
TEST_F(Waits, MakeTheirButtonIgnoreTapsThatThePlayerCannotHaveDecidedOn) {
    const struct {
        const char* What;
        double Answer, Tap;  // seconds from the click to the answer, and from there to the next tap
        bool IsAccepted;
        double SecondTap = 0;     // seconds from the click to another tap that is ignored; 0: none
        double Holds = 0.08;      // seconds
        bool IsHidden = false;    // during the request, as the button of a video is
        float ClickDelay = 0.5f;  // 0.3 for levels, which players buy in a row
        bool Fails = false;       // the request is sent again from a notice
    } cases[] = {
        {"quick answer", 0.36, 0.04, true, 0, 0.2},
        {"quick answer, double tap of a slow finger", 0.1, 0.1, false, 0, 0.45},
        {"quick answer, tapped before", 0.36, 0.4, false, 0.1},
        {"quick answer, tapped after", 0.1, 0.44, false, 0.3},
        {"quick answer, tapped after, seen", 0.1, 0.54, true, 0.3},
        {"slow answer", 1, 0.2, false},
        {"slow answer, seen", 1, 0.28, true},
        {"slow answer, tapped before", 1, 0.44, false, 0.5},
        {"slow answer, tapped before, seen", 1, 0.54, true, 0.5},
        {"slow answer, tapped after", 1, 0.44, false, 1.1},
        {"slow answer, slow finger", 1, 0.2, false, 0, 0.45},
        {"video", 5, 0.2, false, 0, 0.08, true},
        {"level, quick answer", 0.1, 0.14, true, 0, 0.08, false, 0.3f},
        {"level, slow answer", 1, 0.2, false, 0, 0.08, false, 0.3f},
        {"try again", 0.1, 0.2, false, 0, 0.08, false, 0.5f, true},
    };
    for (const auto& each : cases) {
        const auto button = Template{"button"}.Create<UIEventButton>(Root);
        button->ClickDelay = each.ClickDelay;
        int clicks = 0;
        Waiting request;
        button->Listen(button->Click, [&] {
            ++clicks;
            request = BlockInput();
            button->Object().SetActive(!each.IsHidden);
        });
        Step(1);
        const auto tap = [&](double holds) { Hand.Hold(ToWindowPixels({0, 0}), holds); };
        tap(0.08);
        double sent = GameClock().SeenNow;
        const auto passUntil = [&](double seconds) {
            while (GameClock().SeenNow < sent + seconds - 0.001) Step(0.02);
        };
        if (each.Fails) {
            const auto sendAgain = Progress->Suspend();
            passUntil(1);
            sendAgain();
            sent = GameClock().SeenNow;
        }
        const auto tapAgain = [&] {
            passUntil(each.SecondTap);
            tap(0.08);
        };
        if (each.SecondTap > 0 && each.SecondTap < each.Answer) tapAgain();
        passUntil(each.Answer);
        request.reset();
        button->Object().SetActive(true);
        if (each.SecondTap > each.Answer) tapAgain();
        passUntil(each.Answer + each.Tap);
        tap(each.Holds);
        EXPECT_EQ(clicks, each.IsAccepted ? 2 : 1) << each.What;
        request.reset();
        button->Object().Destroy();
        Step();
    }
}

/// While the message about a lost connection is open, a battle's countdown may end and start another wait.
TEST_F(Waits, DoNotBlockMessages) {
    const auto notices = Template{"common_popup_manager"}.Create<CommonPopupManager>();
    Ask();
    BlockInputUntilAnswer();
    notices->ShowNoConnectionPopup(Progress->Suspend());
    Ask();
    BlockInputUntilAnswer();
    Run(1);
    EXPECT_TRUE(IsBlocked());
    Hand.Tap(ToWindowPixels(notices->Notification->AcceptButton->Object().World().Position));
    EXPECT_FALSE(notices->Notification->IsActive());
    Answer();
    EXPECT_TRUE(IsBlocked()) << "for the battle";
    notices->ShowNotice({.Title = "Again"});
    Run(1);
    Input::Back.Raise();
    EXPECT_FALSE(notices->Notification->IsActive());
}

TEST_F(Waits, LastAsLongAsAnyHandleExists) {
    std::function<void()> callback = [waiting = BlockInput()] {};
    Step();
    EXPECT_TRUE(IsBlocked());
    Waiting other = BlockInput();
    callback = {};
    Step();
    EXPECT_TRUE(IsBlocked());
    Progress->Hide();  // as when an error is shown
    EXPECT_FALSE(IsBlocked());
    const Waiting next = BlockInput();
    other.reset();
    Step();
    EXPECT_TRUE(IsBlocked());
}

TEST_F(Overlays, DotsComeOneByOneAndBeginAgain) {
    Label& label = Make<Label>([](Label& made) { made.Text = "Loading..."; });
    label.Object().Add<LoadingDots>();
    Lines texts{label.Text};
    for (int i = 0; i < 4; ++i) {
        Run(0.6);
        if (label.Text != texts.back()) texts.push_back(label.Text);
    }
    EXPECT_EQ(texts, (Lines{"Loading", "Loading.", "Loading..", "Loading...", "Loading"}));
}

/// Most loading screens last a second or two.
TEST_F(Overlays, ATipIsRepeatedUntilItCouldBeRead) {
    Loc::SetLanguage("en");
    std::map<std::string, double> seen;
    std::string last;
    for (int way = 0; way < 60; ++way) {
        Loading->Show();
        const std::string tip = Loading->Tip->Text;
        if (tip != last && !last.empty()) EXPECT_GE(seen[last], SecondsToRead(last) - 0.01) << last;
        last = tip;
        Run(1);
        seen[tip] += 1;
        Loading->Hide();
    }
    EXPECT_GT(seen.size(), 5u);
}

TEST_F(Overlays, ADamagedReadingTimeDoesNotKeepATipForEver) {
    constexpr int most = std::numeric_limits<int>::max(), least = std::numeric_limits<int>::min();
    for (const int kept : {most, least}) {
        ThisPlatform.Preferences->SetInt("GameTipMilliseconds", kept);
        const std::string first = GetGameTip();
        for (int way = 0; way < 20 && GetGameTip() == first; ++way) AddGameTipTime(1);
        EXPECT_NE(GetGameTip(), first) << kept;
    }
}

TEST_F(Overlays, AllTipsComeBeforeOneComesAgainAlsoWhenTheGameIsStartedAnew) {
    const auto round = [] {
        std::vector<int> numbers;
        for (int i = 0; i < 5; ++i) numbers.push_back(GetNextTipIndex(5, "turn"));
        return numbers;
    };
    for (const int kept : {0, 3, -1, std::numeric_limits<int>::max()}) {
        ThisPlatform.Preferences->SetInt("turn", kept);
        const std::vector<int> first = round();
        EXPECT_EQ(std::set(first.begin(), first.end()).size(), 5u) << kept;
        EXPECT_EQ(round(), first) << kept;
    }
    EXPECT_EQ(GetNextTipIndex(0, "none"), 0);
}

/// A graphics card whose screen is one red pixel.
struct RedCard : GraphicsCard {
    void Draw(const RenderPass&) override {}
    void Draw(Ui&, std::size_t, std::size_t) override {}
    Image Read(const Texture*, glm::ivec2) override { return {1, 1, {255, 0, 0, 255}}; }
};

TEST_F(Overlays, AFrozenScreenFadesIntoTheNextOne) {
    const Rendering picture{std::make_unique<RedCard>()};
    const Handle<ScreenFreeser> freeser = ScreenFreeser::Instance();
    const auto shown = [&] { return freeser->Object().GetBelow<Picture>(); };
    freeser->Freeze();
    EXPECT_FALSE(shown()) << "first the frame is drawn";
    Step(0.1);
    ASSERT_TRUE(shown());
    EXPECT_EQ(shown()->Texture->Picture.Rgba.front(), 255);
    Step(0.1);
    EXPECT_EQ(shown()->LocalBox().Size(), glm::vec2(1280, 720));
    freeser->Freeze();  // frozen already: the picture stays
    freeser->UnFreezeWithBlend(1);
    Run(0.5);
    EXPECT_NEAR(shown()->Alpha, 0.5, 0.11);
    Run(0.7);
    EXPECT_FALSE(shown());
    freeser->Freeze();
    freeser->UnFreezeWithBlend(1);  // before the picture was taken
    Run(0.2);
    EXPECT_FALSE(freeser->IsFrozen());
}

}  // namespace
}  // namespace kestrova::ui

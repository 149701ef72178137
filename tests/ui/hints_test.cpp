#include "engine/input/gestures.h"
#include "engine/render/camera.h"
#include "engine/templates/register_component.h"
#include "tests/engine/ui_fixture.h"
#include "ui/hints/hint_controller.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/overlays/progress_hud.h"
#include "ui/popups/popup_confirm.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/screens/screen_markers.h"
#include "ui/text/reading_time.h"

namespace kestrova::ui {

struct NextScreen : MenuScreen {
    COMPONENT(NextScreen, MenuScreen)
};
REGISTER_COMPONENT(NextScreen)

namespace {

class Hints : public UiTest {
protected:
    Hints() {
        Template{"ui_hints"}.Create(Root);
        Template{"world_hints"}.Create(Root);
        Step();
    }
    void Wait(double seconds) {
        for (double passed = 0; passed < seconds - 0.01; passed += 0.05) Step(0.05);
    }
    static void Touch() { SingleFingerGestures::Pressed.Raise({}); }
    /// All readable hints, from top to bottom.
    static std::string Texts() {
        std::vector<Handle<Label>> labels;
        for (const Handle<UIHint>& each : Engine::Get().FindAll<UIHint>())
            if (each->Message->Alpha > 0.1f) labels.push_back(each->Message);
        std::ranges::sort(labels, std::greater(),
                          [](const Handle<Label>& each) { return each->Object().World().Position.y; });
        std::string texts;
        for (const Handle<Label>& each : labels) texts += each->Text + " ";
        return texts;
    }
};

TEST_F(Hints, AppearOneAfterTheOtherAndStack) {
    UIHintController::ShowHint("One");
    UIHintController::ShowHint("Two");
    UIHintController::ShowHint("Three");
    Wait(0.15);
    EXPECT_EQ(Texts(), "One ");
    Wait(0.2);
    EXPECT_EQ(Texts(), "One Two ");
    Wait(0.7);
    EXPECT_EQ(Texts(), "One Two Three ");
    const std::vector<Handle<UIHint>> hints = Game.FindAll<UIHint>();
    for (std::size_t i = 1; i < hints.size(); ++i)
        EXPECT_NEAR(std::abs(hints[i]->Height() - hints[i - 1]->Height()),
                    UIHintController::Instance()->MinOffsetBetweenHints, 0.5f);
    Wait(4.5);
    EXPECT_EQ(Texts(), "");
}

TEST_F(Hints, FromBeforeTheTapThatOpensAnotherScreenLeave) {
    const Handle<SceneObject> screens = CreateObject("Screens");
    screens->SetActive(false);
    const Handle<SceneObject> next = CreateObject("Screen", screens);
    next->Add<NextScreen>([&](NextScreen& screen) { screen.Root = CreateObject("Root", next); });
    screens->Add<MenuScreensController>();
    screens->SetActive(true);
    UIHintController::ShowHint("Why the last tap did nothing");
    Wait(0.5);
    Touch();
    MenuScreensController::ShowScreen<NextScreen>();
    Wait(0.3);
    EXPECT_EQ(Texts(), "");
    UIHintController::ShowHint("Why the screen closes");
    Wait(0.1);
    MenuScreensController::HideCurrentScreen();
    Wait(0.3);
    EXPECT_EQ(Texts(), "Why the screen closes ");
}

TEST_F(Hints, FromBeforeTheTapThatClosesAPopupLeave) {
    Template{"popup_manager"}.Create(Root);
    PopupConfirm& window = *PopupManager::GetPopup<PopupConfirm>();
    for (const bool isReason : {false, true}) {
        window.Show();
        if (isReason) Touch();
        UIHintController::ShowHint("Locked");
        Wait(0.5);
        if (!isReason) Touch();
        window.Hide();
        Wait(0.3);
        EXPECT_EQ(Texts(), isReason ? "Locked " : "") << "the reason why the popup closes stays";
    }
}

TEST_F(Hints, StayBelowTheTopAndAnEqualHintIsNotRepeated) {
    const auto highest = [this] {
        float height = 0;
        for (const Handle<UIHint>& each : Game.FindAll<UIHint>()) height = std::max(height, each->Height());
        return height;
    };
    for (const char* text : {"First", "Full", "Full", "Other", "Next"}) {
        UIHintController::ShowHint(text);
        Wait(0.3);
    }
    EXPECT_EQ(Texts(), "First Full Other ") << "there is room for three";
    Wait(1);
    EXPECT_EQ(Texts(), "Full Other Next ");
    EXPECT_LE(highest(), UIHintController::Instance()->FinalHintHeightOffset);
}

TEST_F(Hints, GiveWayToTheWaitingDotsAndReturnIfUnread) {
    ProgressHUD& overlay = *Template{"progress_hud"}.Create()->Get<ProgressHUD>();
    UIHintController::ShowHint("Before");
    Wait(0.5);
    const glm::vec2 place = Game.FindAll<UIHint>().front()->Object().World().Position;
    overlay.Show(0);
    Wait(0.3);
    EXPECT_NEAR(glm::distance(glm::vec2(overlay.View->World().Position), place), 0, 1);
    UIHintController::ShowHint("Meanwhile");
    Wait(1);
    EXPECT_EQ(Texts(), "");
    overlay.Hide();
    Wait(0.5);
    EXPECT_EQ(Texts(), "Before Meanwhile ") << "half a second was too short to read it";
    Wait(2);
    overlay.Show(0);
    Wait(0.3);
    overlay.Hide();
    Wait(0.5);
    EXPECT_EQ(Texts(), "") << "they have been read";
}

TEST_F(Hints, DelayOffersUntilTheyAreReadOrThePlayerTapsOn) {
    for (const bool goesOn : {false, true}) {
        UIHintController::ShowHint("Promoted");
        Wait(0.5);
        if (goesOn) Touch();
        Wait(1.5);
        EXPECT_EQ(IsPlayerBusy(), !goesOn);
        Wait(1);
        EXPECT_FALSE(IsPlayerBusy());
    }
}

/// For example "That did not work", when the next attempt has already worked.
TEST_F(Hints, DoNotReturnAfterThePlayerHasTappedOn) {
    ProgressHUD& overlay = *Template{"progress_hud"}.Create()->Get<ProgressHUD>();
    UIHintController::ShowHint("Before");
    Wait(0.5);
    Touch();
    overlay.Show(0);
    Wait(1);
    overlay.Hide();
    Wait(0.5);
    EXPECT_EQ(Texts(), "");
}

TEST_F(Hints, AHintThatAnswersATapOvertakesAllOthers) {
    Template{"popup_manager"}.Create(Root);
    PopupManager::GetPopup<PopupConfirm>()->Show();
    for (const char* news : {"Well", "Well too", "Trained"}) UIHintController::ShowHint(news);
    for (const char* answer : {"Locked", "Too dear", "Locked"}) {
        Wait(0.4);
        Touch();
        Wait(0.1);
        UIHintController::ShowHint(answer);
        Wait(0.3);
        EXPECT_EQ(Texts(), std::string(answer) + " ");
    }
    Wait(2);
    EXPECT_EQ(Texts(), "Well too ");
}

TEST_F(Hints, AllOfADozenHintsCanBeRead) {
    std::map<std::string, double> seen;
    for (int i = 0; i < 12; ++i) UIHintController::ShowHint("Soldier" + std::to_string(i));
    for (int frame = 0; frame < 200; ++frame) {
        Step(0.05);
        std::istringstream texts(Texts());
        for (std::string each; texts >> each;) seen[each] += 0.05;
    }
    EXPECT_EQ(seen.size(), 12u);
    for (const auto& [text, seconds] : seen) EXPECT_GT(seconds, 1.8) << text;
}

TEST_F(Hints, AppearOneAtATimeWhileAPopupIsOpen) {
    Template{"popup_manager"}.Create(Root);
    UIHintController::ShowHint("Old");
    UIHintController::ShowHint("New");
    Wait(0.8);
    EXPECT_EQ(Texts(), "Old New ");
    PopupManager::GetPopup<PopupConfirm>()->Show();
    Wait(0.3);
    EXPECT_EQ(Texts(), "New ");
    UIHintController::ShowHint("Next");
    Wait(0.6);
    EXPECT_EQ(Texts(), "New ") << "it can still be read";
    Wait(1);
    EXPECT_EQ(Texts(), "Old ") << "it could not be read before";
    Wait(2);
    EXPECT_EQ(Texts(), "Next ");
}

TEST_F(Hints, StayFullyVisibleUntilTheyCanHaveBeenRead) {
    Template{"popup_manager"}.Create(Root);
    PopupManager::GetPopup<PopupConfirm>()->Show();  // with a popup open, the next hint waits for the first
    for (const auto& [length, speed] : {std::pair(10u, 1.f), {50u, 1.f}, {50u, 3.3f}, {110u, 1.f}}) {
        Game.Clock.Scale = speed;  // of a battle
        const std::string text(length, 'm');
        UIHintController::ShowHint(text);
        UIHintController::ShowHint("Next");
        Wait(0.2);
        const Handle<Label> message = Game.FindAll<UIHint>().front()->Message;
        ASSERT_EQ(message->Text, text);
        Wait(SecondsToRead(text) - 0.3);
        EXPECT_FLOAT_EQ(message->Alpha, 1) << length;
        Wait(2.5);
        EXPECT_EQ(Texts(), "Next ");
        Wait(4);
    }
}

TEST_F(Hints, AppearBelowAScreensHeaderUnlessAPopupCoversIt) {
    Template{"popup_manager"}.Create(Root);
    const UIHintController& hints = *UIHintController::Instance();
    const glm::vec2 usual = hints.MessagePosition();
    Widget& plate = Make<Widget>();
    plate.Object().Add<Header>();
    plate.Object().SetPosition({usual, 0});
    EXPECT_LT(hints.MessagePosition().y, usual.y - plate.Height / 2);
    PopupConfirm& window = *PopupManager::GetPopup<PopupConfirm>();
    window.Show();
    EXPECT_EQ(hints.MessagePosition(), usual) << "its title stands there";
    plate.Object().SetParent(window.Object(), Keep::World);
    EXPECT_LT(hints.MessagePosition().y, usual.y - plate.Height / 2) << "the window has a header of its own";
}

TEST_F(Hints, GiveWayToAHeaderThatComesLater) {
    UIHintController::ShowHint("Promoted");
    Wait(1);
    const UIHint& hint = *Game.FindAll<UIHint>().front();
    const glm::vec2 usual = hint.Object().World().Position;
    Widget& plate = Make<Widget>();
    plate.Object().Add<Header>();
    plate.Object().SetPosition({usual, 0});
    Step(0.01);
    EXPECT_GT(hint.Object().World().Position.y, usual.y - plate.Height / 2) << "a leap";
    Wait(0.3);
    EXPECT_LT(hint.Object().World().Position.y, usual.y - plate.Height / 2);
}

TEST_F(Hints, AreReused) {
    for (int i = 0; i < 3; ++i) {
        UIHintController::ShowHint("Not enough gold");
        Wait(4.2);
    }
    EXPECT_EQ(Game.FindAll<UIHint>(Inactive::Included).size(), 1u);
}

TEST_F(Hints, HintsOfOneObjectTakeTurnsAndThoseOfOthersDoNotWait) {
    SceneObject& soldier = *CreateObject("Soldier");
    SceneObject& other = *CreateObject("Other");
    HintController::ShowHint(soldier, "-20", {}, 1);
    HintController::ShowHint(soldier, "-30", {}, 1);
    HintController::ShowHint(other, "Miss", {}, 1);
    const auto visible = [&] {
        std::string texts;
        for (const Handle<Hint>& each : Game.FindAll<Hint>())
            if (each->View->Alpha > 0) texts += each->Message->Text + " ";
        return texts;
    };
    Wait(0.1);
    EXPECT_EQ(visible(), "-20 Miss ");
    Wait(0.2);
    EXPECT_EQ(visible(), "-20 -30 Miss ");
    other.Destroy();  // its hint must end without an error
    Wait(1.2);
    EXPECT_EQ(visible(), "");
}

TEST_F(Hints, HintsOfAnObjectNearTheTopEndBelowTheHeader) {
    const Handle<SceneObject> eye = CreateObject("Eye");
    eye->Tag = "MainCamera";
    eye->Add<Camera>();
    SceneObject& plate = Make<Widget>([](Widget& made) { made.Width = 800, made.Height = 64; }).Object();
    plate.SetPosition({0, 300, 0});
    plate.Add<Header>();
    SceneObject& soldier = *CreateObject("Soldier");
    soldier.SetPosition({0, 1.5f, 5});
    for (int i = 0; i < 5; ++i) HintController::ShowHint(soldier, "-10", {}, 3);
    const std::vector<Handle<Hint>> hints = Game.FindAll<Hint>();
    for (int frame = 0; frame < 40; ++frame) {
        Step(0.05);
        for (const Handle<Hint>& each : hints) EXPECT_LT(each->Object().World().Position.y, 300 - 32);
    }
    EXPECT_GT(glm::distance(hints[3]->ShiftedPosition(), hints[4]->ShiftedPosition()), 0.15f);
}

TEST_F(Hints, HintsOfOneObjectDoNotOverlap) {
    SceneObject& soldier = *CreateObject("Soldier");
    for (int i = 0; i < 5; ++i) HintController::ShowHint(soldier, "-10", {}, 3);
    const std::vector<Handle<Hint>> hints = Game.FindAll<Hint>();
    for (std::size_t i = 1; i < hints.size(); ++i)
        for (std::size_t other = 0; other < i; ++other)
            EXPECT_GT(glm::distance(hints[i]->ShiftedPosition(), hints[other]->ShiftedPosition()), 0.15f);
}

TEST_F(Hints, HintsOfNeighboursDoNotOverlap) {
    for (const char* name : {"Soldier", "Neighbour"})
        HintController::ShowHint(*CreateObject(name), "-10", {}, 3);
    const std::vector<Handle<Hint>> hints = Game.FindAll<Hint>();
    EXPECT_GT(glm::distance(hints[0]->ShiftedPosition(), hints[1]->ShiftedPosition()), 0.15f);
}

}  // namespace
}  // namespace kestrova::ui

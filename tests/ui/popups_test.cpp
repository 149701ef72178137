#include "tests/engine/ui_fixture.h"
#include "tests/temp_folder.h"
#include "engine/templates/register_component.h"
#include "platform/platform.h"
#include "ui/popups/common_popup_manager.h"
#include "ui/popups/dialogs.h"
#include "ui/popups/popup_confirm.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"

namespace kestrova::ui {

struct FirstPopup : Popup {
    COMPONENT(FirstPopup, Popup)
};
struct SecondPopup : Popup {
    COMPONENT(SecondPopup, Popup)
};
struct UnknownPopup : Popup {};
/// A screen that keeps the back key, like a running battle.
struct LockedScreen : MenuScreen {
    COMPONENT(LockedScreen, MenuScreen)
    bool IsLocked = true;
    bool TakeBackKey() override { return IsLocked; }
};
REGISTER_COMPONENT(LockedScreen)
REGISTER_COMPONENT(FirstPopup)
REGISTER_COMPONENT(SecondPopup)

namespace {

class Popups : public UiTest {
protected:
    template <class T>
    Handle<T> Add(SceneObject& parent) {
        const Handle<SceneObject> object = Template{"popup"}.Create(parent);
        return object->Add<T>([&](T& popup) { popup.View = object->FindChild("View"); });
    }
    /// Creates a scene with two popups.
    void Open() {
        const Handle<SceneObject> scene = CreateObject("Popups", Root);
        scene->SetActive(false);
        const Handle<SceneObject> fade = Template{"popup_fade"}.Create(scene);
        First = Add<FirstPopup>(*scene);
        Second = Add<SecondPopup>(*scene);
        scene->Add<PopupManager>([&](PopupManager& manager) { manager.FadePanel = fade->Get<Panel>(); });
        scene->SetActive(true);
        Fade = fade->Get<Panel>();
        Step();
    }
    static int DepthOf(const Popup& popup) { return popup.View->Get<Panel>()->Depth; }

    Handle<FirstPopup> First;
    Handle<SecondPopup> Second;
    Handle<Panel> Fade;
};

TEST_F(Popups, EachNewOneLiesAboveAndDimsTheOthers) {
    Open();
    First->Show();
    EXPECT_EQ(DepthOf(*First), 20);
    EXPECT_EQ(Fade->Depth, 19);
    Second->Show();
    EXPECT_EQ(DepthOf(*Second), 30);
    EXPECT_EQ(Fade->Depth, 29);
    First->Show();  // a covered popup moves to the top, and its old depth stays unused
    EXPECT_EQ(DepthOf(*First), 40);
    EXPECT_EQ(DepthOf(*Second), 30);
    Second->Hide();
    EXPECT_EQ(Fade->Depth, 39);
    First->Hide();
    EXPECT_FALSE(Fade->Object().IsActive());
    EXPECT_EQ(DepthOf(*First), 0);
    EXPECT_FALSE(PopupManager::IsActiveAtLeastOne());
}

TEST_F(Popups, ATapBesideAPopupClosesItIfAllowed) {
    Open();
    First->Show();
    First->CanBeHiddenByFadePanel = false;
    Step(0.5);
    Hand.Tap(ToWindowPixels({-600, 300}));
    EXPECT_TRUE(First->IsActive());
    First->CanBeHiddenByFadePanel = true;
    Hand.Tap(ToWindowPixels({0, 0}));
    EXPECT_TRUE(First->IsActive()) << "that was the window";
    Hand.Tap(ToWindowPixels({-600, 300}));
    EXPECT_FALSE(First->IsActive());
}

TEST_F(Popups, ADoubleTapDoesNotCloseThePopupThatItOpened) {
    Open();
    First->Show();
    const glm::vec2 beside = ToWindowPixels({-600, 300});
    Hand.Tap(beside);
    EXPECT_TRUE(First->IsActive());
    Step(0.5);
    Hand.Tap(beside);
    EXPECT_FALSE(First->IsActive());
    First->Show();
    Hand.Tap(beside);
    EXPECT_TRUE(First->IsActive()) << "each time";
}

TEST_F(Popups, ATapBesideAPopupThatHasJustOpenedDoesNotCloseIt) {
    Open();
    Step(1);
    First->Show();
    Second->Show();
    const glm::vec2 beside = ToWindowPixels({-600, 300});
    Hand.Tap(beside);
    EXPECT_TRUE(Second->IsActive()) << "the tap was meant for the screen";
    Step(0.5);
    for (int tap = 0; tap < 2; ++tap) Hand.Tap(beside);
    EXPECT_FALSE(Second->IsActive());
    EXPECT_TRUE(First->IsActive()) << "the double tap closes only one";
}

TEST_F(Popups, QueuedPopupsOpenOneByOneByPriority) {
    Open();
    PopupManager::QueuePopup(10, *First);
    PopupManager::QueuePopup(99, *Second);
    PopupManager::QueuePopup(99, *First);  // dropped: this popup is in the queue already
    Step();
    EXPECT_TRUE(Second->IsActive());
    EXPECT_FALSE(First->IsActive());
    Second->Hide();
    EXPECT_TRUE(First->IsActive());
    First->Hide();
    EXPECT_FALSE(PopupManager::IsActiveAtLeastOne());
}

TEST_F(Popups, APopupIsCreatedWhenItIsFirstUsed) {
    Open();
    SceneObject& all = PopupManager::Instance()->Object();
    const int before = all.ChildCount();
    EXPECT_FALSE(PopupManager::IsPopupActive<PopupConfirm>());
    EXPECT_EQ(all.ChildCount(), before) << "a look makes nothing";
    First->Show();
    ShowPopup<PopupConfirm>([](PopupConfirm& popup) { popup.Message->Text = "Really?"; });
    EXPECT_TRUE(PopupManager::IsPopupActive<PopupConfirm>());
    const auto popup = PopupManager::GetPopup<PopupConfirm>();
    EXPECT_EQ(all.ChildCount(), before + 1);
    EXPECT_EQ(DepthOf(*popup), 30);
    EXPECT_EQ(popup->Message->Text, "Really?");
    PopupManager::HideActivePopups();
    EXPECT_FALSE(popup->IsActive());
    EXPECT_THROW(PopupManager::GetPopup<UnknownPopup>(), InvalidOperationError);
}

/// The dialogs that every scene has.
class Dialogs : public UiTest {
protected:
    Dialogs() { Step(); }
    static void Tap(const Button& button) { button.Click.Raise(); }
    Answer Keep() {
        return [this](DialogResult result) { Results.push_back(result); };
    }
    TempFolder Folder;
    Platform ThisPlatform{Folder.Path};
    Handle<SceneObject> Manager = Template{"popup_manager"}.Create(Root);
    std::vector<DialogResult> Results;
};

TEST_F(Dialogs, OnlyTheButtonMeansYes) {
    const auto popup = PopupManager::GetPopup<PopupConfirm>();
    ShowActionConfirmationDialog({.Title = "Dismiss", .Message = "Really?", .ButtonText = "Yes"}, Keep());
    EXPECT_EQ(popup->Message->Text, "Really?");
    Tap(*popup->CloseButton);
    EXPECT_EQ(Results, std::vector{DialogResult::No});
    ShowActionConfirmationDialog({.Title = "Dismiss", .ButtonText = "Yes"}, Keep());
    Tap(*popup->YesButton);
    EXPECT_EQ(Results, (std::vector{DialogResult::No, DialogResult::Yes}));
    ShowActionConfirmationDialog({.Title = "Nothing to agree to"}, Keep());
    EXPECT_FALSE(popup->YesButton->Object().IsActive());
}

TEST_F(Dialogs, AReplacedQuestionIsAnsweredWithNo) {
    ShowActionConfirmationDialog({.Title = "Sell", .ButtonText = "Sell"}, Keep());
    ShowMessage("News", "Your payment is through.", "GoldCoin");
    EXPECT_EQ(Results, std::vector{DialogResult::No});
    const auto popup = PopupManager::GetPopup<PopupConfirm>();
    EXPECT_TRUE(popup->IsActive());
    EXPECT_EQ(popup->Caption->Text, "News");
    Tap(*popup->YesButton);
    EXPECT_EQ(Results.size(), 1u) << "that was an OK to the news";

    int cancelled = 0;
    ShowOptions("Whose army?", "Choose", {}, {}, [&] { ++cancelled; });
    ShowOptions("Give up?", "Choose", {}, {}, {});
    EXPECT_EQ(cancelled, 1);
    EXPECT_TRUE(PopupManager::IsPopupActive<PopupOptionSelection>());
}

TEST_F(Dialogs, AMessageIsShownEvenIfTheReplacedQuestionAsksAgain) {
    const std::function<void()> insist = [&] {
        ShowActionConfirmationDialog({.Title = "Sure?"}, [&](DialogResult) { insist(); });
    };
    insist();
    ShowMessage("News", "Your payment is through.", "GoldCoin");
    const auto popup = PopupManager::GetPopup<PopupConfirm>();
    EXPECT_EQ(popup->Caption->Text, "News");
    Tap(*popup->YesButton);
    EXPECT_FALSE(popup->IsActive());

    const std::function<void()> insistOnOne = [&] { ShowOptions("Which?", "", {}, {}, insistOnOne); };
    insistOnOne();
    ShowOptions("Give up?", "", {}, {}, {});
    const auto options = PopupManager::GetPopup<PopupOptionSelection>();
    EXPECT_EQ(options->Caption->Text, "Give up?");
    options->Hide();
    EXPECT_FALSE(options->IsActive());
}

TEST_F(Dialogs, WhatComesWhileAMessageIsReadWaitsUntilItIsClosed) {
    const auto popup = PopupManager::GetPopup<PopupConfirm>();
    int read = 0;
    ShowMessage("Paid", "Paid and delivered", "GoldCoin");
    ShowMessage("Restored", "Nothing was missing", "GoldCoin", [&] { ++read; });
    ShowPriceConfirmationDialog({.Title = "Sell"}, {}, Keep());
    ShowMessage("Late", "The store is slow", "GoldCoin");
    std::string titles;
    for (Step(); popup->IsActive(); Step()) {
        titles += popup->Caption->Text + " ";
        EXPECT_EQ(read, titles == "Paid " || titles == "Paid Restored " ? 0 : 1);
        Tap(*popup->CloseButton);
    }
    EXPECT_EQ(titles, "Paid Restored Sell Late ");
    EXPECT_EQ(Results, std::vector{DialogResult::No});
}

TEST_F(Dialogs, NewsThatWaitBehindAMessageOutliveTheScene) {
    Template{"common_popup_manager"}.Create<CommonPopupManager>();
    ShowMessage("Paid", "Paid and delivered", "GoldCoin", [&] { Manager->Destroy(); });
    ShowMessage("Late", "The store is slow", "GoldCoin");
    ShowActionConfirmationDialog({.Title = "Sell"}, Keep());
    Tap(*PopupManager::GetPopup<PopupConfirm>()->YesButton);
    Step();
    Template{"popup_manager"}.Create(Root);
    Step();
    const auto popup = PopupManager::GetPopup<PopupConfirm>();
    EXPECT_TRUE(popup->IsActive());
    EXPECT_EQ(popup->Caption->Text, "Late");
    popup->Hide();
    Step();
    EXPECT_FALSE(popup->IsActive()) << "what needs an answer ends with its scene";
}

TEST_F(Dialogs, DropQuestionsKeepsMessagesAndTheirNextSteps) {
    Template{"common_popup_manager"}.Create<CommonPopupManager>();
    const auto popup = PopupManager::GetPopup<PopupConfirm>();
    ShowActionConfirmationDialog({.Title = "Sell"}, Keep());
    PopupConfirm::DropQuestions();
    EXPECT_EQ(Results, std::vector{DialogResult::No});
    int read = 0;
    ShowMessage("Paid", "Paid and delivered", "GoldCoin");
    ShowMessage("Linked", "Your account is linked", "AccountSign", [&] { ++read; });
    ShowActionConfirmationDialog({.Title = "Sell"}, Keep());
    PopupConfirm::DropQuestions();
    std::string titles;
    for (Step(); popup->IsActive(); Step()) {
        titles += popup->Caption->Text + " ";
        Tap(*popup->YesButton);
    }
    EXPECT_EQ(titles, "Paid Linked ");
    EXPECT_EQ(read, 1);
    EXPECT_EQ(Results.size(), 1u);
}

TEST_F(Dialogs, ATapOnALinkInTheTextOpensIt) {
    std::string opened;
    ThisPlatform.OpenLink = [&](const std::string& address) { return !(opened = address).empty(); };
    const auto popup = PopupManager::GetPopup<PopupConfirm>();
    ShowActionConfirmationDialog({.Message = "[url=https://news.example]The new season[/url]"}, Keep());
    Step(0.5);
    const glm::vec2 middle = popup->Message->Object().World().Position;
    Hand.Tap(ToWindowPixels(middle - glm::vec2(popup->Message->Width / 2 - 20, 0)));
    EXPECT_EQ(opened, "https://news.example");
    EXPECT_TRUE(popup->IsActive());
}

TEST_F(Dialogs, TheWordMustBeTypedExactly) {
    const auto popup = PopupManager::GetPopup<PopupConfirmWithCaptcha>();
    ShowActionConfirmationDialogWithCaptcha({.Title = "Reset", .ButtonText = "Reset"}, "RESET", Keep());
    popup->CaptchaInput->Value = "reset";
    Tap(*popup->YesButton);
    EXPECT_TRUE(popup->IsActive());
    EXPECT_TRUE(popup->WrongWord->Object().IsActive());
    popup->CaptchaInput->Value = "RESET";
    Tap(*popup->YesButton);
    EXPECT_EQ(Results, std::vector{DialogResult::Yes});
}

TEST_F(Dialogs, ChoosingAnOptionDoesNotCallCancel) {
    std::string story;
    const auto show = [&] {
        ShowOptions("Whose army?", "Choose", {.Shorthand = "Wolves", .Action = [&] { story += "wolves "; }},
                    {.Shorthand = "Bears", .Action = [&] { story += "bears "; }},
                    [&] { story += "cancel "; });
    };
    const auto popup = PopupManager::GetPopup<PopupOptionSelection>();
    show();
    Tap(*popup->Options.at(1));
    show();
    popup->Hide();
    EXPECT_EQ(story, "bears cancel ");
}

/// Cancelling the choice between two armies, for example, logs out of the social network.
TEST_F(Dialogs, ATapBesideAQuestionDoesNotCancelItIfThatChangesAnything) {
    int cancelled = 0;
    const auto popup = PopupManager::GetPopup<PopupOptionSelection>();
    const auto tapBeside = [&] {
        Step(0.5);
        Hand.Tap(ToWindowPixels({-600, 300}));
        return !popup->IsActive();
    };
    ShowOptions("Whose army?", "Choose", {}, {}, [&] { ++cancelled; });
    EXPECT_FALSE(tapBeside());
    Tap(*popup->CloseButton);
    EXPECT_EQ(cancelled, 1);
    ShowOptions("Watch it again?", "Choose", {}, {}, {});
    EXPECT_TRUE(tapBeside());
}

TEST_F(Dialogs, AnEnteredTextIsReportedOnce) {
    std::vector<std::string> texts;
    ShowInputPopup({.Title = "Name", .InitialText = "Wolves"},
                   [&](const std::string& text) { texts.push_back(text); });
    const auto popup = PopupManager::GetPopup<PopupInput>();
    EXPECT_EQ(popup->Input->Value, "Wolves");
    popup->Input->Value = "Bears";
    Tap(*popup->SubmitButton);
    popup->Hide();
    EXPECT_EQ(texts, Lines{"Bears"});
}

class CommonPopups : public UiTest {
protected:
    static void Tap(const Button& button) { button.Click.Raise(); }
    void PressBack() {
        Input::QueueEvent({.What = InputEvent::Kind::Back});
        Step();
    }
    TempFolder Folder;
    Platform ThisPlatform{Folder.Path};
    Handle<CommonPopupManager> Common = Template{"common_popup_manager"}.Create<CommonPopupManager>();
};

TEST_F(CommonPopups, AMessageReportsItsEndOnce) {
    int closed = 0;
    Common->ShowNotice({.Title = "T", .Message = "M", .ButtonText = "B", .OnClose = [&] { ++closed; }});
    EXPECT_EQ(Common->Notification->Message->Text, "M");
    EXPECT_EQ(Common->Notification->Caption->Text, "T");
    Tap(*Common->Notification->AcceptButton);
    Common->Notification->Hide();
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(Common->IsActiveAtLeastOne());
}

/// Without a network, the button closes the notice, which opens again at once.
TEST_F(CommonPopups, ANoticeShakesSoThatThePlayerSeesItOpenAgain) {
    const std::function<void()> tryAgain = [&] { Common->ShowNoConnectionPopup(tryAgain); };
    tryAgain();
    const auto distance = [&] { return std::abs(Common->Notification->View->Local().Position.x); };
    Step(1);
    EXPECT_EQ(distance(), 0);
    Tap(*Common->Notification->AcceptButton);
    Step(0.02);
    EXPECT_GT(distance(), 3);
    Step(1);
    EXPECT_EQ(distance(), 0);
}

TEST_F(CommonPopups, AWindowIsAsHighAsItsText) {
    const auto heightFor = [&](int lines) {
        std::string message = "One line";
        for (int i = 1; i < lines; ++i) message += "\nanother";
        Common->ShowNotice({.Title = "T", .Message = message, .ButtonText = "B"});
        Step();
        return Common->Notification->View->FindChild("Window")->Get<Widget>()->Height;
    };
    EXPECT_EQ(heightFor(1), 352);
    EXPECT_GT(heightFor(12), 352);
    EXPECT_EQ(heightFor(2), 352);
}

TEST_F(CommonPopups, AWindowWithALongTextFitsOnEveryScreen) {
    std::string message;
    for (int i = 0; i < 250; ++i) message += "Soldier, ";  // 2250 letters
    for (const glm::vec2 screen : {glm::vec2(1280, 720), {1024, 768}, {1600, 720}}) {
        Screen.SetScreen(screen);
        Common->ShowNotice({.Title = "T", .Message = message, .ButtonText = "B"});
        Step();
        const auto window = Common->Notification->View->FindChild("Window")->Get<Widget>();
        EXPECT_LE(window->Height, Screen.SafeArea().Size().y);
        EXPECT_GE(Common->Notification->Message->Size, 14);
        EXPECT_GE(window->Width, 1000) << "the window becomes wider before the letters become smaller";
        Common->Notification->Hide();
        for (const std::string& endless : {std::string(20'000, 'W'), std::string(300, '\n') + "end"}) {
            Common->ShowNotice({.Title = "T", .Message = endless, .ButtonText = "B"});
            Step();
            EXPECT_LE(window->Height, Screen.SafeArea().Size().y);
            Common->Notification->Hide();
        }
    }
    Common->ShowNotice({.Title = "T", .Message = "short", .ButtonText = "B"});
    Step();
    EXPECT_EQ(Common->Notification->Message->Size, 24);
}

TEST_F(CommonPopups, TheMessageAboutANewVersionCannotBeClosed) {
    int opened = 0;
    Common->ShowNotice({.Title = "T", .OnClose = [&] { ++opened; }, .StaysOpen = true});
    Step();
    Tap(*Common->Notification->AcceptButton);
    Tap(*Common->Notification->AcceptButton);
    PressBack();
    Hand.Tap(ToWindowPixels({-600, 300}));
    EXPECT_EQ(opened, 2);
    EXPECT_TRUE(Common->Notification->IsActive());
}

TEST_F(CommonPopups, OnlyTheButtonGivesConsent) {
    bool isAccepted = false;
    Common->ShowGDPRConsent([&] { isAccepted = true; });
    Step();
    Common->CloseActivePopups();
    PressBack();
    Hand.Tap(ToWindowPixels({-600, 300}));
    EXPECT_TRUE(Common->GDPR->IsActive());
    EXPECT_FALSE(isAccepted);
    Tap(*Common->GDPR->AcceptButton);
    EXPECT_TRUE(isAccepted);
    EXPECT_FALSE(Common->GDPR->IsActive());
}

TEST_F(CommonPopups, TheBackKeyResumesTheGameClosesMessagesAndAsksToQuit) {
    Common->ShowPopupResumeGame();
    Common->ShowNotice({.Title = "T"});
    EXPECT_EQ(GameClock().Scale, 0);
    PressBack();
    EXPECT_EQ(GameClock().Scale, 1);
    EXPECT_TRUE(Common->Notification->IsActive());
    PressBack();
    EXPECT_FALSE(Common->Notification->IsActive());
    PressBack();
    EXPECT_FALSE(Common->ApplicationQuit->IsActive()) << "in a story it would only disturb";
    CreateObject("Screens", Root)->Add<MenuScreensController>();
    PressBack();
    EXPECT_TRUE(Common->ApplicationQuit->IsActive());
    bool hasQuit = false;
    ThisPlatform.Quit = [&] { hasQuit = true; };
    Tap(*Common->ApplicationQuit->YesButton);
    EXPECT_TRUE(hasQuit);
}

TEST_F(CommonPopups, AFingerResumesTheGame) {
    Common->ShowPopupResumeGame();
    Step(0.5);
    Step(0.5);
    Hand.Tap(ToWindowPixels(Common->ResumeGame->AcceptButton->Object().World().Position));
    EXPECT_FALSE(Common->ResumeGame->IsActive());
    EXPECT_EQ(GameClock().Scale, 1);
}

TEST_F(CommonPopups, TheBackKeyReachesMessagesThenTheScreenThenItsPopups) {
    const Handle<SceneObject> scene = CreateObject("Scene", Root);
    const Handle<SceneObject> object = CreateObject("Screen", scene);
    LockedScreen& screen =
        object->Add<LockedScreen>([&](auto& made) { made.Root = CreateObject("Root", object); });
    scene->Add<MenuScreensController>();
    MenuScreensController::ShowScreen(screen);
    Template{"popup_manager"}.Create(Root);
    ShowPopup<PopupConfirm>();
    Common->ShowNotice({.Title = "No connection"});
    PressBack();
    EXPECT_FALSE(Common->Notification->IsActive()) << "notices lie above all";
    PressBack();
    EXPECT_TRUE(PopupManager::IsPopupActive<PopupConfirm>());
    screen.IsLocked = false;
    PressBack();
    EXPECT_FALSE(PopupManager::IsPopupActive<PopupConfirm>());
}

}  // namespace
}  // namespace kestrova::ui

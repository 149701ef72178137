#include "platform/emulated.h"
#include "startup/game_opening.h"
#include "tests/startup/startup_fixture.h"
#include "ui/popups/dialogs.h"
#include "ui/popups/popup_confirm.h"
#include "ui/popups/popup_manager.h"
#include "ui/text/loc.h"

#include <sys/wait.h>
#include <unistd.h>

namespace kestrova::startup {
namespace {

using local_server::FaultKind;
using ui::PopupManager;

/// A player in the base who also has an account in a social network.
class SocialAccountEndToEnd : public StartupTest {
protected:
    using StartupTest::StartupTest;
    void Enter() {
        Open();
        ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
        Http->RequestLog.clear();
    }
    static social::SocialNetworkAuthorizationController& Facebook() {
        return GameContext::Get<AuthorizationController>().Social(SocialNetworkName::Facebook);
    }
    bool LogsIn(const std::string& network) {
        ThisPlatform.SocialNetwork(network).LogIn([](const std::string&) {});
        return RunsUntil([&] { return ThisPlatform.SocialNetwork(network).IsLoggedIn(); });
    }
    static bool IsAskedWhichArmy() {
        return PopupManager::Instance() && PopupManager::IsPopupActive<ui::PopupOptionSelection>();
    }

    static constexpr const char* FacebookConnect = "POST /api/account/facebook/connect";
    static constexpr const char* FacebookLogin = "POST /api/account/facebook/login";
    static constexpr const char* GoogleConnect = "POST /api/account/google/connect";
    static constexpr const char* GoogleRelink = "POST /api/account/google/relink";
};

TEST_F(SocialAccountEndToEnd, AfterConnectingTheNetworkLogsInToTheSameArmy) {
    Enter();
    const std::string id = model::ThePlayer().Id();
    Facebook().Connect();
    EXPECT_TRUE(GameContext::Get<AuthorizationController>().IsAuthorizationInProgress());
    ASSERT_TRUE(RunsUntil(
        [&] { return RequestCount(FacebookConnect) == 1 && !Facebook().IsAuthorizationInProgress(); }));
    GameContext::Get<model::IGame>().RefreshState();
    ASSERT_TRUE(RunsUntil(
        [&] { return RequestCount(FacebookLogin) == 1 && !Facebook().IsAuthorizationInProgress(); }));
    EXPECT_EQ(RequestCount(Login), 0);
    EXPECT_EQ(model::ThePlayer().Id(), id);
}

TEST_F(SocialAccountEndToEnd, ThePlayerChoosesBetweenTwoArmies) {
    Enter();
    ASSERT_TRUE(LogsIn("VK"));
    ThisPlatform.Kind = PlatformKind::Android;
    ASSERT_TRUE(LogsIn("GooglePlay"));
    ThisPlatform.GooglePlay().Kit.LogOut();  // as after a silent login that has failed
    Server.AddFault({.Match = FacebookConnect, .Kind = FaultKind::Code, .Value = 54, .Times = 2});
    Facebook().Connect();
    const auto choice = PopupManager::GetPopup<ui::PopupOptionSelection>();
    ASSERT_TRUE(Shows(*choice));

    // Keeps this device's army: this needs a typed word, and closing that popup returns to the choice.
    Tap(*choice->Options.at(0));
    const auto word = PopupManager::GetPopup<ui::PopupConfirmWithCaptcha>();
    ASSERT_TRUE(word->IsActive());
    Tap(*word->CloseButton);
    ASSERT_TRUE(choice->IsActive());

    Tap(*choice->Options.at(1));  // takes the other army: starts again, logged in to this network only
    EXPECT_FALSE(ThisPlatform.SocialNetwork("VK").IsLoggedIn());
    EXPECT_TRUE(ThisPlatform.SocialNetwork("Facebook").IsLoggedIn());
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(FacebookLogin) == 1; }));
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_EQ(RequestCount("POST /api/account/google/login"), 0) << "this could load a third army";
}

/// Otherwise each start would load one of two armies.
TEST_F(SocialAccountEndToEnd, AConnectionLogsOutOfNetworksWhoseSilentLoginHasFailed) {
    Enter();
    ThisPlatform.Kind = PlatformKind::Android;
    ASSERT_TRUE(LogsIn("GooglePlay"));
    ThisPlatform.GooglePlay().Kit.LogOut();  // as after a silent login that has failed
    Facebook().Connect();
    ASSERT_TRUE(RunsUntil(
        [&] { return RequestCount(FacebookConnect) == 1 && !Facebook().IsAuthorizationInProgress(); }));
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_EQ(RequestCount(FacebookLogin), 1);
    EXPECT_FALSE(ThisPlatform.GooglePlay().IsLoggedIn());
}

/// Without a choice, the player might lose the way back to the device's own army.
TEST_F(SocialAccountEndToEnd, NoOtherArmyIsOpenedBeforeThePlayerHasChosen) {
    Enter();
    Server.AddFault({.Match = FacebookConnect, .Kind = FaultKind::Code, .Value = 54});
    Facebook().Connect();
    ASSERT_TRUE(Shows(*PopupManager::GetPopup<ui::PopupOptionSelection>()));
    ASSERT_TRUE(LogsInAgain());
    EXPECT_EQ(RequestCount(Login), 1);
    Game.LoadScene("Start");  // restarts the game instead of choosing
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(Login) == 2; }));
    EXPECT_EQ(RequestCount(FacebookLogin), 0);
}

/// Otherwise the player of a new phone would lose the army of his Google account.
TEST_F(SocialAccountEndToEnd, OnlyThePlayerEndsTheQuestionWhichArmyToKeep) {
    ThisPlatform.Kind = PlatformKind::Android;
    Server.AddFault({.Match = GoogleConnect, .Kind = FaultKind::Code, .Value = 54, .Times = 5});
    Open();
    ASSERT_TRUE(RunsUntil(IsAskedWhichArmy));
    EXPECT_EQ(Game.SceneName(), "Registration");
    const std::pair<const char*, std::function<void()>> interruptions[] = {
        {"a login after a pause", [] { GameContext::Get<model::IGame>().RefreshState(); }},
        {"a return to the start", [] { GameContext::Get<model::IGame>().ReturnToStart(); }},
        {"the end of the game", [this] { Open(); }}};
    for (const auto& [name, interrupt] : interruptions) {
        SCOPED_TRACE(name);
        interrupt();
        ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
        ASSERT_TRUE(RunsUntil(IsAskedWhichArmy));
        EXPECT_TRUE(ThisPlatform.SocialNetwork("GooglePlay").IsLoggedIn());
    }
    Input::QueueEvent({.What = InputEvent::Kind::Back});
    Step();
    EXPECT_FALSE(IsAskedWhichArmy());
    EXPECT_FALSE(ThisPlatform.SocialNetwork("GooglePlay").IsLoggedIn());
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_FALSE(RunsUntil(IsAskedWhichArmy));
}

TEST_F(SocialAccountEndToEnd, TheChoiceBetweenTwoArmiesIsNotRepeatedIfItOpensWhileTheBaseLoads) {
    Enter();
    Server.AddFault({.Match = FacebookConnect, .Kind = FaultKind::Code, .Value = 54, .Times = 2});
    Http->Delay = 0.5;  // until the new base exists, but before its loading screen closes
    Facebook().Connect();
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(FacebookConnect) == 1; }));
    GameContext::Get<startup::Game>().LoadScene(SceneName::MilitaryBase);
    for (int i = 0; i < 100; ++i) Step(0.05);
    EXPECT_TRUE(PopupManager::IsPopupActive<ui::PopupOptionSelection>());
    EXPECT_EQ(RequestCount(FacebookConnect), 1);
    EXPECT_TRUE(ThisPlatform.SocialNetwork("Facebook").IsLoggedIn());
}

/// Between two scenes there are no popups, so the question which army to keep would be lost.
TEST_F(SocialAccountEndToEnd, AConnectionInterruptedDuringAChangeOfSceneGoesOnInTheBase) {
    Enter();
    Server.AddFault({.Match = FacebookConnect, .Kind = FaultKind::Status, .Value = 401});
    Server.AddFault({.Match = FacebookConnect, .Kind = FaultKind::Code, .Value = 54});
    Http->Delay = 0.5;
    Facebook().Connect();
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(Login) == 1; }));
    Game.LoadScene("Empty");
    EXPECT_FALSE(RunsUntil([&] { return RequestCount(FacebookConnect) > 1; }));
    EXPECT_TRUE(Facebook().IsInterrupted());
    GameContext::Get<startup::Game>().LoadScene(SceneName::MilitaryBase);
    EXPECT_TRUE(RunsUntil(IsAskedWhichArmy));
}

/// The lessons of a new player keep him from the settings, where he could connect the account again.
TEST_F(SocialAccountEndToEnd, ServerErrorsOnlyDelayTheChoiceBetweenTwoArmies) {
    ThisPlatform.Kind = PlatformKind::Android;
    Server.AddFault({.Match = GoogleConnect, .Kind = FaultKind::Status, .Value = 500});
    Server.AddFault({.Match = GoogleConnect, .Kind = FaultKind::Code, .Value = 54, .Times = 5});
    Server.AddFault({.Match = GoogleRelink, .Kind = FaultKind::Status, .Value = 401});
    Open();
    ASSERT_TRUE(ConfirmsMessagesUntil(IsAskedWhichArmy));
    EXPECT_EQ(Game.SceneName(), "MilitaryBase");
    Server.AddFault({.Match = GoogleConnect, .Kind = FaultKind::Status, .Value = 401});
    Open();  // a restart
    Step(1);
    ASSERT_TRUE(ConfirmsMessagesUntil(IsAskedWhichArmy));
    Tap(*PopupManager::GetPopup<ui::PopupOptionSelection>()->Options.at(0));
    const auto word = PopupManager::GetPopup<ui::PopupConfirmWithCaptcha>();
    word->CaptchaInput->Value = ui::Loc::GetTranslation("PopupConfirm", "ConfirmationKey");
    Tap(*word->YesButton);
    EXPECT_FALSE(IsAskedWhichArmy());
    ASSERT_TRUE(ConfirmsMessagesUntil(IsAskedWhichArmy));
    EXPECT_EQ(RequestCount(GoogleRelink), 1);
}

/// The game itself repeats the connection once. Then it logs out of the network, so that the player can try again.
TEST_F(SocialAccountEndToEnd, AConnectionFailedByAnExpiredSessionCanBeRepeated) {
    Enter();
    Server.AddFault({.Match = FacebookConnect, .Kind = FaultKind::Status, .Value = 401, .Times = 2});
    const auto gold = [] { return model::ThePlayer().Resources.Money().Real; };
    const int before = gold();
    Facebook().Connect();
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(Login) == 2; }));
    ASSERT_TRUE(ConfirmsMessagesUntil());
    EXPECT_EQ(RequestCount(FacebookConnect), 2);
    EXPECT_FALSE(ThisPlatform.SocialNetwork("Facebook").IsLoggedIn());
    Server.AddFault({.Match = FacebookConnect, .Kind = FaultKind::Status, .Value = 401});
    Facebook().Connect();
    EXPECT_TRUE(RunsUntil([&] { return gold() > before; }));
}

TEST_F(SocialAccountEndToEnd, AnInvalidNetworkLoginIsExplainedAndLoggedOut) {
    Enter();
    Server.AddFault({.Match = FacebookConnect, .Kind = FaultKind::Code, .Value = 53});
    Facebook().Connect();
    const auto message = PopupManager::GetPopup<ui::PopupConfirm>();
    ASSERT_TRUE(Shows(*message));
    Tap(*message->YesButton);
    EXPECT_FALSE(ThisPlatform.SocialNetwork("Facebook").IsLoggedIn());
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(Login) == 1; }));
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
}

TEST_F(SocialAccountEndToEnd, AFailingNetworkDoesNotKeepThePlayerOutOfTheGame) {
    Enter();
    ASSERT_TRUE(LogsIn("Facebook"));
    GameContext::Get<model::IGame>().RefreshState();
    ThisPlatform.SocialNetwork("Facebook").LogOut();  // makes its next answer an error
    const auto message = PopupManager::GetPopup<ui::PopupConfirm>();
    ASSERT_TRUE(Shows(*message));
    EXPECT_FALSE(ui::ProgressHUD::Instance()->IsInputBlocked());
    Tap(*message->YesButton);
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(Login) == 1; }));
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
}

TEST_F(SocialAccountEndToEnd, TheNetworksOfAnIPhoneCanBeConnected) {
    Enter();
    ThisPlatform.Kind = PlatformKind::IPhone;
    using enum SocialNetworkName;
    for (const auto& [network, login] : {std::pair(GameCenter, "POST /api/account/gamecenter/login"),
                                         std::pair(AppleSignIn, "POST /api/account/google/login")}) {
        auto& account = GameContext::Get<AuthorizationController>().Social(network);
        int connections = 0;
        const Connection link = account.ConnectSuccessful.Connect([&](const auto&) { ++connections; });
        account.Connect();
        EXPECT_TRUE(RunsUntil([&] { return connections == 1; }));
        GameContext::Get<model::IGame>().RefreshState();
        EXPECT_TRUE(
            RunsUntil([&] { return RequestCount(login) == 1 && !account.IsAuthorizationInProgress(); }));
        EXPECT_TRUE(model::ThePlayer().SocialConnections.IsExists(network));
        account.Logout();
    }
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
}

TEST_F(SocialAccountEndToEnd, LoggingOutOfGooglePlayDuringAPauseRestartsTheGame) {
    Enter();
    ThisPlatform.Kind = PlatformKind::Android;
    ASSERT_TRUE(LogsIn("GooglePlay"));
    Game.FocusChanged.Raise(false);
    ThisPlatform.SocialNetwork("GooglePlay").LogOut();
    Game.FocusChanged.Raise(true);
    EXPECT_TRUE(RunsUntil([&] { return RequestCount(Login) == 1; }));
}

TEST_F(SocialAccountEndToEnd, AnAndroidPhoneConnectsGooglePlayAtTheRegistration) {
    ThisPlatform.Kind = PlatformKind::Android;
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_EQ(RequestCount("POST /api/account/google/connect"), 1);
}

TEST_F(SocialAccountEndToEnd, ANewPlayerWhoseGoogleLoginFailsReadsOneMessage) {
    ThisPlatform.Kind = PlatformKind::Android;
    Open();
    auto& google = ThisPlatform.SocialNetwork("GooglePlay");
    ASSERT_TRUE(RunsUntil([&] { return google.IsLoggedIn(); }));
    google.LogOut();  // makes its next answer an error
    const auto isAsked = [] {
        return PopupManager::Instance() && PopupManager::IsPopupActive<ui::PopupConfirm>();
    };
    ASSERT_TRUE(RunsUntil(isAsked));
    Tap(*PopupManager::GetPopup<ui::PopupConfirm>()->YesButton);
    EXPECT_FALSE(RunsUntil(isAsked));
    EXPECT_EQ(Game.SceneName(), "MilitaryBase");
    EXPECT_EQ(RequestCount(Discovery), 2) << "the game restarts once";
}

/// A run of the game on a new phone. The player's Google account already has another army.
struct NewPhone : SocialAccountEndToEnd {
    explicit NewPhone(const std::filesystem::path& data)
        : SocialAccountEndToEnd(local_server::StartPreset::Fresh, data) {
        ThisPlatform.Kind = PlatformKind::Android;
        Http->Delay = 0.2;
        Server.AddFault({.Match = GoogleConnect, .Kind = FaultKind::Code, .Value = 54});
        Open();
    }
    void TestBody() override {}

    bool IsRegistering() { return Game.SceneName() == "Registration"; }
    bool IsRegisteredWithoutAnswer() {
        return Server.Handle({.Verb = "GET", .Path = "/local/profile"}).Status == 200 &&
               !model::ThePlayer().IsLoggedIn();
    }
    bool IsInLoginWindow() { return IsRegistering() && model::ThePlayer().IsLoggedIn() && !IsInGooglePlay(); }
    bool IsInGooglePlay() { return ThisPlatform.GooglePlay().IsLoggedIn(); }
    bool IsConnecting() { return RequestCount(GoogleConnect) == 1; }
    bool IsAsked() { return IsAskedWhichArmy(); }

    /// Runs the game in a new process until the moment has come, then kills it, so that only files survive. False: the
    /// moment did not come.
    static bool IsKilled(bool (NewPhone::*moment)(), const std::filesystem::path& data) noexcept {
        const pid_t child = fork();
        if (child == 0) {
            NewPhone phone(data);
            _exit(phone.RunsUntil([&] { return (phone.*moment)(); }) ? 0 : 1);
        }
        int result = 1;
        waitpid(child, &result, 0);
        return result == 0;
    }
};

/// Otherwise each later start would show a beginner's army.
TEST(RegistrationEndToEnd, AfterAKillANewPhoneStillAsksWhichArmyToKeep) {
    for (const auto moment :
         {&NewPhone::IsRegistering, &NewPhone::IsRegisteredWithoutAnswer, &NewPhone::IsInLoginWindow,
          &NewPhone::IsInGooglePlay, &NewPhone::IsConnecting, &NewPhone::IsAsked}) {
        const TempFolder data;
        EXPECT_TRUE(NewPhone::IsKilled(moment, data.Path));
        EXPECT_TRUE(NewPhone::IsKilled(&NewPhone::IsAsked, data.Path));
    }
}

TEST_F(SocialAccountEndToEnd, ANewPlayerWhoClosesTheGoogleLoginIsNotAskedAgain) {
    ThisPlatform.Kind = PlatformKind::Android;
    constexpr double never = 1'000'000;  // seconds
    ThisPlatform.MakeGooglePlay = [&] {
        return platform::MakeEmulatedGooglePlay(*ThisPlatform.Preferences, "", never);
    };
    const auto isInLoginWindow = [] {
        const auto* const accounts = GameContext::Find<AuthorizationController>();
        return accounts && accounts->Social(SocialNetworkName::GooglePlay).IsAuthorizationInProgress();
    };
    Open();
    ASSERT_TRUE(RunsUntil(isInLoginWindow));
    Game.FocusChanged.Raise(false);
    Game.FocusChanged.Raise(true);
    const auto message = PopupManager::GetPopup<ui::PopupConfirm>();
    ASSERT_TRUE(Shows(*message));
    Tap(*message->YesButton);
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_FALSE(RunsUntil(isInLoginWindow));
}

/// Whatever happens to the Google account, a newly registered player must reach the base.
struct GoogleTroubleEndToEnd : SocialAccountEndToEnd, testing::WithParamInterface<local_server::Fault> {
    static void CloseWhatIsAsked() {
        if (Popups().Notification->IsActive()) Tap(*Popups().Notification->AcceptButton);
        if (!PopupManager::Instance()) return;
        const auto message = PopupManager::GetPopup<ui::PopupConfirm>();
        if (message->IsActive()) Tap(*message->YesButton);
        const auto choice = PopupManager::GetPopup<ui::PopupOptionSelection>();
        if (choice->IsActive()) choice->Hide();
    }
};
TEST_P(GoogleTroubleEndToEnd, DoesNotKeepANewPlayerOutOfTheBase) {
    ThisPlatform.Kind = PlatformKind::Android;
    local_server::Fault fault = GetParam();
    fault.Match = GoogleConnect;
    Server.AddFault(fault);
    Open();
    EXPECT_TRUE(RunsUntil([&] {
        CloseWhatIsAsked();
        return Game.SceneName() == "MilitaryBase" && !ui::LoadingScreen::Instance()->IsVisible();
    })) << Game.SceneName();
    EXPECT_FALSE(RunsUntil([] { return ui::ProgressHUD::Instance()->IsInputBlocked(); }));
    EXPECT_TRUE(model::ThePlayer().IsLoggedIn());
}
INSTANTIATE_TEST_SUITE_P(All, GoogleTroubleEndToEnd,
                         testing::Values(local_server::Fault{.Kind = FaultKind::Code, .Value = 54},
                                         local_server::Fault{.Kind = FaultKind::Code, .Value = 53},
                                         local_server::Fault{.Kind = FaultKind::Code, .Value = 70},
                                         local_server::Fault{.Kind = FaultKind::Reset},
                                         local_server::Fault{.Kind = FaultKind::Html}));

TEST_F(SocialAccountEndToEnd, ANewPlayerWhoMovesHisGoogleAccountReachesTheBase) {
    ThisPlatform.Kind = PlatformKind::Android;
    Server.AddFault({.Match = GoogleConnect, .Kind = FaultKind::Code, .Value = 52});
    Open();
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(GoogleConnect) == 1; }));
    const auto choice = PopupManager::GetPopup<ui::PopupOptionSelection>();
    ASSERT_TRUE(Shows(*choice));
    Tap(*choice->Options.at(0));
    const auto word = PopupManager::GetPopup<ui::PopupConfirmWithCaptcha>();
    ASSERT_TRUE(Shows(*word));
    word->CaptchaInput->Value = ui::Loc::GetTranslation("PopupConfirm", "ConfirmationKey");
    Tap(*word->YesButton);
    EXPECT_FALSE(IsInputFree()) << "input is blocked until the player is told which army was linked";
    const auto done = PopupManager::GetPopup<ui::PopupConfirm>();
    ASSERT_TRUE(Shows(*done));
    Tap(*done->YesButton);
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_TRUE(ThisPlatform.SocialNetwork("GooglePlay").IsLoggedIn());
}

TEST_F(SocialAccountEndToEnd, AnUnknownNetworkAccountLeadsToTheDevicesArmyAndNotToTheTutorial) {
    Enter();
    ASSERT_TRUE(LogsIn("Facebook"));
    Services->ShowGameOpening = &ShowGameOpening;
    Server.AddFault({.Match = FacebookLogin, .Kind = FaultKind::Code, .Value = 50});
    Game.LoadScene("Start");
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(FacebookLogin) == 1; }));
    EXPECT_TRUE(RunsUntil([&] {
        EXPECT_FALSE(Game.SceneName().starts_with("Multiwave")) << Game.SceneName();
        return Game.SceneName() == "MilitaryBase" && !ui::LoadingScreen::Instance()->IsVisible();
    }));
    EXPECT_EQ(RequestCount(Registration), 0);
}

}  // namespace
}  // namespace kestrova::startup

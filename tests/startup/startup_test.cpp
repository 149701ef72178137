#include "configuration/document/client_config.h"
#include "engine/render/card_resource.h"
#include "foundation/development.h"
#include "foundation/logger.h"
#include "platform/identity.h"
#include "platform/links.h"
#include "startup/report_button.h"
#include "startup/military_base_relogin_handler.h"
#include "startup/start_screen_controller.h"
#include "startup/window.h"
#include "tests/startup/startup_fixture.h"
#include "ui/hints/ui_hint.h"
#include "ui/settings/support_settings_tab.h"
#include "ui/show/inbox.h"
#include "ui/show/shop.h"
#include "ui/text/loc.h"

#include <SDL.h>
#include <gmock/gmock.h>
#include <malloc.h>
#include <regex>

namespace kestrova::startup {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

TEST(Window, ItsSizeSuitsTheScreen) {
    for (const auto& [room, size] : {std::pair(glm::ivec2(0, 0), glm::ivec2(1280, 720)),
                                     {{1024, 600}, {1024, 600}},
                                     {{1366, 700}, {1280, 700}},
                                     {{1920, 1080}, {1280, 720}},
                                     {{2560, 1440}, {1707, 960}},
                                     {{2560, 1600}, {1707, 960}},
                                     {{5120, 1440}, {1707, 960}},
                                     {{3840, 2160}, {2560, 1440}}}) {
        EXPECT_EQ(WindowSizeFor(room, false), size) << room.x << 'x' << room.y;
        EXPECT_EQ(WindowSizeFor(room, true), glm::min(size, {1280, 720})) << "without a graphics card";
    }
}

TEST(Window, ItDrawsAboutSixtyFramesASecondOnEveryScreen) {
    const std::map<int, int> known{{0, 1},   {30, 1},  {59, 1},  {60, 1},  {75, 1},  {90, 1},
                                   {119, 2}, {120, 2}, {144, 2}, {165, 2}, {239, 4}, {240, 4}};
    for (const auto& [refreshRate, turns] : known) EXPECT_EQ(SwapInterval(refreshRate), turns) << refreshRate;
}

TEST(EditWatch, LooksWhileTheGameHasNoFocusAndOnceAfterItsReturn) {
    EditWatch edits;
    std::vector<double> looks;
    for (double now = 0; now < 30; now += 0.25) {
        const bool isAway = (now >= 10 && now < 12.5) || now == 20;
        if (edits.IsDue(now, !isAway)) looks.push_back(now);
    }
    EXPECT_THAT(looks, ElementsAre(1, 10, 11, 12, 13.25, 20, 21));
}

TEST(Window, ClosingItEndsTheGameAndReportsTheLostFocusOnce) {
    setenv("SDL_VIDEODRIVER", "dummy", true);
    Engine game;
    std::vector<bool> heard;
    const Connection focus = game.FocusChanged.Connect([&](bool hasFocus) { heard.push_back(hasFocus); });
    const auto close = [&](std::initializer_list<SDL_WindowEventID> events) {
        Window window;
        for (const SDL_WindowEventID each : events) {
            SDL_Event event{.window = {.type = SDL_WINDOWEVENT, .event = Uint8(each)}};
            SDL_PushEvent(&event);
        }
        EXPECT_TRUE(window.HandleEvents());
        Window::Quit();
        EXPECT_FALSE(window.HandleEvents());
        return std::exchange(heard, {});
    };
    EXPECT_THAT(close({SDL_WINDOWEVENT_FOCUS_GAINED}), ElementsAre(true, false));
    EXPECT_THAT(close({SDL_WINDOWEVENT_FOCUS_GAINED, SDL_WINDOWEVENT_FOCUS_LOST}), ElementsAre(true, false));
    Input::ReadClipboard = {};
    Input::WriteClipboard = {};
}

TEST(Window, APhoneThatShowsItsSettingsPausesTheGame) {
    setenv("SDL_VIDEODRIVER", "dummy", true);
    Engine game;
    std::vector<bool> heard;
    const Connection pauses = game.PauseChanged.Connect([&](bool isPaused) { heard.push_back(isPaused); });
    Window window;
    for (const SDL_EventType each : {SDL_APP_WILLENTERBACKGROUND, SDL_APP_DIDENTERBACKGROUND,
                                     SDL_APP_WILLENTERFOREGROUND, SDL_APP_DIDENTERFOREGROUND}) {
        SDL_Event event{.type = Uint32(each)};
        SDL_PushEvent(&event);
    }
    EXPECT_TRUE(window.HandleEvents());
    EXPECT_THAT(heard, ElementsAre(true, false));
    Input::ReadClipboard = {};
    Input::WriteClipboard = {};
}

using StartupEndToEnd = StartupTest;

TEST_F(StartupEndToEnd, ANewPlayerIsRegisteredAndReachesTheBase) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_THAT(Http->RequestLog, ElementsAre(Discovery, Login, Registration));
    const auto& player = model::ThePlayer();
    EXPECT_TRUE(player.IsLoggedIn());
    EXPECT_THAT(player.Name.Value(), StartsWith("Player"));
    EXPECT_EQ(player.Name.Value().size(), 12u);
    EXPECT_EQ(GameContext::Get<startup::Game>().SessionNumber(), 1);
}

TEST_F(StartupEndToEnd, AKnownPlayerNeedsTwoRequests) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    const std::string id = model::ThePlayer().Id();
    Http->RequestLog.clear();
    Game.LoadScene("Start");
    ASSERT_TRUE(RunsUntil([&] { return Http->RequestLog.size() >= 2; }));
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_THAT(Http->RequestLog, ElementsAre(Discovery, Login));
    EXPECT_EQ(model::ThePlayer().Id(), id);
    EXPECT_EQ(GameContext::Get<startup::Game>().SessionNumber(), 2);
}

/// bench/start.py waits for these lines to measure the start.
TEST_F(StartupEndToEnd, TheLogHasTheLinesThatTheStartBenchmarkWaitsFor) {
    const std::string script = ReadTextFile(Assets::Folders().front().parent_path() / "bench/start.py");
    const std::size_t start = script.find("\nBASE = ") + 1;
    const std::string wanted = script.substr(start, script.find('\n', start) - start);
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    auto line = Log.begin();
    const std::regex text("\"([^\"]+)\"");
    for (std::sregex_iterator each(wanted.begin(), wanted.end(), text), end; each != end; ++each) {
        line = std::find_if(line, Log.end(),
                            [&](const auto& said) { return said.find((*each)[1]) != said.npos; });
        ASSERT_NE(line, Log.end()) << (*each)[1];
    }
    EXPECT_NE(line, Log.begin()) << wanted;
}

TEST_F(StartupEndToEnd, TheBasesModelsAreLoadedDuringTheSplashScreen) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    Open();
    ASSERT_TRUE(RunsUntil([&] { return Game.SceneName() == "Start"; }));
    const std::weak_ptr<Mesh> hall = Assets::Load<Mesh>("Base/Hall");
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_FALSE(hall.expired()) << "it was read twice";
    EXPECT_EQ(Game.FindAll<MilitaryBaseReloginHandler>(Inactive::Included).size(), 1u);
}

TEST_F(StartupEndToEnd, TheFirstStartUsesTheDevicesLanguageIfItIsSupported) {
    for (const auto& [machine, game] : {std::pair("ja", "en"), std::pair("de", "de")}) {
        ThisPlatform.Device.Language = machine;
        Open();
        Step();
        EXPECT_EQ(ui::Loc::Language(), game);
    }
    ui::Loc::SetLanguage("en");
}

/// Faults during the start and the title of the message that they cause. A tap on its button must lead into the base.
struct Trouble {
    const char* Name;
    std::vector<local_server::Fault> Faults;
    std::string Title;
    friend void PrintTo(const Trouble& trouble, std::ostream* out) { *out << trouble.Name; }
};
class TroubleEndToEnd : public StartupTest, public testing::WithParamInterface<Trouble> {};

TEST_P(TroubleEndToEnd, AFaultDuringTheStartIsExplainedAndOvercomeByATap) {
    for (const local_server::Fault& fault : GetParam().Faults) Server.AddFault(fault);
    Open();
    const ui::PopupNotification& notice = *Popups().Notification;
    ASSERT_TRUE(Shows(notice));
    EXPECT_EQ(notice.Caption->Text, GetParam().Title);
    EXPECT_FALSE(ui::ProgressHUD::Instance()->IsInputBlocked());
    Server.AdvanceClock(TimeSpan::Hours(1));
    Tap(*notice.AcceptButton);
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_FALSE(notice.IsActive());
    EXPECT_FALSE(ui::ProgressHUD::Instance()->IsInputBlocked());
    EXPECT_TRUE(model::ThePlayer().IsLoggedIn());
}

using local_server::FaultKind;
INSTANTIATE_TEST_SUITE_P(
    All, TroubleEndToEnd,
    testing::Values(
        Trouble{"LostDiscovery", {{.Match = "GET /services", .Kind = FaultKind::Reset}}, "No connection"},
        Trouble{"LostLogin",
                {{.Match = "POST /api/account/device/login", .Kind = FaultKind::Drop}},
                "No connection"},
        Trouble{"LostRegistration",
                {{.Match = "POST /api/account/device/register", .Kind = FaultKind::Drop}},
                "No connection"},
        Trouble{"Maintenance",
                {{.Match = "GET /services", .Kind = FaultKind::Maintenance, .Value = 30}},
                "Maintenance"},
        Trouble{"BusyDiscovery",
                {{.Match = "GET /services", .Kind = FaultKind::Status, .Value = 503}},
                "Maintenance"},
        Trouble{"BusyLogin",
                {{.Match = "POST /api/account/device/login", .Kind = FaultKind::Status, .Value = 503}},
                "Maintenance"},
        Trouble{
            "PortalBeforeDiscovery", {{.Match = "GET /services", .Kind = FaultKind::Html}}, "Wrong answer"},
        Trouble{"PortalBeforeLogin",
                {{.Match = "POST /api/account/device/login", .Kind = FaultKind::Html}},
                "Wrong answer"},
        Trouble{"BrokenDiscovery",
                {{.Match = "GET /services", .Kind = FaultKind::Status, .Value = 500}},
                "Something went wrong"},
        Trouble{"BrokenLogin",
                {{.Match = "POST /api/account/device/login", .Kind = FaultKind::Code, .Value = 0}},
                "Something went wrong"},
        Trouble{"StrangeRefusal",
                {{.Match = "POST /api/account/device/login", .Kind = FaultKind::Code, .Value = 70}},
                "Something went wrong"},
        Trouble{"UnknownLoginStatus",
                {{.Match = "POST /api/account/device/login", .Kind = FaultKind::Status, .Value = 401}},
                "Wrong answer"}),
    [](const auto& test) { return test.param.Name; });

TEST_F(StartupEndToEnd, AFullDiskIsNamedAndWhatWasAskedHappensWhenThereIsRoom) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    constexpr const char* collect = "PUT /api/players/strongbox/clean";
    Server.AddFault({.Match = collect, .Kind = FaultKind::FullDisk, .Times = 3});
    Http->RequestLog.clear();
    model::ThePlayer().StrongBox.Collect();
    const ui::PopupNotification& notice = *Popups().Notification;
    // Only the disk of a server inside the game is the player's own
    for (const bool isServerInGame : {true, true, false}) {
        Services->FailureHandler.IsServerInGame = isServerInGame;
        ASSERT_TRUE(Shows(notice)) << isServerInGame;
        EXPECT_EQ(
            notice.Message->Text,
            ui::Loc::GetTranslation("ErrorMessages", isServerInGame ? "NoStorageText" : "ServiceBusyText"));
        Tap(*notice.AcceptButton);
    }
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(collect) == 4 && IsInputFree(); }));
    EXPECT_EQ(RequestCount("POST /api/account/device/login"), 0) << "the game goes on as it was";
}

TEST_F(StartupEndToEnd, AnOldVersionLeadsToTheStoreOnly) {
    Server.AddFault({.Match = "GET /services", .Kind = FaultKind::Status, .Value = 404});
    std::string opened;
    ThisPlatform.OpenLink = [&](const std::string& address) {
        opened = address;
        return true;
    };
    AppConfiguration::Get().Credentials.StoreLink = "https://store.example/game";
    Open();
    ASSERT_TRUE(Shows(*Popups().Notification));
    Tap(*Popups().Notification->AcceptButton);
    EXPECT_EQ(opened, "https://store.example/game");
    EXPECT_FALSE(Reaches(SceneName::MilitaryBase));
    EXPECT_TRUE(Popups().Notification->IsActive());
}

TEST_F(StartupEndToEnd, WithoutAStoreTheNoticeOfANewVersionClosesTheGame) {
    Server.AddFault({.Match = "GET /services", .Kind = FaultKind::Status, .Value = 404});
    bool isClosed = false;
    ThisPlatform.Quit = [&] { isClosed = true; };
    Open();
    ASSERT_TRUE(Shows(*Popups().Notification));
    GameContext::Get<model::IGame>().RefreshState();  // as when the player returns from a pause
    ASSERT_TRUE(Popups().Notification->IsActive()) << "it does not go away by itself";
    EXPECT_FALSE(isClosed);
    Tap(*Popups().Notification->AcceptButton);
    EXPECT_TRUE(isClosed);
}

TEST_F(StartupEndToEnd, AnErrorDuringTheFirstStartIsShownInTheDevicesLanguage) {
    ThisPlatform.Device.Language = "de";
    Server.AddFault({.Match = "GET /services", .Kind = FaultKind::Reset});
    Open();
    ASSERT_TRUE(Shows(*Popups().Notification));
    EXPECT_EQ(Popups().Notification->Caption->Text, "Keine Verbindung");
    ui::Loc::SetLanguage("en");
}

TEST_F(StartupEndToEnd, AfterARefusedLoginInTheBaseTheGameRestarts) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    Server.AddFault({.Match = Login, .Kind = FaultKind::Code, .Value = 103});
    Http->RequestLog.clear();
    GameContext::Get<model::IGame>().RefreshState();
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(Login) == 2; }));
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_TRUE(model::ThePlayer().IsLoggedIn());
}

TEST_F(StartupEndToEnd, ARefusedLoginCanBeTriedAgain) {
    // The error code for a wrong signature.
    Server.AddFault({.Match = Login, .Kind = FaultKind::Code, .Value = 103});
    Open();
    ASSERT_TRUE(RunsUntil([&] {
        return Game.SceneName() == "Start" && !ui::LoadingScreen::Instance()->IsVisible() &&
               RequestCount(Login) == 1;
    }));
    const Handle<Button> retry = Game.Find<StartScreenController>()->RetryButton;
    ASSERT_TRUE(retry->Object().IsActive());
    Tap(*retry);
    EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
}

TEST_F(StartupEndToEnd, APlayerIsNotRegisteredBeforeHisConsent) {
    ThisPlatform.Device.Country = "DE";
    Open();
    ASSERT_TRUE(Shows(*Popups().GDPR));
    EXPECT_FALSE(RunsUntil([&] { return RequestCount(Registration) > 0; }));
    GameContext::Get<model::IGame>().RefreshState();  // as after a pause
    EXPECT_FALSE(RunsUntil([&] { return RequestCount(Registration) > 0; }));
    ASSERT_TRUE(Popups().GDPR->IsActive());
    Tap(*Popups().GDPR->AcceptButton);
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_TRUE(RunsUntil([] { return model::ThePlayer().IsGDPRAccepted(); }));
    Game.LoadScene("Start");
    Http->RequestLog.clear();
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(Login) == 1; }) && Reaches(SceneName::MilitaryBase));
    EXPECT_FALSE(Popups().GDPR->IsActive()) << "once is enough";
}

/// The login after the pause finds no player and is answered before the registration.
TEST_F(StartupEndToEnd, APauseDuringTheRegistrationDoesNotStopIt) {
    Open();
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(Login) == 1 && Game.SceneName() == "Empty"; }));
    Http->Delay = 1;
    GameContext::Get<model::IGame>().RefreshState();
    EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
}

TEST_F(StartupEndToEnd, AnExpiredSessionIsRenewedWithoutAMessage) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    auto& player = model::ThePlayer();
    const std::string id = player.Id();
    Server.AddFault({.Match = "PUT /api/shop/offers", .Kind = FaultKind::Status, .Value = 401});
    Http->RequestLog.clear();
    player.Offers.Synchronize();
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(Login) == 1; }));
    ASSERT_TRUE(RunsUntil(IsInputFree));
    EXPECT_EQ(&model::ThePlayer(), &player);
    EXPECT_EQ(player.Id(), id);
    EXPECT_EQ(Game.SceneName(), "MilitaryBase");
}

TEST_F(StartupEndToEnd, SessionsThatExpireAtOnceAreNotRenewedForEver) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    Server.AddFault({.Match = "PUT /api/shop/offers", .Kind = FaultKind::Status, .Value = 401});
    Server.AddFault(
        {.Match = "PUT /api/army/evolution", .Kind = FaultKind::Status, .Value = 401, .Times = 10});
    Http->RequestLog.clear();
    model::ThePlayer().Offers.Synchronize();
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(Login) == 2; }));
    EXPECT_TRUE(ConfirmsMessagesUntil());
    EXPECT_EQ(RequestCount(Login), 2);
}

TEST_F(StartupEndToEnd, AfterTwoExpiredSessionsTheInboxIsNotRequestedAgain) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ASSERT_TRUE(ConfirmsMessagesUntil());
    for (int i = 0; i < 6; ++i)  // fails every second request
        Server.AddFault(
            {.Match = "GET /api/notifications/inbox", .Kind = FaultKind::Status, .Value = 401, .Skip = i});
    Http->RequestLog.clear();
    ui::ShowInbox();
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(Login) == 2; }));
    EXPECT_TRUE(ConfirmsMessagesUntil());
    EXPECT_EQ(RequestCount(Login), 2);
}

TEST_F(StartupEndToEnd, AMessageOfTheLastSessionClosesWithTheRestart) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ui::ProgressHUD::Instance()->Show();
    Http->IsCutOff = true;
    model::ThePlayer().Offers.Synchronize();
    ASSERT_TRUE(Shows(*Popups().Notification));
    Http->IsCutOff = false;
    GameContext::Get<model::IGame>().ReturnToStart();
    EXPECT_FALSE(Popups().Notification->IsActive());
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_FALSE(ui::ProgressHUD::Instance()->IsInputBlocked());
}

TEST_F(StartupEndToEnd, AMaintenanceWithoutAnEndIsShownWithoutATime) {
    Http->ServerFacts = R"({"Maintenance":true})";
    Open();
    ASSERT_TRUE(Shows(*Popups().Notification));
    EXPECT_EQ(Popups().Notification->Message->Text, "The game server is busy. Try again in a moment.");
    Http->ServerFacts.clear();
    Tap(*Popups().Notification->AcceptButton);
    EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
}

TEST_F(StartupEndToEnd, TheEndOfAMaintenanceHasTheDateFormatOfThePlayersLanguage) {
    ThisPlatform.Device.Language = "de";
    Http->ServerFacts = R"({"Maintenance":true,"MaintenanceFinishUtcTime":"2026-12-05T12:00:00Z"})";
    Open();
    ASSERT_TRUE(Shows(*Popups().Notification));
    const std::string text = Popups().Notification->Message->Text;
    EXPECT_NE(text.find("bis 05.12.2026, "), text.npos) << text;
    ui::Loc::SetLanguage("en");
}

TEST_F(StartupEndToEnd, APurchaseSurvivesAnExpiredSession) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    auto& player = model::ThePlayer();
    Server.AddFault({.Match = "PUT /api/shop/buy", .Kind = FaultKind::Status, .Value = 401});
    player.AddVipSubscription("VipSubscription1");
    EXPECT_TRUE(RunsUntil([&] { return player.VipSubscription().IsActive(); }));
    EXPECT_EQ(RequestCount("PUT /api/shop/buy/vipsubscription/VipSubscription1"), 2);
}

/// The server got new rules while the purchase waited for a login.
TEST_F(StartupEndToEnd, APurchaseIsNotRepeatedAtAPriceThatThePlayerHasNotSeen) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    auto& player = model::ThePlayer();
    Http->RequestLog.clear();
    Services->Server.AuthToken = "a session with other rules";
    player.AddVipSubscription("VipSubscription1");
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(Login) == 2 && IsInputFree(); }));
    EXPECT_EQ(RequestCount("PUT /api/shop/buy/vipsubscription/VipSubscription1"), 2);
    EXPECT_FALSE(player.VipSubscription().IsActive());
}

TEST_F(StartupEndToEnd, PopupsWithEarlierPricesCloseWhenALoginBringsNewRules) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ui::ShowShop(ui::ShopProductType::Resource);
    ASSERT_TRUE(LogsInAgain());
    EXPECT_TRUE(ui::IsShopShown());
    const auto earlier = New(*configuration::ClientConfig::Current());
    earlier->Version = "earlier";
    Services->GameConfiguration.TakeConfiguration(earlier);
    ASSERT_TRUE(LogsInAgain());
    EXPECT_FALSE(ui::IsShopShown());
}

/// The social network that the game logs in with was moved to another army.
TEST_F(StartupEndToEnd, OrdersAreNotRepeatedForAnotherArmyAfterALogin) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    Server.AddFault({.Match = "PUT /api/shop/buy", .Kind = FaultKind::Status, .Value = 401});
    model::ThePlayer().AddVipSubscription("VipSubscription1");
    Http->DamageAnswer = [](std::string& answer) {
        const std::string own = R"("Player":{"Id":")";
        const std::size_t id = answer.find(own);
        if (id != answer.npos) answer.insert(id + own.size(), "4");
        return id != answer.npos;
    };
    ASSERT_TRUE(ConfirmsMessagesUntil([&] { return RequestCount(Login) > 1; }));
    EXPECT_EQ(RequestCount("PUT /api/shop/buy/vipsubscription/VipSubscription1"), 1);
}

TEST_F(StartupEndToEnd, ARequestSentDuringALoginNeedsNoSecondLogin) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    auto& player = model::ThePlayer();
    Http->RequestLog.clear();
    GameContext::Get<model::IGame>().RefreshState();
    player.AddVipSubscription("VipSubscription1");
    EXPECT_TRUE(RunsUntil([&] { return player.VipSubscription().IsActive(); }));
    EXPECT_EQ(RequestCount(Login), 1);
}

TEST_F(StartupEndToEnd, OnlyALongPauseLogsInAgain) {
    ManualClock clock(UtcNow());
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    const auto pause = [&](int seconds) {
        Http->RequestLog.clear();
        Game.FocusChanged.Raise(false);
        clock.Now = clock.Now + TimeSpan::Seconds(seconds);
        Game.FocusChanged.Raise(true);
        RunsUntil(IsInputFree);
        return RequestCount(Login);
    };
    EXPECT_EQ(pause(150), 0);
    EXPECT_EQ(pause(151), 1);
}

/// Laptops fall asleep without an event. The game only sees that the next frame lasts as long as the sleep.
TEST_F(StartupEndToEnd, OnlyALongSleepLogsInAgain) {
    ManualClock clock(UtcNow());
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    const auto sleep = [&](int seconds) {
        Http->RequestLog.clear();
        clock.Now = clock.Now + TimeSpan::Seconds(seconds);
        Step(seconds);
        RunsUntil(IsInputFree);
        return RequestCount(Login);
    };
    EXPECT_EQ(sleep(150), 0);
    EXPECT_EQ(sleep(151), 1);

    Game.FocusChanged.Raise(false);  // the screen is locked
    EXPECT_EQ(sleep(1000), 1);
    Game.FocusChanged.Raise(true);
    RunsUntil(IsInputFree);
    EXPECT_EQ(RequestCount(Login), 1) << "no second login when it is unlocked";
}

struct BusyPlayerEndToEnd : StartupTest {
    BusyPlayerEndToEnd() : StartupTest(local_server::StartPreset::Late) {}
};

/// Trainings, healings, recruits, bosses and offers have ended, and the login brings all changes at once.
TEST_F(BusyPlayerEndToEnd, AfterHoursTheLoginReplacesAllRequestsOfEndedTimers) {
    ManualClock clock(UtcNow());
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ASSERT_TRUE(ConfirmsMessagesUntil());
    const model::Player& player = model::ThePlayer();
    const auto areSomeBusy = [&] {
        return std::ranges::any_of(player.Army.Soldiers(),
                                   [](const auto& each) { return !each->GetRunnables().empty(); });
    };
    ASSERT_TRUE(areSomeBusy());
    Http->RequestLog.clear();
    Http->IsCutOff = true;
    Game.FocusChanged.Raise(false);
    clock.Now = clock.Now + TimeSpan::Hours(30);
    Game.FocusChanged.Raise(true);
    ASSERT_TRUE(Shows(*Popups().Notification));
    Step(3);
    Http->IsCutOff = false;
    Http->Delay = 2;
    Tap(*Popups().Notification->AcceptButton);
    ASSERT_TRUE(RunsUntil([&] { return !areSomeBusy() && IsInputFree(); }));
    Http->Delay = 0;
    Step(2);
    using namespace testing;
    EXPECT_THAT(Http->RequestLog, Not(Contains(AnyOf(HasSubstr("soldiers"), HasSubstr("recruitingField")))));

    clock.Now = clock.Now + player.RecruitmentField.RookiesGenerationTimer()->TimeRemaining();
    EXPECT_TRUE(RunsUntil([&] { return RequestCount("PUT /api/players/recruitingField/synchronize") == 1; }));
}

struct ArmedPlayerEndToEnd : StartupTest {
    ArmedPlayerEndToEnd() : StartupTest(local_server::StartPreset::Army) {}
};

TEST_F(ArmedPlayerEndToEnd, APendingBattleIsOfferedAgainAfterALoginAndARestart) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    const auto meetBattle = [&] {
        std::string mission;
        model::ThePlayer().Battles = {
            .Prepare = [&](const auto& battle, auto&, auto) { mission = battle->MissionId; },
            .Show = [](const auto&, auto) {}};
        RunsUntil([&] { return !mission.empty(); });
        return mission;
    };
    model::ThePlayer().Campaign.InitiateBattle();
    const std::string mission = meetBattle();
    ASSERT_NE(mission, "");

    GameContext::Get<model::IGame>().RefreshState();  // without a restart, from the base
    EXPECT_EQ(meetBattle(), mission);

    Connection link = GameContext::GameChanged.Connect([&] { link.Disconnect(); });
    Game.LoadScene("Start");  // after a restart
    ASSERT_TRUE(RunsUntil([&] { return !link; }));
    EXPECT_EQ(meetBattle(), mission);

    Game.LoadScene("Start");  // this time the player fights the battle
    EXPECT_TRUE(RunsUntil([&] { return Game.SceneName().starts_with("Multiwave"); }));
}

TEST_F(StartupEndToEnd, AResetRestartsTheGameWithTheSamePlayer) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    const std::string id = model::ThePlayer().Id();
    const std::string hidden = "IsVipCampaignOptionalRewardHidden_" + id;
    ThisPlatform.Preferences->SetBool(hidden, true);
    Connection link = GameContext::GameChanged.Connect([&] { link.Disconnect(); });
    model::ThePlayer().ResetGameProgress();
    ASSERT_TRUE(RunsUntil([&] { return !link; }));
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_EQ(model::ThePlayer().Id(), id);
    EXPECT_FALSE(ThisPlatform.Preferences->HasKey(hidden));
}

/// An unknown grade of a recruit makes the profile fail after part of it has been applied.
TEST_F(ArmedPlayerEndToEnd, AfterAProfileThatFailedHalfwayTheGameRestarts) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    Http->DamageAnswer = [](std::string& answer) {
        const std::string grade = "\"Grade\":";
        answer.insert(answer.find(grade, answer.find("\"Rookies\"")) + grade.size(), "9");
        return true;
    };
    GameContext::Get<model::IGame>().RefreshState();
    ASSERT_TRUE(Shows(*Popups().Notification));
    Tap(*Popups().Notification->AcceptButton);
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(Discovery) == 2; })) << "another game begins";
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_FALSE(Popups().Notification->IsActive());
}

/// Removes the first member of this name behind another one from an answer.
static std::function<bool(std::string&)> Lose(const std::string& member, const std::string& behind) {
    return [=](std::string& answer) {
        const std::size_t place = answer.find("\"" + member + "\":", answer.find("\"" + behind + "\":"));
        if (place != answer.npos) answer[place + 1] = '_';
        return place != answer.npos;
    };
}

TEST_F(StartupEndToEnd, AnIncompleteConfigurationIsRequestedAgain) {
    Http->DamageAnswer = Lose("GameConfig", "Config");
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase)) << "with the rules that come with the game";
    EXPECT_EQ(Services->GameConfiguration.ConfigVersion(), "INVALID");
    GameContext::Get<model::IGame>().RefreshState();
    EXPECT_TRUE(RunsUntil([&] { return Services->GameConfiguration.ConfigVersion() != "INVALID"; }));
}

TEST_F(StartupEndToEnd, StoredRulesWithWhichTheLoginFailsAreRequestedAgain) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    const auto spoilt = New(*ClientConfig::Current());
    spoilt->MilitaryBaseConfig = New<configuration::MilitaryBaseConfig>();
    Services->GameConfiguration.StoreConfiguration(spoilt);
    GameContext::Get<model::IGame>().RefreshState();
    ASSERT_TRUE(Shows(*Popups().Notification));
    Tap(*Popups().Notification->AcceptButton);
    ASSERT_TRUE(RunsUntil([&] { return !ClientConfig::Current()->MilitaryBaseConfig->Rooms.empty(); }));
    EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_FALSE(Popups().Notification->IsActive());
}

TEST_F(StartupEndToEnd, MissionsThatCannotBeReadAreRequestedAgain) {
    Http->DamageAnswer = Lose("Enemy", "CampaignProgress");
    Open();
    ASSERT_TRUE(Shows(*Popups().Notification));
    Tap(*Popups().Notification->AcceptButton);
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_GT(model::ThePlayer().Campaign.MissionsCount(), 0);
}

TEST_F(StartupEndToEnd, RequestsOfTheOldGameDoNotReachTheRestartedOne) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    int changes = 0;
    const Connection link = GameContext::GameChanged.Connect([&] {
        ++changes;
        Http->RequestLog.clear();
    });
    for (int i = 0; i < 5; ++i) {
        model::ThePlayer().Offers.Synchronize();  // its answer has no receiver any more
        Game.LoadScene("Start");
        ASSERT_TRUE(RunsUntil([&] { return changes == i + 1; }));
        ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
        EXPECT_THAT(Http->RequestLog, ElementsAre(Discovery, Login));
    }
}

TEST_F(StartupEndToEnd, TheLogFileTellsWhetherTheInstallationIsNew) {
    const auto file = [&] { return ThisPlatform.Files->Read("log.txt").value_or(""); };
    Services->StartLogCollector();
    EXPECT_THAT(file(), HasSubstr("This is a new installation."));
    EXPECT_THAT(file(),
                HasSubstr("Returning device id: " + platform::ShortenDeviceId(ThisPlatform.GetDeviceId())));
}

/// With the whole id, readers of the log or of a report could log in as this player. The log also has the addresses of
/// all requests, as web servers log them.
TEST_F(StartupEndToEnd, LogAndReportsContainOnlyTheBeginningOfTheDeviceId) {
    Services->StartLogCollector();
    const std::string& id = ThisPlatform.GetDeviceId();
    std::string opened;
    ThisPlatform.OpenLink = [&](const std::string& address) { return !(opened = address).empty(); };
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ui::SendIssueReport();
    const std::string log = ThisPlatform.Files->Read("log.txt").value_or("");
    for (const std::string& text : {log, opened}) {
        EXPECT_THAT(text, HasSubstr(platform::ShortenDeviceId(id)));
        EXPECT_THAT(text, Not(HasSubstr(id)));
    }
}

TEST_F(StartupEndToEnd, AnErrorWithAnAnswerOfTheServerDoesNotControlTheTerminal) {
    Services->StartLogCollector();
    testing::internal::CaptureStderr();
    EngineLog::Write(LogKind::Error, "Wrong: \x1B]0;title\a\nnext \u009B31m line");
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "Wrong:  ]0;title \nnext   31m line\n");
}

/// The parameter is the name of a folder, because reading and replacing it as a file fails for every user.
class UnusableFileEndToEnd : public StartupTest, public testing::WithParamInterface<const char*> {};

TEST_P(UnusableFileEndToEnd, AFaultyDeviceIdentityFileIsLoggedAndTheGameStarts) {
    const std::string name = GetParam();
    if (name == "DeviceIdentity") ThisPlatform.Preferences->SetString(name, NewGuid());
    create_directory(Folder.Path / name);
    Services->StartLogCollector();
    const std::string log = ThisPlatform.Files->Read("log.txt").value_or("");
    EXPECT_THAT(log, HasSubstr((Folder.Path / name).stem().string()));
    EXPECT_THAT(log, HasSubstr("cannot be"));
    EXPECT_THAT(log,
                HasSubstr("Returning device id: " + platform::ShortenDeviceId(ThisPlatform.GetDeviceId())));
    Open();
    EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
}

INSTANTIATE_TEST_SUITE_P(All, UnusableFileEndToEnd,
                         testing::Values("DeviceIdentity", "DeviceIdentity.new", "Preferences.json.new"));

TEST_F(StartupEndToEnd, TheServerSetsTheLogLevelsGroupsAndTheReportButton) {
    const LoggerConfiguration before = Logger::Configuration();
    Http->ServerFacts = R"({"Uri":"http://game","LoggingData":{"FileLoggerLevelMin":"Errors",
        "RemoteLoggerLevelMin":"Warnings","CanSendLogReports":true,"LoggerGroups":["ui"]}})";
    std::string opened;
    ThisPlatform.OpenLink = [&](const std::string& address) { return !(opened = address).empty(); };
    const auto button = [] { return Template{"report_button"}.Create()->Get<ReportButton>()->SendReport; };
    EXPECT_FALSE(button()->Object().IsActive());
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ASSERT_TRUE(button()->Object().IsActive());
    Tap(*button());
    EXPECT_THAT(opened, StartsWith("mailto:"));
    platform::Links::Failed.Raise(opened);
    Step(1);
    EXPECT_TRUE(std::ranges::any_of(Game.FindAll<ui::UIHint>(), [](const auto& each) {
        return each->Words().Text == ui::Loc::GetTranslation("Hints", "NoMailProgram");
    }));
    EXPECT_EQ(Logger::Configuration().MinDebugLevel, LogLevel::Warnings);
    EXPECT_TRUE(Logger::IsGroupActive(DebugGroup::UI));
    EXPECT_FALSE(Logger::IsGroupActive(DebugGroup::FARM));
    Logger::Configure(before);
}

TEST_F(StartupEndToEnd, AServerWithoutLogGroupsSilencesNothing) {
    const LoggerConfiguration before = Logger::Configuration();
    Http->ServerFacts = R"({"Uri":"http://game","LoggingData":{"FileLoggerLevelMin":"Info",
        "RemoteLoggerLevelMin":"Warnings","LoggerGroups":null}})";
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_TRUE(Logger::IsGroupActive(DebugGroup::NETWORKING));
    Logger::Configure(before);
}

TEST_F(StartupEndToEnd, RestartingTheGameLeaksNoMemory) {
    const auto playSome = [&] {
        for (int i = 0; i < 8; ++i) EXPECT_TRUE(RestartsInBase());
        Log = {};
        Http->RequestLog = {};
        CardResource::Released = {};  // normally emptied by the graphics card, which is missing here
        return std::int64_t(mallinfo2().uordblks);
    };
    Open();
    playSome();  // creates what is created only once
    std::int64_t before = playSome(), least = std::numeric_limits<std::int64_t>::max();
    for (int round = 0; round < 3; ++round) {  // a buffer may double once, but a leak grows in each round
        const std::int64_t now = playSome();
        least = std::min(least, now - std::exchange(before, now));
    }
    EXPECT_LT(least, 100'000);
}

}  // namespace
}  // namespace kestrova::startup

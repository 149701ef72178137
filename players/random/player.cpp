#include "players/random/player.h"

#include "base/room_screen.h"
#include "battle/screens/battle_visualization_screen.h"
#include "foundation/text_utils.h"
#include "model/player/player.h"
#include "platform/emulated.h"
#include "scene/touch/interactive_object.h"
#include "startup/examples.h"
#include "startup/game_opening.h"
#include "tutorial/spot.h"
#include "tutorial/tutorial_screen.h"
#include "ui/popups/open_popups.h"
#include "ui/screens/menu_screens_controller.h"

#include <csignal>
#include <ranges>
#include <unistd.h>

namespace kestrova::random_player {

using tutorial::Spot;
using tutorial::TutorialScreen;

/// Buttons that lead on in the game, the most urgent first. Random taps alone would seldom end a battle.
static const std::vector<std::string> buttonsThatLeadOn{
    "AcceptButton", "YesButton",    "Options0",    "TrainingPrice", "IncreaseButton", "FightButton",
    "BattleButton", "AttackButton", "CloseButton", "BaseButton",    "HomeButton",     "BackButton",
};

Player::Player(const Role& role, std::uint32_t seed, ManualClock& clock,
               std::function<void(const std::string&)> complain)
    : StartupTest(role.Start, role.Folder), random_(seed), clock_(clock), complain_(std::move(complain)) {
    EngineLog::SetCapture([this](std::string_view message, std::string_view trace, LogKind kind) {
        constexpr std::size_t longest = 400;
        const bool isRefusal = message.find("failed with API error") != message.npos &&
                               // A new player is not known yet.
                               message.find("PlayerNotFound") == message.npos;
        if ((isRefusal || kind > LogKind::Warning) && !IsOwnFault(message, isRefusal))
            complain_(Format("in the log: {0} | {1}", message.substr(0, longest), trace));
    });
    constexpr float asInTheGame = 0.1f;
    Game.Clock.LongestFrame = asInTheGame;
    ThisPlatform.Kind = role.Machine;
    ThisPlatform.Store = platform::MakeEmulatedStore(*ThisPlatform.Files);
    ThisPlatform.Adverts = platform::MakeEmulatedAdverts();
    ThisPlatform.Notifications = platform::MakeEmulatedNotifications();
    if (role.Machine == PlatformKind::Android)
        ThisPlatform.Android = platform::MakeEmulatedAndroid(*ThisPlatform.Files);
    ThisPlatform.OpenLink = [](const std::string&) { return true; };
    ThisPlatform.Quit = [this] { hasLeft_ = true; };
    if (role.Start == local_server::StartPreset::Fresh) Services->ShowGameOpening = &startup::ShowGameOpening;
    links_ = Game.Input.Connect([this] { CheckFrame(); });
    // When the store opens, it delivers payments from before a kill. Their prices need not be visible.
    links_ += ThisPlatform.Store->Initialized.Connect([this] { storeOpened_ = GameClock().RealNow; });
    links_ += ThisPlatform.Store->Charged.Connect([this](const platform::StoreTransaction& paid) {
        const bool isOld = storeOpened_ == GameClock().RealNow;
        for (const platform::StoreProduct& each : ThisPlatform.Store->Products())
            if (isTouching_ && !isOld && each.Id == paid.ProductId)
                CheckPrice(ToText(each.Price), paid.ProductId);
    });
    Open();
    Pass(3);
}

// ---- what the player can see and touch ----------------------------------------------------------------------------

std::vector<Player::Thing> Player::Reachable() const {
    std::vector<Thing> things;
    std::map<std::string, int> known;
    const auto add = [&](const SceneObject& object, auto isMet) {
        const Spot spot = Spot::Of(object);
        if (!Screen.Screen().Contains(spot.Center) || !isMet(spot.Center)) return;
        const std::string path = object.Path();
        const int number = ++known[path];
        things.push_back(
            {number > 1 ? Format("{0}#{1}", path, number) : path, spot, bool(object.GetAbove<UiRoot>())});
    };
    Ui& screen = Ui::Get();
    const SceneObject* last = nullptr;
    for (const auto& each : Game.FindAll<PointerEvents>()) {
        const SceneObject& object = dynamic_cast<const Component&>(*each).Object();
        // Several components of one object handle touches.
        if (std::exchange(last, &object) == &object) continue;
        add(object, [&](glm::vec2 place) {
            const Handle<SceneObject> met = screen.Pick(place);
            return met.Get() == &object && screen.IsUnlocked(object);
        });
    }
    if (!ui::IsAnyPopupOpen())
        for (const auto& each : Game.FindAll<scene::InteractiveObject>())
            add(each->Object(), [&](glm::vec2 place) { return !scene::IsWidgetAt(ToWindowPixels(place)); });
    return things;
}

bool Player::IsTutorialActive() const {
    const Handle<TutorialScreen> teacher = TutorialScreen::Instance();
    return teacher && (teacher->IsInputBlocked() || teacher->Hand->DueGesture());
}

bool Player::IsHome() const {
    return Game.SceneName() == "MilitaryBase" && startup::IsReadyForInput() && !ui::IsAnyPopupOpen() &&
           !ui::ProgressHUD::Instance()->IsInputBlocked() &&
           ui::MenuScreensController::IsCurrent<base::RoomScreen>();
}

/// True if no popup opens for two seconds, and all orders have reached the server.
bool Player::StaysHome() {
    if (IsHome()) Pass(2);
    return IsHome();
}

std::string Player::DescribePlace() const {
    constexpr std::size_t most = 5;
    std::string place = Game.SceneName();
    const Handle<ui::MenuScreen> screen = ui::MenuScreensController::CurrentScreen();
    if (screen) place += ", " + screen->Object().Name;
    for (const Thing& each : Reachable() | std::views::take(most)) place += ", " + each.Name;
    return place;
}

// ---- choosing an action -------------------------------------------------------------------------------------------

std::string Player::Choose() {
    constexpr int longestWay = 40;
    if (++deedsSinceHome_ > longestWay) return "come home";
    if (!bought_.empty() && random_.CheckChance(0.5)) return "tap there again";
    if (random_.CheckChance(ui::IsAnyPopupOpen() ? 0.2 : 0.05)) {
        static const std::vector<std::string> again{"tap there again", "stray up", "stray down"};
        return again[std::size_t(random_.Range(0, int(again.size())))];
    }
    if (random_.CheckChance(0.01)) return isInHurry_ ? "take time" : "hurry";
    if (random_.CheckChance(0.04)) return ChooseTrouble();
    if (random_.CheckChance(0.04)) return "press back";
    if (random_.CheckChance(0.02)) return random_.CheckChance(0.5) ? "back in 0.1" : "back in 0.6";
    if (IsTutorialActive() && random_.CheckChance(0.9)) return "do as shown";
    const bool isWatching = ui::MenuScreensController::IsCurrent<battle::BattleVisualizationScreen>();
    if (isWatching && random_.CheckChance(0.3)) return "wait 10";
    if (random_.CheckChance(0.3)) return "go on";
    return ChooseThing(random_);
}

std::string Player::ChooseThing(Random& dice) {
    const std::vector<Thing> things = Reachable();
    if (things.empty()) return "wait 1";
    const auto any = [&]() -> const Thing& { return things[std::size_t(dice.Range(0, int(things.size())))]; };
    const auto anywhere = [&] {
        const int across = dice.Range(0, 101), down = dice.Range(0, 101);
        return dice.CheckChance(0.3) ? Format("{0}% {1}%", across, down) : any().Name;
    };
    static const std::vector<std::string> withTwo{"drag ", "drag ", "drag ", "pinch ", "rest "},
        withOne{"double ",   "double ", "drum 0.05 ", "drum 0.3 ", "drum 0.6 ", "drum 1.1 ",
                "hold 0.6 ", "hold 3 ", "fling ",     "tap ",      "spread "},
        withWay{"swipe ", "swipe ", "beside "}, ways{"left ", "right ", "up ", "down "};
    const auto choose = [&](const auto& all) { return all[std::size_t(dice.Range(0, int(all.size())))]; };
    if (dice.CheckChance(0.1)) return choose(withTwo) + anywhere() + " > " + anywhere();
    if (dice.CheckChance(0.1)) return choose(withOne) + anywhere();
    if (dice.CheckChance(0.1)) return choose(withWay) + choose(ways) + anywhere();
    const Thing* rarest = &any();
    for (int i = 0; i < 4; ++i)
        if (const Thing& other = any(); tapped_[other.Name] < tapped_[rarest->Name]) rarest = &other;
    return "tap " + rarest->Name;
}

std::string Player::ChooseTrouble() {
    if (random_.CheckChance(0.15))  // a window of any size
        return Format("screen {0}x{1}", random_.Range(640, 2600), random_.Range(480, 1300));
    static const std::vector<std::string> troubles{
        "spoil lost",       "spoil refused",   "spoil expired",   "spoil broken",    "spoil halved",
        "spoil slow",       "spoil cut off",   "screen 1600x720", "screen 1024x768", "screen 1280x720",
        "screen 2400x1080", "away 5",          "away 900",        "away 30000",      "restart",
        "kill 0.1",         "kill 0.6",        "kill 3",          "wait 20",         "type Nobody",
        "die unanswered",   "stall 4",         "elsewhere fight", "elsewhere leave", "elsewhere sell",
        "spoil sessions",   "spoil overtaken", "await an end",    "await an end"};
    return troubles[std::size_t(random_.Range(0, int(troubles.size())))];
}

/// The first word and the rest.
static std::pair<std::string, std::string> Split(const std::string& text) {
    const std::size_t space = text.find(' ');
    return {text.substr(0, space), space == text.npos ? "" : text.substr(space + 1)};
}

static glm::vec2 Towards(const std::string& way) {
    static const std::map<std::string, glm::vec2> ways{
        {"left", {-1, 0}}, {"right", {1, 0}}, {"up", {0, 1}}, {"down", {0, -1}}};
    return ways.at(way);
}

// ---- actions ------------------------------------------------------------------------------------------------------

void Player::Do(const std::string& deed) {
    const auto [verb, rest] = Split(deed);
    if (verb != "tap") bought_.clear();
    if (deed == "tap there again") Tap(lastPlace_);
    else if (verb == "stray") Tap(lastPlace_ + 30.f * Towards(rest));
    else if (verb == "tap") TapThing(rest);
    else if (verb == "double") TapThing(rest, 2);
    else if (verb == "drum") TapRepeatedly(rest);
    else if (verb == "hold") Hold(rest);
    else if (verb == "fling") SwipeOffScreen(rest);
    else if (verb == "pinch") Pinch(rest);
    else if (verb == "spread") Spread(rest);
    else if (verb == "swipe") Swipe(rest);
    else if (verb == "beside") TapBeside(rest);
    else if (verb == "rest") TapWhileHolding(rest);
    else if (deed == "do as shown") DoAsShown();
    else if (deed == "go on") TapNextButton();
    else if (deed == "come home") ComeHome();
    else if (deed == "press back") GoBack();
    else if (verb == "back") backKeyTime_ = GameClock().RealNow + std::stod(Split(rest).second);
    else if (verb == "drag") Drag(rest);
    else if (verb == "away") LeaveFor(std::stod(rest));
    else if (deed == "await an end") LeaveFor(SecondsToNextEnd());
    else if (verb == "screen") ChangeScreen(rest);
    else if (verb == "spoil") CauseFault(rest);
    else if (verb == "stall") Step(std::stod(rest));  // one frame that takes this long
    else if (verb == "elsewhere") ActElsewhere(rest);
    else if (deed == "die unanswered")
        Http->DamageAnswer = [](std::string&) { return kill(getpid(), SIGKILL) == 0; };
    else if (verb == "kill") killTime_ = GameClock().RealNow + std::stod(rest);
    else if (verb == "wait") Pass(std::stod(rest));
    else if (verb == "type") Input::QueueEvent({.What = InputEvent::Kind::Type, .Text = rest});
    else if (deed == "hurry") isInHurry_ = true;
    else if (deed == "take time") isInHurry_ = false;
    else if (deed == "restart") hasLeft_ = true;
    else throw ArgumentError("There is no deed " + deed + ".");
    Pass(isInHurry_ ? 0.05 : 0.3);
}

std::optional<Spot> Player::FindSpot(const std::string& name) const {
    if (const std::size_t across = name.find("% "); across != name.npos && std::isdigit(name[0]))
        return Spot{Ui::Get().ToUnits(
            Input::Screen * glm::vec2(std::stof(name), std::stof(name.substr(across + 2))) / 100.f)};
    for (const Thing& each : Reachable())
        if (each.Name == name) return each.Where;
    return {};
}

std::optional<glm::vec2> Player::Find(const std::string& name) const {
    const auto spot = FindSpot(name);
    return spot ? std::optional(spot->Center) : std::nullopt;
}

void Player::TapThing(const std::string& name, int times) {
    const auto place = Find(name);
    if (!place) return;
    ++tapped_[name];
    touchedLast_ = name;
    Tap(*place, times);
}

/// Taps one place repeatedly at a fixed interval, so that whatever appears there is touched in its first frames or
/// later.
void Player::TapRepeatedly(const std::string& pauseAndName) {
    constexpr int taps = 12;
    const auto [seconds, name] = Split(pauseAndName);
    touchedLast_ = name;
    if (const auto place = Find(touchedLast_))
        for (int i = 0; i < taps && !hasLeft_; ++i) Tap(*place, 1, std::stod(seconds));
}

void Player::Hold(const std::string& secondsAndName) {
    const auto [seconds, name] = Split(secondsAndName);
    touchedLast_ = name;
    const auto place = Find(touchedLast_);
    if (!place) return;
    Touch([&] { Hand.Hold(ToWindowPixels(*place), std::stod(seconds)); });
    lastPlace_ = *place;
}

void Player::DoAsShown() {
    const Handle<TutorialScreen> teacher = TutorialScreen::Instance();
    if (!teacher) return;
    touchedLast_ = "what the hand shows";
    const auto shown = teacher->Hand->DueGesture();
    if (teacher->IsInputBlocked()) Tap({0, 0});
    else if (shown && shown->From == shown->To) Tap(shown->To);
    else if (shown) Touch([&] { Hand.Drag(ToWindowPixels(shown->From), ToWindowPixels(shown->To), 0.6); });
}

void Player::TapNextButton() {
    const std::vector<Thing> things = Reachable();
    for (const std::string& way : buttonsThatLeadOn)
        for (const Thing& each : things)
            if (each.Name.ends_with("/" + way)) return TapThing(each.Name);
}

void Player::TouchTwo(const std::string& names, const std::function<void(glm::vec2, glm::vec2)>& gesture) {
    const std::size_t middle = names.find(" > ");
    const auto first = Find(names.substr(0, middle)), second = Find(names.substr(middle + 3));
    if (!first || !second) return;
    touchedLast_ = names;
    Touch([&] { gesture(ToWindowPixels(*first), ToWindowPixels(*second)); });
    bought_.clear();  // a gesture with two places cannot be repeated by a tap
}

void Player::Drag(const std::string& fromAndTo) {
    TouchTwo(fromAndTo, [&](glm::vec2 from, glm::vec2 to) { Hand.Drag(from, to, 0.5); });
}

/// Taps beside a widget where no other one is hit.
void Player::TapBeside(const std::string& wayAndName) {
    constexpr float gap = 12, largest = 300;  // units; larger widgets are backgrounds
    const auto [way, name] = Split(wayAndName);
    const auto spot = FindSpot(name);
    if (!spot) return;
    const glm::vec2 place = spot->Center + Towards(way) * (spot->HalfSize + gap);
    const Handle<SceneObject> met = Ui::Get().Pick(place);
    if (!Screen.Screen().Contains(place) || (met && Spot::Of(*met).HalfSize.x < largest)) return;
    touchedLast_ = "what lies beside " + name;
    TouchWithoutCost([&] { Hand.Tap(ToWindowPixels(place)); });
}

/// A swipe so short that it may end on the widget where it started.
void Player::Swipe(const std::string& wayAndName) {
    const auto [way, name] = Split(wayAndName);
    const auto place = Find(name);
    if (!place) return;
    touchedLast_ = name;
    SlideWithoutClicks([&] {
        Hand.Drag(ToWindowPixels(*place), ToWindowPixels(*place) + 0.06f * Input::Screen.x * Towards(way),
                  0.2);
    });
}

/// Two fingers on one widget that move apart.
void Player::Spread(const std::string& name) {
    using enum InputEvent::Kind;
    const auto place = Find(name);
    if (!place) return;
    touchedLast_ = name;
    const auto put = [&](InputEvent::Kind what, float apart) {
        for (const int finger : {0, 1})
            Input::QueueEvent(
                {.What = what,
                 .Finger = finger,
                 .Position = ToWindowPixels(*place) + glm::vec2(finger == 0 ? -apart : apart, 0)});
        Pass(0.1);
    };
    SlideWithoutClicks([&] {
        put(Down, 10);
        put(Move, 30);
        put(Up, 30);
    });
}

void Player::GoBack() {
    touchedLast_ = "the back key";
    TouchWithoutCost(&PressBack);
}

/// Swipes off the screen, so that the release is never reported.
void Player::SwipeOffScreen(const std::string& name) {
    const auto place = Find(name);
    if (!place) return;
    touchedLast_ = name;
    Touch([&] {
        Hand.Drag(ToWindowPixels(*place), ToWindowPixels(*place) - glm::vec2(2 * Input::Screen.x, 0), 0.3);
    });
}

/// Two fingers that tap at the same time.
void Player::Pinch(const std::string& names) {
    TouchTwo(names, [&](glm::vec2 first, glm::vec2 second) {
        using enum InputEvent::Kind;
        for (const auto what : {Down, Up}) {
            Input::QueueEvent({.What = what, .Finger = 0, .Position = first});
            Input::QueueEvent({.What = what, .Finger = 1, .Position = second});
            Pass(0.1);
        }
    });
}

/// One finger holds a widget while another one taps. The tap may remove the held widget.
void Player::TapWhileHolding(const std::string& names) {
    TouchTwo(names, [&](glm::vec2 first, glm::vec2 second) {
        Hand.Press(first);
        Pass(0.3);
        Finger{.Engine = Game, .Id = 1}.Tap(second);
        Pass(0.8);
        Hand.Lift(first);
    });
}

/// Seconds until shortly before the next countdown or the day ends, so that it ends while any screen is open.
double Player::SecondsToNextEnd() const {
    constexpr TimeSpan before = TimeSpan::Seconds(5);
    TimeSpan next = TimeSpan::Days(1) - clock_.Now.TimeOfDay();
    if (const auto* const player = GameContext::Find<model::Player>(); player && player->IsLoggedIn())
        for (const auto& each : player->GetRunnables())
            if (each && each->TimeRemaining() > before) next = std::min(next, each->TimeRemaining());
    return std::max(0.0, (next - before).TotalSeconds());
}

void Player::LeaveFor(double seconds) {
    Game.FocusChanged.Raise(false);
    clock_.Now = clock_.Now + TimeSpan::FromSeconds(seconds);
    Game.FocusChanged.Raise(true);
}

/// Acts on another device. This device learns of it with its next login.
void Player::ActElsewhere(const std::string& deed) {
    const char* const path = deed == "fight"   ? "/api/battles/campaign/initiate"
                             : deed == "leave" ? "/api/battles/leave"
                                               : "/api/army/soldiers/2/sell";
    Server.Handle({.Verb = "POST", .Path = path, .Token = Services->Server.AuthToken});
    hasCausedFault_ = wasElsewhere_ = true;
}

void Player::ChangeScreen(const std::string& size) {
    Screen.SetScreen({std::stof(size), std::stof(size.substr(size.find('x') + 1))});
}

void Player::CauseFault(const std::string& how) {
    using enum local_server::FaultKind;
    constexpr int unknownCode = 999;
    hasCausedFault_ = true;
    const auto add = [&](const local_server::Fault& fault) {
        Server.AddFault(fault);
        requestsToFail_ += fault.Skip + 1;
    };
    if (how == "lost") add({.Kind = Drop});
    else if (how == "refused") add({.Kind = Code, .Value = unknownCode});
    else if (how == "expired") add({.Kind = Status, .Value = 401});
    else if (how == "broken") add({.Kind = Status, .Value = 500});
    // The request is carried out, and a login brings its result before the repeated request is answered.
    else if (how == "overtaken") {
        add({.Kind = Drop});
        add({.Kind = Status, .Value = 401});
    } else if (how == "slow") Http->Delay = slowest;
    else if (how == "sessions")  // several sessions expire in short succession
        for (const int requests : {3, 6, 9}) add({.Kind = Status, .Value = 401, .Skip = requests});
    else if (how == "cut off") Http->IsCutOff = true;
    else if (how == "halved")
        Http->DamageAnswer = [](std::string& answer) {
            answer.resize(answer.size() / 2);
            return true;
        };
}

/// Returns to the base from anywhere and compares the player's belongings with the server.
void Player::ComeHome() {
    deedsSinceHome_ = 0;
    isInHurry_ = false;
    // Waits for slow answers that are still on their way.
    if (std::exchange(Http->Delay, 0) > 0) Pass(slowest);
    Http->IsCutOff = false;
    Http->DamageAnswer = {};
    for (; requestsToFail_ > 0; --requestsToFail_) Server.Handle({.Verb = "GET", .Path = "/"});
    constexpr double untilLogin = 900;
    const bool wasElsewhere = std::exchange(wasElsewhere_, false);
    if (wasElsewhere) LeaveFor(untilLogin);
    CheckForWayOn();
    GoHome();
    if (wasElsewhere) {  // a pending purchase may have delayed the login
        LeaveFor(untilLogin);
        GoHome();
    }
    if (hasLeft_) return;
    hasCausedFault_ = false;
    if (!IsTutorialActive() && Reachable().empty()) complain_("nothing in the base reacts to taps");
    const auto difference = [this] { return FindDifference(AsTheGameSays(), AsTheServerSays(Server)); };
    // A timer that has just ended is synchronized a little later: slow answers delay the game's server time.
    if (!difference().empty()) Pass(2 * slowest);
    if (const std::string lasting = difference(); !lasting.empty()) complain_("not the same: " + lasting);
}

void Player::GoHome() {
    constexpr int mostSteps = 400;
    Random dice(1);  // a fixed seed, so that the way home can be repeated
    for (int i = 0; !StaysHome(); ++i) {
        if (hasLeft_) return;
        if (i == mostSteps) return complain_("no way home from " + DescribePlace());
        if (IsTutorialActive() && i % 8 < 5)
            DoAsShown();  // a popup may cover the place that the hand points at
        else if (i % 4 == 1) Do("press back");
        else if (i % 4 == 3) Do(ChooseThing(dice));
        else TapNextButton();
        Pass(0.5);
    }
}

void Player::Pass(double seconds) {
    const double end = GameClock().RealNow + seconds;
    Step(0.02);  // RunsUntil awaits answers at once. Real ones take at least a frame after the tap.
    RunsUntil([&] { return hasLeft_ || GameClock().RealNow >= end; });
}

}  // namespace kestrova::random_player

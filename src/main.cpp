#include "configuration/app_configuration.h"
#include "configuration/feature_configuration.h"
#include "configuration/security_helper.h"
#include "engine/animation/animation.h"
#include "engine/audio/audio.h"
#include "engine/haste.h"
#include "engine/input/gestures.h"
#include "engine/render/rendering.h"
#include "engine/templates/templates.h"
#include "engine/tween/tween.h"
#include "foundation/assets.h"
#include "foundation/damaged_file.h"
#include "local_server/socket_server.h"
#include "scene/quality_manager.h"
#include "startup/crash_handler.h"
#include "startup/developer_overlay.h"
#include "startup/examples.h"
#include "startup/game_opening.h"
#include "startup/game_services.h"
#include "startup/options.h"
#include "startup/window.h"
#include "ui/popups/common_popup_manager.h"
#include "ui/popups/popup_manager.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <array>
#include <chrono>
#include <cstdio>
#include <future>
#include <thread>

using namespace kestrova;
using namespace kestrova::startup;

namespace {

/// The player's data, or an empty folder that goes with the program.
class DataFolder {
public:
    explicit DataFolder(const Options& options) : Path(options.Data) {
        isBorrowed_ =
            Path.empty() && (options.IsFresh || !options.Screenshot.empty() || !options.Screen.empty());
        if (isBorrowed_) {
            std::string name = (std::filesystem::temp_directory_path() / "kestrova-XXXXXX").string();
            if (!mkdtemp(name.data())) throw InputOutputError(name + " cannot be made.");
            Path = name;
        } else if (Path.empty()) {
            Path = platform::StandardDataFolder();
        }
    }
    DataFolder(const DataFolder&) = delete;
    DataFolder& operator=(const DataFolder&) = delete;
    ~DataFolder() {
        std::error_code ignored;
        if (isBorrowed_) std::filesystem::remove_all(Path, ignored);
    }

    std::filesystem::path Path;

private:
    bool isBorrowed_;
};

/// The game server of this machine, for builds whose address says so. It lives longer than all that talk to it.
class GameServer {
public:
    explicit GameServer(const Options& options) {
        for (configuration::ConnectionData& connection :
             AppConfiguration::Get().WebApiConnections.Connections) {
            if (connection.Url != "local") continue;
            if (!sockets_) Start(options);
            connection.Url = sockets_->Url();
        }
        Platform::Get().FacesUrl = AppConfiguration::Get().WebApiConnections.GetActiveUrl() + "/people";
    }
    GameServer(const GameServer&) = delete;
    GameServer& operator=(const GameServer&) = delete;
    ~GameServer() { Platform::Get().Http.reset(); }  // its open connections would keep the server for seconds

private:
    void Start(const Options& options) {
        server_.emplace(
            local_server::ServerOptions{.Store = Platform::Get().Files->Folder() / "server.db",
                                        .PublicKey = configuration::SecurityHelper::PublicKey(),
                                        .Start = *FindEnum<local_server::StartPreset>(options.Start)});
        sockets_.emplace(*server_);
    }

    std::optional<local_server::Server> server_;
    std::optional<local_server::SocketServer> sockets_;
};

/// All services but the picture, in the order in which they take part in a frame.
struct Services {
    explicit Services(glm::vec2 screen) {
        Game.Clock.LongestFrame = 0.1f;
        Widgets.SetScreen(screen);
        ui::Loc::SetLanguage("en");
    }

    Engine Game;
    Templates Authored;
    Input Fingers;
    Ui Widgets;
    Gestures AllGestures;
    SingleFingerGestures Taps;
    TweenStep Tweens;
    Animation Figures;
    Physics World;
};

constexpr double frame = 1 / 60.0;  // seconds, while nobody watches

/// One step of the game's time, which stands still while the game server works.
void RunStep(double step) {
    while (GameServices::Get().RestClient.IsWaiting()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Engine::Get().RunFrame(0);
    }
    Engine::Get().RunFrame(step);
}

/// Runs until the player can do something, so that taps and times do not depend on how long it took to get there.
void GoToFirstScreen() {
    constexpr double longestWay = 60;  // seconds of the game
    for (double time = 0; time < longestWay && !IsPlayerAsked(); time += frame) RunStep(frame);
}

void OpenFirstScene(const Options& options) {
    Engine::Get().LoadScene(options.Scene.empty() ? "Initialization" : options.Scene);
    if (!options.Scene.empty() || (options.Screen.empty() && options.Screenshot.empty())) return;
    GoToFirstScreen();
    if (options.Screen.empty()) return;
    if (const auto& rules = ui::CommonPopupManager::Instance()->GDPR; rules->IsActive()) {
        rules->AcceptButton->Click.Raise();  // in Europe they come before everything else
        GoToFirstScreen();
    }
    if (IsOfBattle(options.Screen)) {
        BeginExampleBattle();
        GoToFirstScreen();
    }
    constexpr double untilOffers = 3;  // seconds: the store has answered, too
    for (double time = 0; time < untilOffers; time += frame) RunStep(frame);
    ui::PopupManager::HideActivePopups();  // an offer came with the place
    OpenExample(options.Screen);
}

/// Runs to the moment without drawing, then draws it.
void TakeScreenshot(const Options& options) {
    constexpr double tapEvery = 0.5, tapLength = 0.1, afterLastTap = 1;
    const double at = options.At.value_or(tapEvery * double(options.Taps.size()) + afterLastTap);
    const auto put = [](InputEvent::Kind what, glm::vec2 place) {
        Input::Put({.What = what, .Position = {place.x, Input::Screen.y - place.y}});
    };
    for (double time = 0; time < at; time += frame) {
        const auto comes = [&](double moment) { return time < moment && time + frame >= moment; };
        for (std::size_t i = 0; i < options.Taps.size(); ++i) {
            const double moment = tapEvery * double(i + 1);
            if (comes(moment)) put(InputEvent::Kind::Down, options.Taps[i]);
            if (comes(moment + tapLength)) put(InputEvent::Kind::Up, options.Taps[i]);
        }
        RunStep(frame);
    }
    Rendering::Get().IsPaused = false;
    Engine::Get().RunFrame(frame);
    Rendering::Get().Screenshot().Save(options.Screenshot);
}

void Play(Window& window) {
    using Time = std::chrono::steady_clock;
    constexpr std::chrono::seconds reloadEvery(1);
    constexpr std::chrono::milliseconds longestHaste(12);  // then a picture is due
    constexpr std::chrono::microseconds breath(200);       // for whoever answers
    constexpr std::chrono::microseconds smooth(1'000'000 / 60);
    constexpr std::chrono::milliseconds unseen(100);  // the longest step that the game's clock counts in full
    constexpr double longestFrame = 0.2;              // seconds
    Time::time_point now = Time::now(), lastReload = now;
    const auto step = [&](bool isDrawn) {
        Rendering::Get().IsPaused = !isDrawn;
        const Time::time_point before = std::exchange(now, Time::now());
        const double passed = std::chrono::duration<double>(now - before).count();
        // This clock tells whether a tap can be meant for what lies there: in a long frame the player sees nothing new.
        Engine::Get().RunFrame(Haste::IsFelt() ? passed : std::min(passed, longestFrame));
    };
    step(false);  // the first place comes at its end
    while (window.Listen()) {
        if (IsDevelopmentBuild && now - lastReload > reloadEvery) {
            if (Templates::Get().Reload() > 0) ++Ui::Get().Language;  // labels may have other keys
            ui::Loc::Reload();
            lastReload = now;
        }
        for (const auto begin = Time::now(); Haste::IsFelt() && now - begin < longestHaste; step(false))
            std::this_thread::sleep_for(breath);
        const bool isSeen = window.IsSeen();
        step(isSeen);
        if (isSeen) window.Show();
        // A card keeps the screen's pace by itself; software would draw as often as it can.
        const bool isPaced = isSeen && window.KeepsPace();
        if (!isPaced && !Haste::IsFelt()) std::this_thread::sleep_until(now + (isSeen ? smooth : unseen));
    }
}

/// Touches as much fresh memory as every start needs, beside the main thread, and hands each piece back for use. Large pages
/// cost nearly nothing, but where free memory is in pieces whoever asks for them waits: nobody waits for this thread.
void WarmMemory() {
    constexpr std::size_t size = 30 << 20, largePage = 2 << 20, smallestPage = 4096;
    std::array<std::unique_ptr<std::byte[]>, 5> pieces;
    for (auto& piece : pieces) piece = std::make_unique_for_overwrite<std::byte[]>(size);
    for (auto& piece : pieces) {
        void* first = piece.get();
        std::size_t space = size;
        if (std::align(largePage, largePage, first, space))
            madvise(first, space / largePage * largePage, MADV_HUGEPAGE);
        volatile std::byte* const bytes = piece.get();
        for (std::size_t i = 0; i < size; i += smallestPage) bytes[i] = {};
        piece.reset();
    }
}

void ChooseQuality(bool isSoftware) {
    const Quality affordable = scene::QualityManager::Choose(Platform::Get().Device);
    scene::QualityManager::SetQualityLevel(isSoftware ? std::max(affordable, Quality::Medium) : affordable);
}

void Run(const Options& options) {
    const bool isPicture = !options.Screenshot.empty();
    std::future<std::unique_ptr<AudioOutput>> loudspeakers;
    if (!isPicture) loudspeakers = OpenLoudspeakers();
    const DataFolder data(options);
    Platform platform(data.Path);
    platform.Kind = options.As;
    platform.PaymentSeconds = options.PaymentSeconds;
    platform.Quit = &Window::Quit;
    platform.KeepScreenOn = &Window::KeepScreenOn;
    Window window;
    // A picture is the same on every screen.
    const glm::ivec2 size = options.Size.value_or(WindowSizeFor(isPicture ? glm::ivec2(0) : window.Room()));
    std::thread(WarmMemory).detach();
    std::optional<GameServer> server;
    std::optional<Services> services;
    AudioLibrary sounds;
    std::future<void> rest = std::async(std::launch::async, [&] {  // all that needs no window
        server.emplace(options);
        services.emplace(size);
        sounds = LoadAudio();
    });
    window.Open(size, isPicture);
    rest.get();
    Rendering picture(OpenGraphicsCard());
    platform.UseThisMachine();
    GameServices games;
    games.StartLogCollector();
    if (!isPicture) ChooseQuality(window.IsSoftware());
    platform.DeviceIdentity();  // if it cannot be read, the player hears of it before the first screen
    // Whoever asks for more than a new player owns, or for one screen, has seen it.
    if (FeatureConfiguration::IsTutorialEnabled && options.Start == "Fresh" && options.Screen.empty())
        games.ShowGameOpening = &ShowGameOpening;
    Audio audio(std::move(sounds), std::move(loudspeakers));
    AudioController::ApplySavedSettings();
    DeveloperOverlay::Add();
    picture.IsPaused = true;  // until the first screen stands
    OpenFirstScene(options);
    if (isPicture) TakeScreenshot(options);
    else Play(window);
}

/// Half of the start would go into fresh memory. So large buffers use again what others have freed.
void PrepareMemory() {
    constexpr int largestBuffer = 32 << 20, heap = 256 << 20;
    mallopt(M_ARENA_MAX, 1);
    mallopt(M_MMAP_THRESHOLD, largestBuffer);
    mallopt(M_TRIM_THRESHOLD, 2 * heap);
    mallopt(M_TOP_PAD, heap);
}

/// Whoever plays reads no terminal.
void Explain(const std::exception& error) {
    constexpr const char *group = "ErrorMessages", *title = "ErrorMessages/NoStartTitle";
    auto texts = ui::Loc::GetTerms(group, platform::Device::ThisOne().Language);
    if (texts[title].empty()) texts = ui::Loc::GetTerms(group, "en");
    std::string text = error.what();
    if (dynamic_cast<const UnreadableFile*>(&error))
        text = texts["ErrorMessages/UnreadableStorageText"] + "\n\n" + text;
    else if (dynamic_cast<const InputOutputError*>(&error))
        text = texts["ErrorMessages/NoStorageText"] + "\n\n" + text;
    Window::ShowProblem(texts[title], text);
}

}  // namespace

int main(int count, char** words) {
    PrepareMemory();
    InstallCrashHandler();
    bool isPlayed = false;
    int result = EXIT_SUCCESS;
    try {
        const Options options = Options::Parse({words + 1, words + count});
        isPlayed = options.Screenshot.empty();
        if (options.WantsHelp) std::fputs(Assets::Read("options.txt").c_str(), stdout);
        else Run(options);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        if (isPlayed) RunGuarded([&] { Explain(error); }, [] { return "The last words"; });
        result = EXIT_FAILURE;
    }
    if (!isPlayed) return result;
    std::fflush(nullptr);
    std::_Exit(result);  // a thread may still look for loudspeakers: its libraries stay until it is gone
}

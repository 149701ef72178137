#include "configuration/app_configuration.h"
#include "configuration/feature_configuration.h"
#include "configuration/security_helper.h"
#include "engine/animation/animation.h"
#include "engine/audio/audio.h"
#include "engine/fast_forward.h"
#include "engine/input/gestures.h"
#include "engine/render/model_text.h"
#include "engine/render/rendering.h"
#include "engine/templates/templates.h"
#include "engine/tween/tween.h"
#include "foundation/assets.h"
#include "foundation/development.h"
#include "foundation/read_file.h"
#include "foundation/uptime_clock.h"
#include "local_server/socket_server.h"
#include "platform/identity.h"
#include "scene/quality_manager.h"
#include "startup/authored_tables.h"
#include "startup/crash_handler.h"
#include "startup/developer_overlay.h"
#include "startup/driver_trial.h"
#include "startup/examples.h"
#include "startup/game_opening.h"
#include "startup/game_services.h"
#include "startup/options.h"
#include "startup/window.h"
#include "ui/popups/common_popup_manager.h"
#include "ui/popups/popup_manager.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"

#include <sys/mman.h>
#include <unistd.h>
#ifdef __GLIBC__
#include <malloc.h>
#endif

#include <array>
#include <csignal>
#include <chrono>
#include <cstdio>
#include <future>
#include <thread>

using namespace kestrova;
using namespace kestrova::startup;

namespace {

/// The folder with the player's data. For some options it is a temporary one, which is deleted when the program ends.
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

/// Whether the game uses its own server: if the configured address is "local", or if the player starts with an army,
/// which only this server can give.
bool IsServerInGame(const std::string& url, const Options& options) {
    return url == "local" || options.Start != "Fresh";
}

/// The folder for the data of the server that the game uses.
std::filesystem::path ChooseServerFolder(const std::filesystem::path& data, const Options& options) {
    const std::string url = AppConfiguration::Get().WebApiConnections.GetActiveUrl();
    if (IsServerInGame(url, options)) return data;
    const platform::Files outer(data);  // creates this folder, readable by this user only
    return platform::DataFolderOfServer(outer.Folder(), url);
}

/// Starts the local game server if the game uses it. Must outlive everything that sends it requests.
class GameServer {
public:
    explicit GameServer(const Options& options) {
        for (configuration::ConnectionData& connection :
             AppConfiguration::Get().WebApiConnections.Connections) {
            if (!IsServerInGame(connection.Url, options)) continue;
            if (!sockets_) Start(options);
            connection.Url = sockets_->Url();
        }
        Platform::Get().FacesUrl = AppConfiguration::Get().WebApiConnections.GetActiveUrl() + "/people";
    }
    GameServer(const GameServer&) = delete;
    GameServer& operator=(const GameServer&) = delete;
    // Closes the HTTP connections first. Open ones would delay the server's end by seconds.
    ~GameServer() { Platform::Get().Http.reset(); }
    /// Whether the game uses this server and none elsewhere.
    bool IsUsed() const {
        return sockets_ && sockets_->Url() == AppConfiguration::Get().WebApiConnections.GetActiveUrl();
    }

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

/// The engine's services except rendering, in the order in which they are updated in each frame.
struct Services {
    Services() {
        Game.Clock.LongestFrame = 0.1f;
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

constexpr double frame = 1 / 60.0;  // seconds; for frames that are not drawn

/// Runs one frame of `step` seconds. Waits for the server's answers first, without advancing the game's time.
void RunStep(double step) {
    while (GameServices::Get().RestClient.IsWaiting()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Engine::Get().RunFrame(0);
    }
    Engine::Get().RunFrame(step);
}

/// Runs the game until the player can do something. The taps and times of the command line count from this moment.
void GoToFirstScreen() {
    constexpr double longestWay = 60;  // timeout in seconds of the game's time
    for (double time = 0; time < longestWay && !IsReadyForInput(); time += frame) RunStep(frame);
}

void OpenFirstScene(const Options& options) {
    Engine::Get().LoadScene(options.Scene.empty() ? "Initialization" : options.Scene);
    if (!options.Scene.empty() || (options.Screen.empty() && options.Screenshot.empty())) return;
    GoToFirstScreen();
    if (options.Screen.empty()) return;
    if (const auto& rules = ui::CommonPopupManager::Instance()->GDPR; rules->IsActive()) {
        rules->AcceptButton->Click.Raise();  // in Europe, the player must first accept the GDPR rules
        GoToFirstScreen();
    }
    if (IsOfBattle(options.Screen)) {
        BeginExampleBattle();
        GoToFirstScreen();
    }
    constexpr double untilOffers = 3;  // seconds until the store has answered and its offers open
    for (double time = 0; time < untilOffers; time += frame) RunStep(frame);
    ui::PopupManager::HideActivePopups();  // closes offers that have opened
    OpenExample(options.Screen);
}

/// Runs the game without drawing until the time of the screenshot, while it makes the taps of the command line. Then
/// draws and saves one frame.
void TakeScreenshot(const Options& options) {
    constexpr double tapEvery = 0.5, tapLength = 0.1, afterLastTap = 1;
    const double at = options.At.value_or(tapEvery * double(options.Taps.size()) + afterLastTap);
    const auto put = [](InputEvent::Kind what, glm::vec2 place) {
        Input::QueueEvent({.What = what, .Position = {place.x, Input::Screen.y - place.y}});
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
    using Time = UptimeClock;  // so that a frame in which the device was asleep counts the whole time
    constexpr std::chrono::milliseconds longestHaste(12);  // longest fast forward without drawing a frame
    constexpr std::chrono::microseconds breath(200);       // pause for other threads during fast forward
    constexpr std::chrono::microseconds smooth(1'000'000 / 60);
    // Some drivers report vsync, but don't wait. This limit is shorter than any frame with vsync.
    constexpr std::chrono::microseconds shortest(1'000'000 / 120);
    constexpr std::chrono::milliseconds unseen(100);  // time between frames while the window is minimised
    Time::time_point now = Time::now();
    const auto step = [&](bool isDrawn) {
        Rendering::Get().IsPaused = !isDrawn;
        const Time::time_point before = std::exchange(now, Time::now());
        Engine::Get().RunFrame(std::chrono::duration<double>(now - before).count());
    };
    // From now on Ctrl+C closes the window. Before, it ends the program at once, even if the graphics driver hangs. If a
    // script has started the game in the background, the game goes on ignoring Ctrl+C.
    for (const int signal : {SIGINT, SIGTERM})
        if (std::signal(signal, [](int) { Window::Quit(); }) == SIG_IGN) std::signal(signal, SIG_IGN);
    EditWatch edits;
    step(false);  // the first scene is loaded at its end
    while (window.HandleEvents()) {
        if (IsDevelopmentBuild && edits.IsDue(GameClock().RealNow, window.HasFocus())) {
            // Updates all labels, whose keys may have changed
            if (Templates::Get().Reload() > 0) ++Ui::Get().Language;
            ui::Loc::Reload();
            Audio::Get().Reload();
            ForgetChangesOfModels();
        }
        for (const auto begin = Time::now(); FastForward::IsActive() && now - begin < longestHaste;
             step(false))
            std::this_thread::sleep_for(breath);
        const bool isSeen = window.IsSeen();
        step(isSeen);
        if (isSeen) window.PresentFrame();
        // With vsync, PresentFrame limits the frame rate. Without it, the loop has to wait here.
        if (!FastForward::IsActive())
            std::this_thread::sleep_until(now + (!isSeen ? unseen : window.HasVsync() ? shortest : smooth));
    }
}

#ifdef __GLIBC__
/// Makes malloc keep freed memory and reuse it for large buffers. Otherwise getting new memory from the system would
/// take half of the starting time.
void PrepareMemory() {
    constexpr int largestBuffer = 32 << 20, heap = 256 << 20;
    mallopt(M_ARENA_MAX, 1);
    mallopt(M_MMAP_THRESHOLD, largestBuffer);
    mallopt(M_TRIM_THRESHOLD, 2 * heap);
    mallopt(M_TOP_PAD, heap);
}

/// Gets as much memory from the system as every start needs, and frees it for reuse by malloc. Runs in a thread of its
/// own, because large pages are slow to get when the free memory is fragmented.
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
#else  // other systems have no such settings
void PrepareMemory() {}
void WarmMemory() {}
#endif

void Run(const Options& options, char** words) {
    const bool isPicture = !options.Screenshot.empty();
    std::future<std::unique_ptr<AudioOutput>> loudspeakers;
    if (!isPicture) loudspeakers = OpenLoudspeakers();
    const DataFolder data(options);
    Platform platform(ChooseServerFolder(data.Path, options));
    KeepCrashReport(platform.Files->Folder());
    platform.Kind = options.As;
    platform.PaymentSeconds = options.PaymentSeconds;
    platform.Certificates = options.Certificates;
    platform.Quit = &Window::Quit;
    platform.KeepScreenOn = &Window::KeepScreenOn;
    Window window;
    std::thread(WarmMemory).detach();
    std::optional<GameServer> server;
    std::optional<Services> services;
    AudioLibrary sounds;
    std::future<void> rest = std::async(std::launch::async, [&] {  // everything that doesn't need the window
        server.emplace(options);
        services.emplace();
        sounds = LoadAudio();
        ReadAuthoredTables();
    });
    DriverTrial::Begin(words);
    window.Open(options.Size, isPicture);
    std::unique_ptr<GraphicsCard> card = OpenGraphicsCard();
    DriverTrial::End();
    rest.get();
    services->Widgets.SetScreen(window.Pixels());
    Rendering picture(std::move(card));
    platform.CreateServices();
    GameServices games;
    games.FailureHandler.IsServerInGame = server->IsUsed();
    games.StartLogCollector();
    using scene::QualityManager;
    if (!isPicture)
        QualityManager::SetQualityLevel(QualityManager::Choose(platform.Device, !window.IsSoftware()));
    // The same month as for the carrier's Christmas decoration and the Christmas pack
    constexpr int december = 12;
    if (UtcNow().Split().Month == december) FeatureConfiguration::Instance().IsChristmasAssetsEnabled = true;
    // No opening if the command line asks for a single screen, or for a player who has already played.
    if (FeatureConfiguration::IsTutorialEnabled && options.Start == "Fresh" && options.Screen.empty())
        games.ShowGameOpening = &ShowGameOpening;
    Audio audio(std::move(sounds), std::move(loudspeakers));
    AudioController::ApplySavedSettings();
    DeveloperOverlay::Add();
    picture.IsPaused = true;  // nothing is drawn before the first screen is open
    OpenFirstScene(options);
    if (isPicture) TakeScreenshot(options);
    else Play(window);
}

/// Shows the error in a message box, because players don't see the terminal.
void ShowStartProblem(const std::exception& error) {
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
        else Run(options, words);
    } catch (const std::exception& error) {
        DriverTrial::StartAnew();
        std::fprintf(stderr, "%s\n", error.what());
        if (isPlayed) RunGuarded([&] { ShowStartProblem(error); }, [] { return "The last words"; });
        result = EXIT_FAILURE;
    }
    if (!isPlayed) return result;
    std::fflush(nullptr);
    std::_Exit(result);  // doesn't unload libraries, which a thread may still use to look for loudspeakers
}

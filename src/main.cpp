#include "configuration/app_configuration.h"
#include "configuration/feature_configuration.h"
#include "configuration/security_helper.h"
#include "engine/animation/animation.h"
#include "engine/audio/audio.h"
#include "engine/input/gestures.h"
#include "engine/render/rendering.h"
#include "engine/templates/templates.h"
#include "engine/tween/tween.h"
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
#include <unistd.h>

#include <array>
#include <chrono>
#include <cstdio>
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

/// All services, in the order in which they take part in a frame.
struct Services {
    explicit Services(const Options& options, bool isSoftware) : Picture(OpenGraphicsCard()) {
        Game.Clock.LongestFrame = 0.1f;
        Widgets.SetScreen(options.Size);
        if (options.Screenshot.empty()) {
            const Quality affordable = scene::QualityManager::Choose(Platform::Get().Device);
            scene::QualityManager::SetQualityLevel(isSoftware ? std::max(affordable, Quality::Medium)
                                                              : affordable);
        }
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
    Rendering Picture;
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
    for (int i = 0; i < 3; ++i) RunStep(frame);
    ui::PopupManager::HideActivePopups();  // an offer came with the place
    ShowExample(options.Screen);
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
    Templates::Get().KeepsCopies = IsDevelopmentBuild;  // players do not change authored files
    Time::time_point before = Time::now(), lastReload = before;
    while (window.Listen()) {
        const Time::time_point now = Time::now();
        if (IsDevelopmentBuild && now - lastReload > reloadEvery) {
            Templates::Get().Reload();
            lastReload = now;
        }
        Engine::Get().RunFrame(std::chrono::duration<double>(now - std::exchange(before, now)).count());
        window.Show();
        // A card keeps the screen's pace by itself; software would draw as often as it can.
        if (window.IsSoftware())
            std::this_thread::sleep_until(now + std::chrono::microseconds(1'000'000 / 60));
    }
}

void Run(const Options& options) {
    const bool isPicture = !options.Screenshot.empty();
    const DataFolder data(options);
    Platform platform(data.Path);
    platform.Kind = options.As;
    Window window(options.Size, isPicture);
    platform.Quit = &Window::Quit;
    platform.KeepScreenOn = &Window::KeepScreenOn;
    const GameServer server(options);
    Services services(options, window.IsSoftware());
    platform.UseThisMachine();
    GameServices games;
    games.StartLogCollector();
    // Whoever asks for more than a new player owns, or for one screen, has seen it.
    if (FeatureConfiguration::IsTutorialEnabled && options.Start == "Fresh" && options.Screen.empty())
        games.ShowGameOpening = &ShowGameOpening;
    Audio audio(LoadAudio(), isPicture ? nullptr : OpenLoudspeakers());
    AudioController::ApplySavedSettings();
    DeveloperOverlay::Add();
    Rendering::Get().IsPaused = isPicture;
    OpenFirstScene(options);
    if (isPicture) TakeScreenshot(options);
    else Play(window);
}

/// Touches as much fresh memory as every start needs, beside the main thread, and hands each piece back for use.
void WarmMemory() {
    constexpr std::size_t size = 30 << 20, smallestPage = 4096;
    std::array<std::unique_ptr<std::byte[]>, 5> pieces;
    for (auto& piece : pieces) piece = std::make_unique_for_overwrite<std::byte[]>(size);
    for (auto& piece : pieces) {
        volatile std::byte* const bytes = piece.get();
        for (std::size_t i = 0; i < size; i += smallestPage) bytes[i] = {};
        piece.reset();
    }
}

/// Half of the start would go into fresh memory. So large buffers use again what others have freed, and a thread of its own
/// warms the heap while the window opens. Large pages would save a little more, but cost far more than that where free
/// memory is in pieces.
void PrepareMemory() {
    constexpr int largestBuffer = 32 << 20, heap = 256 << 20;
    mallopt(M_ARENA_MAX, 1);
    mallopt(M_MMAP_THRESHOLD, largestBuffer);
    mallopt(M_TRIM_THRESHOLD, 2 * heap);
    mallopt(M_TOP_PAD, heap);
    std::thread(WarmMemory).detach();
}

}  // namespace

int main(int count, char** words) try {
    PrepareMemory();
    InstallCrashHandler();
    const Options options = Options::Parse({words + 1, words + count});
    if (options.WantsHelp) std::fputs(Options::Help(), stdout);
    else Run(options);
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return EXIT_FAILURE;
}

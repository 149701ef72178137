#pragma once

#include "configuration/app_configuration.h"
#include "configuration/document/client_config.h"
#include "configuration/security_helper.h"
#include "engine/animation/animation.h"
#include "engine/input/gestures.h"
#include "engine/render/rendering.h"
#include "foundation/gzip.h"
#include "foundation/server_time.h"
#include "platform/platform.h"
#include "startup/game.h"
#include "startup/game_services.h"
#include "tests/engine/ui_fixture.h"
#include "tests/rules_for_tests.h"
#include "tests/local_server/stored_player.h"
#include "tests/temp_folder.h"
#include "ui/overlays/loading_screen.h"
#include "ui/overlays/progress_hud.h"
#include "ui/popups/common_popup_manager.h"

#include <thread>

namespace kestrova::startup {

/// Sends requests to a game server inside the test in the next frame. Answers arrive at once or after `Delay`.
class ServedHttp : public platform::IHttpClient {
public:
    explicit ServedHttp(local_server::Server& server) : server_(server) {
        frame_ = Engine::Get().Input.Connect([this] { Deliver(); });
    }
    void Send(platform::HttpRequest request, Receiver receiver) override {
        const std::string path =
            request.Url.substr(request.Url.find('/', std::string_view("http://").size()));
        if (path != "/api/ingameTime/track")
            RequestLog.push_back(request.Verb + " " + path.substr(0, path.find('?')));
        waiting_.push_back({GameClock().RealNow + Delay, std::move(request), std::move(receiver)});
    }
    bool IsLate() const { return std::ranges::any_of(waiting_, &Question::IsLate); }

    /// Methods and paths of all requests: "POST /api/account/device/login". Without the reports of play time, which may
    /// be due in any test.
    std::vector<std::string> RequestLog;
    bool IsCutOff = false;    // no connection
    double Delay = 0;         // seconds of the game until an answer arrives
    std::string ServerFacts;  // answer of the discovery service; empty: the real one
    /// Changes answers until it returns true.
    std::function<bool(std::string& answer)> DamageAnswer;

private:
    struct Question {
        double At;
        platform::HttpRequest Request;
        Receiver Receiver;
        std::optional<platform::HttpAnswer> Answer = {};
        bool IsLate() const { return At > GameClock().RealNow; }
    };
    platform::HttpAnswer Ask(const platform::HttpRequest& request) const;
    void Deliver() {
        for (Question& each : waiting_)
            if (!each.Answer) each.Answer = Ask(each.Request);
        const auto late = std::ranges::stable_partition(waiting_, std::not_fn(&Question::IsLate));
        const std::vector<Question> due(waiting_.begin(), late.begin());
        waiting_.erase(waiting_.begin(), late.begin());
        for (const Question& each : due) {
            platform::HttpAnswer answer = *each.Answer;
            if (DamageAnswer && answer.Status == 200 && DamageAnswer(answer.Body)) DamageAnswer = {};
            each.Receiver(answer);
        }
    }

    local_server::Server& server_;
    std::vector<Question> waiting_;
    Connection frame_;
};

inline platform::HttpAnswer ServedHttp::Ask(const platform::HttpRequest& request) const {
    if (IsCutOff) return {.End = platform::HttpEnd::Error, .Problem = "no network"};
    if (!ServerFacts.empty() && request.Url.find("/serverurl/") != request.Url.npos)
        return {.Status = 200, .Body = ServerFacts};
    const std::string target = request.Url.substr(std::string_view("http://game").size());
    const std::size_t query = std::min(target.find('?'), target.size());
    local_server::Question question{.Verb = request.Verb,
                                    .Path = target.substr(0, query),
                                    .Query = target.substr(std::min(query + 1, target.size())),
                                    .Body = request.Body,
                                    .Address = "http://game"};
    for (const auto& header : request.Headers) {
        if (header.Name.ends_with("Authorization"))
            (header.Name == "Authorization" ? question.Token : question.EarlierToken) =
                header.Value.substr(std::string_view("Bearer ").size());
        if (header.Name == "Request-Id") question.Id = header.Value;
        if (header.Name == "Content-Encoding") question.Body = GzipDecompress(request.Body);
    }
    const local_server::Answer answer = server_.Handle(question);
    if (answer.IsLost()) return {.End = platform::HttpEnd::Error, .Problem = "lost"};
    return {.Status = answer.Status, .Body = answer.Body};
}

/// The whole game without a window, from its first scene on, with a server of its own.
class StartupTest : public UiTest {
protected:
    /// `data`: a folder in which the game and its server continue; empty: a new folder.
    explicit StartupTest(local_server::StartPreset start = local_server::StartPreset::Fresh,
                         std::filesystem::path data = {}, std::unique_ptr<GraphicsCard> card = nullptr)
        : Data(std::move(data)), Picture(std::move(card)), Start(start) {
        for (auto& connection : AppConfiguration::Get().WebApiConnections.Connections)
            connection.Url = "http://game";
        auto http = std::make_unique<ServedHttp>(Server);
        Http = http.get();
        ThisPlatform.Http = std::move(http);
        ThisPlatform.OpenLink = [](const std::string&) { return true; };  // opens no real browser
        ThisPlatform.Device.Country = "US";
        ThisPlatform.Device.Language = "en";
        Services.emplace();
    }
    ~StartupTest() override {
        Services.reset();
        ServerTime::UpdateServerDeltaTime(UtcNow(), {});
        AppConfiguration::Get() = settings_;
    }

    /// Changes the player's profile on the server. The game gets it with the next login.
    template <class Edit>
    void EditProfile(Edit edit) {
        local_server::EditProfile(Server, [&](auto& profile) { edit(*profile.Player); });
    }
    void BecomeInvincible() { EditProfile(local_server::MakeInvincible); }

    /// Runs frames until the condition holds. False: it did not within half a minute of the game.
    template <class Condition>
    bool RunsUntil(Condition isSo) {
        for (int i = 0; i < 600; ++i) {
            if (isSo()) return true;
            // Bodies are parsed on another thread.
            while (Services->RestClient.IsWaiting() && !Http->IsLate()) {
                std::this_thread::sleep_for(std::chrono::microseconds(200));
                Step(0);
            }
            Step(0.05);
        }
        return false;
    }
    bool Reaches(SceneName scene) {
        return RunsUntil([&] {
            return Game.SceneName() == EnumName(scene) && !ui::LoadingScreen::Instance()->IsVisible();
        });
    }
    static bool IsInputFree() { return !ui::ProgressHUD::Instance()->IsInputBlocked(); }
    /// Confirms all messages until the condition holds and the player can use the game.
    template <class Condition>
    bool ConfirmsMessagesUntil(Condition isSo) {
        return RunsUntil([&] {
            const auto& notice = *Popups().Notification;
            if (notice.IsActive()) Tap(*notice.AcceptButton);
            return isSo() && !notice.IsActive() && IsInputFree() &&
                   !ui::LoadingScreen::Instance()->IsVisible();
        });
    }
    bool ConfirmsMessagesUntil() {
        return ConfirmsMessagesUntil([] { return true; });
    }
    /// Logs in again, so that the game gets the server's profile.
    bool LogsInAgain() {
        GameContext::Get<model::IGame>().RefreshState();
        Step(0.1);
        return ConfirmsMessagesUntil();
    }
    bool RestartsInBase() {
        Game.LoadScene("Start");
        Step();
        return Reaches(SceneName::MilitaryBase);
    }
    bool Shows(const ui::Popup& popup) {
        return RunsUntil([&] { return popup.IsActive(); });
    }
    void Open() {
        Game.LoadScene("Initialization");
        Step();
    }
    /// Whether the template has a component of this type, such as ui::Popup.
    template <class Type>
    bool Describes(const std::string& name) {
        return std::ranges::any_of(All.Find(name).Components, [](const auto& part) {
            return dynamic_cast<Type*>(part.Type->Create().get()) != nullptr;
        });
    }
    static ui::CommonPopupManager& Popups() { return *ui::CommonPopupManager::Instance(); }
    static void Tap(const Button& button) { button.Click.Raise(); }
    int RequestCount(const std::string& what) const {
        return int(std::ranges::count(Http->RequestLog, what));
    }

    const std::filesystem::path Data;
    // Below Data, so that a killed process leaves nothing behind
    TempFolder Folder{Data.empty() ? std::filesystem::temp_directory_path() : Data};
    Platform ThisPlatform{Data.empty() ? Folder.Path : Data};
    Gestures AllGestures;
    SingleFingerGestures Taps;
    Animation Figures;
    Physics World;
    Rendering Picture;
    const local_server::StartPreset Start;  // what new players own
    local_server::Server Server{{.Store = Data.empty() ? Data : Data / "server.db",
                                 .PublicKey = configuration::SecurityHelper::PublicKey(),
                                 .Start = Start,
                                 .Document = RulesForTests(),
                                 .AcceptsDeveloperRequests = true}};
    ServedHttp* Http = nullptr;
    std::optional<GameServices> Services;

    static constexpr const char* Discovery = "GET /services/serverurl/1.0.0";
    static constexpr const char* Login = "POST /api/account/device/login";
    static constexpr const char* Registration = "POST /api/account/device/register";

private:
    const AppConfiguration settings_ = AppConfiguration::Get();  // restored for other tests
};

}  // namespace kestrova::startup

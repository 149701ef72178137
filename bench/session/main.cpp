// Plays the whole game with its server in a hidden window. Measures the longest frames with a large army, the first
// opening of all popups, and the memory after each of many battles.
#include "battle/battle_location.h"
#include "battle/screens/battle_end_screen.h"
#include "battle/screens/battle_setup_screen.h"
#include "configuration/game_config_provider.h"
#include "foundation/constants.h"
#include "startup/examples.h"
#include "startup/window.h"
#include "tests/startup/startup_fixture.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/skills.h"
#include "ui/show/soldiers.h"

#include <malloc.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <ctime>
#include <fstream>

namespace kestrova {
namespace {

using Screens = ui::MenuScreensController;

double ProcessorTime() {  // of this thread, in milliseconds
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

class Session : public startup::StartupTest {
public:
    explicit Session(std::unique_ptr<GraphicsCard> card)
        : StartupTest(local_server::StartPreset::Late, {}, std::move(card)) {
        Picture.IsPaused = true;
        ThisPlatform.Preferences->SetBool(Constants::PlayerPrefsKeys::PLAYER_PREFS_RATE_US_POPUP_SHOWN, true);
        Open();
        Need(Reaches(SceneName::MilitaryBase), "reach the base");
    }
    void TestBody() override {}

    void Enlarge(int soldiers, int cards) {
        EditProfile([&](networking::PlayerDTO& player) {
            auto& army = player.Army->Soldiers;
            while (int(army.size()) < soldiers) {
                army.push_back(New(*army[army.size() % 10]));
                army.back()->Id = 1'000 + int(army.size());
                army.back()->IsFighter = false;
                army.back()->FightingSquadIndex = Constants::NotInFightingSquadIndex;
            }
            auto& arsenal = player.Arsenal->OccupiedSlots;
            for (int i = int(arsenal.size()); i < cards; ++i) {
                arsenal.push_back(arsenal[std::size_t(i) % 10]);
                arsenal.back().Index = Constants::ArsenalSlotsStartIndex + i;
            }
        });
        LogInAgain();
    }

    /// Processor time of the longest frame after `open`, in milliseconds.
    template <class Open>
    double LongestFrame(Open open) {
        Show();  // draws the current screen first, so that only the new one is measured
        double longest = 0;
        for (int i = 0; i < 30; ++i) {
            const double before = ProcessorTime();
            if (i == 0) open();
            Step(1 / 60.0);
            longest = std::max(longest, ProcessorTime() - before);
        }
        ui::PopupManager::HideActivePopups();
        return longest;
    }

    /// Opens each popup of the base with the player's data. Returns the longest frame and the name of its popup.
    std::pair<double, std::string> SlowestPopup() {
        std::pair<double, std::string> slowest;
        Screens::HideCurrentScreen();  // otherwise the first popup would hide it, which takes time
        for (const std::string& name : All.NamesIn("ui")) {
            if (!Describes<ui::Popup>(name) || startup::IsOfBattle(name)) continue;
            Handle<SceneObject> popup;
            const double longest = LongestFrame([&] { popup = startup::ShowExample(name); });
            slowest = std::max(slowest, {longest, name});
            popup->Get<ui::Popup>()->Hide();
            popup->Destroy();
        }
        return slowest;
    }

    void Fight() {
        PrepareBattle();
        model::ThePlayer().Campaign.InitiateBattle();
        while (!Screens::IsCurrent<battle::BattleEndScreen>()) {
            Need(RunsUntil([] {
                     return Screens::IsCurrent<battle::BattleSetupScreen>() &&
                            !ui::ProgressHUD::Instance()->IsInputBlocked();
                 }),
                 "prepare");
            Show();
            Tap(*Screens::GetScreen<battle::BattleSetupScreen>().FightButton);
            Need(RunsUntil([] { return !Screens::IsCurrent<battle::BattleSetupScreen>(); }), "fight");
            WatchWave();
        }
        GameContext::Get<battle::BattleLocation>().GoToCommandCenter();
        Need(Reaches(SceneName::MilitaryBase), "come home");
        Step(1);
        Show();
    }

private:
    void WatchWave() {
        constexpr int longest = 20'000;  // frames
        for (int i = 0; i < longest; ++i) {
            if (Screens::IsCurrent<battle::BattleSetupScreen>() ||
                Screens::IsCurrent<battle::BattleEndScreen>())
                return;
            Step(0.05);
            if (i % 40 == 0) Show();
        }
        Need(false, ("see the end of " + Screens::CurrentScreen()->Object().Name).c_str());
    }
    void Show() {  // draws one frame; drawing all of them would only take time
        Picture.IsPaused = false;
        Step(0.01);
        Picture.IsPaused = true;
    }
    /// Chooses another place for each battle, and makes the squad invincible so that battles are short.
    void PrepareBattle() {
        EditProfile([this](networking::PlayerDTO& player) {
            networking::CampaignProgressDTO& campaign = *player.CampaignProgress;
            campaign.CurrentStage = battles_++ % 5;
            campaign.MissionId = GameConfigProvider().GetMissionId(campaign.CurrentStage, 1);
            campaign.IsStageCompleted = false;
            local_server::MakeInvincible(player);
            int place = 0;
            for (const auto& each : player.Army->Soldiers) {
                each->Wound = New<networking::WoundDTO>();
                each->Wound->Timer = New<QuickTimer>();
                each->Status = SoldierStatus::Ready;
                each->IsFighter = place < 6;
                each->FightingSquadIndex = place < 6 ? place : Constants::NotInFightingSquadIndex;
                ++place;
            }
        });
    }
    void LogInAgain() {
        const int logins = RequestCount(Login);
        GameContext::Get<model::IGame>().RefreshState();
        Need(RunsUntil([&] { return RequestCount(Login) > logins; }) && Reaches(SceneName::MilitaryBase),
             "log in");
        Step(1);
    }
    static void Need(bool isSo, const char* what) {
        if (!isSo) throw InvalidOperationError(std::string("He could not ") + what + ".");
    }

    int battles_ = 0;
};

int MegabytesNow() {
    std::ifstream facts("/proc/self/status");
    for (std::string word; facts >> word;)
        if (word == "VmRSS:") {
            int kilobytes = 0;
            facts >> kilobytes;
            return kilobytes / 1024;
        }
    return 0;
}

void TellMemory(int battles) {
    std::printf("after %2d battles: %4d MB, %4zu of them in use\n", battles, MegabytesNow(),
                mallinfo2().uordblks >> 20);
    std::fflush(stdout);
}

/// Each measurement runs in a new game, because a screen opens faster the second time.
void MeasureScreens(int soldiers, int cards) {
    Session session(OpenGraphicsCard());
    session.Enlarge(soldiers, cards);
    std::printf("longest frame, ms of the processor: %3d soldiers %5.1f", soldiers,
                session.LongestFrame(&ui::ShowTroopersList));
    std::printf(", %4d cards %5.1f\n", cards, session.LongestFrame(&ui::ShowArsenal));
}

void MeasurePopups() {
    const auto [longest, name] = Session(OpenGraphicsCard()).SlowestPopup();
    std::printf("longest frame, ms of the processor: %s %5.1f, the slowest popup\n", name.c_str(), longest);
}

void MeasureBattles(int battles, std::unique_ptr<GraphicsCard> card) {
    Session session(std::move(card));
    TellMemory(0);
    for (int i = 1; i <= battles; ++i) {
        session.Fight();
        TellMemory(i);
    }
}

void RunAlone(const std::function<void()>& measure) {
    if (fork() != 0) {
        wait(nullptr);
        return;
    }
    try {
        startup::Window window;
        window.Open({}, true);
        measure();
    } catch (const std::exception& error) { std::fprintf(stderr, "%s\n", error.what()); }
    std::fflush(stdout);
    _exit(0);
}

}  // namespace
}  // namespace kestrova

int main(int count, char** words) {
    using namespace kestrova;
    const int battles = count > 1 ? std::atoi(words[1]) : 20;
    RunAlone([] { MeasureScreens(10, 15); });
    RunAlone([] { MeasureScreens(200, 5'000); });
    RunAlone(MeasurePopups);
    std::puts("without a picture, which is the game's own memory:");
    std::fflush(stdout);
    RunAlone([=] { MeasureBattles(battles, nullptr); });
    std::puts("drawn; software keeps what it has compiled for each place:");
    std::fflush(stdout);
    RunAlone([=] { MeasureBattles(battles, OpenGraphicsCard()); });
}

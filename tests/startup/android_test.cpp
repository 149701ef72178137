#include "startup/android/expansion_file.h"
#include "startup/android/permission_granter.h"

#include "platform/emulated.h"
#include "platform/platform.h"
#include "tests/engine/core_fixture.h"
#include "tests/temp_folder.h"

namespace kestrova::startup {
namespace {

using platform::AndroidPermission;

/// A phone whose answers the test sets.
struct TestPhone : platform::IAndroid {
    explicit TestPhone(std::filesystem::path storage) : Storage(std::move(storage)) {}

    std::string PackageName() const override { return "game"; }
    int VersionCode() const override { return 7; }
    std::string ExternalStorageState() const override { return State; }
    std::filesystem::path ExternalStorage() const override { return Storage; }
    bool HasUserAuthorizedPermission(const std::string&) const override { return IsAllowed; }
    void RequestUserPermission(const std::string&) override { Story += "asked "; }
    bool HasPermission(AndroidPermission) const override { return IsAllowed; }
    void GrantPermission(AndroidPermission, const Request&,
                         std::function<void(const std::string&)> receiver) override {
        Story += "dialog ";
        receiver(Answer);
    }
    void ShowAppSettings(const Request&) override { Story += "settings "; }

    std::filesystem::path Storage;
    std::string State = "mounted", Answer = "PERMISSION_DENIED", Story;
    bool IsAllowed = false;
};

class AndroidStart : public CoreTest {
protected:
    AndroidStart() {
        auto phone = std::make_unique<TestPhone>(Folder.Path / "sd");
        Phone = phone.get();
        ThisPlatform.Android = std::move(phone);
        ThisPlatform.Quit = [this] { Phone->Story += "quit "; };
    }
    RoutineHandle Start(Routine routine) { return Host->StartRoutine(std::move(routine)); }
    void Run(double seconds) {
        for (double passed = 0; passed < seconds; passed += 0.1) Step(0.1);
    }
    void PutFile() const { Folder.Write("sd/Android/obb/game/main.7.game.obb", "data"); }

    TempFolder Folder;
    Platform ThisPlatform{Folder.Path};
    TestPhone* Phone = nullptr;
    Handle<HookRecorder> Host = CreateObject("Host")->Add<HookRecorder>();
};

TEST_F(AndroidStart, AReadableExpansionFileNeedsNoPermission) {
    PutFile();
    EXPECT_FALSE(Start(WaitForExpansionFile()).IsRunning());
    EXPECT_EQ(Phone->Story, "");
}

TEST_F(AndroidStart, WaitsForThePermissionHoweverLongItTakes) {
    const RoutineHandle waiting = Start(WaitForExpansionFile());
    Run(20);
    EXPECT_TRUE(waiting.IsRunning());
    EXPECT_EQ(Phone->Story, "asked ");
    PutFile();
    Phone->IsAllowed = true;
    Run(1);
    EXPECT_FALSE(waiting.IsRunning());
}

TEST_F(AndroidStart, ClosesTheGameWithoutTheExpansionFile) {
    PutFile();
    Phone->State = "removed";
    Phone->IsAllowed = true;
    const RoutineHandle waiting = Start(WaitForExpansionFile());
    Run(1);
    EXPECT_EQ(Phone->Story, "quit ");
    EXPECT_TRUE(waiting.IsRunning()) << "the start must not go on";
}

TEST_F(AndroidStart, AsksForAPermissionTwiceAtMost) {
    for (int i = 0; i < 4; ++i) {
        const RoutineHandle asking =
            Start(PermissionGranter::AskAtStart(AndroidPermission::WRITE_EXTERNAL_STORAGE));
        Run(0.5);
        EXPECT_FALSE(asking.IsRunning());
    }
    EXPECT_EQ(Phone->Story, "dialog dialog ");
}

TEST_F(AndroidStart, AfterAFinalRefusalTheSettingsOpen) {
    std::vector<bool> answers;
    const Connection link =
        PermissionGranter::PermissionGranted.Connect([&](bool isGranted) { answers.push_back(isGranted); });
    Phone->Answer = "PERMISSION_BLOCKED";
    PermissionGranter::GrantPermission(AndroidPermission::GET_ACCOUNTS);
    PermissionGranter::GrantPermission(AndroidPermission::GET_ACCOUNTS);
    Game.PauseChanged.Raise(true);
    Phone->IsAllowed = true;
    Game.PauseChanged.Raise(false);
    PermissionGranter::GrantPermission(AndroidPermission::GET_ACCOUNTS);
    EXPECT_EQ(Phone->Story, "dialog settings ");
    EXPECT_EQ(answers, (std::vector{false, true, true}));
}

}  // namespace
}  // namespace kestrova::startup

#include "foundation/assets.h"
#include "foundation/date_time.h"
#include "foundation/engine_log.h"
#include "foundation/errors.h"
#include "foundation/read_file.h"
#include "platform/platform.h"
#include "tests/temp_folder.h"

#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

namespace kestrova::platform {
namespace {

TEST(Files, AreReadAsTheyWereWritten) {
    const TempFolder folder;
    const Files files(folder.Path / "new" / "deeper");
    EXPECT_EQ(files.Read("Missing"), std::nullopt);
    files.Write("Empty", "");
    EXPECT_EQ(files.Read("Empty"), "");
    const std::string text("line\n\0\xFF", 7);
    files.Write("Some.txt", text);
    files.Append("Some.txt", "more");
    EXPECT_EQ(files.Read("Some.txt"), text + "more");
    files.Delete("Some.txt");
    files.Delete("Some.txt");
    EXPECT_EQ(files.Read("Some.txt"), std::nullopt);
}

/// A folder in place of a file is found, but every read of it fails.
TEST(Files, AFileThatCannotBeReadIsNotEmpty) {
    const TempFolder folder;
    create_directory(folder.Path / "Army");
    EXPECT_THROW((void)Files(folder.Path).Read("Army"), UnreadableFile);
    EXPECT_THROW((void)ReadTextFile(folder.Path / "Army"), FileNotFoundError);
}

/// Runs `test` in a new process whose files cannot grow beyond `most` bytes.
template <class F>
bool SucceedsOnAFullDisk(rlim_t most, F test) {
    const pid_t child = fork();
    if (child == 0) {
        signal(SIGXFSZ, SIG_IGN);
        const rlimit limit{most, most};
        setrlimit(RLIMIT_FSIZE, &limit);
        _exit(test() ? 0 : 1);
    }
    int result = 1;
    waitpid(child, &result, 0);
    return result == 0;
}

TEST(Files, AFailedWriteOnAFullDiskKeepsTheOldFile) {
    const TempFolder folder;
    const Files files(folder.Path);
    files.Write("Army", "everything so far");
    EXPECT_TRUE(SucceedsOnAFullDisk(1000, [&] {
        try {
            files.Write("Army", std::string(5000, 'x'));
        } catch (const InputOutputError&) { return true; }
        return false;
    }));
    EXPECT_EQ(files.Read("Army"), "everything so far");
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder.Path), {}), 1)
        << "nothing half written stays";
}

TEST(Preferences, ValuesSurviveAKilledProcess) {
    const TempFolder folder;
    const pid_t child = fork();
    if (child == 0) {
        const Files files(folder.Path);
        Preferences preferences(files);
        preferences.SetInt("Zero", 0);
        preferences.SetInt("Music", 1);
        preferences.SetString("Language", "de \"quoted\"");
        preferences.SetDateTime("Day", DateTime::Of(2026, 3, 1));
        preferences.SetObject("Slots", std::vector<int>{5, 7});
        preferences.SetInt("Gone", 5);
        preferences.DeleteKey("Gone");
        raise(SIGKILL);
    }
    waitpid(child, nullptr, 0);
    const Files files(folder.Path);
    const Preferences preferences(files);
    EXPECT_TRUE(preferences.HasKey("Zero"));
    EXPECT_EQ(preferences.GetInt("Music", 7), 1);
    EXPECT_EQ(preferences.GetString("Language"), "de \"quoted\"");
    EXPECT_EQ(preferences.GetInt("Language", 7), 7) << "another kind reads as the default";
    EXPECT_EQ(preferences.GetDateTime("Day", {}), DateTime::Of(2026, 3, 1));
    EXPECT_EQ(preferences.GetDateTime("Language", DateTime{5}), DateTime{5});
    EXPECT_EQ(preferences.GetObject<std::vector<int>>("Slots"), (std::vector<int>{5, 7}));
    EXPECT_FALSE(preferences.HasKey("Gone"));
}

TEST(Preferences, ADamagedFileIsLoggedAndReplaced) {
    const TempFolder folder;
    folder.Write("Preferences.json", "{\"Music\": ");
    int lines = 0;
    EngineLog::SetCapture([&](std::string_view, std::string_view, LogKind) { ++lines; });
    const Files files(folder.Path);
    Preferences preferences(files);
    EngineLog::SetCapture({});
    EXPECT_EQ(lines, 1);
    EXPECT_FALSE(preferences.HasKey("Music"));
    preferences.SetInt("Music", 1);
    EXPECT_EQ(Preferences(files).GetInt("Music"), 1);
}

TEST(Preferences, AFileThatCannotBeReadIsNeverReplaced) {
    const TempFolder folder;
    const std::string player = Platform(folder.Path).GetDeviceId();
    for (const std::string name : {"DeviceIdentity", "Preferences.json"}) {
        const std::filesystem::path file = folder.Path / name, kept = file.string() + ".kept";
        rename(file, kept);
        create_directory(file);
        if (name == "DeviceIdentity") EXPECT_EQ(Platform(folder.Path).GetDeviceId(), player);
        else EXPECT_THROW(Platform(folder.Path), UnreadableFile);
        EXPECT_TRUE(is_directory(file)) << name;
        remove(file);
        rename(kept, file);
        EXPECT_EQ(Platform(folder.Path).GetDeviceId(), player) << name;
    }
    remove(folder.Path / "Preferences.json");
    remove(folder.Path / "DeviceIdentity");
    create_directory(folder.Path / "DeviceIdentity");
    EXPECT_THROW(Platform(folder.Path).GetDeviceId(), UnreadableFile) << "another identity has no army";
}

TEST(Preferences, ADamagedFileKeepsTheDeviceIdentityAndAllReadableValues) {
    const TempFolder folder;
    const auto start = [&](const auto& act) {
        EngineLog::SetCapture([](std::string_view, std::string_view, LogKind) {});
        Platform platform(folder.Path);
        EngineLog::SetCapture({});
        return act(platform);
    };
    const auto identity = [](Platform& platform) { return platform.GetDeviceId(); };
    const std::string player = start([&](Platform& platform) {
        platform.Preferences->SetString("CurrentLanguage", "de");
        platform.Preferences->SetInt("Last", 7);
        return identity(platform);
    });
    const std::filesystem::path file = folder.Path / "Preferences.json";
    resize_file(file, file_size(file) - 3);
    start([&](Platform& platform) {
        EXPECT_EQ(identity(platform), player);
        EXPECT_EQ(platform.Preferences->GetString("CurrentLanguage"), "de");
    });
    folder.Write("Preferences.json", "");
    EXPECT_EQ(start(identity), player);
    EXPECT_TRUE(exists(folder.Path / "Preferences.json.damaged")) << "the damaged file is kept";
    EXPECT_TRUE(exists(folder.Path / "Preferences.json.damaged2"));
    folder.Write("Preferences.json", R"({"DeviceIdentity": ")" + player.substr(0, 20) + "\"}");
    EXPECT_EQ(start(identity), player) << "an incomplete identity must not be used";
    folder.Write("Preferences.json", "");
    folder.Write("DeviceIdentity", "\xff\xfe no text");
    const std::string next = start(identity);
    EXPECT_EQ(next.size(), player.size()) << "no server takes what is no identity";
    EXPECT_TRUE(exists(folder.Path / "DeviceIdentity.damaged"));
    EXPECT_EQ(start(identity), next);
}

}  // namespace
}  // namespace kestrova::platform

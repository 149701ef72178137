#include "startup/android/expansion_file.h"

#include "configuration/feature_configuration.h"
#include "foundation/format.h"
#include "foundation/logger.h"
#include "platform/android.h"
#include "platform/platform.h"

#include <fstream>

namespace kestrova::startup {

constexpr const char* readPermission = "android.permission.READ_EXTERNAL_STORAGE";

static void Log(const std::string& line) { Logger::Log(line, DebugGroup::ANDROID_STARTUP); }

std::optional<std::filesystem::path> GetMainOBBPath() {
    const platform::IAndroid& android = *Platform::Get().Android;
    if (android.ExternalStorageState() != "mounted") return {};
    const std::string package = android.PackageName();
    const std::filesystem::path file = android.ExternalStorage() / "Android/obb" / package /
                                       Format("main.{0}.{1}.obb", android.VersionCode(), package);
    if (std::filesystem::exists(file)) return file;
    Log("The main expansion file cannot be found: " + file.string());
    return {};
}

static bool IsObbExists() {
    Log("IsObbExists called");
    const auto path = GetMainOBBPath();
    const bool isReadable = path && std::ifstream(*path).get() != EOF;
    Log(isReadable
            ? "IsObbExists called successfully"
            : "IsObbExists Exception: " + (path ? path->string() + " cannot be read." : "There is no path."));
    return isReadable;
}

static Routine WaitForStoragePermission() {
    platform::IAndroid& android = *Platform::Get().Android;
    Log("[ObbDownloader] WaitForStoragePermissionRequested");
    if (android.HasUserAuthorizedPermission(readPermission)) co_return;
    android.RequestUserPermission(readPermission);
    Log("WaitForStoragePermissionRequested => Permission asked");
    while (!android.HasUserAuthorizedPermission(readPermission)) {
        Log("[ObbDownloader] WaitForStoragePermissionRequested => Permission asked. Waiting...");
        co_await Seconds(0.5);
    }
    Log("WaitForStoragePermissionRequested => Permission is GIVEN");
}

Routine WaitForExpansionFile() {
    if (!FeatureConfiguration::IsAndroidBinarySplittingRequired || !Platform::Get().Android) co_return;
    if (IsObbExists()) co_return;
    co_await WaitForStoragePermission();
    if (IsObbExists()) co_return;
    Log("Can't read obb file. File path: " + GetMainOBBPath().value_or("").string());
    Platform::Get().Quit();
    co_await Until([] { return false; });  // the game must not start without its data
}

}  // namespace kestrova::startup

#include "startup/android/permission_granter.h"

#include "analytics/analytic_events.h"
#include "foundation/logger.h"
#include "platform/platform.h"
#include "ui/text/loc.h"

namespace kestrova::startup::PermissionGranter {

using platform::AndroidPermission;

constexpr const char* group = "PopupConfirm";
constexpr int MAX_PERMISSION_REQUESTS_COUNT = 2;

static std::string BlockedKey(AndroidPermission permission) {
    return "PERMISSION_BLOCKED_PREFS_KEY_" + EnumName(permission);
}

static std::string Describe(AndroidPermission permission) {
    switch (permission) {
        case AndroidPermission::WRITE_EXTERNAL_STORAGE:
            return ui::Loc::GetTranslation(group, "WriteExternalStoragePermissionDescription");
        case AndroidPermission::GET_ACCOUNTS:
            return ui::Loc::GetTranslation(group, "GetAccountsPermissionDescription");
        default: return {};
    }
}

static void Receive(AndroidPermission permission, const std::string& answer) {
    const bool isGranted = answer == "PERMISSION_GRANTED", isBlocked = answer == "PERMISSION_BLOCKED";
    if (isGranted || isBlocked || answer == "PERMISSION_DENIED")
        Platform::Get().Preferences->SetBool(BlockedKey(permission), isBlocked);
    else Logger::LogError("Unknown permission callback staus " + answer);
    PermissionGranted.Raise(isGranted);
}

/// Checks the permission when the player returns from the phone's settings.
static void ListenForReturn(AndroidPermission permission) {
    static Connection pause;
    pause = Engine::Get().PauseChanged.Connect([permission](bool isPaused) {
        if (isPaused) return;
        pause.Disconnect();
        const bool isGranted = IsPermitted(permission);
        Platform::Get().Preferences->SetBool(BlockedKey(permission), !isGranted);
        PermissionGranted.Raise(isGranted);
    });
}

bool IsPermitted(AndroidPermission permission) {
    const auto& android = Platform::Get().Android;
    return !android || android->HasPermission(permission);
}

void GrantPermission(AndroidPermission permission) {
    if (IsPermitted(permission)) return PermissionGranted.Raise(true);
    platform::IAndroid& android = *Platform::Get().Android;
    platform::IAndroid::Request request{ui::Loc::GetTranslation(group, "DescribePermissionTitle"),
                                        Describe(permission),
                                        ui::Loc::GetTranslation(group, "DefaultConfirmButton")};
    if (Platform::Get().Preferences->GetBool(BlockedKey(permission))) {
        request.ButtonText = ui::Loc::GetTranslation(group, "ShowAppSettingsButtonText");
        ListenForReturn(permission);
        return android.ShowAppSettings(request);
    }
    android.GrantPermission(permission, request,
                            [permission](const std::string& answer) { Receive(permission, answer); });
}

Routine AskAtStart(AndroidPermission permission) {
    platform::Preferences& preferences = *Platform::Get().Preferences;
    const std::string refusalsKey = "PermissionKey_" + EnumName(permission);
    const int refusals = preferences.GetInt(refusalsKey);
    if (IsPermitted(permission) || refusals >= MAX_PERMISSION_REQUESTS_COUNT) co_return;
    Raised answered(PermissionGranted);
    GrantPermission(permission);
    const bool isGranted = co_await answered;
    preferences.SetInt(refusalsKey, isGranted ? 0 : refusals + 1);
    AnalyticLogger::LogGameInitializationStep("permission_granted");
}

}  // namespace kestrova::startup::PermissionGranter

#pragma once

#include "foundation/enum.h"

#include <filesystem>
#include <functional>
#include <string>

namespace kestrova::platform {

/// The permissions that the game's native library can request. Their numbers are fixed by that library.
ENUM(AndroidPermission, WRITE_EXTERNAL_STORAGE, GET_ACCOUNTS, READ_PHONE_STATE)

/// Android's runtime permissions and external storage, which holds the expansion file with most of the game's data.
class IAndroid {
public:
    struct Request {
        std::string Title, Description, ButtonText;
    };
    virtual ~IAndroid() = default;

    virtual std::string PackageName() const = 0;
    virtual int VersionCode() const = 0;
    virtual std::string ExternalStorageState() const = 0;  // "mounted" if the storage can be used
    virtual std::filesystem::path ExternalStorage() const = 0;

    // The system's own dialogue, with Android's names such as "android.permission.READ_EXTERNAL_STORAGE".
    virtual bool HasUserAuthorizedPermission(const std::string& permission) const = 0;
    virtual void RequestUserPermission(const std::string& permission) = 0;

    // The dialogue of the game's native library, which explains the permission first.
    virtual bool HasPermission(AndroidPermission permission) const = 0;
    /// Calls `receiver` with "PERMISSION_GRANTED", "PERMISSION_DENIED" or "PERMISSION_BLOCKED".
    virtual void GrantPermission(AndroidPermission permission, const Request& request,
                                 std::function<void(const std::string& answer)> receiver) = 0;
    virtual void ShowAppSettings(const Request& request) = 0;
};

}  // namespace kestrova::platform

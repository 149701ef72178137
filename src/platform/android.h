#pragma once

#include "foundation/enum.h"

#include <filesystem>
#include <functional>
#include <string>

namespace kestrova::platform {

/// What the game's own library for permissions knows, by its numbers.
ENUM(AndroidPermission, WRITE_EXTERNAL_STORAGE, GET_ACCOUNTS, READ_PHONE_STATE)

/// What only Android has: permissions that the player gives while the game runs, and the file with most of its data.
class IAndroid {
public:
    struct Request {
        std::string Title, Description, ButtonText;
    };
    virtual ~IAndroid() = default;

    virtual std::string PackageName() const = 0;
    virtual int VersionCode() const = 0;
    virtual std::string ExternalStorageState() const = 0;  // "mounted"
    virtual std::filesystem::path ExternalStorage() const = 0;

    // Of the system, by its names: "android.permission.READ_EXTERNAL_STORAGE".
    virtual bool HasUserAuthorizedPermission(const std::string& permission) const = 0;
    virtual void RequestUserPermission(const std::string& permission) = 0;

    // Of the game's library, which explains first.
    virtual bool HasPermission(AndroidPermission permission) const = 0;
    /// Answers "PERMISSION_GRANTED", "PERMISSION_DENIED" or "PERMISSION_BLOCKED".
    virtual void GrantPermission(AndroidPermission permission, const Request& request,
                                 std::function<void(const std::string& answer)> receiver) = 0;
    virtual void ShowAppSettings(const Request& request) = 0;
};

}  // namespace kestrova::platform

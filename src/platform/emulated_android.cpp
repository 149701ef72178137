#include "platform/emulated.h"
#include "platform/delayed_calls.h"

#include <set>

namespace kestrova::platform {

namespace {

/// An Android phone that grants all permissions. Its expansion file lies in the game's data folder.
class EmulatedAndroid : public IAndroid {
public:
    explicit EmulatedAndroid(const Files& files) : storage_(files.Folder() / "phone") {
        const std::filesystem::path folder = storage_ / "Android/obb" / PackageName();
        std::filesystem::create_directories(folder);
        Files(folder).Write("main." + std::to_string(VersionCode()) + "." + PackageName() + ".obb", "data");
    }

    std::string PackageName() const override { return "com.lumbrook.kestrova"; }
    int VersionCode() const override { return 1; }
    std::string ExternalStorageState() const override { return "mounted"; }
    std::filesystem::path ExternalStorage() const override { return storage_; }

    bool HasUserAuthorizedPermission(const std::string& permission) const override {
        return allowed_.contains(permission);
    }
    void RequestUserPermission(const std::string& permission) override { allowed_.insert(permission); }

    bool HasPermission(AndroidPermission permission) const override {
        return allowed_.contains(EnumName(permission));
    }
    void GrantPermission(AndroidPermission permission, const Request&,
                         std::function<void(const std::string&)> receiver) override {
        allowed_.insert(EnumName(permission));
        later_.Call(0, [receiver = std::move(receiver)] { receiver("PERMISSION_GRANTED"); });
    }
    void ShowAppSettings(const Request&) override {}

private:
    std::filesystem::path storage_;
    std::set<std::string> allowed_;
    DelayedCalls later_;
};

}  // namespace

std::unique_ptr<IAndroid> MakeEmulatedAndroid(const Files& files) {
    return std::make_unique<EmulatedAndroid>(files);
}

}  // namespace kestrova::platform

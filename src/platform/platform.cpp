#include "platform/platform.h"

#include "foundation/logger.h"
#include "foundation/random.h"
#include "platform/emulated.h"

#include <cstdlib>

namespace kestrova::platform {

Platform::Platform(const std::filesystem::path& dataFolder)
    : Device(platform::Device::ThisOne()),
      Files(std::make_unique<platform::Files>(dataFolder)),
      Preferences(std::make_unique<platform::Preferences>(*Files)) {
    current_ = this;
}

Platform& Platform::Get() {
    if (!current_) throw InvalidOperationError("There is no platform.");
    return *current_;
}

void Platform::UseThisMachine() {
    Http = MakeHttpClient();
    Store = MakeEmulatedStore(*Files);
    Adverts = MakeEmulatedAdverts();
    Notifications = MakeEmulatedNotifications();
    if (Kind == PlatformKind::Android) Android = MakeEmulatedAndroid(*Files);
}

ISocialNetworkKit& Platform::SocialNetwork(const std::string& name) {
    std::unique_ptr<ISocialNetworkKit>& network = socialNetworks_[name];
    if (!network) network = MakeEmulatedSocialNetwork(name);
    return *network;
}

const std::string& Platform::DeviceIdentity() {
    if (!deviceIdentity_.empty()) return deviceIdentity_;
    constexpr const char* key = "DeviceIdentity";
    const std::string stored = Preferences->GetString(key), identity = stored.empty() ? NewGuid() : stored;
    if (stored.empty()) Preferences->SetString(key, identity);
    deviceIdentity_ = identity;  // before the log, which names the device
    const auto log = [](const std::string& line) { Logger::Log(line, DebugGroup::DEVICE_IDENTITY); };
    log("Reading device id from player prefs: " + stored);
    log(stored.empty() ? "Player prefs and storage are empty. This is a new installation. Generate device "
                         "identity and store it."
                       : "Player pref is not empty. Using prefs device id: " + stored);
    log("Returning device id: " + identity);
    return deviceIdentity_;
}

std::filesystem::path StandardDataFolder() {
    if (const char* const folder = std::getenv("XDG_DATA_HOME"); folder && *folder)
        return std::filesystem::path(folder) / "kestrova";
    const char* const home = std::getenv("HOME");
    return std::filesystem::path(home ? home : ".") / ".local/share/kestrova";
}

}  // namespace kestrova::platform

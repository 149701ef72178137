#include "platform/platform.h"

#include "foundation/logger.h"
#include "platform/emulated.h"

#include <cstdlib>
#include <random>

namespace kestrova::platform {

/// Whoever knows it can play in this player's name: no sequence that could be guessed.
static std::string NewGuid() {
    std::random_device source;
    std::string guid;
    for (const std::uint32_t part : {source(), source(), source(), source()})
        guid += fmt::format("{:08x}", part);
    guid[12] = '4';  // a random one
    guid[16] = "89ab"[source() % 4];
    for (const std::size_t place : {8, 13, 18, 23}) guid.insert(place, 1, '-');
    return guid;
}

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

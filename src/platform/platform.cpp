#include "platform/platform.h"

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
}

ISocialNetworkKit& Platform::SocialNetwork(const std::string& name) {
    std::unique_ptr<ISocialNetworkKit>& network = socialNetworks_[name];
    if (!network) network = MakeEmulatedSocialNetwork(name);
    return *network;
}

std::filesystem::path StandardDataFolder() {
    if (const char* const folder = std::getenv("XDG_DATA_HOME"); folder && *folder)
        return std::filesystem::path(folder) / "kestrova";
    const char* const home = std::getenv("HOME");
    return std::filesystem::path(home ? home : ".") / ".local/share/kestrova";
}

}  // namespace kestrova::platform

#include "platform/platform.h"

#include "foundation/logger.h"
#include "foundation/random.h"
#include "platform/emulated.h"
#include "platform/identity.h"

#include <SDL.h>

#include <cstdlib>

namespace kestrova::platform {

Platform::Platform(const std::filesystem::path& dataFolder)
    : Device(platform::Device::ThisOne()),
      Files(std::make_unique<platform::Files>(dataFolder)),
      Preferences(std::make_unique<platform::Preferences>(*Files)),
      MakeSocialNetwork([this](const std::string& name) {
          return MakeEmulatedSocialNetwork(name, *Preferences, FacesUrl);
      }),
      MakeAnalytics([this](const std::string& name) { return MakeEmulatedAnalytics(*Files, name); }),
      MakeGooglePlay([this] { return MakeEmulatedGooglePlay(*Preferences, FacesUrl); }) {
    current_ = this;
}

Platform::~Platform() { current_ = nullptr; }

Platform& Platform::Get() {
    if (!current_) throw InvalidOperationError("There is no platform.");
    return *current_;
}

void Platform::CreateServices() {
    Http = MakeHttpClient(Certificates);
    Store = MakeEmulatedStore(*Files, PaymentSeconds);
    Adverts = MakeEmulatedAdverts();
    Notifications = MakeEmulatedNotifications();
    if (Kind == PlatformKind::Android) Android = MakeEmulatedAndroid(*Files);
}

GooglePlaySocialNetwork& Platform::GooglePlay() {
    if (!googlePlay_)
        googlePlay_ = std::make_unique<GooglePlaySocialNetwork>(MakeGooglePlay(), *Files, *Preferences);
    return *googlePlay_;
}

SocialNetworkManager& Platform::SocialNetwork(const std::string& name) {
    if (name == "GooglePlay") return GooglePlay();
    std::unique_ptr<SocialNetworkManager>& network = socialNetworks_[name];
    if (!network) network = std::make_unique<SocialNetworkManager>(MakeSocialNetwork(name));
    return *network;
}

/// Whether the text has the format of NewGuid().
static bool IsGuid(std::string_view text) {
    constexpr std::string_view form = "00000000-0000-0000-0000-000000000000";
    return std::ranges::equal(text, form, [](char each, char expected) {
        return expected == '-' ? each == '-' : std::isxdigit(static_cast<unsigned char>(each)) != 0;
    });
}

const std::string& Platform::GetDeviceId() {
    if (!deviceIdentity_.empty()) return deviceIdentity_;
    constexpr const char* key = "DeviceIdentity";
    // Another instance of the game may create the identity at the same time
    const auto alone = Files->Lock();
    // Without its identity the device loses the player's army. So a second copy is kept in a file that never changes.
    std::string stored = Preferences->GetString(key);
    if (!IsGuid(stored)) {
        // May throw, which ends the game: a new identity would mean a new army
        stored = Files->Read(key).value_or("");
        if (!IsGuid(stored)) stored.clear();
    }
    // Nothing may be logged before this: the log collector calls GetDeviceId for each line, and would wait for the lock.
    deviceIdentity_ = stored.empty() ? NewGuid() : stored;
    Preferences->SetString(key, deviceIdentity_);
    const auto restoreCopy = [&] {
        const std::string copy = Files->Read(key).value_or("");
        if (IsGuid(copy)) return;
        if (!copy.empty()) Files->RenameDamaged(key);
        Files->Write(key, deviceIdentity_);
    };
    RunGuarded(restoreCopy, [] { return "Device identity"; });
    const auto log = [](const std::string& line) { Logger::Log(line, DebugGroup::DEVICE_IDENTITY); };
    log("Reading device id from player prefs: " + ShortenDeviceId(stored));
    log(stored.empty() ? "Player prefs and storage are empty. This is a new installation. Generate device "
                         "identity and store it."
                       : "Player pref is not empty. Using prefs device id: " + ShortenDeviceId(stored));
    log("Returning device id: " + ShortenDeviceId(deviceIdentity_));
    return deviceIdentity_;
}

std::filesystem::path StandardDataFolder() {
    if (!IsDesktopLinux()) {
        const std::unique_ptr<char, decltype(&SDL_free)> folder(SDL_GetPrefPath(nullptr, "kestrova"),
                                                                &SDL_free);
        if (!folder)
            throw InputOutputError(std::string("There is no folder for the player's data: ") +
                                   SDL_GetError());
        return folder.get();
    }
    if (const char* const folder = std::getenv("XDG_DATA_HOME"); folder && *folder)
        return std::filesystem::path(folder) / "kestrova";
    const char* const home = std::getenv("HOME");
    return std::filesystem::path(home ? home : ".") / ".local/share/kestrova";
}

}  // namespace kestrova::platform

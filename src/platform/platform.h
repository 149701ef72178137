#pragma once

#include "foundation/dictionary.h"
#include "platform/device.h"
#include "platform/google_play_social_network.h"
#include "platform/http_client.h"
#include "platform/preferences.h"

namespace kestrova::platform {

class IAdverts;
class IAnalyticsKit;
class IAndroid;
class INotifications;
class IStore;

ENUM(PlatformKind, Desktop, Android, IPhone)

/// The interfaces to the device and to external services. There is one Platform while the game runs; tests replace its
/// services. All callbacks and events arrive on the main thread, in Engine::Input.
struct Platform {
    explicit Platform(const std::filesystem::path& dataFolder);
    Platform(const Platform&) = delete;
    Platform& operator=(const Platform&) = delete;
    ~Platform();
    static Platform& Get();

    /// Creates the services of this machine, and emulators for the others. Add real services here: tests don't call it.
    /// Needs a running engine.
    void CreateServices();
    SocialNetworkManager& SocialNetwork(const std::string& name);  // "Facebook"
    /// The same object as SocialNetwork("GooglePlay"), but with its own type.
    GooglePlaySocialNetwork& GooglePlay();
    /// The id by which the game server recognises a player without a social network. Created at the first start and
    /// never changed.
    const std::string& GetDeviceId();

    PlatformKind Kind = PlatformKind::Desktop;
    platform::Device Device;
    std::unique_ptr<platform::Files> Files;
    std::unique_ptr<platform::Preferences> Preferences;
    std::function<bool(const std::string& address)> OpenLink = platform::OpenLink;
    std::function<void()> Quit = [] {};  // closes the game's window
    /// True keeps the screen on during a battle, which the player watches without touching it. False restores the
    /// system's setting.
    std::function<void(bool)> KeepScreenOn = [](bool) {};
    std::string Certificates;  // the file for MakeHttpClient
    std::unique_ptr<IHttpClient> Http;
    std::unique_ptr<IStore> Store;
    std::unique_ptr<IAdverts> Adverts;
    std::unique_ptr<INotifications> Notifications;
    std::unique_ptr<IAndroid> Android;  // null on other systems
    // Factories for a service by its name, such as "Facebook" or "AppMetrica". They return an object for every name,
    // even for services that the game does not offer.
    std::function<std::unique_ptr<ISocialNetwork>(const std::string& name)> MakeSocialNetwork;
    std::function<std::unique_ptr<IAnalyticsKit>(const std::string& name)> MakeAnalytics;
    std::function<std::unique_ptr<IGooglePlayKit>()> MakeGooglePlay;
    double PaymentSeconds = 0;  // duration of payments in the emulated store
    std::string FacesUrl;       // address of the pictures in emulated social networks; empty: no pictures

private:
    std::unique_ptr<GooglePlaySocialNetwork> googlePlay_;
    Dictionary<std::string, std::unique_ptr<SocialNetworkManager>> socialNetworks_;
    std::string deviceIdentity_;
    static inline Platform* current_ = nullptr;
};

/// The default data folder: "kestrova" in the XDG data folder, or on phones the app's own.
std::filesystem::path StandardDataFolder();

}  // namespace kestrova::platform

namespace kestrova {
using platform::Platform;
using platform::PlatformKind;
}  // namespace kestrova

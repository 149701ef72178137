#pragma once

#include "foundation/dictionary.h"
#include "platform/adverts.h"
#include "platform/analytics.h"
#include "platform/android.h"
#include "platform/device.h"
#include "platform/http_client.h"
#include "platform/notifications.h"
#include "platform/preferences.h"
#include "platform/google_play_network.h"
#include "platform/store.h"

namespace kestrova::platform {

ENUM(PlatformKind, Desktop, Android, IPhone)

/// Everything outside the game, each thing behind one small interface. There is one while the game runs; tests fill it
/// with their own. All of it answers and raises its events on the main thread; what has threads of its own waits there for
/// Engine::Input.
struct Platform {
    explicit Platform(const std::filesystem::path& dataFolder);
    Platform(const Platform&) = delete;
    Platform& operator=(const Platform&) = delete;
    ~Platform() { current_ = nullptr; }
    static Platform& Get();

    /// Sets what this machine has; the rest is emulated. Real services take their places here, where no test meets them.
    /// Call it when the engine runs.
    void UseThisMachine();
    SocialNetworkManager& SocialNetwork(const std::string& name);  // "Facebook"
    GooglePlayNetwork& GooglePlay();                               // the same as SocialNetwork("GooglePlay")
    /// By this the game server knows a player without a social network. Made at the first start, kept for good.
    const std::string& DeviceIdentity();

    PlatformKind Kind = PlatformKind::Desktop;
    platform::Device Device;
    std::unique_ptr<platform::Files> Files;
    std::unique_ptr<platform::Preferences> Preferences;
    std::function<bool(const std::string& address)> OpenLink = platform::OpenLink;
    std::function<void()> Quit = [] {};  // closes the game as the player would
    /// While a battle is watched nobody touches the screen. False: it goes dark as the system does it elsewhere.
    std::function<void(bool)> KeepScreenOn = [](bool) {};
    std::unique_ptr<IHttpClient> Http;
    std::unique_ptr<IStore> Store;
    std::unique_ptr<IAdverts> Adverts;
    std::unique_ptr<INotifications> Notifications;
    std::unique_ptr<IAndroid> Android;  // none: another system
    // Asked for every name, such as "Facebook" or "AppMetrica", also of what is not offered. They never give none.
    std::function<std::unique_ptr<ISocialNetworkKit>(const std::string& name)> MakeSocialNetwork;
    std::function<std::unique_ptr<IAnalyticsKit>(const std::string& name)> MakeAnalytics;
    std::function<std::unique_ptr<IGooglePlayKit>()> MakeGooglePlay;
    double PaymentSeconds = 0;  // how long payments in the emulated store are under way
    std::string FacesUrl;  // where the pictures of the emulated networks' people lie; empty: they have none

private:
    std::unique_ptr<GooglePlayNetwork> googlePlay_;
    Dictionary<std::string, std::unique_ptr<SocialNetworkManager>> socialNetworks_;
    std::string deviceIdentity_;
    static inline Platform* current_ = nullptr;
};

/// Where this player's data lies by default: the XDG data folder.
std::filesystem::path StandardDataFolder();

}  // namespace kestrova::platform

namespace kestrova {
using platform::Platform;
using platform::PlatformKind;
}  // namespace kestrova

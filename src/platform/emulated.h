#pragma once

#include "platform/adverts.h"
#include "platform/analytics.h"
#include "platform/android.h"
#include "platform/files.h"
#include "platform/notifications.h"
#include "platform/preferences.h"
#include "platform/social.h"
#include "platform/store.h"

namespace kestrova::platform {

// Emulators of phone services and external companies for the desktop. Create them after the engine, whose clock they
// use.

/// A store without real payments. It charges `paymentSeconds` after the order. Unconfirmed and pending purchases are
/// saved and delivered again at the next start.
std::unique_ptr<IStore> MakeEmulatedStore(const Files& files, double paymentSeconds = 0);
enum class VideoEvent { Watched, Closed };
struct VideoReport {
    double Seconds;  // since the beginning of the video
    VideoEvent Event;
};
/// Always has a short video to show. `reports`: what the service reports about each video. Real services report late,
/// twice or in another order.
std::unique_ptr<IAdverts> MakeEmulatedAdverts(std::vector<VideoReport> reports = {{3, VideoEvent::Watched},
                                                                                  {3, VideoEvent::Closed}});
/// A social network with an invented player and invented friends, different for each `name`. The URLs of their pictures
/// begin with `facesUrl`; if this is empty, they have no pictures. Logins take `loginSeconds`. Logins and groups are
/// stored for the next start.
std::unique_ptr<ISocialNetwork> MakeEmulatedSocialNetwork(const std::string& name, Preferences& preferences,
                                                          const std::string& facesUrl,
                                                          double loginSeconds = 0.5);
/// Logs a line instead of showing leaderboards and achievements.
std::unique_ptr<IGooglePlayKit> MakeEmulatedGooglePlay(Preferences& preferences, const std::string& facesUrl,
                                                       double loginSeconds = 0.5);
/// Writes the events of this run to the file analytics-NAME.log.
std::unique_ptr<IAnalyticsKit> MakeEmulatedAnalytics(const Files& files, const std::string& name);
/// Logs the notifications that a phone would show.
std::unique_ptr<INotifications> MakeEmulatedNotifications();
/// An Android phone that grants all permissions and has the expansion file.
std::unique_ptr<IAndroid> MakeEmulatedAndroid(const Files& files);

}  // namespace kestrova::platform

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

// What phones and other companies provide, played on this machine so that the game's own code runs. Make them after the
// engine, whose time they use.

/// Charges at once, or so many seconds after it was asked. What the game has not confirmed is kept in a file and comes back
/// at the next start, as does what was still to be paid.
std::unique_ptr<IStore> MakeEmulatedStore(const Files& files, double paymentSeconds = 0);
/// Shows a short video every time.
std::unique_ptr<IAdverts> MakeEmulatedAdverts();
/// A player and his friends, made up for the network's name. Their pictures lie at that address, if there is one. What
/// the player did there lasts until the next start.
std::unique_ptr<ISocialNetworkKit> MakeEmulatedSocialNetwork(const std::string& name,
                                                             Preferences& preferences,
                                                             const std::string& facesUrl);
/// Its screens are lines in the log.
std::unique_ptr<IGooglePlayKit> MakeEmulatedGooglePlay(Preferences& preferences, const std::string& facesUrl);
/// Writes down what it hears, for this start of the game: analytics-NAME.log.
std::unique_ptr<IAnalyticsKit> MakeEmulatedAnalytics(const Files& files, const std::string& name);
/// Writes down what a phone would show.
std::unique_ptr<INotifications> MakeEmulatedNotifications();
/// Its player allows everything, and its expansion file is there.
std::unique_ptr<IAndroid> MakeEmulatedAndroid(const Files& files);

}  // namespace kestrova::platform

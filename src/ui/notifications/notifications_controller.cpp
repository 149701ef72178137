#include "ui/notifications/notifications_controller.h"

#include "analytics/analytic_events.h"
#include "configuration/configuration_storage.h"
#include "engine/templates/register_component.h"
#include "foundation/constants.h"
#include "foundation/device_clock.h"
#include "foundation/json/json.h"
#include "foundation/logger.h"
#include "model/game_context.h"
#include "model/player/authorized_player_prefs.h"
#include "model/player/player.h"
#include "platform/notifications.h"
#include "platform/platform.h"
#include "ui/notifications/notification_plan.h"

namespace kestrova::ui {

REGISTER_COMPONENT(NotificationsController)

struct Channel {
    const char *Id, *Name, *Description;
};
constexpr Channel channels[] = {{"kestrova1", "Kestrova1", "General notifications"},
                                {"kestrova2", "Kestrova2", "Sensitive notifications"}};

/// The notifications that were scheduled when the player last left the game. They are stored for debugging.
struct NotificationsSummary {
    RECORD(NotificationsSummary)
    FIELD(ui::Notifications, Notifications)
};
REGISTER_RECORD(NotificationsSummary)
struct NotificationsConfig : configuration::ConfigurationStorageSimple<NotificationsSummary> {
    NotificationsConfig()
        : ConfigurationStorageSimple("NotificationsConfig", Constants::Common::NOTIFICATION_SUMMARY_NAME) {}
};

static void Say(const std::string& what) { Logger::Log(what, DebugGroup::PUSH_NOTIFICATIONS); }

static void Initialize(platform::INotifications& service) {
    for (const Channel& each : channels)
        if (!service.HasChannel(each.Id)) service.AddChannel(each.Id, each.Name, each.Description);
    Say("Android notifications service initialized.");
}

/// The setting of the last player, which counts until the next login
constexpr const char* lastKey = Constants::PlayerPrefsKeys::NOTIFICATIONS_DISABLED;
static std::string Key() {
    return model::AuthorizedPlayerPrefs::IsPlayerKnown() ? model::AuthorizedPlayerPrefs::Key(lastKey)
                                                         : lastKey;
}

bool NotificationsController::NotificationsEnabled() { return !Platform::Get().Preferences->GetBool(Key()); }

void NotificationsController::SetNotificationsEnabled(bool isEnabled) {
    for (const std::string& key : {Key(), std::string(lastKey)})
        Platform::Get().Preferences->SetBool(key, !isEnabled);
    platform::INotifications* const service = Platform::Get().Notifications.get();
    if (service && !isEnabled) service->CancelAndClearAllNotifications();
}

/// The notification as JSON. Its time is local, with the offset from UTC: "2026-05-04T19:00:00.0000000+02:00".
static std::string DataOf(const Notification& notification) {
    const DateTime moment = notification.ScheduledTime, local = moment.ToLocal();
    const TimeSpan ahead = local - moment;
    std::string time = ToText(local), data = ToJson(notification);
    time.back() = ahead < TimeSpan() ? '-' : '+';
    time += ToText(ahead < TimeSpan() ? -ahead : ahead).substr(0, std::string_view("02:00").size());
    const std::string utc = ToText(moment);
    return data.replace(data.find(utc), utc.size(), time);
}

static void Schedule(platform::INotifications& service) {
    const DateTime now = UtcNow();
    Notifications all =
        AdjustNotificationsQueue(GetStaticNotifications(GameContext::Find<model::Player>(), now), now);
    std::ranges::stable_sort(all, {}, &Notification::TimeFromNow);
    for (Notification& each : all) {
        each.Id = service.Schedule({.Channel = channels[std::size_t(each.Channel)].Id,
                                    .Title = each.Title.value_or(""),
                                    .Text = each.Message,
                                    .At = each.ScheduledTime,
                                    .SmallIcon = "small_icon",
                                    .LargeIcon = "large_icon",
                                    .Data = DataOf(each)});
        AnalyticLogger::LogPushNotification("send", std::string(EnumName(each.PushId)));
        Say(Format("Schedule notification to fire in {0}. Message: {1}.", each.TimeFromNow, each.Message));
    }
    NotificationsConfig().StoreConfiguration({all});
}

void NotificationsController::Created() {
    Listen(Engine::Get().FocusChanged, [](bool hasFocus) {
        Platform::Get().Preferences->SetBool(lastKey, !NotificationsEnabled());
        platform::INotifications* const service = Platform::Get().Notifications.get();
        if (!service) return;
        service->CancelAndClearAllNotifications();
        if (!NotificationsEnabled()) return;
        Say(hasFocus ? "Application become active. Remove notifications."
                     : "Application gone to cradle. Schedule notifications.");
        if (hasFocus) return;
        try {
            Schedule(*service);
        } catch (const std::exception& error) {  // no popup, because the player has left the game
            Say(Format("Can't schedule notification because: {0}", error.what()));
        }
    });
}

void NotificationsController::FirstFrame() {
    platform::INotifications* const service = Platform::Get().Notifications.get();
    if (!service) return;
    service->CancelAndClearAllNotifications();
    Initialize(*service);  // also if they are disabled: the next login may be that of another player
    if (!NotificationsEnabled()) return;
    const std::optional<std::string> data = service->StartedWith();
    if (!data || data->empty()) return;
    try {
        AnalyticLogger::LogPushNotification("open",
                                            std::string(EnumName(FromJson<Notification>(*data).PushId)));
    } catch (const std::exception& error) {
        Logger::Log(Format("Failed to deserialize Notification with Exception {0}", error.what()));
    }
}

}  // namespace kestrova::ui

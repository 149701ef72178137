#pragma once

#include "foundation/date_time.h"
#include "foundation/enum.h"
#include "foundation/json/record.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::ui {

ENUM(ShotPushId, Undefined, Farm, NewRecruits, Boss, UpgradeTrooperCompleted, UpgradeSkillCompleted,
     CashMachineFull, AllTroopersHealed, TrainingsFinished, Day1, Day3, Day7, Day14)
ENUM(NotificationsChannel, Channel1, Channel2)

/// A notification that the device shows while the player is not in the game.
struct Notification {
    RECORD(Notification)
    FIELD(int, Id)
    FIELD(std::optional<std::string>, Title)
    FIELD(std::string, Message)
    FIELD(bool, CanSkip)  // true: not shown at night or soon after another notification
    FIELD(TimeSpan, TimeFromNow)
    FIELD(DateTime, ScheduledTime)
    FIELD(NotificationsChannel, Channel)
    FIELD(ShotPushId, PushId)
};
using Notifications = std::vector<Notification>;

/// All possible notifications: one for the end of each timer, e.g. of a training, and reminders to play again after 1,
/// 3, 7 and 14 days. Only the reminders if `player` is null or not logged in.
Notifications GetStaticNotifications(const model::Player* player, DateTime now);
/// Removes skippable notifications that would come at night or too soon after another one. `now` is UTC; the night is
/// in the device's local time.
Notifications AdjustNotificationsQueue(const Notifications& all, DateTime now);

}  // namespace kestrova::ui

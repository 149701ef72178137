#pragma once

#include "foundation/date_time.h"
#include "foundation/json/record.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::ui {

ENUM(ShotPushId, Undefined, Farm, NewRecruits, Boss, UpgradeTrooperCompleted, UpgradeSkillCompleted,
     CashMachineFull, AllTroopersHealed, TrainingsFinished, Day1, Day3, Day7, Day14)
ENUM(NotificationsChannel, Channel1, Channel2)

/// A message that the device shows while the player is away.
struct Notification {
    RECORD(Notification)
    FIELD(int, Id)
    FIELD(std::optional<std::string>, Title)
    FIELD(std::string, Message)
    FIELD(bool, CanSkip)  // at night, or when others come at the same time
    FIELD(TimeSpan, TimeFromNow)
    FIELD(DateTime, ScheduledTime)
    FIELD(NotificationsChannel, Channel)
    FIELD(ShotPushId, PushId)
};
using Notifications = std::vector<Notification>;

/// What there is to say: when something will be ready, and that he is missed after one, three, seven and fourteen days.
/// Without a player, or before his login, only the latter.
Notifications GetStaticNotifications(const model::Player* player, DateTime now);
/// Without those that would wake him up or come too often. `now` is UTC, his night is on the device's clock.
Notifications AdjustNotificationsQueue(const Notifications& all, DateTime now);

}  // namespace kestrova::ui

#pragma once

/// Messages of the phone that call the player back. Each account has its own switch for them.
namespace kestrova::ui::NotificationsController {

bool NotificationsEnabled();
/// Off also takes back those that wait for their time.
void SetNotificationsEnabled(bool isEnabled);

}  // namespace kestrova::ui::NotificationsController

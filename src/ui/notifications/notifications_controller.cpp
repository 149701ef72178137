#include "ui/notifications/notifications_controller.h"

#include "foundation/constants.h"
#include "model/player/authorized_player_prefs.h"
#include "platform/platform.h"

namespace kestrova::ui::NotificationsController {

static std::string Key() {
    return model::AuthorizedPlayerPrefs::Key(Constants::PlayerPrefsKeys::NOTIFICATIONS_DISABLED);
}

bool NotificationsEnabled() { return !Platform::Get().Preferences->GetBool(Key()); }

void SetNotificationsEnabled(bool isEnabled) {
    if (!isEnabled && Platform::Get().Notifications) Platform::Get().Notifications->CancelAll();
    Platform::Get().Preferences->SetBool(Key(), !isEnabled);
}

}  // namespace kestrova::ui::NotificationsController

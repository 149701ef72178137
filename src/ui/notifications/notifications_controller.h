#pragma once

#include "engine/singleton.h"
#include "engine/templates/fields.h"

namespace kestrova::ui {

/// Schedules notifications of the device when the player leaves the game, and cancels them when he returns. Each
/// account has its own setting to turn them off.
class NotificationsController : public PersistentSingleton<NotificationsController> {
    COMPONENT(NotificationsController, Component)

    static bool NotificationsEnabled();
    /// False also cancels the scheduled notifications.
    static void SetNotificationsEnabled(bool isEnabled);

    void Created() override;
    void FirstFrame() override;  // reports to analytics if a notification has started the game
};

}  // namespace kestrova::ui

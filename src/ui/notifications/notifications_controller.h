#pragma once

#include "engine/singleton.h"
#include "engine/templates/fields.h"

namespace kestrova::ui {

/// Messages of the device that call the player back: planned when he leaves the game, taken back when he returns. Each
/// account has its own switch for them.
class NotificationsController : public PersistentSingleton<NotificationsController> {
    COMPONENT(NotificationsController, Component)

    static bool NotificationsEnabled();
    /// Off also takes back those that wait for their time.
    static void SetNotificationsEnabled(bool isEnabled);

    void Created() override;
    void FirstFrame() override;  // tells analytics which one has brought him
};

}  // namespace kestrova::ui

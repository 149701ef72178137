#pragma once

#include "engine/templates/templates.h"
#include "ui/settings/settings_tab.h"

namespace kestrova::ui {

/// The army's name, and the accounts by which the player finds it again on another device.
class ProfileSettingsTab : public SettingsTab {
    COMPONENT(ProfileSettingsTab, SettingsTab)
    FIELD(Handle<SceneObject>, Logins)  // only in the base
    FIELD(Template, LoginItem, "settings_login_item")

    void InitializeView() override;
};

}  // namespace kestrova::ui

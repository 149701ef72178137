#pragma once

#include "engine/templates/templates.h"
#include "ui/settings/settings_tab.h"

namespace kestrova::ui {

/// The name of the army, and the social networks through which the player can load it on another device.
class ProfileSettingsTab : public SettingsTab {
    COMPONENT(ProfileSettingsTab, SettingsTab)
    FIELD(Handle<SceneObject>, Logins)  // empty outside the base
    FIELD(Template, LoginItem, "settings_login_item")

    void InitializeView() override;
};

}  // namespace kestrova::ui

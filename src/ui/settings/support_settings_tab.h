#pragma once

#include "engine/templates/templates.h"
#include "ui/controls/ui_event_button.h"
#include "ui/settings/settings_tab.h"

namespace kestrova::ui {

/// Opens a message to support in the player's mail program.
void SendIssueReport();

/// The settings for support: report a problem, reset the progress, restore purchases, and join groups of players.
class SupportSettingsTab : public SettingsTab {
    COMPONENT(SupportSettingsTab, SettingsTab)
    FIELD(Handle<UIEventButton>, SendReportButton)
    FIELD(Handle<UIEventButton>, ResetGameProgressButton)

    FIELD(Handle<SceneObject>, RestorePurchasesGroup)
    FIELD(Handle<UIEventButton>, RestorePurchasesButton)
    FIELD(Handle<SceneObject>, Groups)  // empty outside the base
    FIELD(Template, Group, "settings_social_group_item")

    void Created() override;
    void InitializeView() override;
};

}  // namespace kestrova::ui

#pragma once

#include "ui/controls/ui_event_button.h"
#include "ui/settings/settings_tab.h"

namespace kestrova::ui {

/// Opens a message to support in the player's mail program.
void SendIssueReport();

/// A letter to those who mend the game, and a new beginning.
class SupportSettingsTab : public SettingsTab {
    COMPONENT(SupportSettingsTab, SettingsTab)
    FIELD(Handle<UIEventButton>, SendReportButton)
    FIELD(Handle<UIEventButton>, ResetGameProgressButton)

    void Created() override;
    void InitializeView() override {}
};

}  // namespace kestrova::ui

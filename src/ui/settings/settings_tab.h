#pragma once

#include "ui/controls/ui_tab_page.h"

namespace kestrova::ui {

/// A page of the settings. Its contents fade in.
class SettingsTab : public UITabPage {
    COMPONENT(SettingsTab, UITabPage)

    virtual void InitializeView() = 0;  // called each time the settings are opened
    void SetSelected(bool isSelected) override;
};

}  // namespace kestrova::ui

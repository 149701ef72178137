#pragma once

#include "ui/popups/popup.h"
#include "ui/settings/settings_tab.h"

namespace kestrova::ui {

class PopupSettings : public Popup {
    COMPONENT(PopupSettings, Popup)
    FIELD(std::vector<Handle<SettingsTab>>, Pages)
    FIELD(Handle<Label>, VersionLabel)

    void Show() override;
};

}  // namespace kestrova::ui

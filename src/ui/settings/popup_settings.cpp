#include "ui/settings/popup_settings.h"

#include "configuration/app_configuration.h"
#include "engine/templates/register_component.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/settings.h"
#include "ui/text/loc.h"

namespace kestrova::ui {

REGISTER_COMPONENT(PopupSettings)

void PopupSettings::Show() {
    VersionLabel->Text =
        Loc::GetFormattedTranslation("PopupSettings", "Version", AppConfiguration::Get().Version);
    Popup::Show();
    for (const Handle<SettingsTab>& page : Pages) page->InitializeView();
}

void ShowSettings() { ShowPopup<PopupSettings>(); }

}  // namespace kestrova::ui

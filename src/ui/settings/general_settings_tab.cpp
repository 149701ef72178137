#include "ui/settings/general_settings_tab.h"

#include "analytics/analytic_events.h"
#include "engine/templates/register_component.h"
#include "platform/platform.h"
#include "ui/notifications/notifications_controller.h"
#include "ui/screens/current_place.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"

namespace kestrova::ui {

REGISTER_COMPONENT(GeneralSettingsTab)

/// Reports to analytics when a setting is turned off for the first time on this device.
static void LogFirstTurnOff(bool isEnabled, const char* key, void (*log)()) {
    platform::Preferences& preferences = *Platform::Get().Preferences;
    if (isEnabled || preferences.GetBool(key)) return;
    log();
    preferences.SetBool(key, true);
}

void GeneralSettingsTab::Created() {
    Listen(LanguageButton->Click, [this] {
        GeneralContent->SetActive(false);
        Languages->Show();
    });
    Listen(Languages->Hidden, [this] { GeneralContent->SetActive(true); });
    Listen(PrivacyButton->Click,
           [] { Platform::Get().OpenLink(Loc::GetTranslation("PopupConfirm", "PrivacyPolicyURL")); });
}

void GeneralSettingsTab::Enabled() {
    SoundCheckbox->Set(AudioController::SoundEnabled());
    MusicCheckbox->Set(AudioController::MusicEnabled());
    NotificationsCheckbox->Set(NotificationsController::NotificationsEnabled());
    ListenWhileEnabled(SoundCheckbox->Changed, [](bool isOn) {
        AudioController::SetSoundEnabled(isOn);
        LogFirstTurnOff(isOn, "LogSoundFxLogged", AnalyticLogger::LogSoundFxOff);
    });
    ListenWhileEnabled(MusicCheckbox->Changed, [](bool isOn) {
        AudioController::SetMusicEnabled(isOn);
        LogFirstTurnOff(isOn, "LogMusicOffLogged", AnalyticLogger::LogMusicOff);
    });
    ListenWhileEnabled(NotificationsCheckbox->Changed, [](bool isOn) {
        NotificationsController::SetNotificationsEnabled(isOn);
        LogFirstTurnOff(isOn, "LogNotificationsLogged", AnalyticLogger::LogNotificationsOff);
    });
    for (const Handle<Toggle>& each : {SoundCheckbox, MusicCheckbox, NotificationsCheckbox})
        ListenWhileEnabled(each->Changed,
                           [](bool) { AudioController::PlayUISfx(AudioKeys::UISfx::ButtonClick); });
}

void GeneralSettingsTab::InitializeView() {
    LanguageGroup->SetActive(IsInMilitaryBase());
    CurrentLanguageLabel->Text = Loc::GetTranslation("PopupSettings", Loc::Language());
    Languages->Hide();
}

void GeneralSettingsTab::SetSelected(bool isSelected) {
    SettingsTab::SetSelected(isSelected);
    if (!isSelected) Languages->Hide();
}

}  // namespace kestrova::ui

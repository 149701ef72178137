#pragma once

#include "engine/ui/controls.h"
#include "ui/settings/languages_view.h"
#include "ui/settings/settings_tab.h"

namespace kestrova::ui {

/// The settings for sound, music, notifications and language, and the privacy policy. Changes take effect at once.
class GeneralSettingsTab : public SettingsTab {
    COMPONENT(GeneralSettingsTab, SettingsTab)
    FIELD(Handle<Toggle>, MusicCheckbox)
    FIELD(Handle<Toggle>, SoundCheckbox)
    FIELD(Handle<Toggle>, NotificationsCheckbox)
    FIELD(Handle<SceneObject>, GeneralContent)  // hidden while the languages are shown
    FIELD(Handle<SceneObject>, LanguageGroup)   // only shown in the base, as a new language reloads the scene
    FIELD(Handle<UIEventButton>, LanguageButton)
    FIELD(Handle<Label>, CurrentLanguageLabel)
    FIELD(Handle<LanguagesView>, Languages)
    FIELD(Handle<Button>, PrivacyButton)  // stores demand that the policy can be found in the game

    void Created() override;
    void Enabled() override;
    void InitializeView() override;
    void SetSelected(bool isSelected) override;
};

}  // namespace kestrova::ui

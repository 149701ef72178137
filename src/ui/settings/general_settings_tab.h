#pragma once

#include "engine/ui/controls.h"
#include "ui/settings/languages_view.h"
#include "ui/settings/settings_tab.h"

namespace kestrova::ui {

/// What is heard, who may call the player back, and the language. Each change counts at once.
class GeneralSettingsTab : public SettingsTab {
    COMPONENT(GeneralSettingsTab, SettingsTab)
    FIELD(Handle<Toggle>, MusicCheckbox)
    FIELD(Handle<Toggle>, SoundCheckbox)
    FIELD(Handle<Toggle>, NotificationsCheckbox)
    FIELD(Handle<SceneObject>, GeneralContent)  // gives way to the languages
    FIELD(Handle<SceneObject>, LanguageGroup)   // only in the base, where the game can begin anew
    FIELD(Handle<UIEventButton>, LanguageButton)
    FIELD(Handle<Label>, CurrentLanguageLabel)
    FIELD(Handle<LanguagesView>, Languages)

    void Created() override;
    void Enabled() override;
    void InitializeView() override;
    void SetSelected(bool isSelected) override;
};

}  // namespace kestrova::ui

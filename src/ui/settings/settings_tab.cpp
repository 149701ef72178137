#include "ui/settings/settings_tab.h"

#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"

namespace kestrova::ui {

REGISTER_COMPONENT(SettingsTab)

constexpr float fadeTime = 0.15f;

void SettingsTab::SetSelected(bool isSelected) {
    UITabPage::SetSelected(isSelected);
    if (!isSelected) return;
    const Handle<Rect> contents = RectOf(*Contents);
    contents->Alpha = 0;
    FadeTo(*contents, 1, {.Time = fadeTime});
}

}  // namespace kestrova::ui

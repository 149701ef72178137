#include "ui/controls/ui_widgets_appearance_switcher.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UIWidgetsAppearanceSwitcher)
REGISTER_COMPONENT(UITabButtonAppearanceSwitcher)

void UIWidgetsAppearanceSwitcher::SetActive(bool isActive) {
    isActive_ = isActive;
    for (const Handle<Widget>& widget : InnerWidgets) {
        widget->Color = isActive ? EnabledWidgetColor : DisabledWidgetColor;
        if (const Handle<Label> label = widget->Object().Get<Label>())
            label->Effect = isActive ? EnabledLabelEffect : DisabledLabelEffect;
    }
}

void UITabButtonAppearanceSwitcher::Setup(const std::string& active, const std::string& inactive,
                                          bool isFlipped) {
    ActiveBackground->Image = active;
    InactiveBackground->Image = inactive;
    for (const Handle<Sprite>& background : {ActiveBackground, InactiveBackground})
        background->Object().SetLocalScale({isFlipped ? -1 : 1, 1, 1});
}

void UITabButtonAppearanceSwitcher::SetActive(bool isActive) {
    UIWidgetsAppearanceSwitcher::SetActive(isActive);
    ActiveBackground->Alpha = isActive ? 1 : 0;
    InactiveBackground->Alpha = isActive ? 0 : 1;
}

}  // namespace kestrova::ui

#include "ui/controls/ui_tab_button.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UITabButton)

void UITabButton::Created() {
    Listen(Object().Get<UIEventButton>()->Click, [this] { Clicked.Raise(index_); });
}

void UITabButton::Setup(const std::string& name, const std::string& iconName) {
    SetName(name);
    SetIcon(iconName);
}

void UITabButton::SetName(const std::string& name) {
    NameLabel->Object().SetActive(!name.empty());
    NameLabel->Text = name;
}

void UITabButton::SetIcon(const std::string& iconName) {
    if (!Icon) return;
    Icon->Object().SetActive(!iconName.empty());
    Icon->Image = iconName;
}

}  // namespace kestrova::ui

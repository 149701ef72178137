#include "ui/controls/ui_tab_page.h"

#include "engine/templates/register_component.h"
#include "engine/ui/rect.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UITabPage)

// Difference in depth; leaves a free depth for panels inside a panel's contents
constexpr int betweenPanels = 2;

void UITabPage::Setup(const std::string& name, const std::string& iconName) {
    Name = name;
    IconName = iconName;
}

void UITabPage::UpdatePanelsDepth() {
    const Handle<SceneObject> parent = Object().Parent();
    const Handle<Panel> above = parent ? parent->GetAbove<Panel>() : nullptr;
    int depth = above ? above->Depth : 0;
    for (const Handle<Panel>& panel : Object().GetAllBelow<Panel>(Inactive::Included))
        panel->Depth = depth += betweenPanels;
}

void UITabPage::SetSelected(bool isSelected) {
    if (Contents) Contents->SetActive(isSelected);
    (isSelected ? Selected : Deselected).Raise();
}

}  // namespace kestrova::ui

#include "ui/lists/ui_scroll_list_page.h"

#include "engine/templates/register_component.h"
#include "engine/ui/layout.h"
#include "engine/ui/ui.h"
#include "ui/lists/scrolling.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UIScrollListPage)

void UIScrollListPage::Setup(const std::string& name, const std::string& iconName,
                             const std::vector<Handle<SceneObject>>& items, Handle<SceneObject> itemToFocus) {
    Setup(name, iconName);
    for (const Handle<SceneObject>& each : items) AddItem(*each);
    itemToFocus_ = itemToFocus;
    FocusOnItem(itemToFocus);
}

void UIScrollListPage::SetSelected(bool isSelected) {
    UITabPage::SetSelected(isSelected);
    if (isSelected) FocusOnItem(itemToFocus_);
}

void UIScrollListPage::AddItem(SceneObject& item) {
    item.SetParent(Content, Keep::Nothing);
    Content->Get<Layout>()->Reposition();
}

void UIScrollListPage::FocusOnItem(const Handle<SceneObject>& item) {
    if (item) return ScrollItemToCenter(*List, *item, 10);
    Ui::Get().Arrange();
    List->ResetPosition();
}

void UIScrollListPage::Clear() { Content->DestroyChildren(); }

}  // namespace kestrova::ui

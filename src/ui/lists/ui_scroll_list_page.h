#pragma once

#include "engine/ui/scroll_view.h"
#include "ui/controls/ui_tab_page.h"

namespace kestrova::ui {

/// A tab page with a list. It scrolls to a certain item whenever the page is selected.
class UIScrollListPage : public UITabPage {
    COMPONENT(UIScrollListPage, UITabPage)
    FIELD(Handle<SceneObject>, Content)  // the grid or table of the items
    FIELD(Handle<ScrollView>, List)

    void Setup(const std::string& name, const std::string& iconName,
               const std::vector<Handle<SceneObject>>& items,
               Handle<SceneObject> itemToFocus);  // null: scrolls to the start of the list
    void SetSelected(bool isSelected) override;
    void AddItem(SceneObject& item);
    void FocusOnItem(const Handle<SceneObject>& item);
    void Clear();

private:
    using UITabPage::Setup;
    Handle<SceneObject> itemToFocus_;
};

}  // namespace kestrova::ui
